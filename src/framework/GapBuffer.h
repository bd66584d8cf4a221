// A sequence that is quick to change near the place where it was changed last: filled from its end, from its top, or
// with items taken out and put back in turn. The free room lies where the last change was.
#pragma once

template <class T>
class GapBuffer {
 public:
  int64_t Size() const { return std::ssize(mItems) - (mGapEnd - mGap); }
  T& operator[](int64_t index) { return mItems[static_cast<size_t>(index < mGap ? index : index + mGapEnd - mGap)]; }
  const T& operator[](int64_t index) const { return const_cast<GapBuffer&>(*this)[index]; }

  void Insert(int64_t index, T item) {
    if (mGap == mGapEnd) Grow();
    MoveGap(index);
    mItems[static_cast<size_t>(mGap++)] = std::move(item);
  }

  void Remove(int64_t first, int64_t end) {
    MoveGap(first);
    for (int64_t i = first; i < end; ++i) mItems[static_cast<size_t>(mGapEnd++)] = T();
  }

 private:
  void MoveGap(int64_t index) {
    const auto begin = mItems.begin();
    if (index < mGap) std::move_backward(begin + index, begin + mGap, begin + mGapEnd);
    if (index > mGap) std::move(begin + mGapEnd, begin + mGapEnd + (index - mGap), begin + mGap);
    mGapEnd += index - mGap;
    mGap = index;
  }

  void Grow() {
    const int64_t size = std::ssize(mItems);
    mItems.resize(static_cast<size_t>(size + size / 2 + 16));
    MoveGap(size);
    mGapEnd = std::ssize(mItems);
  }

  std::vector<T> mItems;
  int64_t mGap = 0, mGapEnd = 0;  // no item from here to there
};
