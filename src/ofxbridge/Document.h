// What an institution wrote, in an answer or in a file: OFX 1.x, where a value needs no end tag, or 2.x, which is XML.
//
//   const Document document(text);
//   for (const Element* row : document.Root().All("STMTTRN")) row->Text("TRNAMT");
#pragma once

#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Ofx {

// Elements lie in the order in which they were written: behind each one all that it holds, then its next sibling.
struct Element {
  std::string_view Name;   // in capitals
  std::string_view Value;  // as written; Text() decodes it
  size_t Size = 1;         // of itself and all that it holds

  explicit operator bool() const { return !Name.empty(); }

  // These look at all depths; All doesn't look into what it has found. What isn't there is an element without name and
  // text.
  const Element& Find(std::string_view name) const;
  std::vector<const Element*> All(std::span<const std::string_view> names) const;
  std::vector<const Element*> All(std::string_view name) const { return All({&name, 1}); }
  std::string Text(std::string_view name) const { return Find(name).Text(); }

  std::vector<const Element*> Children() const;
  std::string Text() const;
  std::string Markup() const;  // anew, with all end tags and without white space
};

// Far above what any statement has, and low enough to keep hostile data from taking the machine's memory.
constexpr size_t LongestText = 32 << 20;

class Document {
 public:
  // An element with neither value nor end tag is refused, unless extraTags names it: then it is empty.
  explicit Document(const std::string& data, const std::set<std::string>& extraTags = {});
  Document(const Document&) = delete;

  // Reads a file of the user's, which needn't be one of OFX at all.
  static std::string FileText(const std::string& path);

  const Element& Root() const { return mElements.front(); }

 private:
  struct Tag {
    size_t Start = 0, End = 0;
    std::string_view Name;
    bool Closes = false, IsEmpty = false;
  };
  Tag NextTag(size_t from);
  void Close(std::string_view name, const std::set<std::string>& extraTags);

  std::string mText;
  std::vector<Element> mElements;
  std::vector<size_t> mOpen;
};

}  // namespace Ofx
