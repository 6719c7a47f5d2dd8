#pragma once

#include <vector>

#include "TObject.h"

class TTimer;
class TdxCustomStatusBar;

// Whether a key like Caps Lock is on; being held down does not count.
bool IsKeyToggledOn(int code);

// Repaints a status bar when a key was switched on or off, also in another program. It looks only
// while the keys can be seen: whoever draws them says so.
class TdxStatusBarKeyboardStateNotifier : public TObject {
  CLASS(TdxStatusBarKeyboardStateNotifier, TObject)
 public:
  using TObject::Create;
  virtual void Create(TdxCustomStatusBar* statusBar);
  void AddKey(int code);
  void RemoveKey(int code);
  void Watch();
  bool IsWatching() const;

 protected:
  void Destroy() override;

 private:
  struct WatchedKey {
    int code;
    bool on;
  };
  void Tick(TObject* sender);
  bool ReadKeys();  // True when one has changed

  TdxCustomStatusBar* statusBar_ = nullptr;
  TTimer* timer_ = nullptr;
  std::vector<WatchedKey> keys_;
};
