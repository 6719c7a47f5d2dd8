#include "TdxStatusBarTextPanelStyle.h"

#include "CopyPublished.h"
#include "Published.h"
#include "TImageList.h"
#include "TdxCustomStatusBar.h"
#include "TdxStatusBarPainter.h"

std::span<const Published> TdxStatusBarTextPanelStyle::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Alignment).Default(taLeftJustify),
      PROPERTY(AutoHint).Default(false),
      PROPERTY(Color).Names(kColorNames).NoDefault().Stored<&ThisClass::HasOwnColor>(),
      PROPERTY(ImageIndex).Default(-1),
      PROPERTY(EllipsisType).Default(dxetNone),
      PROPERTY(Font).Stored<&ThisClass::HasOwnFont>(),
      PROPERTY(ParentFont).Default(true),
      MEMBER(OnGetText),
  };
  return items;
}

void TdxStatusBarTextPanelStyle::RestoreDefaults() {
  autoHint_ = false;
  imageIndex_ = -1;
  ellipsisType_ = dxetNone;
  Inherited::RestoreDefaults();
}

void TdxStatusBarTextPanelStyle::AssignFrom(TdxStatusBarPanelStyle* source) {
  Inherited::AssignFrom(source);
  CopyPublished(this, source);
}

void TdxStatusBarTextPanelStyle::SetAutoHint(bool value) {
  if (autoHint_ == value) return;
  for (TdxStatusBarPanelStyle* style : StatusBar()->Panels()->Styles())
    if (auto* text = Cast<TdxStatusBarTextPanelStyle>(style)) text->autoHint_ = false;
  autoHint_ = value;
  StyleChanged();
}

void TdxStatusBarTextPanelStyle::DrawImage(TcxCanvas* canvas, TRect& rect) {
  TCustomImageList* images = StatusBar()->Images();
  if (!images || imageIndex_ < 0 || imageIndex_ >= images->Count()) return;
  images->Draw(canvas->Canvas(), rect.Left + 1, (rect.Top + rect.Bottom) / 2 - images->Height() / 2,
               imageIndex_, StatusBar()->Enabled());
  rect.Left += images->Width() + 2;
}

void TdxStatusBarTextPanelStyle::DrawContent(TcxCanvas* canvas, TRect rect,
                                             ClassRef<TdxStatusBarPainter> painter) {
  Inherited::DrawContent(canvas, rect, painter);
  DrawImage(canvas, rect);
  TdxCustomStatusBar* bar = StatusBar();
  TColor color = Font()->Color();
  painter->AdjustTextColor(bar, color, true);
  AdjustTextColor(color, true);

  rect.Left += 2;
  rect.Right -= 2;
  if (Alignment() == taRightJustify && painter->IsSizeGripClipped(bar)) ExcludeSizeGrip(rect);
  rect = painter->AdjustPanelTextRect(bar, Panel(), rect);
  std::string text = Panel()->Text();
  OnGetText(this, rect, text);
  if (IsDying()) return;

  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->SetCanvasFont(Font());
  canvas->CanvasFont()->SetColor(color);
  constexpr unsigned aligned[] = {ctLeft, ctRight, ctCenter};
  constexpr unsigned shortened[] = {0, ctEndEllipsis, ctPathEllipsis};
  canvas->DrawTextInRect(text, rect,
                         ctSingleLine | ctVCenter | aligned[Alignment()] | shortened[ellipsisType_],
                         bar->Enabled());
  canvas->CanvasBrush()->SetStyle(bsSolid);
}
