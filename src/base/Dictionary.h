// Values by key, walked in order of entry. Text keys ignore letter case; number keys of equal value are one key.
#pragma once

#include "base/Variant.h"

class Dictionary {
 public:
  bool HasKey(const Variant& key) const;
  Variant Value(const Variant& key) const;  // none for a missing key
  void SetValue(const Variant& key, const Variant& value);
  void Remove(const Variant& key);
  void RemoveAll();
  int64_t Count() const { return static_cast<int64_t>(order_.size()); }
  Variant Key(int64_t position) const;

 private:
  std::vector<std::pair<Variant, Variant>> order_;
  std::unordered_map<QString, size_t> places_;
};
