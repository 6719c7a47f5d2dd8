#include "Clipboard.h"

#include <algorithm>

#include "Desktop.h"
#include "DisplayDevice.h"
#include "Text.h"

namespace {

constexpr const char* kText = "text/plain;charset=utf-8";
constexpr const char* kPictures[] = {"image/png", "image/bmp", "image/jpeg"};

bool isPastingSelection = false;

// Texts go by their full name between programs; here the short one will do.
std::string FullName(const std::string& mimeType) {
  return mimeType == "text/plain" ? kText : mimeType;
}

// Other programs end lines with a line feed alone.
std::string WithoutReturns(const std::string& text) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i)
    if (text[i] != '\r' || i + 1 == text.size() || text[i + 1] != '\n') result += text[i];
  return result;
}

std::string WithReturns(const std::string& text) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '\n' && (i == 0 || text[i - 1] != '\r')) result += '\r';
    result += text[i];
  }
  return result;
}

}  // namespace

bool ClipboardHasFormat(const std::string& mimeType) {
  DisplayDevice* const display = GetDisplay();
  return display && std::ranges::count(display->ClipboardTypes(), FullName(mimeType)) > 0;
}

std::string GetClipboardData(const std::string& mimeType) {
  DisplayDevice* const display = GetDisplay();
  return display ? display->ClipboardData(FullName(mimeType)) : std::string();
}

void SetClipboardData(const std::vector<TClipboardFormat>& formats) {
  std::vector<ClipboardItem> items;
  for (const TClipboardFormat& format : formats)
    items.push_back({FullName(format.MimeType), format.Bytes});
  if (DisplayDevice* display = GetDisplay()) display->SetClipboard(std::move(items));
}

bool ClipboardHasText() {
  return isPastingSelection || ClipboardHasFormat(kText);
}

std::string GetClipboardText() {
  DisplayDevice* const display = GetDisplay();
  if (!display) return {};
  const std::string utf8 =
      isPastingSelection ? display->SelectedText() : display->ClipboardData(kText);
  // A text ends at its first zero, as it does in every control.
  const std::string text = InputToAnsi(Utf8ToWide(utf8));
  return WithReturns(text.substr(0, text.find('\0')));
}

std::string GetClipboardLine() {
  std::string text = GetClipboardText();
  text.erase(0, text.find_first_not_of("\r\n"));
  text.resize(std::min(text.find_first_of("\r\n"), text.size()));
  return text;
}

void SetClipboardText(const std::string& text) {
  SetClipboardData({{kText, AnsiToUtf8(WithoutReturns(text))}});
}

void SetSelectedText(const std::string& text) {
  if (DisplayDevice* display = GetDisplay())
    display->SetSelectedText(AnsiToUtf8(WithoutReturns(text)));
}

SelectionPasting::SelectionPasting() {
  isPastingSelection = true;
}
SelectionPasting::~SelectionPasting() {
  isPastingSelection = false;
}

bool ClipboardHasPicture() {
  return std::ranges::any_of(kPictures, ClipboardHasFormat);
}

PixelImage GetClipboardPicture() {
  for (const char* type : kPictures) {
    const std::string bytes = GetClipboardData(type);
    if (bytes.empty()) continue;
    try {
      return DecodePicture(bytes);
    } catch (const EInvalidGraphic&) {
      // The next form may be sound.
    }
  }
  return {};
}

void SetClipboardPicture(const PixelImage& image) {
  PixelImage picture = image;
  if (!picture.HasAlpha()) picture.bitsPerPixel = 24;
  SetClipboardData({{kPictures[0], EncodePng(picture)}, {kPictures[1], EncodeBmp(picture)}});
}
