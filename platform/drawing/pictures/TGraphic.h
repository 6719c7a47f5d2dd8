#pragma once

#include "Event.h"
#include "Rect.h"
#include "TFileName.h"
#include "TPersistent.h"

class TCanvas;
class TStream;

// A picture of any kind. It is stored in forms as the entry "Data".
class TGraphic : public TPersistent {
  CLASS(TGraphic, TPersistent)
 public:
  TNotifyEvent OnChange;

  int Width() { return GetWidth(); }
  int Height() { return GetHeight(); }
  bool IsEmpty() { return GetEmpty(); }
  bool Transparent() { return GetTransparent(); }
  virtual int GetWidth();
  virtual int GetHeight();
  virtual bool GetEmpty();
  virtual bool GetTransparent() { return transparent_; }
  virtual void SetWidth(int value);
  virtual void SetHeight(int value);
  virtual void SetTransparent(bool value);

  // Stretched to the rectangle.
  virtual void Draw(TCanvas* canvas, const TRect& rect);

  // Bytes of another kind raise EInvalidGraphic and leave the picture as it was.
  virtual void LoadFromStream(TStream* stream);
  virtual void SaveToStream(TStream* stream);
  void LoadFromFile(const TFileName& name);
  void SaveToFile(const TFileName& name);  // as the kind that the extension names
  // The clipboard's forms are told apart by their MIME types.
  virtual void LoadFromClipboardFormat(const std::string& mimeType, const std::string& bytes);
  virtual void SaveToClipboardFormat(std::string& mimeType, std::string& bytes);

  void DefineProperties(TFiler* filer) override;

 protected:
  // Onto a bitmap: drawn on white. Other kinds take that.
  void AssignTo(TPersistent* target) override;
  virtual void Changed(TObject* sender) { OnChange(this); }
  virtual void ReadData(TStream* stream) { LoadFromStream(stream); }
  virtual void WriteData(TStream* stream) { SaveToStream(stream); }
  // Part of an assignment, which reports by itself.
  void TakeTransparent(TGraphic* source) { transparent_ = source->Transparent(); }

 private:
  bool transparent_ = false;
};

// All bytes from the stream's position on.
std::string ReadRest(TStream* stream);
