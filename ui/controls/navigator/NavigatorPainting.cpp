#include "PaintUnderControl.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxLookAndFeel.h"
#include "TcxNavigatorViewInfo.h"
#include "WindowPainting.h"
#include "cxGeometry.h"

TcxButtonState TcxNavigatorViewInfo::StateOf(const ButtonPlace& place) const {
  if (!place.enabled) return cxbsDisabled;
  if (hot_ != place.button) return cxbsNormal;
  return pressed_ == place.button ? cxbsPressed : cxbsHot;
}

void TcxNavigatorViewInfo::Paint() {
  if (isDirty_) Update();
  const auto owned = MakeOwned<TcxCanvas>(owner_->GetNavigatorCanvas());
  TcxCanvas* canvas = owned.get();
  const TcxPainterClass painter = Painter();
  const TRect bounds = owner_->GetNavigatorBounds();
  // The native look leaves its corners open.
  PaintParentUnderControl(owner_->GetNavigatorControl(), canvas, bounds);
  if (IsDying()) return;
  for (int i = 0; i < static_cast<int>(places_.size()); ++i) PaintButton(canvas, i);
  painter->PaintButtonGroupFrame(canvas, bounds,
                                 inPlace_ && owner_->GetNavigatorControl()->Enabled(), isSelected_);
  if (IcxNavigatorInfoPanel* panel = InfoPanel()) PaintPanel(canvas, panel);
  // What the control paints later leaves it alone.
  if (inPlace_) canvas->ExcludeRectFromClip(bounds);
}

void TcxNavigatorViewInfo::PaintButton(TcxCanvas* canvas, int position) {
  const ButtonPlace& place = places_[position];
  const TcxPainterClass painter = Painter();
  const TcxButtonState state = StateOf(place);
  const int count = static_cast<int>(places_.size());
  // It may reach over the next one: the line between them belongs to both.
  const TRect rect = painter->GroupButtonDisplayBounds(place.rect, count, position);
  if (!canvas->IsRectVisible(rect)) return;
  painter->PaintGroupButton(canvas, rect, state, count, position, clWindow);

  const TRect inside = RectInsideMargins(rect, painter->ButtonGroupBorderWidths(count, position));
  const TSize size = ImageSize(place.button);
  const int shift = state == cxbsPressed ? 1 : 0;
  const TRect image =
      Bounds(inside.Left + (inside.Width() - size.cx) / 2 + shift,
             inside.Top + (inside.Height() - size.cy) / 2 + shift, size.cx, size.cy);
  painter->PaintButtonImage(canvas, place.button->ImageList(), place.button->ImageInList(),
                            state != cxbsDisabled, image);
  if (owner_->IsNavigatorTabStop() && owner_->IsNavigatorFocused() &&
      place.button == FocusedButton())
    canvas->DrawFocusFrame(image);
}

void TcxNavigatorViewInfo::PaintPanel(TcxCanvas* canvas, IcxNavigatorInfoPanel* panel) {
  const TcxViewParameters params = panel->InfoPanelParams();
  const int border = owner_->GetNavigatorLookAndFeel()->GetPainter()->ControlBorderWidth();
  if (params.Color != clDefault) canvas->SetBrushColor(params.Color);
  canvas->FillOrTileRect(RectInflatedBy(panel_.rect, -border, -border), params.Bitmap);
  canvas->SetCanvasFont(params.Font);
  canvas->CanvasFont()->SetColor(params.TextColor);
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->DrawTextInRect(panel_.text, panel_.rect, ctCenter | ctVCenter | ctSingleLine);
  canvas->CanvasBrush()->SetStyle(bsSolid);
}

// The last one that was pressed.
TcxNavigatorButton* TcxNavigatorViewInfo::FocusedButton() const {
  if (focused_) return focused_.Get();
  return places_.empty() ? nullptr : places_.front().button;
}

void TcxNavigatorViewInfo::InvalidateButton(const TcxNavigatorButton* button) {
  const ButtonPlace* place = Find(button);
  const TWinControl* control = owner_->GetNavigatorControl();
  if (place && control->HandleAllocated())
    InvalidateRect(control->WindowHandle(), &place->rect, false);
}
