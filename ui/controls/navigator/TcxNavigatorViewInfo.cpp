#include "TcxNavigatorViewInfo.h"

#include <algorithm>

#include "Living.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxLookAndFeel.h"
#include "TcxTimer.h"
#include "TextMeasuring.h"

// Where everything of a navigator lies.

void TcxNavigatorViewInfo::Create(IcxNavigatorOwner* owner, bool inPlace) {
  owner_ = owner;
  inPlace_ = inPlace;
  pressTimer_ = NewWaitingTimer(TNotifyEvent::Of<&TcxNavigatorViewInfo::RepeatPress>(this));
  hintTimer_ =
      NewWaitingTimer(TNotifyEvent::Of<&TcxNavigatorViewInfo::HintIsDue>(this), kHintDelay);
}

void TcxNavigatorViewInfo::Destroy() {
  ShowHint(false);
  Free(pressTimer_);
  Free(hintTimer_);
}

TcxPainterClass TcxNavigatorViewInfo::Painter() const {
  return owner_->GetNavigatorLookAndFeel()->GetPainterForThemedObject(tcButton);
}

IcxNavigatorInfoPanel* TcxNavigatorViewInfo::InfoPanel() const {
  auto* owner = dynamic_cast<IcxNavigatorOwner2*>(owner_);
  IcxNavigatorInfoPanel* panel = owner ? owner->GetNavigatorInfoPanel() : nullptr;
  return panel && panel->IsInfoPanelVisible() ? panel : nullptr;
}

TSize TcxNavigatorViewInfo::PanelSize(const std::string& text) const {
  if (text.empty()) return {};
  // Numbers that change, or grow a little, leave the buttons where they are.
  std::string widest = text + "00";
  std::replace_if(
      widest.begin(), widest.end(), [](char c) { return c >= '0' && c <= '9'; }, '0');
  return TextSizeWithFont(InfoPanel()->InfoPanelParams().Font, widest);
}

TSize TcxNavigatorViewInfo::ImageSize(const TcxNavigatorButton* button) const {
  const TcxPainterClass skin = owner_->GetNavigatorLookAndFeel()->SkinPainter();
  if (skin && !button->HasOwnImage()) return skin->ButtonImageMinSize();
  const TCustomImageList* images = button->ImageList();
  return {images->Width(), images->Height()};
}

TSize TcxNavigatorViewInfo::ButtonSize(const TcxNavigatorButton* button,
                                       bool useImageHeight) const {
  const TSize image = ImageSize(button);
  const TRect borders = Painter()->ButtonGroupBorderWidths(3, 1);
  return {image.cx + borders.Left + borders.Right + 1,
          (useImageHeight ? image.cy : 0) + borders.Top + borders.Bottom + 1};
}

void TcxNavigatorViewInfo::Calculate(int& width, int& height, bool useImageHeight) {
  isDirty_ = true;
  const TcxCustomNavigatorButtons* buttons = owner_->GetNavigatorButtonSet();
  IcxNavigatorInfoPanel* panel = InfoPanel();
  panel_ = {{}, panel ? panel->InfoPanelText() : std::string()};
  const TSize panelSize = PanelSize(panel_.text);

  int needed = panelSize.cx;
  height = std::max(height, panelSize.cy);
  const std::vector<ButtonPlace> before = std::exchange(places_, {});
  for (int i = 0; i < kNavigatorButtonCount; ++i) {
    TcxNavigatorButton* button = buttons->Button(i);
    if (!button->Visible()) continue;
    const TSize size = ButtonSize(button, useImageHeight);
    // Until it is painted anew it looks as before.
    const auto same = std::ranges::find(before, button, &ButtonPlace::button);
    const bool enabled = same == before.end() ? button->IsEffectivelyEnabled() : same->enabled;
    places_.push_back({button, Bounds(0, 0, size.cx, 0), enabled});
    needed += size.cx;
    height = std::max(height, size.cy);
  }
  for (ObjectLink<TcxNavigatorButton>* button : {&hot_, &pressed_, &focused_})
    if (*button && !Find(button->Get())) *button = nullptr;

  const TRect all = owner_->GetNavigatorBounds();
  const int count = static_cast<int>(places_.size());
  const int extra = count > 0 ? std::max(width - needed, 0) / count : 0;
  width = needed + count * extra;
  if (count == 0) {
    if (panel) panel_.rect = all;
    return;
  }
  int x = all.Left;
  for (ButtonPlace& place : places_) {
    const bool isAfterPanel = place.button->Index() >= nbNext && panel_.rect.IsEmpty();
    if (isAfterPanel && !panel_.text.empty()) {
      panel_.rect = Bounds(x, all.Top, panelSize.cx, height);
      x = panel_.rect.Right;
    }
    place.rect = Bounds(x, all.Top, place.rect.Width() + extra, height);
    x = place.rect.Right;
  }
}

void TcxNavigatorViewInfo::Update() {
  const TRect bounds = owner_->GetNavigatorBounds();
  int width = bounds.Width(), height = bounds.Height();
  Calculate(width, height, false);
  UpdateButtonsEnabled();
  isDirty_ = false;
}

void TcxNavigatorViewInfo::UpdateButtonsEnabled() {
  for (ButtonPlace& place : places_) {
    const bool enabled = place.button->IsEffectivelyEnabled();
    if (std::exchange(place.enabled, enabled) != enabled) InvalidateButton(place.button);
  }
}

TcxNavigatorViewInfo::ButtonPlace* TcxNavigatorViewInfo::Find(const TcxNavigatorButton* button) {
  const auto found = std::ranges::find(places_, button, &ButtonPlace::button);
  return found == places_.end() ? nullptr : &*found;
}

TcxNavigatorViewInfo::ButtonPlace* TcxNavigatorViewInfo::FindAt(TPoint point) {
  const auto found = std::ranges::find_if(
      places_, [&](const ButtonPlace& place) { return PtInRect(place.rect, point); });
  return found == places_.end() ? nullptr : &*found;
}

TcxNavigatorButton* TcxNavigatorViewInfo::ButtonAt(TPoint point) {
  const ButtonPlace* place = FindAt(point);
  return place ? place->button : nullptr;
}

void TcxNavigatorControlNotifier::RefreshNavigators() {
  std::erase_if(navigators_, [](const auto& navigator) { return !navigator; });
  for (TcxNavigatorViewInfo* navigator : Living(navigators_)) navigator->UpdateButtonsEnabled();
}
