/*
 * Parses OFX text into a flat list of elements whose sizes stand for the tree. The constructor
 * removes comments, converts to UTF-8, looks for the OFX element and then takes tag after tag from
 * NextTag, with mOpen holding the indices of elements that still wait for their end. Close sets an
 * element's Size, on which Find, All, Children and Markup rely. Names and values are views into
 * mText, so its length must not change once parsing has begun.
 */
#include "ofxbridge/Document.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "ofxbridge/Text.h"

namespace Ofx {
namespace {

// Deepest counts open elements, the root included: the 51st is refused.
constexpr size_t Deepest = 50, LongestName = 64;
constexpr std::string_view Literal = "<![CDATA[", LiteralEnd = "]]>";

bool IsLetter(char c) {
  return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

bool IsInName(char c) {
  return IsLetter(c) || (c >= '0' && c <= '9') || c == '.' || c == '_' || c == '-';
}

// They can stand anywhere, also within a value, and speak of elements.
std::string WithoutComments(const std::string& data) {
  constexpr std::string_view start = "<!--", end = "-->";
  // Without the mark it gives the end of the data, so an unclosed comment swallows all that
  // follows.
  const auto behind = [&](std::string_view mark, size_t from) {
    const size_t found = data.find(mark, from);
    return found == std::string::npos ? data.size() : found + mark.size();
  };
  std::string text;
  size_t done = 0;
  for (size_t found; (found = data.find("<!", done)) != std::string::npos;) {
    const std::string_view rest = std::string_view(data).substr(found);
    const bool isComment = rest.starts_with(start);
    // A comment is left out, a literal section is copied whole, so that "<!--" within it stays,
    // and any other "<!" is passed by one character. In "AB<!--x-->CD" found is 2 and next is 10,
    // which leaves "ABCD". The search for the end starts behind the "<!--", since "<!-->" doesn't
    // close itself.
    const size_t next = isComment                   ? behind(end, found + start.size())
                        : rest.starts_with(Literal) ? behind(LiteralEnd, found)
                                                    : found + 1;
    text.append(data, done, (isComment ? found : next) - done);
    done = next;
  }
  return text.append(data, done);
}

}  // namespace

// Reaches its neighbours by address, so it must be called on an element in its document, not on a
// copy that holds others. The empty result has Size 1 and so nothing to search, which lets calls
// be chained.
const Element& Element::Find(std::string_view name) const {
  static const Element none;
  const Element* found =
      std::find_if(this + 1, this + Size, [&](const Element& element) { return element.Name == name; });
  return found == this + Size ? none : *found;
}

std::vector<const Element*> Element::All(std::span<const std::string_view> names) const {
  std::vector<const Element*> found;
  for (const Element* element = this + 1; element < this + Size;) {
    const bool matches = std::find(names.begin(), names.end(), element->Name) != names.end();
    if (matches) found.push_back(element);
    // A match is passed with all that it holds; anything else is entered by going just one element
    // on.
    element += matches ? element->Size : 1;
  }
  return found;
}

std::vector<const Element*> Element::Children() const {
  std::vector<const Element*> children;
  for (const Element* child = this + 1; child < this + Size; child += child->Size) children.push_back(child);
  return children;
}

std::string Element::Text() const {
  // References by number stay: the program decodes those itself.
  constexpr std::pair<std::string_view, char> references[] = {{"&amp;", '&'},  {"&lt;", '<'},   {"&gt;", '>'},
                                                              {"&nbsp;", ' '}, {"&quot;", '"'}, {"&apos;", '\''}};
  std::string text;
  // One pass, in which decoded text isn't looked at again: "&amp;lt;" gives "&lt;" and not "<".
  for (std::string_view rest = Value; !rest.empty();) {
    if (rest.starts_with(Literal)) {
      rest.remove_prefix(Literal.size());
      // A section without its end runs to the end of the value.
      const size_t length = std::min(rest.find(LiteralEnd), rest.size());
      text += rest.substr(0, length);
      rest.remove_prefix(std::min(length + LiteralEnd.size(), rest.size()));
      continue;
    }
    const auto reference = std::find_if(std::begin(references), std::end(references),
                                        [&](const auto& known) { return rest.starts_with(known.first); });
    const bool known = reference != std::end(references);
    text += known ? reference->second : rest[0];
    rest.remove_prefix(known ? reference->first.size() : 1);
  }
  return text;
}

std::string Element::Markup() const {
  std::string markup;
  std::vector<const Element*> open;
  for (const Element* element = this; element < this + Size; ++element) {
    markup.append("<").append(element->Name).append(">").append(element->Value);
    open.push_back(element);
    // One element can end several. With A holding B and B holding C, the sizes are 3, 2 and 1, all
    // three end behind C, and the end tags come out as C, B, A.
    while (!open.empty() && open.back() + open.back()->Size == element + 1) {
      markup.append("</").append(open.back()->Name).append(">");
      open.pop_back();
    }
  }
  return markup;
}

std::string Document::FileText(const std::string& path) {
  std::error_code error;
  if (!std::filesystem::is_regular_file(path, error)) throw Failure(Unreadable, "There is no such file.");
  // On an error file_size gives the largest number there is, so that case ends here too.
  if (std::filesystem::file_size(path, error) > LongestText) throw Failure(Unreadable, "The file is too long.");
  std::ifstream file(path, std::ios::binary);
  std::string text(std::istreambuf_iterator<char>(file), {});
  // The iterators read from the buffer and don't set the stream's end-of-file state, so reaching
  // the end leaves good() true, while a failed opening makes it false.
  if (!file.good()) throw Failure(Unreadable, "The file can't be read.");
  return text;
}

Document::Document(const std::string& data, const std::set<std::string>& extraTags)
    : mText(ToUtf8(WithoutComments(data))) {
  if (mText.size() > LongestText) throw Failure(Unreadable, "The OFX data is too long.");
  std::erase(mText, '\0');

  const std::string_view root = "<ofx";
  const auto start = std::search(mText.begin(), mText.end(), root.begin(), root.end(),
                                 [](char a, char b) { return (IsLetter(a) ? a | 0x20 : a) == b; });
  if (start == mText.end()) throw Failure(Unreadable, "This is not OFX data.");

  // The search also stops at names that merely begin with OFX, so tags are passed until one is
  // exactly that.
  Tag tag = NextTag(start - mText.begin());
  while (tag.Closes || tag.Name != "OFX") tag = NextTag(tag.End);
  // With "<OFX><A>1<B><C>2</C></B></OFX>", A is done as soon as its value is seen, and B stays
  // open because a tag follows it at once. C takes its value and its end tag together. Then </B>
  // sets B's size to 2, and </OFX> sets the root's to 4 and ends the loop.
  while (true) {
    const bool opens = !tag.Closes && !tag.IsEmpty;
    if (tag.Closes) Close(tag.Name, extraTags);
    if (!tag.Closes) mElements.push_back({tag.Name, {}, 1});
    if (opens) mOpen.push_back(mElements.size() - 1);
    // The root has ended, or was empty to begin with; what comes behind it isn't read.
    if (mOpen.empty()) return;
    if (mOpen.size() > Deepest) throw Failure(Unreadable, "The OFX data is nested too deeply.");

    const size_t end = tag.End;
    tag = NextTag(end);
    const std::string_view value = Trim(std::string_view(mText).substr(end, tag.Start - end));
    // Only text right behind a start tag is a value; text after an end tag or an empty one is
    // dropped.
    if (!opens || value.empty()) continue;
    mElements.back().Value = value;
    mOpen.pop_back();
    // The end tag of a value is optional. Any other tag goes round the loop as it is.
    if (tag.Closes && tag.Name == mElements.back().Name) tag = NextTag(tag.End);
  }
}

Document::Tag Document::NextTag(size_t from) {
  while ((from = mText.find('<', from)) != std::string::npos) {
    const std::string_view rest = std::string_view(mText).substr(from);
    if (rest.starts_with(Literal)) {
      // Tags within a literal section don't count. If it has no end, the search above fails as
      // well and the data is incomplete.
      from = mText.find(LiteralEnd, from);
    } else {
      const bool closes = rest.starts_with("</");
      const size_t name = from + (closes ? 2 : 1);
      size_t nameEnd = name;
      while (nameEnd < mText.size() && nameEnd - name < LongestName && IsInName(mText[nameEnd])) ++nameEnd;
      // Attributes are skipped up to the ">", but a "<" before it means that this was no tag.
      const size_t end = mText.find_first_of("<>", nameEnd);
      // Anything else, such as "a < b", is text.
      if (nameEnd > name && IsLetter(mText[name]) && end != std::string::npos && mText[end] == '>' &&
          std::string_view(" \t\r\n/>").find(mText[nameEnd]) != std::string_view::npos) {
        // Changed in place, letter by letter, so positions and earlier views stay valid.
        for (size_t i = name; i < nameEnd; ++i)
          if (IsLetter(mText[i])) mText[i] &= ~0x20;
        return {from, end + 1, std::string_view(mText).substr(name, nameEnd - name), closes, mText[end - 1] == '/'};
      }
      ++from;
    }
  }
  throw Failure(Unreadable, "The OFX data is incomplete.");
}

void Document::Close(std::string_view name, const std::set<std::string>& extraTags) {
  const auto closed = std::find_if(mOpen.rbegin(), mOpen.rend(), [&](size_t i) { return mElements[i].Name == name; });
  // An end tag that fits no open element is ignored.
  if (closed == mOpen.rend()) return;
  // Goes through the elements opened inside the closed one and still without value and end. One
  // that extraTags names keeps Size 1, so what was written behind it becomes its sibling, not its
  // content.
  for (auto open = closed.base(); open != mOpen.end(); ++open) {
    const std::string unclosed(mElements[*open].Name);
    if (!extraTags.contains(unclosed)) throw UnbalancedTag(unclosed);
  }
  // If the closed element is number 3 of 5, counted from 0, its size is 2: itself and number 4.
  mElements[*closed].Size = mElements.size() - *closed;
  mOpen.erase(std::prev(closed.base()), mOpen.end());
}

}  // namespace Ofx
