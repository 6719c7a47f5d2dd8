#pragma once

#include "RibbonFormFrame.h"
#include "TFont.h"
#include "TIcon.h"
#include "TdxBarSkinManager.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonHostForm.h"

// The least ribbon that paints the caption of its form: one tab, and nothing in it.
class TCaptionRibbon : public TcxControl, public virtual IdxRibbonFormNonClientPainter {
  CLASS(TCaptionRibbon, TcxControl)
 public:
  static constexpr int kTabs = 24;

  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    Form = static_cast<TdxRibbonHostForm*>(owner);
    SetBorderStyle(cxcbsNone);
    SetAlign(alTop);
    SetHeight(GetFormCaptionHeight() + kTabs + 94);
    SetParent(Form);
    SetSupportNonClientDrawing(true);
  }

  void SetSupportNonClientDrawing(bool value) {
    if (value == (Helper != nullptr)) return;
    if (value) {
      Helper = New<TdxRibbonFormCaptionHelper>(this);
      Form->SetCaptionHelper(Helper);
    } else {
      Free(Helper);
    }
  }
  void SetSkin(const std::string& name) {
    Skin = Cast<TdxCustomRibbonSkin>(BarSkinManager()->FindSkin(name));
    Form->RecalcFormFrame();
  }

  void DrawRibbonFormCaption(TcxCanvas* canvas, const TRect& bounds,
                             const TdxRibbonFormCaptionData& form,
                             const std::string& caption) override {
    Skin->DrawFormCaption(canvas->CanvasHandle(), bounds, form);
    if (const TRect& icon = Helper->IconBounds(); !icon.IsEmpty() && !Form->Icon()->IsEmpty())
      Form->Icon()->Draw(canvas->Canvas(), icon);
    canvas->CanvasFont()->Assign(Font());
    canvas->CanvasFont()->SetColor(Skin->GetPartColor(scCaptionText, form.active ? 0 : 1));
    canvas->CanvasBrush()->SetStyle(bsClear);
    canvas->DrawTextInRect(caption, Helper->TextBounds(),
                           ctCenter | ctVCenter | ctSingleLine | ctEndEllipsis);
  }
  void DrawRibbonFormBorders(TcxCanvas* canvas, const TdxRibbonFormCaptionData& form,
                             const TRect& widths) override {
    DrawRibbonFormFrame(Skin, canvas, form, widths, GetFormCaptionHeight(), StatusBar);
  }
  void DrawRibbonFormCaptionButton(TcxCanvas* canvas, const TRect& bounds, CaptionButtonState state,
                                   CaptionGlyph glyph) override {
    Skin->DrawFormCaptionButton(canvas->CanvasHandle(), bounds, state, glyph);
  }
  HRGN CreateApplicationButtonRegion() override { return {}; }
  HRGN CreateContextsRegion() override {
    return Context.IsEmpty() ? HRGN() : TcxRegion(Context).Release();
  }
  int GetFormCaptionHeight() override { return RibbonFormCaptionHeight(Font(), Font(), 0); }
  TColor GetStatusBarColor() override { return Skin->GetPartColor(scStatusBarText); }
  int GetLoadedHeight() override { return Height(); }
  std::string GetFormCaptionText() override { return Form->Caption(); }
  TRect GetFormBorders() override { return Skin->GetStatusBarToolbarOffsets(HasStatusBar()); }
  bool HasStatusBar() override { return StatusBar != nullptr; }
  void UpdateFormCaption() override { RepaintNonClientArea(); }
  void UpdateHiddenState() override {}
  void RepaintNonClientArea() override { Invalidate(); }

  TdxRibbonHostForm* Form = nullptr;
  TdxRibbonFormCaptionHelper* Helper = nullptr;
  TdxCustomRibbonSkin* Skin = Cast<TdxCustomRibbonSkin>(BarSkinManager()->FindSkin("Blue"));
  const IdxRibbonFormBorderPart* StatusBar = nullptr;
  TRect Context;

 protected:
  void Destroy() override { SetSupportNonClientDrawing(false); }
  void Paint() override {
    Inherited::Paint();
    if (Helper) Helper->DrawCaption(Canvas());
    const HDC dc = Canvas()->CanvasHandle();
    const int caption = GetFormCaptionHeight();
    const int tabs = caption + kTabs;
    Skin->DrawRibbonBackground(dc, {0, 0, Width(), Height()});
    Skin->DrawTabGroupsArea(dc, {0, tabs - 1, Width(), Height()});
    const TRect tab{8, caption, 70, tabs};
    Skin->DrawTab(dc, tab, tsActive);
    Canvas()->CanvasFont()->SetColor(Skin->GetPartColor(scTabText, ssHighlighted));
    Canvas()->CanvasBrush()->SetStyle(bsClear);
    Canvas()->DrawTextInRect("Home", tab, ctCenter | ctVCenter | ctSingleLine);
  }
};

// The least status bar that the frame goes around.
class TCaptionStatusBar : public TCustomControl, public virtual IdxRibbonFormBorderPart {
  CLASS(TCaptionStatusBar, TCustomControl)
 public:
  using Inherited::Create;
  virtual void Create(TCaptionRibbon* ribbon) {
    Inherited::Create(ribbon->Form);
    Ribbon = ribbon;
    SetHeight(23);
    SetAlign(alBottom);
    SetParent(ribbon->Form);
    ribbon->StatusBar = this;
    ribbon->Form->RecalcFormFrame();
  }
  bool IsFormStatusBar(const TCustomForm* form) const override { return form == Ribbon->Form; }
  int GetFormBorderHeight() const override { return Height(); }
  bool IsFirstPanelRaised() const override { return false; }
  bool IsSizeGripShown() const override { return false; }
  TCaptionRibbon* Ribbon = nullptr;

 protected:
  void Paint() override { Ribbon->Skin->DrawStatusBar(Canvas()->Handle(), ClientRect()); }
};
