#include "LibraryCursors.h"

#include "PictureFiles.h"
#include "Resources.h"
#include "TScreen.h"

namespace {

constexpr const char* kResources[] = {
    "CX_DRAGCOPYCURSOR", "CX_FULLSCROLLCURSOR",  "CX_HORSCROLLCURSOR",   "CX_VERSCROLLCURSOR",
    "CX_UPSCROLLCURSOR", "CX_RIGHTSCROLLCURSOR", "CX_DOWNSCROLLCURSOR",  "CX_LEFTSCROLLCURSOR",
    "CX_REMOVECURSOR",   "CX_VERTSIZECURSOR",    "CX_HORZSIZECURSOR",    "CX_MULTIDRAGCURSOR",
    "CX_NODROPCURSOR",   "CX_DRAGCURSOR",        "CX_COLORPICKERCURSOR", "CX_MULTIDRAGCOPYCURSOR"};

int hourglasses = 0;
TCursor formerCursor = crDefault;

TCursor IdOf(std::size_t resource) {
  return static_cast<TCursor>(crcxDragCopy + resource);
}

}  // namespace

void LoadLibraryCursors() {
  for (std::size_t i = 0; i < std::size(kResources); ++i) {
    std::vector<IconImage> images = DecodeIcon(LoadResource(kResources[i]));
    IconImage& image = images.at(0);
    Screen()->SetCursors(IdOf(i), CreateCursor(image.image.Buffer(), image.hotSpot));
  }
  Screen()->SetCursors(crcxHandPoint, LoadCursor(IDC_HAND));
}

void FreeLibraryCursors() {
  for (std::size_t i = 0; i < std::size(kResources); ++i) {
    DestroyCursor(Screen()->Cursors(IdOf(i)));
    Screen()->SetCursors(IdOf(i), nullptr);
  }
  Screen()->SetCursors(crcxHandPoint, nullptr);
}

HourglassCursor::HourglassCursor() {
  if (hourglasses++ > 0) return;
  formerCursor = Screen()->Cursor();
  Screen()->SetCursor(crHourGlass);
}

HourglassCursor::~HourglassCursor() {
  if (--hourglasses == 0) Screen()->SetCursor(formerCursor);
}
