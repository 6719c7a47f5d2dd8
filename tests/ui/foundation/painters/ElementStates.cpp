#include "PainterSheet.h"
#include "cxGeometry.h"

namespace {

constexpr int kLabelWidth = 78;
constexpr int kColumnWidth = 96;
constexpr const char* kStateNames[] = {"default", "normal", "hot", "pressed", "disabled"};

// What a row's element is drawn with. Next() gives the places from left to right.
struct Cell {
  TcxCanvas* canvas;
  PainterClass painter;
  TcxButtonState state;
  TRect bounds;

  TRect Next(TSize size) {
    const TRect place =
        Bounds(bounds.Left, (bounds.Top + bounds.Bottom - size.cy) / 2, size.cx, size.cy);
    bounds.Left = place.Right + 6;
    return place;
  }
};

void DrawButton(Cell cell) {
  const TRect r = cell.Next({80, 25});
  cell.painter->PaintButton(cell.canvas, r, {.text = "&Button", .state = cell.state});
  if (cell.state == cxbsDefault) cell.painter->PaintButtonFocus(cell.canvas, r, cell.state);
}

void DrawToolButton(Cell cell) {
  cell.painter->PaintButton(cell.canvas, cell.Next({80, 33}),
                            {.text = "Read the database",
                             .state = cell.state,
                             .hasFrame = false,
                             .wordWrap = true,
                             .isToolButton = true});
}

void DrawArrowButtons(Cell cell) {
  for (const TcxArrowDirection direction : {adUp, adDown, adLeft, adRight})
    cell.painter->PaintArrowButton(cell.canvas, cell.Next({16, 16}), direction != adRight,
                                   direction, cell.state);
}

void DrawArrowGlyphs(Cell cell) {
  for (const TcxArrowDirection direction : {adUp, adDown, adLeft, adRight})
    cell.painter->PaintStateArrowGlyph(cell.canvas, cell.Next({16, 16}), direction, cell.state);
}

void DrawExpandButtons(Cell cell) {
  const int side = cell.painter->GroupExpandButtonSide();
  for (const bool expanded : {false, true})
    cell.painter->PaintGroupExpandButton(cell.canvas, cell.Next({side, side}), cell.state,
                                         expanded);
  for (const TcxRotation rotation : {raCounterclockwise, raClockwise})
    cell.painter->PaintRotatedGroupExpandButton(cell.canvas, cell.Next({side, side}), rotation,
                                                false, cell.state);
}

void DrawCheckBoxes(Cell cell) {
  for (const TcxCheckBoxState check : {cbsUnchecked, cbsChecked, cbsGrayed})
    cell.painter->PaintCheckBox(cell.canvas, cell.Next(cell.painter->CheckBoxGlyphSize()),
                                cell.state, check);
}

void DrawRadioButtons(Cell cell) {
  for (const bool checked : {false, true}) {
    const TRect r = cell.Next(cell.painter->RadioButtonGlyphSize());
    cell.painter->PaintRadioButton(cell.canvas, r.Left, r.Top, cell.state, checked, false, false,
                                   clDefault);
  }
}

void DrawHeaderSection(Cell cell) {
  const TRect r = cell.Next({84, 20});
  cell.painter->PaintHeaderSection(cell.canvas, {.bounds = r,
                                                 .textBounds = RectInflatedBy(r, -5, -2),
                                                 .text = "Section",
                                                 .state = cell.state});
}

void DrawGroupItem(Cell cell) {
  TRect r = cell.Next({84, 20});
  cell.painter->PaintGroupItemHeader(cell.canvas, r, cell.state, false);
  const int side = cell.painter->GroupExpandButtonSide();
  r.Left = r.Right - side - 3;
  cell.painter->PaintGroupItemExpandButton(cell.canvas, RectCenteredBox(r, side, side), cell.state,
                                           true);
}

void DrawFilterButtons(Cell cell) {
  for (const bool active : {false, true})
    cell.painter->PaintFilterDropDownButton(
        cell.canvas, cell.Next({cell.painter->FilterDropDownButtonExtent().cx, 18}), cell.state,
        active);
  cell.painter->PaintFilterCloseButton(
      cell.canvas, cell.Next(cell.painter->FilterCloseButtonExtent()), cell.state);
  cell.painter->PaintFilterActivateButton(
      cell.canvas, cell.Next(cell.painter->FilterActivateButtonExtent()), cell.state, true);
}

void DrawScrollBar(Cell cell, bool horizontal) {
  const TSize button = cell.painter->ScrollBarButtonSize();
  struct {
    TcxScrollBarPart part;
    int length;
  } constexpr parts[] = {
      {spArrowBefore, 0}, {spPageBefore, 10}, {spThumb, 24}, {spPageAfter, 10}, {spArrowAfter, 0}};
  TRect r = cell.bounds;
  for (const auto& [part, given] : parts) {
    const int length = given ? given : horizontal ? button.cx : button.cy;
    r = horizontal ? Bounds(r.Left, r.Top, length, button.cy)
                   : Bounds(r.Left, r.Top, button.cx, length);
    cell.painter->PaintScrollBarPart(cell.canvas, r, horizontal, cell.state, part);
    horizontal ? OffsetRect(r, length, 0) : OffsetRect(r, 0, length);
  }
}
void DrawHorizontalBar(Cell cell) {
  DrawScrollBar(cell, true);
}
void DrawVerticalBar(Cell cell) {
  DrawScrollBar(cell, false);
}

void DrawNavigator(Cell cell) {
  constexpr int kCount = 3;
  const TRect group = cell.Next({76, 24});
  cell.painter->PaintButtonGroupFrame(cell.canvas, group, false, cell.state == cxbsHot);
  TRect r = RectWithWidth(group, 26);
  for (int i = 0; i < kCount; ++i) {
    r.Right = i == kCount - 1 ? group.Right : r.Left + 25;
    cell.painter->PaintGroupButton(cell.canvas,
                                   cell.painter->GroupButtonDisplayBounds(r, kCount, i),
                                   i == 1 ? cell.state : cxbsNormal, kCount, i, clWindow);
    r.Left = r.Right;
  }
}

void DrawNavigatorButton(Cell cell) {
  const TRect r = cell.Next({22, 22});
  cell.painter->PaintNavigatorButton(cell.canvas, r, cell.state);
  cell.painter->PaintStateArrowGlyph(cell.canvas, RectInflatedBy(r, -3, -3), adRight, cell.state);
}

void DrawPageButtons(Cell cell) {
  for (const bool next : {false, true}) {
    const NavigationLayout layout =
        cell.painter->NavigationButtonsLayout(next, false, cell.Next({17, 78}), 30, 30);
    cell.painter->PaintNavigationButtonWithText(cell.canvas, layout, next ? "March" : "May",
                                                cell.state, next);
  }
}

void DrawThumbs(Cell cell, bool horizontal) {
  for (const TcxTrackBarThumbShape shape : {tsTopLeft, tsBottomRight, tsBoth}) {
    const TRect r = cell.Next(horizontal ? TSize{11, 20} : TSize{20, 11});
    cell.painter->PaintTrackBarThumb(cell.canvas,
                                     cell.painter->TrackBarThumbBounds(r, shape, horizontal),
                                     clBtnFace, shape, horizontal, cell.state);
  }
}
void DrawHorizontalThumbs(Cell cell) {
  DrawThumbs(cell, true);
}
void DrawVerticalThumbs(Cell cell) {
  DrawThumbs(cell, false);
}

constexpr struct {
  const char* name;
  int height;
  void (*draw)(Cell cell);
} kRows[] = {{"Button", 31, &DrawButton},
             {"Tool button", 39, &DrawToolButton},
             {"Arrow buttons", 24, &DrawArrowButtons},
             {"Arrows", 24, &DrawArrowGlyphs},
             {"Expand", 24, &DrawExpandButtons},
             {"Check boxes", 21, &DrawCheckBoxes},
             {"Radio buttons", 21, &DrawRadioButtons},
             {"List header", 27, &DrawHeaderSection},
             {"Group header", 27, &DrawGroupItem},
             {"Filter buttons", 26, &DrawFilterButtons},
             {"Scroll bars", 24, &DrawHorizontalBar},
             {"", 88, &DrawVerticalBar},
             {"Navigator", 30, &DrawNavigator},
             {"Its buttons", 29, &DrawNavigatorButton},
             {"Pages", 88, &DrawPageButtons},
             {"Thumbs", 27, &DrawHorizontalThumbs},
             {"", 20, &DrawVerticalThumbs}};

}  // namespace

void DrawStates(TcxCanvas* canvas, PainterClass painter, TPoint from) {
  const int left = from.X + kLabelWidth;
  for (int i = 0; i < 5; ++i) DrawCaption(canvas, left + i * kColumnWidth, from.Y, kStateNames[i]);
  int y = from.Y + 18;
  for (const auto& row : kRows) {
    DrawCaption(canvas, from.X, y + std::min(row.height, 31) / 2 - 8, row.name);
    for (const TcxButtonState state :
         {cxbsDefault, cxbsNormal, cxbsHot, cxbsPressed, cxbsDisabled}) {
      const TRect bounds = Bounds(left + state * kColumnWidth, y, kColumnWidth, row.height - 4);
      row.draw({canvas, painter, state, bounds});
    }
    y += row.height;
  }
}
