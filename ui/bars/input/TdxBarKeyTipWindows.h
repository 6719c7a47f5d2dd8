#pragma once

#include <vector>

#include "THintWindow.h"
#include "TdxBarKeyTipData.h"

// A small window with the letters of a key tip. It looks like a hint; whoever has a look of its own
// paints it anew.
class TdxBarKeyTipWindow : public THintWindow {
  CLASS(TdxBarKeyTipWindow, THintWindow)
 public:
  using THintWindow::Create;
  virtual void Create(const TdxBarKeyTipInfo& info);
  void Show();

 protected:
  void Paint() override;

 private:
  bool isEnabled_ = true;
};

// The key tips that are seen. A root of the keyboard's tree owns one and answers it.
class TdxBarKeyTipWindows : public TObject, public virtual IdxBarKeyTipWindowsManager {
  CLASS(TdxBarKeyTipWindows, TObject)
 public:
  TObject* AddKeyTipWindow(const TdxBarKeyTipInfo& info) override;
  void DeleteKeyTipWindow(TObject* window) override;
  void ShowKeyTipWindows() override;
  const std::vector<Owned<TdxBarKeyTipWindow>>& Windows() const { return windows_; }

 protected:
  void Destroy() override;
  virtual TdxBarKeyTipWindow* CreateWindow(const TdxBarKeyTipInfo& info);

 private:
  std::vector<Owned<TdxBarKeyTipWindow>> windows_;
};
