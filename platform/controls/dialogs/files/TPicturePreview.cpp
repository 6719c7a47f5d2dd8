#include "TPicturePreview.h"

#include <filesystem>

#include "Blits.h"
#include "DrawText.h"
#include "Exception.h"
#include "Files.h"
#include "GraphicClasses.h"
#include "Numbers.h"
#include "ParentGround.h"
#include "PictureFiles.h"
#include "SystemColors.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TTimer.h"
#include "Theme.h"
#include "Tones.h"

namespace {
constexpr int kPictureMargin = 12;
constexpr int kTextHeight = 24;
constexpr int kDelay = 120;  // so that walking through a list stays quick
constexpr std::uintmax_t kLargestFile = 64 << 20;
}  // namespace

void TPicturePreview::Create(TComponent* owner) {
  Inherited::Create(owner);
  picture_ = New<TBitmap>();
  delay_ = New<TTimer>(this);
  delay_->SetEnabled(false);
  delay_->SetInterval(kDelay);
  delay_->OnTimer = TNotifyEvent::Of<&TPicturePreview::Load>(this);
}

void TPicturePreview::FreeParts() {
  Free(picture_);
}

void TPicturePreview::Show(const TFileName& file) {
  if (file == file_) return;
  file_ = file;
  notice_.clear();
  picture_->Assign(nullptr);
  Invalidate();
  delay_->SetEnabled(false);
  delay_->SetEnabled(!file.IsEmpty());
}

void TPicturePreview::Load(TObject*) {
  delay_->SetEnabled(false);
  try {
    std::error_code error;
    if (std::filesystem::file_size(file_.Bytes(), error) > kLargestFile || error)
      throw EInvalidGraphic("Too large for a preview");
    // As it will be loaded: what is named .bmp must be one.
    const ClassRef<TGraphic> graphicClass = FindGraphicClassOfFile(file_);
    const Owned<TGraphic> graphic(graphicClass ? graphicClass.New() : New<TBitmap>());
    graphic->LoadFromFile(file_);
    picture_->Assign(graphic.get());
    notice_ = std::to_string(picture_->Width()) + " × " + std::to_string(picture_->Height());
  } catch (const Exception&) {
    notice_ = "No preview";
  }
  Invalidate();
}

TRect TPicturePreview::PictureRect() {
  TRect room = ClientRect();
  InflateRect(room, -kPictureMargin, -kPictureMargin);
  room.Bottom -= kTextHeight;
  int width = picture_->Width();
  int height = picture_->Height();
  if (width > room.Width()) {
    height = std::max(MulDiv(height, room.Width(), width), 1);
    width = room.Width();
  }
  if (height > room.Height()) {
    width = std::max(MulDiv(width, room.Height(), height), 1);
    height = room.Height();
  }
  return Bounds(room.Left + (room.Width() - width) / 2, room.Top + (room.Height() - height) / 2,
                width, height);
}

void TPicturePreview::Dispatch(TMessage& message) {
  if (message.Msg == WM_ERASEBKGND) {
    message.Result = 1;
    return;
  }
  Inherited::Dispatch(message);
}

void TPicturePreview::Paint() {
  const HDC dc = Canvas()->Handle();
  TRect rect = ClientRect();
  PaintParentGround(this, dc, rect);
  DrawThemeField(dc, ETS_NORMAL, rect, GetSysColor(COLOR_WINDOW));
  if (!picture_->IsEmpty()) {
    SetStretchBltMode(dc, HALFTONE);
    Canvas()->StretchDraw(PictureRect(), picture_);
  }
  SetBkMode(dc, TRANSPARENT);
  SetTextColor(dc, ToneColor(Tones::kWeakText));
  if (!picture_->IsEmpty()) rect.Top = rect.Bottom - kTextHeight - kPictureMargin / 2;
  DrawText(dc, Tr(notice_), rect, DT_SINGLELINE | DT_CENTER | DT_VCENTER);
}
