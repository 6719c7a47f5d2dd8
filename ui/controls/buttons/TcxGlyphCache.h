#pragma once

#include <vector>

#include "TcxImageList.h"

// Pictures of one size that buttons have prepared. A place that is given back is used again.
class TcxGlyphList : public TcxImageList {
  CLASS(TcxGlyphList, TcxImageList)
 public:
  int AddGlyph(TBitmap* picture, TBitmap* mask);  // answers its place
  void ReleaseGlyph(int place);
  int UsedCount() const;

 private:
  std::vector<bool> used_;
};

// The lists that all buttons share, one for each size.
class TcxGlyphCache {
 public:
  static TcxGlyphCache& Instance();
  TcxGlyphList* GetList(TSize size);
  // Frees the list if none of its pictures is in use.
  void ReleaseList(TcxGlyphList* list);
  bool IsEmpty() const { return lists_.empty(); }

 private:
  std::vector<Owned<TcxGlyphList>> lists_;
};
