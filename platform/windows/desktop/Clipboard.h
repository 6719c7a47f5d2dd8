#pragma once

#include <string>
#include <vector>

#include "PictureFiles.h"

// The desktop's clipboard, shared with other programs.

// Texts are in the system code page, their lines end with "\r\n".
bool ClipboardHasText();
std::string GetClipboardText();
void SetClipboardText(const std::string& text);
// For fields of one line: the first in which anything stands.
std::string GetClipboardLine();

// The text that is selected. Other programs paste it by the middle button, and in the scope of a
// SelectionPasting the clipboard's text is what is selected in them.
void SetSelectedText(const std::string& text);
class [[nodiscard]] SelectionPasting {
 public:
  SelectionPasting();
  ~SelectionPasting();
  SelectionPasting(const SelectionPasting&) = delete;
  SelectionPasting& operator=(const SelectionPasting&) = delete;
};

bool ClipboardHasPicture();
// Empty when there is none, or none that can be read.
PixelImage GetClipboardPicture();
void SetClipboardPicture(const PixelImage& picture);

// One form of the content, by its MIME type: "image/png".
struct TClipboardFormat {
  std::string MimeType;
  std::string Bytes;
};
bool ClipboardHasFormat(const std::string& mimeType);
std::string GetClipboardData(const std::string& mimeType);
// Replaces the whole content: one thing in several forms, best first.
void SetClipboardData(const std::vector<TClipboardFormat>& formats);
