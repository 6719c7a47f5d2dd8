#include "TdxBarItemControl.h"

#include "BarHints.h"
#include "BarKeys.h"
#include "BarLookups.h"
#include "BarSelection.h"
#include "Guards.h"
#include "Input.h"
#include "TCustomdxBarControl.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxCachedImageOptions.h"
#include "TdxFader.h"
#include "WindowRoutines.h"

void TdxBarItemControl::Create(TdxBarItemLink* link) {
  link_ = link;
  parent_ = link->BarControl();
  drawParams_ = DrawParamsClass().New(this);
  cachedImage_ = New<TdxCachedImageOptions>();
  viewInfo_ = ViewInfoClass().New(this);
  CalcFontDependentData();
  viewInfo_->SetViewLevel(parent_->GetItemControlViewLevel(this));
  parts_.resize(static_cast<std::size_t>(GetPartCount()));
  CalcDrawParams();
}

void TdxBarItemControl::Destroy() {
  if (fading_) GetFader()->RemoveObject(this);
  if (BarHints* hints = GetBarHints()) hints->HideOrphan();
  Free(helper_);
  if (backgroundBrush_) DeleteObject(backgroundBrush_);
}

void TdxBarItemControl::FreeParts() {
  Free(viewInfo_);
  Free(cachedImage_);
  Free(drawParams_);
}

TdxBarItem* TdxBarItemControl::Item() const {
  return link_->Item();
}
TdxBarManager* TdxBarItemControl::BarManager() const {
  return link_->BarManager();
}
TcxCanvas* TdxBarItemControl::Canvas() const {
  return activeCanvas_ ? activeCanvas_ : parent_->BarCanvas();
}
TdxBarPainter* TdxBarItemControl::GetPainter() {
  return parent_->GetPainter();
}

// --- What the item tells it ---

void TdxBarItemControl::CaptionChanged() {
  const bool keepsSize = EffectiveAlign() == TdxBarItemAlign::iaClient;
  keepsSize ? UpdateState() : RecalcBarControl();
}

void TdxBarItemControl::EnabledChanged() {
  const Alive alive(this);
  if (!IsEnabled() && parent_->GetSelectedControl() == this) parent_->SetSelectedControl(nullptr);
  if (!alive) return;
  // The mouse may rest on it: it is hot from now on, or no longer.
  FindHotItemAnew(parent_);
  UpdateState();
}

void TdxBarItemControl::GlyphChanged() {
  const TdxBarItemViewLevels levels = viewInfo_->GetAllowedViewLevels();
  const bool hadIcon = drawParams_->HasIcon();
  const bool changesSize =
      GetAllowedViewLevels() != levels || GetViewStructure().Has(vpIcon) != hadIcon;
  changesSize ? RecalcBarControl() : UpdateState();
}

void TdxBarItemControl::LargeGlyphChanged() {
  if (GetViewSize() == vsSmall) return;
  GetPaintType() == ptMenu ? Repaint() : RecalcBarControl();
}

void TdxBarItemControl::WidthChanged() {
  if (Is<TdxBarControl>(parent_) || IsWindowControl()) RecalcBarControl();
}

void TdxBarItemControl::ValueChanged() {
  if (!isPressed_) Repaint();
}

void TdxBarItemControl::UpdateState() {
  CalcDrawParams();
  CalcParts();
  Repaint();
}

void TdxBarItemControl::RecalcBarControl() {
  parent_->RecalcAll();
}

void TdxBarItemControl::Repaint() {
  if (parent_->HandleAllocated()) parent_->RepaintItemControl(this);
}

// --- State ---

bool TdxBarItemControl::IsEnabled() {
  return Item()->Enabled();
}

void TdxBarItemControl::SetPressed(bool value) {
  isPressed_ = value;
  ValueChanged();
}

bool TdxBarItemControl::IsSelectedAndShown() {
  return parent_->GetSelectedControl() == this && (IsEnabled() || !isSelectedByMouse_);
}

bool TdxBarItemControl::CanSelect() {
  return !parent_->IsCustomizing() || IsInCustomizedManager();
}

bool TdxBarItemControl::IsInCustomizedManager() {
  return Item()->BarManager() == BarManager();
}

bool TdxBarItemControl::IsVertical() {
  return parent_->IsVertical();
}
bool TdxBarItemControl::IsChildWindow(HWND window) {
  return IsSameOrChildWindow(parent_->WindowHandle(), window);
}
bool TdxBarItemControl::IsBarControlFlat() {
  return parent_->GetKind() != bkSubMenu && GetPainter()->IsBarControlFlat(parent_);
}
bool TdxBarItemControl::AcceptsDblClick() {
  return BarManager()->IsDesigning() || HasSubMenu();
}

// --- Click ---

void TdxBarItemControl::Click(bool byMouse, int key) {
  if (!IsEnabled()) return;
  const Alive alive(this);
  const ObjectLink parent(parent_);
  ControlClick(byMouse);
  if (alive && parent && parent->TakesClickFor(this)) PerformClick();
}

void TdxBarItemControl::ControlActivate(bool byKey, bool byMouse) {
  isActive_ = true;
}
void TdxBarItemControl::ControlInactivate(bool immediately) {
  isActive_ = false;
}

void TdxBarItemControl::PerformClick(bool byMouse) {
  // Closing the menus frees this control, and the click whatever it likes.
  const Alive alive(this);
  const ObjectLink parent(parent_);
  const ObjectLink item(Item());
  const ObjectLink link(link_);
  const ObjectLink original(link_->OriginalLink());
  const bool fires = FiresItemClick();
  const bool closes = ClosesMenusOnClick();
  // A field beside it may go with what closes.
  const bool isBeside = IsChild(GetTopLevelWindow(parent_->WindowHandle()), GetFocus());
  if (fires && isBeside && !item->IsTypingHeard())
    return parent ? parent->SetSelectedControl(nullptr) : void();
  if (closes) {
    if (original) original->RegisterUse(true);
    if (link && !(original == link.Get())) link->RegisterUse(true);
  }
  const bool showsPress =
      alive && item && item->UnclickAfterDoing() && (!closes || !parent_->IsPopupControl());
  if (showsPress) SetPressed(true);
  if (closes && parent) parent->CloseAll();
  Finally(
      [&] {
        if (!fires || !item || (!isBeside && !item->IsTypingHeard()) || !item) return;
        item->SetClickedLink(original ? original.Get() : link.Get());
        item->Click();
      },
      [&] {
        if (item) item->SetClickedLink(nullptr);
        if (alive && showsPress) SetPressed(false);
      });
}

// --- The part under the mouse ---

int TdxBarItemControl::HitTestPart(TPoint point) {
  if (!PtInRect(Bounds(), point)) return kNoHotPart;
  for (std::size_t i = 0; i < parts_.size(); ++i)
    if (PtInRect(parts_[i], point)) return static_cast<int>(i);
  return kBesideParts;
}

void TdxBarItemControl::UpdateHotPart(TPoint point) {
  const int part = IsEnabled() ? HitTestPart(point) : kNoHotPart;
  if (part == hotPart_) return;
  const bool wasHot = std::exchange(hotPart_, part) != kNoHotPart;
  if (CanFade()) {
    if (!wasHot) GetFader()->FadeIn(this);
    if (part == kNoHotPart) GetFader()->FadeOut(this);
  }
  Repaint();
}

// --- How large it appears ---

TdxBarItemViewLevels TdxBarItemControl::GetPossibleViewLevels() {
  TdxBarItemViewLevels levels{ivlSmallIconWithText};
  if (HasImageAt(vsSmall)) levels.Include(ivlSmallIcon);
  return levels;
}

TdxBarItemViewLevels TdxBarItemControl::GetAllowedViewLevels() {
  const TdxBarItemViewLevels possible = GetPossibleViewLevels();
  const TdxBarItemViewLevels allowed = possible * link_->ViewLevels();
  return allowed.IsEmpty() ? possible : allowed;
}

TdxBarViewSize TdxBarItemControl::GetDefaultViewSize() {
  if (GetLinksSizeOption() == misLarge) return vsLarge;
  return BarManager()->ImageOptions()->LargeIcons() && GetPainter()->AllowsLargeIcons()
             ? vsLargeIcons
             : vsSmall;
}

TdxBarViewSize TdxBarItemControl::GetViewSize() {
  switch (viewInfo_ ? viewInfo_->GetViewLevel() : ivlDefault) {
    case ivlLargeIconWithText:
      return vsLarge;
    case ivlSmallIconWithText:
    case ivlSmallIcon:
      return vsSmall;
    default:
      return GetDefaultViewSize();
  }
}

TdxBarViewStructure TdxBarItemControl::GetViewStructure() {
  const bool hasImage = HasImageAt(GetViewSize());
  TdxBarViewStructure structure;
  switch (viewInfo_->GetViewLevel()) {
    case ivlSmallIcon:
      structure.Put(vpIcon, hasImage);
      return structure;
    case ivlControlOnly:
      return structure;
    case ivlDefault:
      return GetFullViewStructure();
    default:
      structure.Include(vpText);
      structure.Put(vpIcon, hasImage);
      return structure;
  }
}

TdxBarPaintType TdxBarItemControl::GetPaintType() {
  return parent_->GetPaintTypeOf(this);
}

TdxBarItemAlign TdxBarItemControl::EffectiveAlign() {
  return parent_->HasOption(boStretches) ? Item()->Align() : TdxBarItemAlign::iaLeft;
}

// --- Content ---

std::string TdxBarItemControl::GetCaption() {
  return link_->Caption();
}
// A picture alone says its caption.
std::string TdxBarItemControl::GetHintText() {
  const std::string hint = Item()->Hint();
  const bool isUnnamed = hint.empty() && !GetViewStructure().Has(vpText);
  return isUnnamed ? Item()->GetPlainCaption() : hint.substr(0, hint.find('|'));
}
TShortCut TdxBarItemControl::GetShortCut() {
  return Item()->ShortCut();
}
TdxBarMenuItemSize TdxBarItemControl::GetLinksSizeOption() {
  return link_->Owner()->GetSizeOption();
}

TBitmap* TdxBarItemControl::GetGlyph() {
  return link_->Glyph();
}
TBitmap* TdxBarItemControl::GetLargeGlyph() {
  return Item()->LargeGlyph();
}
int TdxBarItemControl::GetImageIndex() {
  return Item()->ImageIndex();
}
int TdxBarItemControl::GetLargeImageIndex() {
  return Item()->LargeImageIndex();
}

TCustomImageList* TdxBarItemControl::GetSmallImages() {
  const TdxBarImageOptions* images = BarManager()->ImageOptions();
  return !IsEnabled() && images->DisabledImages() ? images->DisabledImages() : images->Images();
}
TCustomImageList* TdxBarItemControl::GetLargeImages() {
  const TdxBarImageOptions* images = BarManager()->ImageOptions();
  return !IsEnabled() && images->DisabledLargeImages() ? images->DisabledLargeImages()
                                                       : images->LargeImages();
}
TCustomImageList* TdxBarItemControl::GetHotImages() {
  return BarManager()->ImageOptions()->HotImages();
}

bool TdxBarItemControl::UsesLargeImages(TdxBarViewSize size) {
  const TdxBarImageOptions* images = BarManager()->ImageOptions();
  return size == vsLarge ||
         (GetPaintType() != ptMenu && images->LargeIcons() && GetPainter()->AllowsLargeIcons() &&
          images->UseLargeImagesForLargeIcons());
}

TcxImageSource TdxBarItemControl::GetImageInfo(TdxBarViewSize size) {
  const bool isLarge = UsesLargeImages(size);
  const int index = isLarge && GetLargeImages() && GetLargeImageIndex() != -1 ? GetLargeImageIndex()
                                                                              : GetImageIndex();
  const bool hasLargeImage = isLarge && ::HasImageAt(GetLargeImages(), index);
  TcxImageSource image{nullptr, hasLargeImage ? GetLargeImages() : GetSmallImages(), index};
  if (isLarge && HasNonEmptyGlyph(GetLargeGlyph()))
    image.glyph = GetLargeGlyph();
  else if (!hasLargeImage && HasNonEmptyGlyph(GetGlyph()))
    image.glyph = GetGlyph();
  if (!image.IsEmpty()) return image;
  TBitmap* glyph = Item()->GetDefaultGlyph();
  return {glyph ? glyph : parent_->GetDefaultGlyph(), nullptr, -1};
}

TSize TdxBarItemControl::GetImageSize(TdxBarViewSize size) {
  const TcxImageSource image = GetImageInfo(size);
  if (!image.IsEmpty()) return image.Size();
  constexpr int kLargeSize = 20;
  const int side = size == vsLarge ? kLargeSize : BarManager()->ImageOptions()->GlyphSize();
  return {side, side};
}

bool TdxBarItemControl::DrawsImageEnabled() {
  if (IsEnabled()) return true;
  const TcxImageSource image = GetImageInfo(GetViewSize());
  const TdxBarImageOptions* options = BarManager()->ImageOptions();
  return !image.glyph && image.images &&
         (image.images == options->DisabledImages() ||
          image.images == options->DisabledLargeImages());
}

// --- Size ---

int TdxBarItemControl::CalcLayoutWidth() {
  CalcDrawParams();
  const ScopedItemFont font(this);
  if (EffectiveAlign() == TdxBarItemAlign::iaClient && !parent_->IsRealVertical())
    return GetMinWidth();
  return std::max(GetWidth(), GetMinWidth());
}

int TdxBarItemControl::CalcLayoutHeight() {
  CalcDrawParams();
  const ScopedItemFont font(this);
  if (EffectiveAlign() == TdxBarItemAlign::iaClient && parent_->IsRealVertical())
    return parent_->IsVerticalLayout() ? GetMinWidth() : GetMinHeight();
  return GetHeight();
}

int TdxBarItemControl::GetWidth() {
  if (GetPaintType() == ptMenu) return GetMenuItemWidth();
  return IsVertical() ? GetBarHeight() : GetBarWidth();
}
int TdxBarItemControl::GetHeight() {
  if (parent_->GetKind() == bkSubMenu) return GetMenuItemHeight();
  return IsVertical() ? GetBarWidth() : GetBarHeight();
}
int TdxBarItemControl::GetBarWidth() {
  return GetViewSize() == vsLarge ? GetLargeWidth() : GetSmallWidth();
}
int TdxBarItemControl::GetBarHeight() {
  return GetViewSize() == vsLarge ? GetLargeHeight() : GetSmallHeight();
}
int TdxBarItemControl::GetMenuItemWidth() {
  return GetPainter()->AdjustMenuItemWidth(GetSmallWidth());
}
int TdxBarItemControl::GetMenuItemHeight() {
  return GetPainter()->AdjustMenuItemHeight(parent_->GetItemHeight(this));
}
int TdxBarItemControl::GetSmallWidth() {
  return GetIconAreaWidth() + GetCaptionAreaWidth() + GetControlAreaWidth();
}

int TdxBarItemControl::GetSmallHeight() {
  const TSize image = drawParams_->ImageSize;
  return std::max(drawParams_->HasText() ? EffectiveTextSize() : 0,
                  drawParams_->HasIcon() ? (IsVertical() ? image.cx : image.cy) : 0);
}

int TdxBarItemControl::GetLargeWidth() {
  const int image = GetImageSize(vsLarge).cx;
  if (!drawParams_->HasText()) return image + 10;
  const TdxBarGlyphLayout layout = Item()->GlyphLayout();
  return layout == glTop || layout == glBottom ? std::max(image, GetCaptionWidth() + 6) + 10
                                               : image + GetCaptionWidth() + 16;
}

int TdxBarItemControl::GetLargeHeight() {
  const int image = GetImageSize(vsLarge).cy;
  if (!drawParams_->HasText()) return image + 6;
  const TdxBarGlyphLayout layout = Item()->GlyphLayout();
  return layout == glTop || layout == glBottom ? image + TextHeight() + 7
                                               : std::max(image, TextHeight()) + 6;
}

int TdxBarItemControl::GetIconAreaWidth() {
  if (drawParams_->IsInMenu()) return parent_->Metrics().iconAreaSize;
  if (!drawParams_->HasIcon()) return 0;
  return IsVertical() ? drawParams_->ImageSize.cy : drawParams_->ImageSize.cx;
}

int TdxBarItemControl::GetCaptionAreaWidth() {
  if (!drawParams_->HasText()) return 0;
  const int caption = GetCaptionWidth();
  if (!drawParams_->IsInMenu())
    return drawParams_->HasIcon() ? caption + GetPainter()->GetArrowPartOffsets().Left
                                  : caption + 2 * GetTextOffset();
  int width = caption;
  TdxBarItemLinks* links = link_->Owner();
  if (links->ShowShortCuts() && !drawParams_->ShortCutText.empty())
    width += TextWidth(drawParams_->ShortCutText) + parent_->Metrics().textSize - 6;
  if (links->GetSizeOption() == misLarge && links->ShowDescriptions())
    width = std::max(width, TextWidth(drawParams_->Description));
  const TRect offsets = GetPainter()->GetButtonPartOffsets(*drawParams_);
  return width + offsets.Left + offsets.Right + GetPainter()->GetItemIconAreaSize(*drawParams_);
}

int TdxBarItemControl::GetCaptionWidth() {
  drawParams_->Canvas = Canvas();  // a neighbour may ask, before this one is laid out
  const ScopedItemFont font(this);
  return GetPainter()->GetItemCaptionRect(*drawParams_).Width();
}
int TdxBarItemControl::GetTextOffset() {
  return std::abs(parent_->Font()->Height()) / 2;
}
int TdxBarItemControl::GetMenuTextIndent() {
  return GetPainter()->GetMenuTextIndent(this);
}

int TdxBarItemControl::TextHeight() {
  const ScopedItemFont font(this);
  return Canvas()->HeightOfText("Qq");
}
int TdxBarItemControl::TextWidth(const std::string& text) {
  const ScopedItemFont font(this);
  return Canvas()->WidthOfText(text);
}
int TdxBarItemControl::EffectiveTextSize() const {
  return HasOwnFont() ? textSize_ : parent_->Metrics().textSize;
}
bool TdxBarItemControl::HasOwnFont() const {
  return Item() && Item()->GetStyleValues().font;
}

// --- Painting ---

void TdxBarItemControl::CalcDrawParams(bool full) {
  TdxBarItemControlDrawParams& params = *drawParams_;
  if (full) {
    params.Caption = GetCaption();
    params.Description = Item()->Description();
    params.ShortCutText.clear();
    params.PaintType = GetPaintType();
    params.Enabled = IsEnabled();
    params.CanSelect = CanSelect();
    params.DrawSelected = IsSelected();
    params.SelectedByKey = params.DrawSelected && !isSelectedByMouse_;
    params.IsDropDown = IsDropDown();
    params.HotPartIndex = hotPart_;
    params.IsCustomizing = parent_->IsCustomizing();
  }
  params.Canvas = Canvas();
  params.SetViewSize(GetViewSize());
  params.ViewStructure = GetViewStructure();
  const int glyph = BarManager()->ImageOptions()->GlyphSize();
  params.ImageSize = GetPainter()->GetItemSizeForImage({glyph, glyph});
}

void TdxBarItemControl::CalcParts() {
  drawParams_->Canvas = Canvas();  // the window may have come or gone
  parts_.assign(static_cast<std::size_t>(GetPartCount()), link_->ItemRect());
}

TRect TdxBarItemControl::GetPartOffsets(int part) {
  return GetPainter()->GetButtonPartOffsets(*drawParams_);
}

void TdxBarItemControl::Paint(TcxCanvas* canvas, const TRect& rect, TdxBarPaintType type) {
  if (rect.IsEmpty()) return;
  const ScopedState state(canvas);
  if (canvas != parent_->BarCanvas()) canvas->CanvasFont()->Assign(parent_->Font());
  Finally(
      [&] {
        activeCanvas_ = canvas;
        const ScopedItemFont font(this);
        CalcDrawParams();
        DrawInterior(rect, type);
      },
      [&] {
        if (IsDying()) return;
        activeCanvas_ = nullptr;
        drawParams_->Canvas = Canvas();
      });
}

void TdxBarItemControl::CalcFontDependentData() {
  const ScopedItemFont font(this);
  UpdateBackgroundBrush();
  textSize_ = parent_->CalcTextSize();
}

void TdxBarItemControl::UpdateBackgroundBrush() {
  if (backgroundBrush_) DeleteObject(std::exchange(backgroundBrush_, {}));
  const TColor color = Item()->GetStyleValues().color;
  if (Item()->HasOwnBackground() && color != clDefault)
    backgroundBrush_ = CreateSolidBrush(ColorToRGB(color));
}

void TdxBarItemControl::AdjustFont(TFont* font) {
  if (TFont* own = Item()->GetStyleValues().font) font->Assign(own);
}

ScopedItemFont::ScopedItemFont(TdxBarItemControl* control, TFont* font)
    : canvas_(control->Canvas()) {
  if (!font && !control->HasOwnFont() && !control->ChangesFont()) return;
  former_ = MakeOwned<TFont>();
  former_->Assign(canvas_->CanvasFont());
  if (font) canvas_->CanvasFont()->Assign(font);
  control->AdjustFont(canvas_->CanvasFont());
}

ScopedItemFont::~ScopedItemFont() {
  if (former_ && canvas_) canvas_->CanvasFont()->Assign(former_.get());
}

// --- Hints ---

bool TdxBarItemControl::PrepareHint(std::string& text, std::string& shortCut) {
  if (!parent_->AreHintsShown() || parent_->GetSelectedControl() != this || !CanShowHint())
    return false;
  text = GetHintText();
  shortCut = AppendShortCutText(GetShortCut());
  auto* action = Cast<TCustomAction>(Item()->Action());
  return !action || action->DoHint(text);
}

// In a menu the caption needs none.
bool TdxBarItemControl::CanShowHint() {
  const bool isKnown = GetPaintType() == ptMenu && Item()->IsHintFromCaption();
  return Item()->ScreenTip() || (!isKnown && !GetHintText().empty());
}

TdxBarCustomHintViewInfo* TdxBarItemControl::CreateHintViewInfo(const std::string& text,
                                                                const std::string& shortCut) {
  return GetPainter()->CreateHintViewInfo(BarManager(), text, shortCut, Item()->ScreenTip());
}

TPoint TdxBarItemControl::GetHintPosition(TPoint cursor, int hintHeight) {
  if (!isSelectedByMouse_) {
    // The mouse may be anywhere: as if it were on the item.
    constexpr int kCursorHeight = 16;
    const TRect rect = ItemControlScreenRect(this);
    cursor = {rect.Left, rect.Bottom - kCursorHeight};
  }
  return GetPainter()->CalcHintPosition(parent_, Bounds(), cursor, hintHeight);
}

TdxFader* TdxBarItemControl::GetFader() {
  return parent_->GetFader();
}

// --- Keyboard navigation ---

TdxBarAccessibilityHelper* TdxBarItemControl::AccessibilityHelper() {
  if (!helper_) helper_ = AccessibilityHelperClass().New(static_cast<TObject*>(this));
  return helper_;
}
