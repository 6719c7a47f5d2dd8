#include "TdxStatusBarKeyboardStatePanelStyle.h"

#include "CopyPublished.h"
#include "Input.h"
#include "Published.h"
#include "Store.h"
#include "TdxCustomStatusBar.h"
#include "TdxStatusBarKeyboardStateNotifier.h"
#include "TdxStatusBarPainter.h"

// --- Appearance of a key ---

std::span<const Published> TdxStatusBarKeyStateAppearance::PublishedItems() {
  static constexpr Published items[] = {
      // It starts as the font's, whatever that is.
      PROPERTY(ActiveFontColor).Names(kColorNames).NoDefault(),
      PROPERTY(InactiveFontColor).Names(kColorNames).Default(clBtnShadow),
      PROPERTY(ActiveCaption).NoDefault(),
      PROPERTY(InactiveCaption).NoDefault(),
  };
  return items;
}

void TdxStatusBarKeyStateAppearance::Create(TdxStatusBarKeyboardState key, TColor activeColor) {
  struct Key {
    int code;
    const char* active;
    const char* inactive;
  };
  constexpr Key keys[] = {{VK_CAPITAL, "CAPS", "CAPS"},
                          {VK_NUMLOCK, "NUM", "NUM"},
                          {VK_SCROLL, "SCRL", "SCRL"},
                          {VK_INSERT, "OVR", "INS"}};
  code_ = keys[key].code;
  activeFontColor_ = activeColor;
  activeCaption_ = keys[key].active;
  inactiveCaption_ = keys[key].inactive;
}

int TdxStatusBarKeyStateAppearance::GetKeyCellWidth(TcxCanvas* canvas) const {
  return std::max(canvas->WidthOfText(activeCaption_), canvas->WidthOfText(inactiveCaption_)) + 4;
}

// --- The panel ---

std::span<const Published> TdxStatusBarKeyboardStatePanelStyle::PublishedItems() {
  using This = TdxStatusBarKeyboardStatePanelStyle;
  static constexpr Published items[] = {
      PROPERTY(Color).Names(kColorNames).NoDefault().Stored<&ThisClass::HasOwnColor>(),
      PROPERTY(Font).Stored<&ThisClass::HasOwnFont>(),
      PROPERTY(KeyboardStates)
          .Default(
              TdxStatusBarKeyboardStates{dxksCapsLock, dxksNumLock, dxksScrollLock, dxksInsert}),
      PROPERTY(FullRect).Default(false),
      Property<&This::KeyAppearance<dxksCapsLock>, &This::SetKeyAppearance<dxksCapsLock>>(
          "CapsLockKeyAppearance"),
      Property<&This::KeyAppearance<dxksNumLock>, &This::SetKeyAppearance<dxksNumLock>>(
          "NumLockKeyAppearance"),
      Property<&This::KeyAppearance<dxksScrollLock>, &This::SetKeyAppearance<dxksScrollLock>>(
          "ScrollLockKeyAppearance"),
      Property<&This::KeyAppearance<dxksInsert>, &This::SetKeyAppearance<dxksInsert>>(
          "InsertKeyAppearance"),
      PROPERTY(ParentFont).Default(true),
  };
  return items;
}

void TdxStatusBarKeyboardStatePanelStyle::Create(TdxStatusBarPanel* panel) {
  Inherited::Create(panel);
  notifier_ = New<TdxStatusBarKeyboardStateNotifier>(StatusBar());
  for (const auto key : {dxksCapsLock, dxksNumLock, dxksScrollLock, dxksInsert}) {
    appearances_[key] = New<TdxStatusBarKeyStateAppearance>(key, Font()->Color());
    appearances_[key]->OnChange =
        TNotifyEvent::Of<&TdxStatusBarKeyboardStatePanelStyle::AppearanceChanged>(this);
    notifier_->AddKey(appearances_[key]->Code());
  }
}

void TdxStatusBarKeyboardStatePanelStyle::Destroy() {
  Free(notifier_);
  for (TdxStatusBarKeyStateAppearance*& appearance : appearances_) Free(appearance);
}

void TdxStatusBarKeyboardStatePanelStyle::RestoreDefaults() {
  states_ = {dxksCapsLock, dxksNumLock, dxksScrollLock, dxksInsert};
  Inherited::RestoreDefaults();
}

void TdxStatusBarKeyboardStatePanelStyle::AssignFrom(TdxStatusBarPanelStyle* source) {
  Inherited::AssignFrom(source);
  CopyPublished(this, source);
}

void TdxStatusBarKeyboardStatePanelStyle::SetFullRect(bool value) {
  if (Store(fullRect_, value)) Panel()->Changed(true);
}

std::vector<TdxStatusBarKeyStateAppearance*> TdxStatusBarKeyboardStatePanelStyle::ShownKeys()
    const {
  std::vector<TdxStatusBarKeyStateAppearance*> keys;
  for (const auto key : {dxksCapsLock, dxksNumLock, dxksScrollLock, dxksInsert})
    // While the first keys are being made, the others are missing.
    if (states_.Has(key) && appearances_[key]) keys.push_back(appearances_[key]);
  return keys;
}

int TdxStatusBarKeyboardStatePanelStyle::GetContentMinWidth() {
  const auto keys = ShownKeys();
  if (keys.empty()) return 50;
  TcxCanvas* canvas = StatusBar()->GetActiveCanvas();
  canvas->SetCanvasFont(Font());
  const TRect extents = Painter()->GetPanelContentExtents(Panel(), !fullRect_);
  int width = static_cast<int>(keys.size() - 1) * Painter()->GetSeparatorSize(StatusBar());
  for (const auto* key : keys) width += key->GetKeyCellWidth(canvas) + extents.Left + extents.Right;
  return width;
}

void TdxStatusBarKeyboardStatePanelStyle::DrawContent(TcxCanvas* canvas, TRect rect,
                                                      ClassRef<TdxStatusBarPainter> painter) {
  Inherited::DrawContent(canvas, rect, painter);
  notifier_->Watch();
  canvas->SetCanvasFont(Font());
  const TRect extents = painter->GetPanelContentExtents(Panel(), !fullRect_);
  for (TdxStatusBarKeyStateAppearance* key : ShownKeys()) {
    rect.Right = rect.Left + extents.Left + extents.Right + key->GetKeyCellWidth(canvas);
    DrawKey(canvas, rect, key, painter);
    rect.Left = rect.Right + painter->GetSeparatorSize(StatusBar());
  }
}

void TdxStatusBarKeyboardStatePanelStyle::DrawKey(TcxCanvas* canvas, TRect rect,
                                                  TdxStatusBarKeyStateAppearance* key,
                                                  ClassRef<TdxStatusBarPainter> painter) {
  TdxCustomStatusBar* bar = StatusBar();
  const bool active = !bar->IsDesigning() && IsKeyToggledOn(key->Code());
  TColor color = active ? key->ActiveFontColor() : key->InactiveFontColor();
  painter->AdjustTextColor(bar, color, active);
  AdjustTextColor(color, active);
  if (!fullRect_) painter->DrawPanelBorder(bar, Panel()->Bevel(), rect, canvas);
  canvas->CanvasFont()->SetColor(color);
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->DrawTextInRect(active ? key->ActiveCaption() : key->InactiveCaption(), rect,
                         ctCenter | ctVCenter | ctSingleLine, bar->Enabled());
  canvas->CanvasBrush()->SetStyle(bsSolid);
}
