#include "FrameControls.h"

#include <algorithm>

#include "Bitmaps.h"
#include "DrawScope.h"
#include "Edges.h"
#include "Fills.h"
#include "SystemColors.h"

namespace {

// The largest square in the middle of a rectangle.
TRect MiddleSquare(const TRect& r) {
  const int size = std::min(r.Width(), r.Height());
  return Bounds(r.Left + (r.Width() - size) / 2, r.Top + (r.Height() - size) / 2, size, size);
}

class GlyphPainter {
 public:
  explicit GlyphPainter(HDC handle) : dc_(*FindDC(handle)), scope_(dc_) {}

  void Fill(const TRect& rect, int color) {
    scope_.Rect(dc_.ToTarget(rect), Ink(ToPixel(GetSysColor(color))), kCopyPen);
  }
  void Frame(const TRect& r, int thickness, int color) {
    Fill({r.Left, r.Top, r.Right, r.Top + thickness}, color);
    Fill({r.Left, r.Bottom - thickness, r.Right, r.Bottom}, color);
    Fill({r.Left, r.Top, r.Left + thickness, r.Bottom}, color);
    Fill({r.Right - thickness, r.Top, r.Right, r.Bottom}, color);
  }

  void CheckMark(const TRect& box, int color) {
    static constexpr int tops[] = {2, 3, 4, 3, 2, 1, 0};  // of strokes three pixels high
    const int scale = std::max(box.Width() / kCheckBoxSize, 1);
    const int left = box.Left + (box.Width() - 7 * scale) / 2;
    const int top = box.Top + (box.Height() - 7 * scale) / 2;
    for (int i = 0; i < 7; ++i)
      Fill(Bounds(left + i * scale, top + tops[i] * scale, scale, 3 * scale), color);
  }

  // A triangle that points up (0), down (1), left (2) or right (3).
  void Arrow(const TRect& box, unsigned direction, int color) {
    const int length = std::max(std::min(box.Width(), box.Height()) / 4, 2);
    const bool upright = direction < 2;
    const int x = box.Left + (box.Width() - (upright ? 2 * length - 1 : length)) / 2;
    const int y = box.Top + (box.Height() - (upright ? length : 2 * length - 1)) / 2;
    for (int i = 0; i < length; ++i) {
      const int half =
          direction == DFCS_SCROLLUP || direction == DFCS_SCROLLLEFT ? i : length - 1 - i;
      const int from = length - 1 - half;
      Fill(upright ? Bounds(x + from, y + i, 2 * half + 1, 1)
                   : Bounds(x + i, y + from, 1, 2 * half + 1),
           color);
    }
  }

  void Cross(const TRect& box, int color) {
    const int size = std::max(box.Width() * 3 / 4, 5);
    const int left = box.Left + (box.Width() - size - 1) / 2;
    const int top = box.Top + (box.Height() - size) / 2;
    for (int i = 0; i < size; ++i) {
      Fill(Bounds(left + i, top + i, 2, 1), color);
      Fill(Bounds(left + size - 1 - i, top + i, 2, 1), color);
    }
  }

  // Dots in a triangle that leans into the bottom right corner.
  void SizeGrip(const TRect& r) {
    for (int column = 0; column < 3; ++column)
      for (int row = 0; row <= column; ++row) {
        const int x = r.Right - 3 - 4 * (2 - column);
        const int y = r.Bottom - 3 - 4 * row;
        Fill(Bounds(x, y, 2, 2), COLOR_BTNSHADOW);
      }
  }

  void Round(const TRect& r, const RoundBox& box, std::uint32_t pixel) {
    const TRect to = dc_.ToTarget(r);
    for (int i = 0; i < box.height; ++i) {
      const int in = box.inset[static_cast<std::size_t>(i)];
      scope_.Span({to.Top + i, to.Left + in, to.Left + box.width - in}, Ink(pixel), kCopyPen);
    }
  }

 private:
  DeviceContext& dc_;
  DrawScope scope_;
};

TRect Shrunk(TRect r, int by) {
  InflateRect(r, -by, -by);
  return r;
}

int TextColorOf(unsigned state) {
  return state & DFCS_INACTIVE ? COLOR_BTNSHADOW : COLOR_BTNTEXT;
}

void DrawButton(HDC dc, const TRect& rect, unsigned state) {
  TRect r = rect;
  if (state & DFCS_FLAT)
    DrawEdge(dc, r, BDR_SUNKENOUTER, BF_RECT | BF_FLAT | BF_MIDDLE);
  else
    DrawEdge(dc, r, state & DFCS_PUSHED ? EDGE_SUNKEN : EDGE_RAISED, BF_RECT | BF_SOFT | BF_MIDDLE);
}

void DrawCaption(HDC dc, const TRect& rect, unsigned state) {
  DrawButton(dc, rect, state);
  TRect box = MiddleSquare(Shrunk(rect, 3));
  if (state & DFCS_PUSHED) OffsetRect(box, 1, 1);
  const int color = TextColorOf(state);
  const int line = std::max(box.Width() / 8, 1);
  GlyphPainter paint(dc);
  switch (state & 0x0F) {
    case DFCS_CAPTIONCLOSE:
      paint.Cross(box, color);
      break;
    case DFCS_CAPTIONMIN:
      paint.Fill({box.Left + 1, box.Bottom - 1 - 2 * line, box.Right - 2, box.Bottom - 1}, color);
      break;
    case DFCS_CAPTIONMAX:
      paint.Frame(box, line, color);
      paint.Fill({box.Left, box.Top, box.Right, box.Top + 2 * line}, color);
      break;
    case DFCS_CAPTIONRESTORE: {
      const int step = std::max(box.Width() / 3, 2);
      const TRect back{box.Left + step, box.Top, box.Right, box.Bottom - step};
      const TRect front{box.Left, box.Top + step, box.Right - step, box.Bottom};
      paint.Frame(back, line, color);
      paint.Fill(front, COLOR_BTNFACE);
      paint.Frame(front, line, color);
      break;
    }
    case DFCS_CAPTIONHELP: {
      const int x = box.Left + box.Width() / 2 - 2;
      const int y = box.Top + (box.Height() - 7) / 2;
      paint.Fill(Bounds(x, y, 4, 1), color);
      paint.Fill(Bounds(x - 1, y + 1, 2, 1), color);
      paint.Fill(Bounds(x + 3, y + 1, 2, 2), color);
      paint.Fill(Bounds(x + 2, y + 3, 2, 1), color);
      paint.Fill(Bounds(x + 1, y + 4, 2, 1), color);
      paint.Fill(Bounds(x + 1, y + 6, 2, 1), color);
      break;
    }
    default:
      break;
  }
}

void DrawScroll(HDC dc, const TRect& rect, unsigned state) {
  GlyphPainter paint(dc);
  if (state & DFCS_SCROLLSIZEGRIP) {
    paint.Fill(rect, COLOR_BTNFACE);
    return paint.SizeGrip(rect);
  }
  DrawButton(dc, rect, state);
  paint.Arrow(rect, state & 3, TextColorOf(state));
}

void DrawCheckBox(HDC dc, const TRect& rect, unsigned state) {
  TRect r = MiddleSquare(rect);
  GlyphPainter paint(dc);
  const bool grey = state & (DFCS_INACTIVE | DFCS_PUSHED | DFCS_BUTTON3STATE);
  if (state & DFCS_FLAT) {
    paint.Frame(r, 1, COLOR_BTNSHADOW);
    r = Shrunk(r, 1);
  } else {
    DrawEdge(dc, r, EDGE_SUNKEN, BF_RECT | BF_ADJUST);
  }
  paint.Fill(r, grey ? COLOR_BTNFACE : COLOR_WINDOW);
  const bool faint = state & (DFCS_INACTIVE | DFCS_BUTTON3STATE);
  if (state & DFCS_CHECKED) paint.CheckMark(r, faint ? COLOR_BTNSHADOW : COLOR_WINDOWTEXT);
}

void DrawRadio(HDC dc, const TRect& rect, unsigned state) {
  const TRect r = MiddleSquare(rect);
  GlyphPainter paint(dc);
  const auto round = [&](int inset, std::uint32_t pixel) {
    const TRect inner = Shrunk(r, inset);
    paint.Round(inner, RoundBox::Ellipse(inner.Width(), inner.Height()), pixel);
  };
  const auto color = [](int index) { return ToPixel(GetSysColor(index)); };
  if (state & DFCS_BUTTONRADIOMASK) {
    const HBRUSH white = WhiteBrush();
    FillRect(dc, rect, white);
    return round(0, 0);
  }
  const bool grey = state & (DFCS_INACTIVE | DFCS_PUSHED);
  round(0, color(COLOR_BTNSHADOW));
  if (!(state & DFCS_FLAT)) round(1, color(COLOR_3DDKSHADOW));
  round(state & DFCS_FLAT ? 1 : 2, color(grey ? COLOR_BTNFACE : COLOR_WINDOW));
  if (state & DFCS_CHECKED)
    round(r.Width() * 4 / 13, color(state & DFCS_INACTIVE ? COLOR_BTNSHADOW : COLOR_WINDOWTEXT));
}

}  // namespace

bool DrawFrameControl(HDC dc, const TRect& rect, FrameControl control, unsigned state) {
  if (!FindDC(dc)) return false;
  if (rect.IsEmpty()) return true;
  if (control == DFC_CAPTION)
    DrawCaption(dc, rect, state);
  else if (control == DFC_SCROLL)
    DrawScroll(dc, rect, state);
  else if (state & DFCS_BUTTONPUSH)
    DrawButton(dc, rect, state);
  else if (state & (DFCS_BUTTONRADIO | DFCS_BUTTONRADIOIMAGE | DFCS_BUTTONRADIOMASK))
    DrawRadio(dc, rect, state);
  else
    DrawCheckBox(dc, rect, state);
  return true;
}

HBITMAP CreateCheckBoxesBitmap() {
  static constexpr unsigned columns[] = {0, DFCS_CHECKED, DFCS_PUSHED, DFCS_CHECKED | DFCS_PUSHED};
  const HBITMAP bitmap = CreateBitmap(4 * kCheckBoxSize, 3 * kCheckBoxSize);
  const HDC dc = CreateCompatibleDC(nullptr);
  SelectObject(dc, bitmap);
  FillRect(dc, {0, 0, 4 * kCheckBoxSize, 3 * kCheckBoxSize}, GetSysColorBrush(COLOR_BTNFACE));
  for (int column = 0; column < 4; ++column) {
    const auto cell = [column](int row) {
      return Bounds(column * kCheckBoxSize, row * kCheckBoxSize, kCheckBoxSize, kCheckBoxSize);
    };
    DrawFrameControl(dc, cell(0), DFC_BUTTON, columns[column]);
    DrawFrameControl(dc, cell(1), DFC_BUTTON, DFCS_BUTTONRADIO | columns[column]);
    DrawFrameControl(dc, cell(2), DFC_BUTTON, DFCS_BUTTON3STATE | columns[column]);
  }
  DeleteDC(dc);
  return bitmap;
}
