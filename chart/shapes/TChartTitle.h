#pragma once

#include "InReach.h"
#include "TStrings.h"
#include "TTeeCustomShapePosition.h"

// Lines of text above or below the plot area, from which they take their room.
class TChartTitle : public TTeeCustomShapePosition {
  PUBLISHED_CLASS(TChartTitle, TTeeCustomShapePosition)
 public:
  void Create(TCustomTeePanel* panel) override;
  void Assign(TPersistent* source) override;

  // The frame is as wide as the text.
  bool AdjustFrame() const { return adjustFrame_; }
  void SetAdjustFrame(bool value) { StoreValue(adjustFrame_, value); }
  TAlignment Alignment() const { return alignment_; }
  void SetAlignment(TAlignment value) { StoreValue(alignment_, value); }
  TStrings* Text() const { return text_; }
  void SetText(TStrings* value) { text_->Assign(value); }
  int VertMargin() const { return vertMargin_; }
  void SetVertMargin(int value) { StoreValue(vertMargin_, InReach(value)); }

  bool Clicked(int x, int y) const { return Visible() && PtInRect(ShapeBounds, {x, y}); }
  void Draw();

 protected:
  void FreeParts() override;
  virtual bool IsOnTop() const { return true; }

 private:
  int FrameWidth() const;
  void PlaceFrame(TSize text, int side);
  void DrawLines(int height, int side);
  void TakeRoom();
  TSize TextSize() const;

  TStringList* text_ = nullptr;
  int vertMargin_ = 5;
  TAlignment alignment_ = taCenter;
  bool adjustFrame_ = true;
};

class TChartFootTitle : public TChartTitle {
  CLASS(TChartFootTitle, TChartTitle)
 public:
  void Create(TCustomTeePanel* panel) override;

 protected:
  bool IsOnTop() const override { return false; }
};
