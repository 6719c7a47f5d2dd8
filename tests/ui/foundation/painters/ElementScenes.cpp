#include "Dates.h"
#include "PainterSheet.h"
#include "cxGeometry.h"

namespace {

// Elements as they meet in a control.
struct Scene {
  TcxCanvas* canvas;
  PainterClass painter;

  void Grid(const TRect& r) const;
  void Indicator(const TRect& r) const;
  void Rows(TRect r) const;
  void Footer(const TRect& r) const;
  void Tabs(const TRect& r) const;
  void Calendar(const TRect& r) const;
  void Progress(const TRect& r) const;
  void TrackBar(const TRect& r) const;
  void Splitters(const TRect& r) const;
  void GroupBoxes(const TRect& r) const;
  void Lines(const TRect& r) const;
  void Grips(const TRect& r) const;
  void Pages(const TRect& r) const;
  void OtherHeaders(const TRect& r) const;

  void Text(const TRect& r, std::string_view text) const {
    canvas->CanvasFont()->SetColor(clWindowText);
    canvas->CanvasBrush()->SetStyle(bsClear);
    canvas->DrawTextInRect(text, r, ctCenter | ctVCenter | ctSingleLine);
  }
};

constexpr int kIndicatorWidth = 22;
constexpr int kRowHeight = 18;

void Scene::Grid(const TRect& r) const {
  const TRect groupBox = RectWithHeight(r, 24);
  painter->PaintGroupByBoxBackground(canvas, groupBox, nullptr, painter->DefaultGroupByBoxColor(),
                                     false);
  canvas->CanvasFont()->SetColor(painter->DefaultGroupByBoxTextColor());
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->DrawTextInRect("Drag a column header here", RectInflatedBy(groupBox, -6, 0),
                         ctVCenter | ctSingleLine);

  const int height = painter->HeaderHeightForText(canvas->HeightOfText("Qq"));
  const TRect headers = Bounds(r.Left, groupBox.Bottom, r.Width(), height);
  TRect header = RectWithWidth(headers, kIndicatorWidth);
  painter->PaintHeader(canvas, {.bounds = header, .neighbors = {bRight}, .sides = cxBordersAll});
  painter->PaintIndicatorHeaderGlyph(canvas, header, clBtnText);
  constexpr const char* kTitles[] = {"Satellite", "Frequency", "Polarity"};
  for (int i = 0; i < 3; ++i) {
    header = Bounds(header.Right, headers.Top, i == 2 ? headers.Right - header.Right : 122, height);
    const TcxBorders neighbors = i == 2 ? TcxBorders{bLeft} : TcxBorders{bLeft, bRight};
    painter->PaintHeader(canvas, {.bounds = header,
                                  .textBounds = RectInflatedBy(header, -5, -2),
                                  .text = kTitles[i],
                                  .textColor = painter->DefaultHeaderTextColor(),
                                  .color = painter->DefaultHeaderColor(),
                                  .endEllipsis = true,
                                  .state = i == 1 ? cxbsHot : cxbsNormal,
                                  .neighbors = neighbors,
                                  .sides = painter->HeaderBorderSides(neighbors),
                                  .isRightmost = i == 2});
    TRect right = RectInflatedBy(header, -2, -2);
    if (i < 2) {
      right = RectWithRightAndWidth(right, right.Right, painter->SortArrowAreaSize().cx);
      painter->PaintSortArrow(canvas, right, i == 0);
    } else {
      const int width = painter->FilterDropDownButtonExtent().cx;
      painter->PaintFilterDropDownButton(canvas, RectWithRightAndWidth(right, right.Right, width),
                                         cxbsNormal, true);
    }
  }

  const int bottom = r.Bottom - 26;
  Indicator({r.Left, headers.Bottom, r.Left + kIndicatorWidth, bottom});
  Rows({r.Left + kIndicatorWidth, headers.Bottom, r.Right, bottom});
  Footer({r.Left, bottom, r.Right, r.Bottom});
}

void Scene::Indicator(const TRect& r) const {
  TRect cell = RectWithHeight(r, kRowHeight);
  for (int kind = ikNone; kind <= ikFilter; ++kind, OffsetRect(cell, 0, kRowHeight))
    painter->PaintIndicatorCell(canvas, cell, static_cast<TcxIndicatorKind>(kind),
                                painter->DefaultHeaderColor());
}

void Scene::Rows(TRect r) const {
  painter->PaintContent(canvas, {.bounds = r, .color = painter->DefaultContentColor()});
  constexpr TAlignment kAlignments[] = {taLeftJustify, taCenter, taRightJustify};
  const int side = painter->ExpandButtonSide();
  for (int i = 0; i < 7; ++i) {
    const TRect row = RectWithHeight(r, kRowHeight);
    const bool isSelected = i == 1, isGroup = i == 3;
    const TColor color = isSelected ? painter->DefaultSelectionColor()
                         : isGroup  ? painter->DefaultGroupColor()
                                    : painter->DefaultContentColor();
    painter->PaintContent(
        canvas, {.bounds = row,
                 .textBounds = RectInflatedBySides(row, i == 3 || i == 5 ? -20 : -4, 0, -4, 0),
                 .text = isGroup ? "Polarity : Horizontal" : "T\xFCrksat 4A  12015 MHz",
                 .textColor = isSelected ? painter->DefaultSelectionTextColor()
                                         : painter->DefaultContentTextColor(),
                 .color = color,
                 .alignHorz = i < 3 ? kAlignments[i] : taLeftJustify});
    if (i == 3 || i == 5) {
      const ScopedClip clip(canvas);
      const TRect place = RectCenteredBox(RectWithWidth(row, 20), side, side);
      painter->PaintExpandButton(canvas, place, i == 3, clDefault);
    }
    r.Top += kRowHeight;
  }
}

void Scene::Footer(const TRect& r) const {
  painter->PaintFooterBackground(canvas, r, {.Color = painter->DefaultFooterColor()});
  painter->PaintFooterPanel(canvas, r, painter->FooterBorderSides());
  TRect cell = RectInflatedBy(r, -3, -4);
  for (const char* text : {"12 satellites", "Sum 48"}) {
    cell = RectWithWidth(cell, 140);
    painter->PaintFooterCell(canvas, {.bounds = cell,
                                      .text = text,
                                      .textColor = painter->DefaultFooterTextColor(),
                                      .color = painter->DefaultFooterColor(),
                                      .alignHorz = taRightJustify});
    OffsetRect(cell, cell.Width() + painter->FooterCellSpacing(), 0);
  }
}

// Two tabs over their page, and beside them a vertical one.
void Scene::Tabs(const TRect& r) const {
  const TRect pane{r.Left, r.Top + 20, r.Right, r.Bottom};
  painter->PaintTabsPane(canvas, pane, cxBordersAll, false);
  const int width = painter->TabBorderWidth(false);
  for (const bool vertical : {false, true}) {
    TRect tab =
        vertical ? Bounds(r.Left + 125, pane.Top + 8, 40, 22) : Bounds(r.Left + 3, r.Top, 56, 20);
    const TcxBorders sides = cxBordersAll - (vertical ? TcxBorders{bRight} : TcxBorders{bBottom});
    for (const TcxButtonState state : {cxbsPressed, cxbsNormal}) {
      painter->PaintTabItem(canvas, {.bounds = tab,
                                     .text = "&Tab",
                                     .state = state,
                                     .showPrefix = true,
                                     .isVertical = vertical,
                                     .sides = sides});
      if (!painter->CanPaintTabs(vertical)) Text(tab, "Tab");
      for (const TcxBorder edge : {bLeft, bTop, bRight, bBottom}) {
        if (!sides.Has(edge)) continue;
        TRect strip = tab;
        if (edge == bLeft) strip.Right = tab.Left + width;
        if (edge == bTop) strip.Bottom = tab.Top + width;
        if (edge == bRight) strip.Left = tab.Right - width;
        if (edge == bBottom) strip.Top = tab.Bottom - width;
        painter->PaintTabItemFrame(canvas, strip, vertical, sides, edge);
      }
      vertical ? OffsetRect(tab, 0, tab.Height()) : OffsetRect(tab, tab.Width(), 0);
    }
  }
}

void Scene::Calendar(const TRect& r) const {
  painter->PaintCalendarHeader(canvas,
                               {.bounds = RectWithHeight(r, 22),
                                .textBounds = RectWithHeight(r, 22),
                                .text = "December",
                                .textColor = painter->DefaultCalendarHeaderTextColor(false),
                                .color = painter->DefaultCalendarHeaderColor()},
                               {.previous = true, .next = true, .offset = 12});
  TRect panel{r.Left, r.Top + 26, r.Right, r.Bottom};
  painter->PaintCalendarPanel(canvas, panel);
  painter->PaintClockFace(canvas, RectInflatedBy(panel, -6, -6), clWindow,
                          EncodeTime(10, 9, 35, 0));
}

void Scene::Progress(const TRect& r) const {
  TRect bar = RectWithHeight(r, 18);
  const auto draw = [&](bool isSolid) {
    const TRect inside = RectInsideMargins(bar, painter->ProgressIndicatorInsets());
    const TRect done = RectWithWidth(inside, inside.Width() / 2);
    painter->PaintProgressIndicator(canvas, bar, false, {.Color = clWindow}, done);
    painter->PaintProgressBarText(canvas, {.text = "50 %",
                                           .textBounds = RectCenteredBox(bar, 30, 13),
                                           .bar = done,
                                           .color = clRed,
                                           .isSolid = isSolid});
    OffsetRect(bar, 0, 24);
  };
  draw(false);
  draw(true);
}

void Scene::TrackBar(const TRect& r) const {
  painter->PaintTrackBarTrack(canvas, RectCenteredBox(r, r.Width(), 6), clWindow, true);
  const TRect thumb = painter->TrackBarThumbBounds(RectCenteredBox(r, 11, 20), tsBottomRight, true);
  painter->PaintTrackBarThumb(canvas, thumb, clBtnFace, tsBottomRight, true, cxbsNormal);
}

void Scene::Splitters(const TRect& r) const {
  for (int i = 0; i < 2; ++i) {
    const bool highlighted = i == 1;
    const TRect across = Bounds(r.Left, r.Top + i * 14, 90, 8);
    painter->PaintSplitterFrame(canvas, across, {.Color = clBtnFace}, true);
    painter->PaintSplitterGrip(canvas, RectInflatedBy(across, -20, -2), true, highlighted);
    const TRect upright = Bounds(r.Left + 102 + i * 14, r.Top, 8, r.Height());
    painter->PaintSplitterFrame(canvas, upright, {.Color = clBtnFace}, false);
    painter->PaintSplitterGrip(canvas, RectInflatedBy(upright, -2, -10), false, highlighted);
  }
}

void Scene::GroupBoxes(const TRect& r) const {
  for (const bool active : {true, false}) {
    const TRect box = RectWithLeftAndWidth(r, active ? r.Left : r.Left + 75, 68);
    painter->PaintGroupBoxFrame(canvas, box, cxBordersAll, active);
    canvas->CanvasFont()->SetColor(painter->GroupBoxCaptionTextColor(active));
    canvas->CanvasBrush()->SetStyle(bsClear);
    canvas->DrawTextInRect("Group", box, ctCenter | ctVCenter | ctSingleLine);
  }
}

// A control's border, a panel's, separators, etched lines and small expand buttons.
void Scene::Lines(const TRect& r) const {
  painter->PaintControlBorder(canvas, Bounds(r.Left, r.Top, 40, 28));
  painter->PaintPanelBorder(canvas, Bounds(r.Left + 46, r.Top, 40, 28));
  painter->PaintSeparator(canvas, Bounds(r.Left + 92, r.Top, 8, 28), true);
  painter->PaintSeparator(canvas, Bounds(r.Left + 104, r.Top, 28, 8), false);
  const int width = painter->EtchedLineWidth();
  painter->PaintEtchedLine(canvas, Bounds(r.Left + 104, r.Top + 14, 28, width), false);
  painter->PaintEtchedLine(canvas, Bounds(r.Left + 138, r.Top, width, 28), true);
  const int side = painter->SmallExpandButtonSide();
  for (const bool expanded : {false, true}) {
    const ScopedClip clip(canvas);
    painter->PaintSmallExpandButton(canvas, Bounds(r.Left + 146, r.Top + expanded * 16, side, side),
                                    expanded, clWindow, clBtnShadow);
  }
}

void Scene::Grips(const TRect& r) const {
  for (const TcxCorner corner : {coTopLeft, coTopRight, coBottomLeft, coBottomRight})
    painter->PaintSizeGrip(canvas, Bounds(r.Left + corner * 22, r.Top, 17, 17), corner,
                           corner == coTopRight ? TColor{clWindow} : clNone);
  painter->PaintSmallCloseButton(canvas,
                                 Bounds(r.Left + 96, r.Top, painter->SmallCloseButtonSize().cx,
                                        painter->SmallCloseButtonSize().cy),
                                 cxbsNormal);
}

void Scene::Pages(const TRect& r) const {
  painter->PaintPageAreaBackground(canvas, r);
  for (int i = 0; i < 2; ++i) {
    const TRect page = Bounds(r.Left + 8 + i * 42, r.Top + 7, 34, 44);
    painter->PaintPageWithShadow(canvas, page, true, i,
                                 RectInsideMargins(page, painter->PageMargins()));
  }
  painter->PaintGradientPanel(canvas, {r.Left + 96, r.Top + 7, r.Right - 8, r.Bottom - 7});
}

// A simple one, an indicator's, one that is inverted, a group's body, a separator line.
void Scene::OtherHeaders(const TRect& r) const {
  TRect header = RectWithWidth(r, 50);
  painter->PaintHeaderSimple(
      canvas, {.bounds = header, .textBounds = RectInflatedBy(header, -5, -2), .text = "Simple"});
  painter->PaintIndicatorCellSimple(canvas, RectWithLeftAndWidth(r, r.Left + 56, 22), ikArrow,
                                    clBtnFace);
  header = RectWithLeftAndWidth(r, r.Left + 84, 24);
  painter->PaintHeader(canvas, {.bounds = header});
  painter->InvertPressedHeader(canvas, header);
  painter->PaintGroupItemBody(canvas, RectWithLeftAndWidth(r, r.Left + 114, 30), {bLeft, bBottom},
                              cxbsHot);
  painter->PaintHeaderSeparatorLine(
      canvas, RectCenteredBox({r.Left + 150, r.Top, r.Right, r.Bottom}, 40, 2), {.Color = clWindow},
      clBtnShadow, 6);
}

constexpr struct {
  const char* name;
  TRect bounds;
  void (Scene::*draw)(const TRect& r) const;
} kScenes[] = {{"Grid", {0, 0, 400, 216}, &Scene::Grid},
               {"Tabs", {0, 250, 190, 326}, &Scene::Tabs},
               {"Calendar", {230, 250, 400, 420}, &Scene::Calendar},
               {"Lines", {0, 360, 190, 388}, &Scene::Lines},
               {"Group boxes", {0, 420, 150, 460}, &Scene::GroupBoxes},
               {"Progress", {230, 450, 400, 492}, &Scene::Progress},
               {"Track bar", {230, 520, 400, 542}, &Scene::TrackBar},
               {"Splitters", {0, 492, 150, 540}, &Scene::Splitters},
               {"Size grips", {0, 572, 150, 592}, &Scene::Grips},
               {"Pages", {230, 572, 400, 632}, &Scene::Pages},
               {"Other headers", {0, 612, 190, 632}, &Scene::OtherHeaders}};

}  // namespace

void DrawScenes(TcxCanvas* canvas, PainterClass painter, TPoint from) {
  const Scene scene{canvas, painter};
  for (const auto& [name, bounds, draw] : kScenes) {
    const TRect r = RectOffsetBy(bounds, from.X, from.Y + 18);
    DrawCaption(canvas, r.Left, r.Top - 18, name);
    (scene.*draw)(r);
  }
}
