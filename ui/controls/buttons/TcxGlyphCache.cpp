#include "TcxGlyphCache.h"

#include <algorithm>

int TcxGlyphList::AddGlyph(TBitmap* picture, TBitmap* mask) {
  const auto free = std::ranges::find(used_, false);
  const int place = static_cast<int>(free - used_.begin());
  if (free == used_.end()) {
    used_.push_back(true);
    return Add(picture, mask);
  }
  *free = true;
  Replace(place, picture, mask);
  return place;
}

void TcxGlyphList::ReleaseGlyph(int place) {
  used_[place] = false;
}

int TcxGlyphList::UsedCount() const {
  return static_cast<int>(std::ranges::count(used_, true));
}

TcxGlyphCache& TcxGlyphCache::Instance() {
  static auto* const cache = new TcxGlyphCache;
  return *cache;
}

TcxGlyphList* TcxGlyphCache::GetList(TSize size) {
  for (const auto& list : lists_)
    if (list->Width() == size.cx && list->Height() == size.cy) return list.get();
  return lists_.emplace_back(New<TcxGlyphList>(&TcxGlyphList::CreateSize, size.cx, size.cy)).get();
}

void TcxGlyphCache::ReleaseList(TcxGlyphList* list) {
  if (list->UsedCount() == 0)
    std::erase_if(lists_, [list](const auto& owned) { return owned.get() == list; });
}
