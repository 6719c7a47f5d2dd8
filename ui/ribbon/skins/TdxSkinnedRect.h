#pragma once

#include <memory>
#include <string>

#include "SkinSheet.h"

// One part of a skin: a place in a sheet, drawn at any size. Borders as wide as the margins keep
// their size, what is between them is stretched.
class TdxSkinnedRect : public TObject {
  CLASS(TdxSkinnedRect, TObject)
 public:
  // The margins are widths.
  void LoadFromBitmap(const std::shared_ptr<SkinSheet>& sheet, const TRect& source,
                      const TRect& margins = {});
  void Draw(HDC dc, const TRect& rect, std::uint8_t alpha = 255);

  int ID() const { return id_; }
  void SetID(int value) { id_ = value; }
  const std::string& Name() const { return name_; }
  void SetName(const std::string& value) { name_ = value; }
  // Nearest neighbour, or smooth.
  int InterpolationMode() const { return interpolation_; }
  void SetInterpolationMode(int value) { interpolation_ = value; }

  const TRect& Source() const { return source_; }
  const TRect& Margins() const { return margins_; }
  TSize MinSize() const { return {margins_.Left + margins_.Right, margins_.Top + margins_.Bottom}; }
  // Without the content offsets: 8 each, or the margins once there is a picture.
  TRect GetContentRect(const TRect& rect) const;

 private:
  bool LiesIn(const PixelBuffer& sheet) const;

  std::shared_ptr<SkinSheet> sheet_;
  TRect source_;
  TRect margins_;
  TRect contentOffsets_{8, 8, 8, 8};
  int id_ = -1;
  int interpolation_ = gpInterpolationDefault;
  std::string name_;
};
