// A list that is shared by reference: copies of the Array are the same list. Openers keep lists of their callers, which
// read the results after the window has closed.
#pragma once

#include "base/Exceptions.h"

template <class T>
class Array {
 public:
  Array() : items_(std::make_shared<std::vector<T>>()) {}
  Array(std::initializer_list<T> items) : items_(std::make_shared<std::vector<T>>(items)) {}

  int64_t Count() const { return static_cast<int64_t>(items_->size()); }
  bool IsEmpty() const { return items_->empty(); }
  T& operator[](int64_t index) const {
    if (index < 0 || index >= Count()) throw OutOfBoundsException();
    return (*items_)[static_cast<size_t>(index)];
  }
  void Append(T item) const { items_->push_back(std::move(item)); }
  void Insert(int64_t index, T item) const {
    if (index < 0 || index > Count()) throw OutOfBoundsException();
    items_->insert(items_->begin() + index, std::move(item));
  }
  void Remove(int64_t index) const {
    (*this)[index];
    items_->erase(items_->begin() + index);
  }
  void Clear() const { items_->clear(); }
  int64_t IndexOf(const T& item) const {
    auto found = std::find(items_->begin(), items_->end(), item);
    return found == items_->end() ? -1 : found - items_->begin();
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }

  auto begin() const { return items_->begin(); }
  auto end() const { return items_->end(); }

 private:
  std::shared_ptr<std::vector<T>> items_;
};
