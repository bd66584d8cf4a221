// A sequence that is quick to change near the place where it was changed last: filled from its end, from its top, or
// with items taken out and put back in turn. The free room lies where the last change was.
#pragma once

template <class T>
class GapBuffer {
 public:
  int64_t Size() const { return std::ssize(items_) - (gapEnd_ - gap_); }
  T& operator[](int64_t index) { return items_[static_cast<size_t>(index < gap_ ? index : index + gapEnd_ - gap_)]; }
  const T& operator[](int64_t index) const { return const_cast<GapBuffer&>(*this)[index]; }

  void Insert(int64_t index, T item) {
    if (gap_ == gapEnd_) Grow();
    MoveGap(index);
    items_[static_cast<size_t>(gap_++)] = std::move(item);
  }

  void Remove(int64_t first, int64_t end) {
    MoveGap(first);
    for (int64_t i = first; i < end; ++i) items_[static_cast<size_t>(gapEnd_++)] = T();
  }

 private:
  void MoveGap(int64_t index) {
    const auto begin = items_.begin();
    if (index < gap_) std::move_backward(begin + index, begin + gap_, begin + gapEnd_);
    if (index > gap_) std::move(begin + gapEnd_, begin + gapEnd_ + (index - gap_), begin + gap_);
    gapEnd_ += index - gap_;
    gap_ = index;
  }

  void Grow() {
    const int64_t size = std::ssize(items_);
    items_.resize(static_cast<size_t>(size + size / 2 + 16));
    MoveGap(size);
    gapEnd_ = std::ssize(items_);
  }

  std::vector<T> items_;
  int64_t gap_ = 0, gapEnd_ = 0;  // no item from here to there
};
