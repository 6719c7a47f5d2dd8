#include "TControl.h"

#include "DrawText.h"
#include "Store.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "TWinControl.h"
#include "WithoutZeros.h"

// What a control looks like, and what of it follows the parent.

void TControl::Show() {
  const Alive alive(this);
  if (parent_) parent_->ShowControl(this);
  if (alive) SetVisible(true);
}

void TControl::SetVisible(bool value) {
  if (visible_ == value) return;
  VisibleChanging();
  visible_ = value;
  const MessageScope memory;
  Perform(CM_VISIBLECHANGED, value);
  if (hostDockSite_) hostDockSite_->DockClientChanged(this, CM_VISIBLECHANGED);
  RequestAlign();
}

void TControl::SetEnabled(bool value) {
  if (Store(enabled_, value)) Perform(CM_ENABLEDCHANGED);
}

void TControl::SetColor(TColor value) {
  if (!Store(color_, value)) return;
  if (!takingParentValue_) parentColor_ = false;
  Perform(CM_COLORCHANGED);
}

void TControl::SetFont(TFont* value) {
  font_->Assign(value);
}

void TControl::FontChanged(TObject*) {
  if (!takingParentValue_) parentFont_ = false;
  Perform(CM_FONTCHANGED);
}

void TControl::FollowParent(bool& follows, bool value, std::uint32_t message) {
  if (Store(follows, value) && parent_ && !IsIn(csReading)) Perform(message);
}

void TControl::SetParentColor(bool value) {
  FollowParent(parentColor_, value, CM_PARENTCOLORCHANGED);
}

void TControl::SetParentFont(bool value) {
  FollowParent(parentFont_, value, CM_PARENTFONTCHANGED);
}

void TControl::SetParentShowHint(bool value) {
  FollowParent(parentShowHint_, value, CM_PARENTSHOWHINTCHANGED);
}

void TControl::SetParentBiDiMode(bool value) {
  FollowParent(parentBiDiMode_, value, CM_PARENTBIDIMODECHANGED);
}

void TControl::SetBiDiMode(TBiDiMode value) {
  if (!Store(biDiMode_, value)) return;
  if (!takingParentValue_) parentBiDiMode_ = false;
  Perform(CM_BIDIMODECHANGED);
}

int TControl::DrawTextBiDiModeFlags(int flags) const {
  if (UseRightToLeftAlignment() && !(flags & DT_CENTER)) flags ^= DT_RIGHT;
  return UseRightToLeftReading() ? flags | DT_RTLREADING : flags;
}

void TControl::SetCursor(TCursor value) {
  if (Store(cursor_, value)) Perform(CM_CURSORCHANGED);
}

void TControl::SetShowHint(bool value) {
  if (!Store(showHint_, value)) return;
  if (!takingParentValue_) parentShowHint_ = false;
  Perform(CM_SHOWHINTCHANGED);
}

std::string TControl::Text() {
  const LRESULT length = Perform(WM_GETTEXTLENGTH);
  if (length <= 0) return {};
  std::string text(static_cast<std::size_t>(length) + 1, '\0');
  const LRESULT copied = Perform(WM_GETTEXT, text.size(), reinterpret_cast<LPARAM>(text.data()));
  text.resize(static_cast<std::size_t>(std::clamp<LRESULT>(copied, 0, length)));
  return text;
}

void TControl::SetText(const std::string& value) {
  if (HasText(value)) return;
  const bool isOther = Text() != value;  // else it may only be selected anew
  const MessageScope memory;
  Perform(WM_SETTEXT, 0, reinterpret_cast<LPARAM>(WithoutZeros(value).c_str()));
  if (!isOther) return;
  Perform(CM_TEXTCHANGED);
  if (hostDockSite_) hostDockSite_->DockClientChanged(this, CM_TEXTCHANGED);
}

void TControl::Invalidate() {
  InvalidateIn(parent_, visible_, controlStyle_.Has(csOpaque));
}

void TControl::InvalidateIn(TWinControl* parent, bool isVisible, bool isOpaque) {
  if (!isVisible || !parent || !parent->HandleAllocated()) return;
  const TRect bounds = BoundsRect();
  parent->InvalidateArea(bounds, !isOpaque);
}

void TControl::Update() {
  if (parent_) parent_->Update();
}

void TControl::Repaint() {
  Invalidate();
  Update();
}
