#include "TGroupBox.h"

#include "Clipping.h"
#include "ControlItems.h"
#include "DrawText.h"
#include "LooksEnabled.h"
#include "Published.h"
#include "SavedDC.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "Theme.h"
#include "ThemeMeasures.h"

namespace {
constexpr int kCaptionLeft = ThemeMeasures::kGroupCaption;
constexpr int kBorder = 2;
}  // namespace

void TCustomGroupBox::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle({csAcceptsControls, csCaptureMouse, csClickEvents, csSetCaption, csDoubleClicks,
                   csParentBackground});
  SetBounds(0, 0, 185, 105);
}

void TCustomGroupBox::AdjustClientRect(TRect& rect) {
  Inherited::AdjustClientRect(rect);
  Canvas()->Font()->Assign(Font());
  rect.Top += Canvas()->TextHeight("0");
  InflateRect(rect, -kBorder, -kBorder);
}

void TCustomGroupBox::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_DIALOGCHAR:
      if (!IsAccel(static_cast<int>(message.WParam), Caption()) || !CanFocus())
        return Inherited::Dispatch(message);
      message.Result = 1;
      return SelectFirst();
    case CM_TEXTCHANGED:
      return Invalidate();
    case CM_FONTCHANGED:
      Inherited::Dispatch(message);
      return Realign();
    default:
      Inherited::Dispatch(message);
  }
}

void TCustomGroupBox::Paint() {
  const HDC dc = Canvas()->Handle();
  const std::string caption = Caption();
  TRect text{kCaptionLeft, 0, Width() - kCaptionLeft, 0};
  DrawText(dc, caption, text, DT_SINGLELINE | DT_CALCRECT);
  text.Right = std::min(text.Right, Width() - kCaptionLeft);
  TRect frame = ClientRect();
  frame.Top = Canvas()->TextHeight("0") / 2;
  {
    // The line stops where the caption stands.
    const SavedDC saved(dc);
    TRect gap = text;
    InflateRect(gap, ThemeMeasures::kGroupCaptionGap, 0);
    if (!caption.empty()) ExcludeClipRect(dc, gap);
    DrawThemeBackground(OpenThemeData("Button"), dc, BP_GROUPBOX, LooksEnabled(this) ? 1 : 2,
                        frame);
  }
  SetBkMode(dc, TRANSPARENT);
  if (!LooksEnabled(this)) SetTextColor(dc, ColorToRGB(clGrayText));
  DrawText(dc, caption, text, DT_SINGLELINE | DT_END_ELLIPSIS);
}

std::span<const Published> TGroupBox::PublishedItems() {
  static constexpr auto items = WithWindowItems<TGroupBox>({
      PROPERTY(Caption),
      PROPERTY(Color).Names(kColorNames).Stored<&TGroupBox::IsColorStored>(),
      MEMBER(Font).Stored<&TGroupBox::IsFontStored>(),
      PROPERTY(ParentColor).Default(true),
  });
  return items;
}
