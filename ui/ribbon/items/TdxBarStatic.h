#pragma once

#include "TdxBarItem.h"

// A text with a picture that is no button, for bars and menus. In a bar at the side it lies turned.
class TdxBarStatic : public TdxBarItem {
  PUBLISHED_CLASS(TdxBarStatic, TdxBarItem)
 public:
  void Create(TComponent* owner) override;

  TAlignment Alignment() const { return alignment_; }
  void SetAlignment(TAlignment value);
  TdxBarStaticBorderStyle BorderStyle() const { return borderStyle_; }
  void SetBorderStyle(TdxBarStaticBorderStyle value);
  // Along the bar and across it; 0 is what the content needs.
  void SetWidth(int value) override { Inherited::SetWidth(value < 0 ? 0 : value); }
  int Height() const { return height_; }
  void SetHeight(int value) { PutSize(height_, value); }
  int LeftIndent() const { return leftIndent_; }
  void SetLeftIndent(int value) { PutSize(leftIndent_, value); }
  int RightIndent() const { return rightIndent_; }
  void SetRightIndent(int value) { PutSize(rightIndent_, value); }
  // It can be clicked all the same.
  bool AllowClick = false;

  bool CanClick() override { return AllowClick; }
  bool IsLinkEnabled(TdxBarItemLink* link) override { return false; }
  bool HasOwnBackground() override { return true; }
  void WidthChanged() override;

 private:
  void PutSize(int& size, int value);

  int height_ = 0;
  int leftIndent_ = 0;
  int rightIndent_ = 0;
  TAlignment alignment_ = taCenter;
  TdxBarStaticBorderStyle borderStyle_ = sbsNone;
};

// The same with a progress bar after it.
class TdxBarProgressItem : public TdxBarStatic {
  PUBLISHED_CLASS(TdxBarProgressItem, TdxBarStatic)
 public:
  void Create(TComponent* owner) override;

  // clDefault: as the look has it.
  TColor Color() const { return color_; }
  void SetColor(TColor value);
  int Min() const { return min_; }
  void SetMin(int value);
  int Max() const { return max_; }
  void SetMax(int value);
  int Position() const { return position_; }
  void SetPosition(int value);
  // Without it the bar is made of blocks.
  bool Smooth() const { return smooth_; }
  void SetSmooth(bool value);
  int Step = 10;

 private:
  void SetRange(int min, int max);

  TColor color_ = clDefault;
  int min_ = 0;
  int max_ = 100;
  int position_ = 0;
  bool smooth_ = false;
};
