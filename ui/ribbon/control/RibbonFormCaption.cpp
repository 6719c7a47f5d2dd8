#include "BarMdiMerging.h"
#include "RibbonFormFrame.h"
#include "Store.h"
#include "TApplication.h"
#include "TFont.h"
#include "TcxRegion.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonContextsViewInfo.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonHostForm.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonViewInfo.h"

// What the ribbon does for the caption and the frame of its form.

void TdxCustomRibbon::SetSupportNonClientDrawing(bool value) {
  if (!Store(supportNonClientDrawing_, value)) return;
  const Alive alive(this);
  CloseTabGroupsPopup();
  if (alive) AttachToForm();
}

// Other forms have the desktop's caption.
void TdxCustomRibbon::AttachToForm() {
  const auto paintedForm = [this] {
    const bool paints = supportNonClientDrawing_ && !IsDestroying() && !IsDesigning();
    return paints ? Cast<TdxRibbonHostForm>(GetParentForm(this)) : nullptr;
  };
  const Alive alive(this);
  // One helper serves one form. Handlers of the form that it leaves may move the ribbon again.
  TdxRibbonHostForm* form = paintedForm();
  if (captionHelper_ && !(form && form->CaptionHelper() == captionHelper_)) Free(captionHelper_);
  if (!alive) return;
  form = paintedForm();
  if (form && !captionHelper_) {
    captionHelper_ = New<TdxRibbonFormCaptionHelper>(this);
    form->SetCaptionHelper(captionHelper_);
  }
  if (alive) Changed();
}

void TdxCustomRibbon::SetMDIChildCaption(const std::string& value) {
  if (Store(mdiChildCaption_, value)) Changed();
}

std::string TdxCustomRibbon::GetFormCaptionText() {
  TCustomForm* form = GetParentForm(this);
  const std::string text = form ? form->Caption() : std::string();
  if (mdiChildCaption_.empty()) return text;
  return form->FormStyle() == fsMDIForm ? text + " - " + mdiChildCaption_
                                        : mdiChildCaption_ + " - " + text;
}

// The caption has the name of a child window that fills the form.
void TdxCustomRibbon::MDIStateChanged(TObject*, const void* args) {
  const auto& event = *static_cast<const BarMdiEvent*>(args);
  const TCustomForm* form = GetParentForm(this);
  if (!form || form->FormStyle() != fsMDIForm) return;
  const Alive alive(this);
  const bool isFilled = manager_->IsMDIMaximized() && event.change != BarMdiChange::Deactivated;
  SetMDIChildCaption(isFilled ? GetWindowText(event.child) : std::string());
  if (!alive) return;
  Changed();  // its buttons are in the row of tabs
  Application()->SetTitle(GetFormCaptionText());
}

int TdxCustomRibbon::GetFormCaptionHeight() {
  const TFont* font = fonts_->GetFormCaptionFont(true);
  return RibbonFormCaptionHeight(
      font, font, viewInfo_->IsQuickAccessToolbarInCaption() ? GetGroupRowHeight() : 0);
}

// --- Painting ---

void TdxCustomRibbon::DrawRibbonFormCaption(TcxCanvas* canvas, const TRect& bounds,
                                            const TdxRibbonFormCaptionData& form,
                                            const std::string&) {
  painter_->DrawFormCaption(canvas, bounds, form);
}
void TdxCustomRibbon::DrawRibbonFormBorders(TcxCanvas* canvas, const TdxRibbonFormCaptionData& form,
                                            const TRect& widths) {
  DrawRibbonFormFrame(RibbonSkin(), canvas, form, widths, GetFormCaptionHeight(), FormStatusBar());
}
void TdxCustomRibbon::DrawRibbonFormCaptionButton(TcxCanvas* canvas, const TRect& bounds,
                                                  CaptionButtonState state, CaptionGlyph glyph) {
  RibbonSkin()->DrawFormCaptionButton(canvas->CanvasHandle(), bounds, state, glyph);
}
HRGN TdxCustomRibbon::CreateApplicationButtonRegion() {
  const TRect& button = viewInfo_->ApplicationButtonBounds();
  return button.IsEmpty() ? HRGN() : TcxRegion(button).Release();
}
HRGN TdxCustomRibbon::CreateContextsRegion() {
  const TRect contexts = viewInfo_->Contexts().Bounds();
  return contexts.IsEmpty() ? HRGN() : TcxRegion(contexts).Release();
}

// --- The frame ---

// While the ribbon moves to another form, that may be one of any class.
void TdxCustomRibbon::RefreshFormFrame() {
  if (!captionHelper_) return;
  if (auto* form = Cast<TdxRibbonHostForm>(GetParentForm(this))) form->RecalcFormFrame();
}

void TdxCustomRibbon::AddFormPart(TObject* part) {
  formParts_.emplace_back(part);
  RefreshFormFrame();
}
void TdxCustomRibbon::RemoveFormPart(TObject* part) {
  std::erase_if(formParts_,
                [part](const ObjectLink<TObject>& each) { return !each || each == part; });
  RefreshFormFrame();
}

const IdxRibbonFormBorderPart* TdxCustomRibbon::FormStatusBar() {
  const TCustomForm* form = GetParentForm(this);
  for (const ObjectLink<TObject>& part : formParts_)
    if (const auto* bar = Supports<IdxRibbonFormBorderPart>(part.Get());
        bar && bar->IsFormStatusBar(form))
      return bar;
  return nullptr;
}

TColor TdxCustomRibbon::GetStatusBarColor() {
  return RibbonSkin()->GetPartColor(scStatusBar);
}
TRect TdxCustomRibbon::GetFormBorders() {
  return RibbonSkin()->GetStatusBarToolbarOffsets(HasStatusBar());
}
void TdxCustomRibbon::UpdateHiddenState() {
  if (!IsLocked() && viewInfo_->ShouldHideRibbon() != isHidden_) Changed();
}
void TdxCustomRibbon::RepaintNonClientArea() {
  Invalidate();
  if (viewInfo_->IsQuickAccessToolbarInCaption()) quickAccessToolbar_->DockControl()->RepaintAll();
}
