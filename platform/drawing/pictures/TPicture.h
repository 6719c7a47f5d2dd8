#pragma once

#include "TBitmap.h"

// Holds a picture of any kind. It is stored in forms with its kind.
class TPicture : public TPersistent {
  CLASS(TPicture, TPersistent)
 public:
  TNotifyEvent OnChange;

  void Assign(TPersistent* source) override;  // a picture or a graphic; nil empties

  // Nil when there is none; setting it copies.
  TGraphic* Graphic() const { return graphic_; }
  void SetGraphic(TGraphic* value);
  // Turns any other content into a bitmap.
  TBitmap* Bitmap();
  void SetBitmap(TBitmap* value) { SetGraphic(value); }

  int Width() const { return graphic_ ? graphic_->Width() : 0; }
  int Height() const { return graphic_ ? graphic_->Height() : 0; }

  // The extension tells the kind; an unknown one raises EInvalidGraphic.
  void LoadFromFile(const TFileName& name);
  void SaveToFile(const TFileName& name);

  void DefineProperties(TFiler* filer) override;

 protected:
  void Destroy() override;
  void AssignTo(TPersistent* target) override;
  virtual void Changed(TObject* sender) { OnChange(this); }

 private:
  void GraphicChanged(TObject* sender) { Changed(sender); }
  // Takes a graphic that is ready.
  void Take(Owned<TGraphic> graphic);
  void ReadData(TStream& stream);
  void WriteData(TStream& stream);

  TGraphic* graphic_ = nullptr;
};
