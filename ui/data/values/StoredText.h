#pragma once

#include <cstdint>
#include <cstring>
#include <string_view>

// A text in 16 bytes of plain memory: up to 12 characters stand inside, longer ones on the heap.
// Zeroed memory is the empty text. It frees nothing by itself; who gives the memory up calls Clear.
class StoredText {
 public:
  std::string_view View() const { return {length_ <= kInside ? inside_ : Heap(), length_}; }

  void Assign(std::string_view text) {
    // The text may be a part of the old one.
    char* target = inside_;
    char* heap = text.size() > kInside ? new char[text.size()] : nullptr;
    char* const old = length_ > kInside ? Heap() : nullptr;
    if (heap) target = heap;
    if (!text.empty()) std::memmove(target, text.data(), text.size());
    if (heap) std::memcpy(inside_, &heap, sizeof heap);
    delete[] old;
    length_ = static_cast<std::uint32_t>(text.size());
  }
  void Clear() {
    if (length_ > kInside) delete[] Heap();
    length_ = 0;
  }

 private:
  static constexpr std::uint32_t kInside = 12;
  char* Heap() const {
    char* heap;
    std::memcpy(&heap, inside_, sizeof heap);
    return heap;
  }

  std::uint32_t length_;
  char inside_[kInside];
};
static_assert(sizeof(StoredText) == 16);
