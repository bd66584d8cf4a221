/*
 * Entries stand in a vector in order of entry, and a hash map leads from each key's form to its
 * index there. Every change touches both, so that each stored index stays the place of its own
 * entry.
 */
#include "base/Dictionary.h"

#include "base/Exceptions.h"
#include "base/Text.h"

namespace {

// Equal keys have the same form.
QString Form(const Variant& key) {
  if (key.IsNone()) return {};
  if (!key.IsList()) return (key.IsDate() ? u'@' : u'=') + Fold(key.Text());
  QString form = QStringLiteral("[");
  // The zero character ends each item: without it, the lists "a=b" and "a", "b" would both become
  // "[=a=b".
  for (const Variant& item : key.Items()) form += Form(item) + QChar(u'\0');
  return form;
}

}  // namespace

bool Dictionary::HasKey(const Variant& key) const {
  return places_.contains(Form(key));
}

Variant Dictionary::Value(const Variant& key) const {
  const auto place = places_.find(Form(key));
  return place == places_.end() ? Variant() : order_[place->second].second;
}

void Dictionary::SetValue(const Variant& key, const Variant& value) {
  const auto [place, isNew] = places_.try_emplace(Form(key), order_.size());
  // A known key keeps its position and first spelling.
  if (isNew)
    order_.emplace_back(key, value);
  else
    order_[place->second].second = value;
}

void Dictionary::Remove(const Variant& key) {
  const auto found = places_.find(Form(key));
  if (found == places_.end()) return;
  const size_t removed = found->second;
  places_.erase(found);
  order_.erase(order_.begin() + static_cast<std::ptrdiff_t>(removed));
  // Later entries have moved down: with index 1 gone, 2 becomes 1.
  for (auto& [form, place] : places_)
    if (place > removed) --place;
}

void Dictionary::RemoveAll() {
  order_.clear();
  places_.clear();
}

Variant Dictionary::Key(int64_t position) const {
  if (position < 0 || position >= Count()) throw OutOfBoundsException();
  return order_[static_cast<size_t>(position)].first;
}
