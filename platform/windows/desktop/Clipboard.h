#pragma once

#include <string>
#include <vector>

// The desktop's clipboard, shared with other programs.

// One form of the content, by its MIME type: "image/png", "image/bmp".
struct TClipboardFormat {
  std::string MimeType;
  std::string Bytes;
};

// Texts are in the system code page.
bool ClipboardHasText();
std::string GetClipboardText();
void SetClipboardText(const std::string& text);

bool ClipboardHasFormat(const std::string& mimeType);
std::string GetClipboardData(const std::string& mimeType);
// Replaces the whole content, the same thing in several forms, best first.
void SetClipboardData(std::vector<TClipboardFormat> formats);
