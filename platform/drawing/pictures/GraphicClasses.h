#pragma once

#include <string>
#include <string_view>

#include "TGraphic.h"

// The kinds of pictures that files and stored forms may hold. TBitmap, TIcon, TMetafile and
// TJPEGImage are always known.

// The extension is given without its point. Registering one again replaces its class.
void RegisterFileFormat(std::string_view extension, std::string_view description,
                        ClassRef<TGraphic> graphicClass);
void UnregisterGraphicClass(ClassRef<TGraphic> graphicClass);

// Nil when there is none; names and extensions compare without case.
ClassRef<TGraphic> FindGraphicClass(std::string_view className);
ClassRef<TGraphic> FindGraphicClassOfFile(const TFileName& name);
// Bitmaps are read and written as such files also where no class is registered for them.
bool IsPngFile(const TFileName& name);
// The name of a picture that nothing here can write.
bool IsForeignPictureFile(const TFileName& name);

// For file dialogs: "Bitmaps (*.bmp)|*.bmp", one entry for each extension of the class and its
// descendants, and before several of them one for all. TGraphic::Class() asks for all that is read.
std::string GraphicFilter(ClassRef<TGraphic> graphicClass);
// The class's first extension.
std::string GraphicExtension(ClassRef<TGraphic> graphicClass);
