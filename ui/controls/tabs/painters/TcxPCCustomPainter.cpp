#include "TcxPCCustomPainter.h"

#include "AccelChars.h"
#include "CanvasText.h"
#include "DrawImageOrGlyph.h"
#include "DrawText.h"
#include "DrawTurned.h"
#include "TImageList.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

void TcxPCCustomPainter::Create(TcxCustomTabControl* control) {
  Create();
  info_.emplace(control);
}

// --- Sizes ---

TRect TcxPCCustomPainter::Level(const TRect& margins) const {
  return Info().IsFar() ? TurnedMargins(margins, tpBottom) : margins;
}

TRect TcxPCCustomPainter::GetTabsAreaInsets() {
  if (Info().HideTabs() || Info().RowCount() == 0) return {};
  const int rows = Info().TabsAreaRowCount();
  const TSize size = Info().LevelSize();
  return {0, rows > 0 ? Info().TabsAreaBounds().Bottom : 0, 0,
          rows < Info().RowCount() ? size.cy - Info().OppositeTabsAreaBounds().Top : 0};
}

TRect TcxPCCustomPainter::GetDisplayRectInsets() {
  const int frame = HasFrame() ? GetFrameWidth() : 0;
  return RectInflatedBySides(GetTabsAreaInsets(), -frame, -frame, frame, frame);
}

namespace {

TRect Inside(TSize size, const TRect& insets) {
  TRect r = RectInsideMargins({0, 0, size.cx, size.cy}, insets);
  r.Right = std::max(r.Left, r.Right);
  r.Bottom = std::max(r.Top, r.Bottom);
  return r;
}

}  // namespace

TRect TcxPCCustomPainter::GetFrameRect() {
  return Info().ToControl(Inside(Info().LevelSize(), GetTabsAreaInsets()));
}

TRect TcxPCCustomPainter::GetDisplayRect() {
  return Info().ToControl(Inside(Info().LevelSize(), GetDisplayRectInsets()));
}

TSize TcxPCCustomPainter::ImageSize() const {
  const TCustomImageList* images = Info().Images();
  if (!images || images->Width() <= 0) return {};
  const int border = 2 * Info().ImageBorder();
  return {images->Width() + border, images->Height() + border};
}

int TcxPCCustomPainter::MeasureTabText(TcxTab* tab) {
  TcxCanvas* canvas = ScreenCanvasInstance();
  Info().PrepareTabFont(tab, canvas);
  return canvas->WidthOfText(RemoveAccelChars(tab->Caption()));
}

// Of the tallest font, which a handler may choose for each tab.
int TcxPCCustomPainter::MaxTextHeight() {
  TcxCanvas* canvas = ScreenCanvasInstance();
  int height = 0;
  for (int i = 0; !IsDying() && i < Info().VisibleCount(); ++i) {
    Info().PrepareTabFont(Info().VisibleTab(i), canvas);
    height = std::max(height, canvas->HeightOfText("Zg"));
    if (!Info().HasFontHandler()) break;
  }
  return height;
}

int TcxPCCustomPainter::CalculateRowHeight() {
  int height = std::max(GetTabContentHeight(), GetTabMinHeight());
  // So that the image stands in the middle.
  if (Info().Rotate() && ImageSize().cx > 0 && (height - ImageSize().cy) % 2 != 0) ++height;
  return std::max(height, Info().TabHeight());
}

int TcxPCCustomPainter::CalculateTabLength(TcxTab*, int textWidth) {
  return textWidth;
}

int TcxPCCustomPainter::GetTabMinWidth(const TcxTab*) {
  return 0;
}

TcxPCTabsAreaInfo TcxPCCustomPainter::CalculateTabsArea(TcxPCNavigatorButtons) {
  const TSize size = Info().LevelSize();
  const TRect all{0, 0, size.cx, size.cy};
  return {all, all};
}

// --- Content ---

// Vertical rows have vertical captions, unless the tabs are turned.
TcxRotation TcxPCCustomPainter::TextRotation() const {
  if (Info().IsVertical() == Info().Rotate()) return raNone;
  return Info().Options().Has(pcoTopToBottomText) ? raClockwise : raCounterclockwise;
}

bool TcxPCCustomPainter::TextFacesPage(int i) const {
  switch (TextRotation()) {
    case raCounterclockwise:
      return Info().SideOfTab(i) == tpRight;
    case raClockwise:
      return Info().SideOfTab(i) == tpLeft;
    default:
      return Info().SideOfTab(i) == tpBottom;
  }
}

ThemedPart TcxPCCustomPainter::ThemedTab(int i) const {
  return {tcTab, TABP_TABITEM,
          !Info().IsEnabled() || !Info().VisibleTab(i)->Enabled() ? TS_DISABLED
          : i == Info().MainTab()                                 ? TS_PRESSED
          : i == Info().HotTab()                                  ? TS_HOT
                                                                  : TS_NORMAL};
}

TColor TcxPCCustomPainter::GetTabColor(int i) {
  if (Info().VisibleTab(i)->Highlighted()) return clHighlight;
  const TColor color = Info().TabColor(i, UsesPageColorForTab());
  return color == clDefault ? GetPlainTabColor(i) : color;
}

TColor TcxPCCustomPainter::GetTabTextColor(int i) {
  const TcxTab* tab = Info().VisibleTab(i);
  if (IsNativePainting()) return ThemedTab(i).ColorOr(TMT_TEXTCOLOR, Info().Font()->Color());
  if (tab->Highlighted()) return clHighlightText;
  return i == Info().HotTab() ? clHotLight : clBtnText;
}

TabContent TcxPCCustomPainter::ContentOf(TcxTab* tab, int i, int image) {
  TabContent content;
  const TRect bounds = Info().TabBounds(i);
  const TRect level = TurnedArea::RectOf(bounds, TextRotation());
  content.Box = {level.Right, level.Bottom};
  content.Padding = GetTabPadding(i);
  // Where the row ends, the caption keeps to what can be seen of the tab.
  const int seen = TurnedArea::RectOf(Info().VisibleTabBounds(i), TextRotation()).Right;
  if (!Info().Rotate() && seen < content.Box.cx) {
    content.Box.cx = seen;
    content.Padding.After = 2;
  }
  if (TextFacesPage(i)) {
    std::swap(content.Padding.ImageTop, content.Padding.ImageBottom);
    std::swap(content.Padding.TextTop, content.Padding.TextBottom);
  }
  const TSize images = ImageSize();
  if (image >= 0) content.Image = images;
  content.KeepsImagePlace = images.cx > 0 && (image >= 0 || Info().Rotate());
  if (content.KeepsImagePlace) content.Image.cx = images.cx;
  content.IsColumn = Info().Rotate() && images.cx > 0;
  if (Info().HasCaptionColumn()) content.ColumnWidth = Info().RotatedTextWidth();
  content.Alignment = Info().TabCaptionAlignment();
  const std::string text = RemoveAccelChars(tab->Caption());
  content.Text = {Info().Canvas()->WidthOfText(text), Info().Canvas()->HeightOfText("Zg")};
  return content;
}

namespace {

// Where something of a level layout is in the turned tab.
TRect TurnInto(const TRect& tab, const TRect& level, TcxRotation rotation) {
  if (level.IsEmpty()) return {};
  TRect rect = level;
  if (rotation == raCounterclockwise)
    rect = {level.Top, tab.Height() - level.Right, level.Bottom, tab.Height() - level.Left};
  if (rotation == raClockwise)
    rect = {tab.Width() - level.Bottom, level.Left, tab.Width() - level.Top, level.Right};
  return RectOffsetBy(rect, tab.Left, tab.Top);
}

}  // namespace

bool TcxPCCustomPainter::DrawTabContent(TcxTab* tab, int i) {
  TcxCanvas* canvas = Info().Canvas();
  const ObjectLink tabAlive(tab);
  const int image = Info().GetTabImageIndex(tab);
  if (tabAlive) Info().PrepareTabFont(tab, canvas);
  if (IsDying() || !tabAlive) return false;
  const TRect bounds = Info().TabBounds(i);
  if (bounds.IsEmpty()) return true;

  const TabContent content = ContentOf(tab, i, image);
  const TabContentPlaces places = PlaceTabContent(content);
  const bool isCut = places.Text.Width() < content.Text.cx;
  const TcxRotation rotation = TextRotation();
  // Half a line cannot be read.
  if (Info().Rotate() &&
      places.Text.Bottom > TurnedArea::RectOf(Info().VisibleTabBounds(i), rotation).Bottom)
    return true;
  const int border = Info().ImageBorder();
  const TSize size = ImageSize();
  const TRect imageRect = image < 0
                              ? TRect()
                              : MakeRectFromBounds(places.Image.X + border, places.Image.Y + border,
                                                   size.cx - 2 * border, size.cy - 2 * border);
  // A pressed button's content moves with it.
  const int shift = IsButtonStyle() && IsTabPressed(i) ? 1 : 0;
  const bool isEnabled = Info().IsEnabled() && tab->Enabled();
  const auto draw = [&](TcxCanvas* target, const TRect& box, int dx, int dy) {
    const auto at = [&](const TRect& r) { return RectOffsetBy(r, box.Left + dx, box.Top + dy); };
    if (image >= 0)
      DrawImageOrGlyph(target->CanvasHandle(), at(imageRect), at(imageRect),
                       {.images = Info().Images(), .index = image},
                       isEnabled ? imsNormal : imsDisabled);
    if (!tab->Caption().empty() && !places.Text.IsEmpty())
      DrawCaption(target, tab, at(places.Text), isCut);
  };
  contentLayout_ = {TurnInto(bounds, imageRect, rotation), TurnInto(bounds, places.Text, rotation),
                    i};

  if (rotation == raNone) {
    draw(canvas, bounds, shift, shift);
    return true;
  }
  DrawTurned(canvas, bounds, rotation, [&](TcxCanvas* level, const TRect&) {
    level->SetCanvasFont(canvas->CanvasFont());
    rotation == raClockwise ? draw(level, {}, shift, -shift) : draw(level, {}, -shift, shift);
  });
  return true;
}

void TcxPCCustomPainter::DrawCaption(TcxCanvas* canvas, const TcxTab* tab, const TRect& rect,
                                     bool isCut) {
  constexpr unsigned format = DT_SINGLELINE | DT_END_ELLIPSIS;
  const HDC dc = canvas->CanvasHandle();
  TRect text = rect;
  if (isCut) {
    std::string shown;
    DrawText(dc, tab->Caption(), text, format | DT_CALCRECT | DT_MODIFYSTRING, &shown);
    // Nothing but dots says nothing.
    if (shown.starts_with("...") && shown != tab->Caption()) return;
    text = rect;
  }
  const bool isDisabled = !Info().IsEnabled() || !tab->Enabled();
  if (!isDisabled || IsNativePainting()) {
    DrawTextColored(dc, tab->Caption(), text, format);
    return;
  }
  TRect light = RectOffsetBy(rect, 1, 1);
  DrawTextColored(dc, tab->Caption(), light, format, clBtnHighlight);
  DrawTextColored(dc, tab->Caption(), text, format, clBtnShadow);
}

// --- Painting ---

void TcxPCCustomPainter::FillClientArea(TcxCanvas* canvas) {
  canvas->FillRectWithColor(GetDisplayRect(), GetClientColor());
}

void TcxPCCustomPainter::PaintPage(TcxCanvas* canvas) {
  if (HasFrame()) PaintFrame(canvas);
  FillClientArea(canvas);
}

void TcxPCCustomPainter::RepaintTab(int i) {
  Info().Invalidate(Info().VisibleTabBounds(i));
}
