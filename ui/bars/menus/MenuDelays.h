#pragma once

#include "ObjectLink.h"
#include "TObject.h"

class TcxTimer;
class TdxBarButtonLikeControl;

// Opens and closes the sub-menus of a menu only when the mouse has stayed away long enough: on its
// way to an open one it may pass other entries.
class MenuDelays : public TObject {
  CLASS(MenuDelays, TObject)
 public:
  void Create() override;

  void OpenLater(TdxBarButtonLikeControl* control);
  void CloseLater(TdxBarButtonLikeControl* control);
  void CloseNow();
  void Cancel(const TdxBarButtonLikeControl* control);

 protected:
  void Destroy() override;

 private:
  void Open(TObject* sender);
  void Close(TObject* sender) { CloseNow(); }

  TcxTimer* openTimer_ = nullptr;
  TcxTimer* closeTimer_ = nullptr;
  ObjectLink<TdxBarButtonLikeControl> opening_;
  ObjectLink<TdxBarButtonLikeControl> closing_;
};
