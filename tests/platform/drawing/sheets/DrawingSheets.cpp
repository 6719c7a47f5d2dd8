#include <gtest/gtest.h>

#include <string>

#include "Bitmaps.h"
#include "Blits.h"
#include "DeviceContexts.h"
#include "DrawText.h"
#include "Edges.h"
#include "Figures.h"
#include "Fills.h"
#include "Fonts.h"
#include "FrameControls.h"
#include "ReferencePicture.h"
#include "SystemColors.h"
#include "Text.h"
#include "TextOutput.h"

namespace {

constexpr int kZoom = 3;  // so that single pixels can be judged

// A bitmap to draw on, compared in the end with the picture of its name.
class Sheet {
 public:
  Sheet(const char* name, int width, int height)
      : name_(name), bitmap_(CreateBitmap(width, height)) {
    SelectObject(dc, bitmap_);
    FillRect(dc, {0, 0, width, height}, GetSysColorBrush(COLOR_BTNFACE));
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, GetSysColor(COLOR_WINDOWTEXT));
  }
  ~Sheet() {
    const PixelBuffer from = GetBitmapPixels(bitmap_);
    PixelImage picture(from.width * kZoom, from.height * kZoom);
    for (int y = 0; y < picture.height; ++y)
      for (int x = 0; x < picture.width; ++x)
        picture.Row(y)[x] = 0xFF000000 | from.pixels[y / kZoom * from.stride + x / kZoom];
    EXPECT_TRUE(MatchesPicture(picture, std::string("platform/drawing/sheets/") + name_ + ".png"));
    DeleteDC(dc);
    DeleteObject(bitmap_);
  }
  Sheet(const Sheet&) = delete;
  Sheet& operator=(const Sheet&) = delete;

  HDC dc = CreateCompatibleDC(nullptr);

 private:
  const char* name_;
  HBITMAP bitmap_;
};

HFONT MakeFont(const char* name, int height, int weight = FW_NORMAL, int escapement = 0) {
  LOGFONT font;
  font.lfFaceName = name;
  font.lfHeight = height;
  font.lfWeight = weight;
  font.lfEscapement = escapement;
  return CreateFontIndirect(font);
}

TEST(DrawingSheets, Texts) {
  Sheet sheet("texts", 330, 250);
  int y = 4;
  const auto row = [&](const char* name, int height, int weight) {
    const HFONT font = MakeFont(name, height, weight);
    SelectObject(sheet.dc, font);
    TextOut(sheet.dc, 6, y, Tr("Read DB  Türksat 42°E  11727 MHz  Ağ çağrısı, şifreli (illicit)"));
    TEXTMETRIC metrics;
    GetTextMetrics(sheet.dc, metrics);
    y += metrics.tmHeight + 2;
    DeleteObject(font);
  };
  for (int height : {-11, -12, -13, -15, -17}) row("Calibri", height, FW_NORMAL);
  row("Calibri", -13, FW_BOLD);
  for (int height : {-11, -12, -13, -16}) row("Tahoma", height, FW_NORMAL);
  row("Tahoma", -11, FW_BOLD);
  row("Courier New", -13, FW_NORMAL);
}

TEST(DrawingSheets, TurnedTexts) {
  Sheet sheet("turned", 260, 200);
  for (int angle = 0; angle < 3600; angle += 450) {
    const HFONT font = MakeFont("Calibri", -13, FW_NORMAL, angle);
    SelectObject(sheet.dc, font);
    TextOut(sheet.dc, 130, 100, "     Level (dBuV)");
    DeleteObject(font);
  }
}

TEST(DrawingSheets, Figures) {
  Sheet sheet("figures", 260, 170);
  const HDC dc = sheet.dc;
  const HBRUSH fill = CreateSolidBrush(RGB(0xE4, 0xEE, 0xFC));
  const HPEN pen = CreatePen(PS_SOLID, 1, RGB(0x2F, 0x6F, 0xDE));
  SelectObject(dc, fill);
  SelectObject(dc, pen);
  int x = 4;
  for (int size : {3, 4, 5, 6, 7, 8, 9, 11, 13, 16, 25, 32}) {
    Ellipse(dc, x, 4, x + size, 4 + size);
    RoundRect(dc, x, 40, x + size, 40 + size, size / 2, size / 2);
    x += size + 4;
  }
  x = 4;
  for (int corner : {0, 2, 4, 9, 15}) {
    RoundRect(dc, x, 76, x + 30, 96, corner, corner);
    const HRGN region = CreateRoundRectRgn(x, 100, x + 31, 121, corner, corner);
    FillRgn(dc, region, fill);
    FrameRgn(dc, region, GetSysColorBrush(COLOR_BTNSHADOW), 1, 1);
    DeleteObject(region);
    x += 34;
  }
  Pie(dc, {180, 76, 220, 116}, {220, 96}, {190, 70});
  Arc(dc, {224, 76, 254, 106}, {254, 91}, {224, 91});
  x = 4;
  for (int size = 1; size < 8; ++size) {
    const TPoint down[] = {{x, 128}, {x + 2 * size, 128}, {x + size, 128 + size}};
    const TPoint right[] = {{x, 140}, {x + size, 140 + size}, {x, 140 + 2 * size}};
    Polygon(dc, down);
    Polygon(dc, right);
    x += 2 * size + 5;
  }
  for (PenStyle style : {PS_SOLID, PS_DASH, PS_DOT, PS_DASHDOT, PS_DASHDOTDOT}) {
    const HPEN dashed = CreatePen(style, 1, 0);
    SetBkMode(dc, TRANSPARENT);
    SelectObject(dc, dashed);
    MoveToEx(dc, 110, 126 + 3 * style);
    LineTo(dc, 170, 126 + 3 * style);
    DeleteObject(dashed);
  }
  x = 176;
  for (int width : {1, 2, 3, 5}) {
    const HPEN wide = CreatePen(PS_SOLID, width, RGB(0x1F, 0x23, 0x28));
    SelectObject(dc, wide);
    MoveToEx(dc, x, 128);
    LineTo(dc, x + 12, 140);
    LineTo(dc, x, 152);
    DeleteObject(wide);
    x += 18;
  }
  DeleteObject(fill);
  DeleteObject(pen);
}

TEST(DrawingSheets, Controls) {
  Sheet sheet("controls", 250, 130);
  const HDC dc = sheet.dc;
  int x = 4;
  for (unsigned state :
       {0u, unsigned(DFCS_CHECKED), unsigned(DFCS_INACTIVE | DFCS_CHECKED), unsigned(DFCS_PUSHED),
        unsigned(DFCS_FLAT), unsigned(DFCS_FLAT | DFCS_CHECKED),
        unsigned(DFCS_BUTTON3STATE | DFCS_CHECKED)}) {
    DrawFrameControl(dc, Bounds(x, 4, 13, 13), DFC_BUTTON, DFCS_BUTTONCHECK | state);
    DrawFrameControl(dc, Bounds(x, 20, 13, 13), DFC_BUTTON,
                     (state & ~DFCS_BUTTON3STATE) | DFCS_BUTTONRADIO);
    x += 17;
  }
  x = 4;
  for (unsigned kind : {0u, 1u, 2u, 3u}) {
    DrawFrameControl(dc, Bounds(x, 38, 17, 17), DFC_SCROLL, kind);
    DrawFrameControl(dc, Bounds(x + 76, 38, 17, 17), DFC_SCROLL, kind | DFCS_INACTIVE);
    DrawFrameControl(dc, Bounds(x, 58, 18, 16), DFC_CAPTION, kind);
    DrawFrameControl(dc, Bounds(x + 76, 58, 18, 16), DFC_CAPTION, kind | DFCS_FLAT);
    x += 19;
  }
  DrawFrameControl(dc, Bounds(160, 58, 18, 16), DFC_CAPTION, DFCS_CAPTIONHELP);
  DrawFrameControl(dc, Bounds(160, 38, 15, 15), DFC_SCROLL, DFCS_SCROLLSIZEGRIP);
  x = 4;
  for (unsigned edge : {1u, 2u, 4u, 8u, 5u, 10u, 6u, 9u}) {
    TRect r = Bounds(x, 80, 24, 18);
    DrawEdge(dc, r, edge, BF_RECT);
    x += 28;
  }
  x = 4;
  SelectObject(dc, GetSysColorBrush(COLOR_WINDOW));
  for (HatchStyle hatch :
       {HS_HORIZONTAL, HS_VERTICAL, HS_FDIAGONAL, HS_BDIAGONAL, HS_CROSS, HS_DIAGCROSS}) {
    const HBRUSH brush = CreateHatchBrush(hatch, GetSysColor(COLOR_HIGHLIGHT));
    FillRect(dc, Bounds(x, 104, 24, 20), brush);
    FrameRect(dc, Bounds(x, 104, 24, 20), BlackBrush());
    DeleteObject(brush);
    x += 28;
  }
  SetTextColor(dc, 0);
  SetBkColor(dc, 0xFFFFFF);
  DrawFocusRect(dc, Bounds(x, 104, 40, 20));
  const HBITMAP boxes = CreateCheckBoxesBitmap();
  const HDC memory = CreateCompatibleDC(dc);
  SelectObject(memory, boxes);
  BitBlt(dc, 192, 4, 52, 39, memory, 0, 0, SRCCOPY);
  DeleteDC(memory);
  DeleteObject(boxes);
}

TEST(DrawingSheets, Paragraphs) {
  Sheet sheet("paragraphs", 330, 150);
  const HDC dc = sheet.dc;
  const HFONT font = MakeFont("Calibri", -13);
  SelectObject(dc, font);
  const char* text = "&Read the satellite list from the meter,\r\nthen &edit it && write it back.";
  int x = 6;
  for (unsigned format : {unsigned(DT_WORDBREAK), unsigned(DT_WORDBREAK | DT_CENTER),
                          unsigned(DT_WORDBREAK | DT_RIGHT)}) {
    TRect rect = Bounds(x, 6, 100, 90);
    FrameRect(dc, rect, GetSysColorBrush(COLOR_BTNSHADOW));
    InflateRect(rect, -2, -2);
    DrawText(dc, text, rect, format);
    x += 106;
  }
  x = 6;
  for (unsigned format :
       {unsigned(DT_CENTER), unsigned(DT_END_ELLIPSIS), unsigned(DT_PATH_ELLIPSIS)}) {
    TRect rect = Bounds(x, 102, 100, 21);
    FillRect(dc, rect, GetSysColorBrush(COLOR_WINDOW));
    FrameRect(dc, rect, GetSysColorBrush(COLOR_BTNSHADOW));
    InflateRect(rect, -3, -1);
    DrawText(dc, format == DT_CENTER ? "&Write DB" : "/home/user/satellites/default.azd", rect,
             format | DT_SINGLELINE | DT_VCENTER);
    x += 106;
  }
  TRect selected = Bounds(6, 126, 100, 18);
  FillRect(dc, selected, GetSysColorBrush(COLOR_HIGHLIGHT));
  SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
  DrawText(dc, "  Selected 11727 MHz", selected, DT_SINGLELINE | DT_VCENTER);
  DeleteObject(font);
}

}  // namespace
