#pragma once

#include <memory>

#include "Icons.h"
#include "TGraphic.h"

// A picture in several sizes. It has the size of its first one; drawing takes the one that fits.
class TIcon : public TGraphic {
  CLASS(TIcon, TGraphic)
 public:
  // Shares the pictures of another icon; a graphic of another kind is the only one. Nil empties.
  void Assign(TPersistent* source) override;

  int GetWidth() override;
  int GetHeight() override;
  bool GetTransparent() override { return true; }
  void Draw(TCanvas* canvas, const TRect& rect) override;

  // Nil when it is empty.
  HICON Handle() const { return icon_ ? icon_->handle : HICON(); }
  // Belongs to the icon.
  void SetHandle(HICON value);
  std::span<const IconImage> Images() const { return IconImages(Handle()); }

  void LoadFromStream(TStream* stream) override;
  void SaveToStream(TStream* stream) override;
  void LoadFromResourceName(std::string_view name);

 protected:
  void Destroy() override;

 private:
  void TakePicture(TGraphic* source);
  struct Shared {
    explicit Shared(HICON icon) : handle(icon) {}
    ~Shared() { DestroyIcon(handle); }
    Shared(const Shared&) = delete;
    Shared& operator=(const Shared&) = delete;
    HICON handle;
  };
  std::shared_ptr<const Shared> icon_;
};
