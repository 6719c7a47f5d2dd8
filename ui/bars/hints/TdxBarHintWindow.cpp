#include "TdxBarHintWindow.h"

#include "IdxBarScreenTipProvider.h"
#include "Regions.h"
#include "TCustomdxBarControl.h"
#include "TFont.h"
#include "TScreen.h"
#include "TcxCanvas.h"
#include "TdxBarHintViewInfo.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "WindowRoutines.h"

void TdxBarHintWindow::Create(TComponent* owner) {
  Inherited::Create(owner);
  canvas_ = New<TcxCanvas>(Canvas());
}

void TdxBarHintWindow::FreeParts() {
  Free(viewInfo_);
  Free(canvas_);
}

bool TdxBarHintWindow::ShowBarHint(TdxBarManager* manager, TObject* object, const std::string& text,
                                   const std::string& shortCut) {
  Free(viewInfo_);
  auto* provider = Supports<IdxBarScreenTipProvider>(object);
  auto* bar = Cast<TCustomdxBarControl>(object);
  TdxBarPainter* painter = bar ? bar->GetPainter() : manager->DefaultPainter();
  viewInfo_ = provider ? provider->CreateHintViewInfo(text, shortCut)
                       : painter->CreateHintViewInfo(manager, text, shortCut, nullptr);
  if (!viewInfo_) return false;
  isScreenTip_ = viewInfo_->IsScreenTip();
  viewInfo_->InitializeWindow(this);
  Font()->Assign(manager->UseSystemFont() ? Screen()->HintFont() : manager->Font());
  canvas_->CanvasFont()->Assign(Font());
  viewInfo_->Calculate(canvas_);
  const TRect size = viewInfo_->Bounds();
  if (size.IsEmpty()) {
    HideBarHint();
    return false;
  }
  constexpr int kBelowCursor = 20;
  TPoint place = GetMouseCursorPosition();
  if (provider)
    place = provider->GetHintPosition(place, size.Height());
  else if (bar)
    place = painter->CalcHintPosition(bar, {}, place, size.Height());
  else
    place.Y += kBelowCursor;
  ActivateHint(Bounds(place.X, place.Y, size.Width(), size.Height()), text + shortCut);
  return true;
}

void TdxBarHintWindow::HideBarHint() {
  Free(viewInfo_);
  DestroyHandle();
}

void TdxBarHintWindow::Paint() {
  if (viewInfo_) viewInfo_->Paint(canvas_);
}

void TdxBarHintWindow::EnableRegion() {
  SetWindowRgn(WindowHandle(),
               isScreenTip_ ? CreateRoundRectRgn(0, 0, Width() + 1, Height() + 1, 2, 2) : HRGN(),
               false);
}
