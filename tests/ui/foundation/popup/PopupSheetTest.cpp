#include "ControlFixture.h"
#include "ReferencePicture.h"
#include "TPicker.h"
#include "TcxBaseHintWindow.h"
#include "TcxDragAndDropArrow.h"
#include "TcxSizeFrame.h"

namespace {

class PopupSheetTest : public ControlFixture {
 protected:
  // What covers the form belongs to the picture.
  template <class T>
  T* Float(T* window) {
    window->SetVisible(true);
    floating.emplace_back(window);
    return window;
  }
  TRect OnScreen(TRect rect) {
    const TPoint origin = form->ClientOrigin();
    OffsetRect(rect, origin.X, origin.Y);
    return rect;
  }
  void TearDown() override {
    floating.clear();
    ControlFixture::TearDown();
  }
  std::vector<Owned<TObject>> floating;
};

TEST_F(PopupSheetTest, WhatFloatsAboveAForm) {
  form = MakeForm(460, 220);
  auto* picker = New<TPicker>(form);
  picker->SetBounds(20, 20, 160, 24);
  picker->popup->SetCaptureFocus(false);
  picker->popup->list->SetItemIndex(3);
  picker->SetParent(form);
  Application()->ProcessMessages();
  picker->Open();

  auto* hint = New<TcxBaseHintWindow>(Application());
  TRect text =
      hint->CalcHintRect(200, "Satellites in the meter's memory,\nsorted by position", nullptr);
  OffsetRect(text, 220, 20);
  hint->ActivateHint(OnScreen(text), "Satellites in the meter's memory,\nsorted by position");

  auto* image = New<TcxDragImage>(&TcxDragImage::CreatePopup);
  image->SetImageBounds({0, 0, 90, 24}, {0, 0});
  image->MoveTo(form->ClientToScreen({220, 90}));
  image->BitmapCanvas()->FillRectWithColor({0, 0, 90, 24}, clHighlight);
  Float(image);

  auto* frame = New<TcxSizeFrame>(&TcxSizeFrame::CreateWithFrameWidth, 3);
  frame->SetFrameRect(OnScreen({340, 90, 430, 190}));
  Float(frame);

  // An insertion line between two columns, and one between two rows.
  const auto point = [&](const TRect& line, TcxDragArrowSide side) {
    auto* arrow = New<TcxDragAndDropArrow>(&TcxDragAndDropArrow::CreateArrow, true);
    arrow->ShowAtRect(form, line, side, {});
    Float(arrow);
  };
  point({235, 145, 235, 180}, dasTop);
  point({235, 145, 235, 180}, dasBottom);
  point({270, 162, 310, 162}, dasLeft);
  point({270, 162, 310, 162}, dasRight);
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/foundation/popup/popups.png"));
}

}  // namespace
