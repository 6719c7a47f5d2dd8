#include "TCustomTeePanel.h"

#include "Blits.h"
#include "ChartSettings.h"
#include "CopyPublished.h"
#include "Guards.h"
#include "Numbers.h"
#include "Published.h"
#include "Regions.h"
#include "TBitmap.h"
#include "TControlCanvas.h"
#include "TReader.h"
#include "TScreen.h"
#include "TWriter.h"

std::span<const Published> TCustomTeePanel::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BevelInner).Default(bvNone),
      PROPERTY(BevelOuter).Default(bvRaised),
      PROPERTY(BevelWidth).Default(1),
      PROPERTY(BorderWidth).Default(0),
      PROPERTY(Color).Names(kColorNames).Stored<&TCustomTeePanel::IsColorStored>(),
      PROPERTY(TabStop).Default(true),
      PROPERTY(Border),
      PROPERTY(BorderRound).Default(0),
      PROPERTY(Emboss),
      PROPERTY(MarginBottom).Default(4),
      PROPERTY(MarginLeft).Default(3),
      PROPERTY(MarginRight).Default(3),
      PROPERTY(MarginTop).Default(4),
      PROPERTY(MarginUnits).Default(muPercent),
      PROPERTY(Monochrome).Default(false),
      PROPERTY(Panning),
      MEMBER(PrintProportional).Default(true),
      PROPERTY(Shadow),
      PROPERTY(View3D).Default(true),
      PROPERTY(View3DOptions),
      MEMBER(OnBeforePrint),
  };
  return items;
}

void TCustomTeePanel::Create(TComponent* owner) {
  const auto changed = TNotifyEvent::Of<&TCustomTeePanel::NotifyChange>(this);
  border_ = New<TChartHiddenPen>(changed);
  border_->InitEndStyle(esFlat);
  border_->InitColor(clActiveBorder);
  shadow_ = New<TTeeShadow>(changed);
  emboss_ = New<TTeeEmboss>(changed);
  panning_ = New<TTeePanning>();
  view3DOptions_ = New<TView3DOptions>(changed);
  Inherited::Create(owner);
  RemoveStyle(csSetCaption);
  AddStyle(csOpaque);  // the surface covers all of it
  SetTabStop(true);
  SetBounds(Left(), Top(), 400, 250);
  defaultCanvas_ = IsIn(csDesigning) && !IsIn(csLoading)
                       ? ReadChartSettingString("DefaultCanvas", "TGDIPlusCanvas")
                       : "TGDIPlusCanvas";
  ChooseSurface();
  RepaintEnabled = true;
}

void TCustomTeePanel::FreeParts() {
  Free(surface_);
  Free(nextSurface_);
  Free(border_);
  Free(emboss_);
  Free(shadow_);
  Free(view3DOptions_);
  Free(panning_);
}

void TCustomTeePanel::Assign(TPersistent* source) {
  auto* panel = CopyPublished(this, source);
  if (!panel) return Inherited::Assign(source);
  SetBevelInner(panel->BevelInner());
  SetBevelOuter(panel->BevelOuter());
  SetBevelWidth(panel->BevelWidth());
  SetBorderWidth(panel->borderWidth_);
  surface_->SetBuffered(panel->surface_->Buffered());
  SetColor(panel->Color());
  PrintMargins = panel->PrintMargins;
}

// --- Settings ---

void TCustomTeePanel::SetBorderRound(int value) {
  if (StoreValue(borderRound_, InReach(value)) && !IsIn(csLoading)) UpdateRegion();
}

void TCustomTeePanel::SetMonochrome(bool value) {
  if (Monochrome() == value) return;
  surface_->SetMonochrome(value);
  Invalidate();
}

void TCustomTeePanel::SetView3D(bool value) {
  if (!StoreValue(view3D_, value)) return;
  TTeeView3DEvent event;
  BroadcastEvent(event);
}

void TCustomTeePanel::SetBorderWidth(int value) {
  StoreValue(borderWidth_, std::max(InReach(value), 0));
}

// --- The surface ---

void TCustomTeePanel::ChooseSurface() {
  const ClassRef<TTeeCanvas3D> wanted = FindCanvasClass(defaultCanvas_);
  if (surface_ && surface_->ClassType() == wanted) return;
  const std::string name = defaultCanvas_;  // stays, also where the class is missing today
  SetDrawSurface(wanted.New());
  defaultCanvas_ = name;
}

void TCustomTeePanel::SetDrawSurface(TTeeCanvas3D* value) {
  if (isDrawing_) {
    Free(nextSurface_);
    nextSurface_ = value;
    return;
  }
  value->SetReferenceCanvas(Canvas());
  if (surface_) value->AssignSettings(surface_);
  Free(surface_);
  surface_ = value;
  defaultCanvas_ = value->ClassName();
  Invalidate();
}

void TCustomTeePanel::SetBrushCanvas(TColor color, TChartBrush* brush, TColor backColor) {
  if (brush->Style() != bsSolid && color == backColor)
    color = backColor == clBlack ? clWhite : clBlack;
  surface_->AssignBrushColors(brush, color, backColor);
}

// --- A pass ---

void TCustomTeePanel::Invalidate() {
  if (!RepaintEnabled || IsDying()) return;
  surface_->InvalidateBuffer();
  Inherited::Invalidate();
}

TRect TCustomTeePanel::GetRectangle() {
  return HandleAllocated() ? ClientRect() : TRect{0, 0, Width(), Height()};
}

int TCustomTeePanel::FrameWidth() const {
  const int bevels = (BevelInner() != bvNone) + (BevelOuter() != bvNone);
  return borderWidth_ + bevels * InReach(BevelWidth()) + border_->VisibleWidth();
}

TRect TCustomTeePanel::InitialPlotRect() const {
  const bool isPercent = marginUnits_ == muPercent;
  const int unitX = isPercent ? panelBounds_.Width() : 100;
  const int unitY = isPercent ? panelBounds_.Height() : 100;
  const int frame = FrameWidth();
  TRect rect{panelBounds_.Left + margins_.Left * unitX / 100 + frame,
             panelBounds_.Top + margins_.Top * unitY / 100 + frame,
             panelBounds_.Right - margins_.Right * unitX / 100 - frame,
             panelBounds_.Bottom - margins_.Bottom * unitY / 100 - frame};
  // Room for the shadow on its side, and for the emboss on the opposite one.
  if (shadow_->Visible()) {
    (shadow_->HorizSize() <= 0 ? rect.Left : rect.Right) -= 2 * shadow_->HorizSize();
    (shadow_->VertSize() <= 0 ? rect.Top : rect.Bottom) -= 2 * shadow_->VertSize();
  }
  if (emboss_->Visible()) {
    (emboss_->HorizSize() > 0 ? rect.Left : rect.Right) += 2 * emboss_->HorizSize();
    (emboss_->VertSize() > 0 ? rect.Top : rect.Bottom) += 2 * emboss_->VertSize();
  }
  return rect;
}

void TCustomTeePanel::SetPlotRect(const TRect& value) {
  // Never empty: axes divide by its size.
  const auto valid = [](int& from, int& to, int least, int whole) {
    from = std::max(from, least);
    if (to < from)
      to = from + 1;
    else if (to == from)
      to = from + std::max(whole, 1);
  };
  plotRect_ = value;
  valid(plotRect_.Left, plotRect_.Right, panelBounds_.Left, Width());
  valid(plotRect_.Top, plotRect_.Bottom, panelBounds_.Top, Height());
}

// Handlers may ask for another surface or open a message box, whose loop paints. Both wait.
template <class Body>
void TCustomTeePanel::Pass(Body body) {
  const Alive alive(this);
  const bool isInner = std::exchange(isDrawing_, true);
  Finally(body, [&] {
    if (!alive) return;
    isDrawing_ = isInner;
    if (isInner) return;
    if (nextSurface_) SetDrawSurface(std::exchange(nextSurface_, nullptr));
    if (std::exchange(isPaintDue_, false)) Inherited::Invalidate();
  });
}

void TCustomTeePanel::Draw(TCanvas* canvas, const TRect& rect) {
  const MessageScope scope;  // handlers may free the panel or what is on it
  panelBounds_ = surface_->InitWindow(canvas, view3DOptions_, view3D_, rect);
  if (Color() == clNone && surface_->Buffered())  // what lies behind shows through
    BitBlt(surface_->Handle(), 0, 0, rect.Width(), rect.Height(), canvas->Handle(), rect.Left,
           rect.Top, SRCCOPY);
  SetPlotRect(InitialPlotRect());
  DrawChartPass(panelBounds_);
  StopIfDying();
  surface_->ShowImage();
}

void TCustomTeePanel::Paint() {
  const TRect rect = GetRectangle();
  if (rect.IsEmpty()) return;
  if (isDrawing_)
    isPaintDue_ = true;
  else if (Color() == clNone || !surface_->ReDrawBitmap(Canvas(), rect))
    Pass([&] { Draw(Canvas(), rect); });
}

// --- Pictures of the panel ---

void TCustomTeePanel::DrawToCanvas(TCanvas* canvas, const TRect& rect) {
  Pass([&] {
    const TRect ownBounds = panelBounds_;
    const TRect ownPlot = plotRect_;
    Finally([&] { DrawElsewhere(canvas, rect); },
            [&] {
              if (IsDying() || ownBounds.IsEmpty() || panelBounds_ == ownBounds) return;
              // All places count by the last layout, which is to be the window's.
              const auto unseen = MakeOwned<TBitmap>();
              unseen->SetPixelFormat(pf24bit);
              unseen->SetSize(ownBounds.Right, ownBounds.Bottom);
              DrawElsewhere(unseen->Canvas(), ownBounds);
              plotRect_ = ownPlot;
            });
  });
}

template <class Tool>
static Owned<Tool> CopyOf(Tool* tool) {
  auto copy = MakeOwned<Tool>();
  copy->Assign(tool);
  return copy;
}

// The window's surface may be in the middle of its own pass. Who goes on drawing beside the chart
// keeps his font, brush and pen.
void TCustomTeePanel::DrawElsewhere(TCanvas* canvas, const TRect& rect) {
  const auto font = CopyOf(canvas->Font());
  const auto brush = CopyOf(canvas->Brush());
  const auto pen = CopyOf(canvas->Pen());
  TTeeCanvas3D* own = surface_;
  const bool wasEnabled = std::exchange(RepaintEnabled, false);
  surface_ = own->Twin();
  surface_->SetReferenceCanvas(canvas);
  surface_->SetBuffered(false);
  Finally([&] { Draw(canvas, rect); },
          [&] {
            canvas->SetFont(font.get());
            canvas->SetBrush(brush.get());
            canvas->SetPen(pen.get());
            if (IsDying()) return Free(own);
            Free(surface_);
            surface_ = own;
            RepaintEnabled = wasEnabled;
          });
}

Owned<TBitmap> TCustomTeePanel::CreateBitmap(TColor backColor, const TRect& rect, int dotsPerInch,
                                             TPixelFormat format) {
  auto bitmap = MakeOwned<TBitmap>();
  TBitmap* buffer = surface_->ValidBuffer();
  if (buffer && backColor == Color() && buffer->Width() == rect.Width() &&
      buffer->Height() == rect.Height()) {
    bitmap->Assign(buffer);
  } else {
    bitmap->SetPixelFormat(pf24bit);
    bitmap->SetSize(rect.Width(), rect.Height());
    bitmap->Canvas()->Brush()->SetColor(backColor == clDefault ? Color() : backColor);
    bitmap->Canvas()->FillRect({0, 0, rect.Width(), rect.Height()});
    DrawToCanvas(bitmap->Canvas(), {0, 0, rect.Width(), rect.Height()});
  }
  bitmap->SetPixelFormat(format);
  if (dotsPerInch > 0) bitmap->SetDotsPerInch(dotsPerInch);
  return bitmap;
}

void TCustomTeePanel::AssignTo(TPersistent* target) {
  if (!Is<TGraphic>(target) && !Is<TPicture>(target)) return Inherited::AssignTo(target);
  target->Assign(CreateBitmap().get());
}

// --- Window ---

void TCustomTeePanel::UpdateRegion() {
  if (!HandleAllocated()) return;
  SetWindowRgn(Handle(),
               borderRound_ > 0
                   ? CreateRoundRectRgn(0, 0, Width() + 1, Height() + 1, borderRound_, borderRound_)
                   : HRGN(),
               true);
}

void TCustomTeePanel::CreateWnd() {
  Inherited::CreateWnd();
  // A chart that was made in code has the size at which it is first shown for reference.
  if (referenceSize_ == TSize{}) referenceSize_ = {Width(), Height()};
  if (borderRound_ > 0) UpdateRegion();
}

void TCustomTeePanel::Resize() {
  if (!IsIn(csLoading)) {
    if (borderRound_ > 0) UpdateRegion();
    if (view3DOptions_->ZoomText() == ztAuto) {
      const auto growth = [](int size, int reference) {
        return reference > 0 ? Round((size - reference) * 100.0 / reference) : 0;
      };
      view3DOptions_->SetFontZoom(
          100 + std::max(growth(Height(), referenceSize_.cy), growth(Width(), referenceSize_.cx)));
    }
  }
  Inherited::Resize();
}

bool TCustomTeePanel::ParentBackground() const {
  return Color() == clNone;
}

void TCustomTeePanel::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_GETDLGCODE:
      Inherited::Dispatch(message);
      message.Result |= DLGC_WANTARROWS;
      return;
    case WM_ERASEBKGND:
      if (Color() == clNone) break;
      message.Result = 1;
      return;
    case CM_COLORCHANGED:
      // Without one, what lies behind is to be drawn anew under each pass.
      Color() == clNone ? RemoveStyle(csOpaque) : AddStyle(csOpaque);
      [[fallthrough]];
    case CM_SYSCOLORCHANGE:
      Inherited::Dispatch(message);
      return Invalidate();
    default:
      break;
  }
  Inherited::Dispatch(message);
}

// --- Mouse ---

void TCustomTeePanel::BroadcastEvent(TTeeEvent& event) {
  if (IsDying()) return;
  event.Sender = this;
  const bool isMouse = dynamic_cast<TTeeMouseEvent*>(&event);
  const Alive alive(this);
  bool isOpen = true;
  listeners_.Tell([&](auto* listener) {
    if (isOpen) listener->TeeEvent(event);
    isOpen = alive && !(isMouse && MouseHandled);
  });
}

void TCustomTeePanel::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  // The field that is left for it may hold the press back.
  const bool takesFocus = TabStop() && Parent() && !Focused() && CanFocus();
  if (takesFocus) SetFocus();
  if (IsDying()) return;
  MouseHandled = takesFocus && !Focused();
  if (MouseHandled) return;
  Inherited::MouseDown(button, shift, x, y);
  TTeeMouseEvent event(TeeMouseKind::Down, button, shift, x, y);
  if (!MouseHandled) BroadcastEvent(event);
}

void TCustomTeePanel::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  MouseHandled = false;
  Inherited::MouseUp(button, shift, x, y);
  TTeeMouseEvent event(TeeMouseKind::Up, button, shift, x, y);
  BroadcastEvent(event);
}

void TCustomTeePanel::MouseMove(TShiftState shift, int x, int y) {
  MouseHandled = false;
  Inherited::MouseMove(shift, x, y);
  if (IsIn(csDesigning)) return;
  TTeeMouseEvent event(TeeMouseKind::Move, mbLeft, shift, x, y);
  BroadcastEvent(event);
}

void TCustomTeePanel::DblClick() {
  MouseHandled = false;
  Inherited::DblClick();
  if (MouseHandled) Abort();
}

void TCustomTeePanel::MouseLeave(TControl* control) {
  if (control == this) {
    ReturnCursor();
    if (panning_->InsideBounds) panning_->Dragging = false;
    TMouseLeaveEvent event;
    BroadcastEvent(event);
    if (IsDying()) return;
  }
  Inherited::MouseLeave(control);
}

// The program may give it another one meanwhile, which stays.
void TCustomTeePanel::LendCursor(TCursor value) {
  if (Cursor() != lentCursor_) savedCursor_ = Cursor();
  lentCursor_ = value;
  SetCursor(value);
}

void TCustomTeePanel::ReturnCursor() {
  const std::optional<TCursor> lent = std::exchange(lentCursor_, std::nullopt);
  if (lent == Cursor()) SetCursor(savedCursor_);
}

// --- Stored forms ---

void TCustomTeePanel::ReadState(TReader* reader) {
  RepaintEnabled = false;
  const MessageScope memory;
  Finally([&] { Inherited::ReadState(reader); },
          [&] {
            RepaintEnabled = true;
            Invalidate();
          });
}

void TCustomTeePanel::Loaded() {
  Inherited::Loaded();
  if (!defaultCanvas_.empty()) ChooseSurface();
  if (borderRound_ > 0) UpdateRegion();
  referenceSize_ = {Width(), Height()};
}

void TCustomTeePanel::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "DefaultCanvas", [this](TReader& reader) { defaultCanvas_ = reader.ReadString(); },
      [this](TWriter& writer) { writer.WriteString(defaultCanvas_); }, true);
  filer->DefineProperty(
      "BorderStyle",
      [this](TReader& reader) { border_->SetVisible(reader.ReadIdent() == "bsSingle"); }, nullptr,
      false);
}
