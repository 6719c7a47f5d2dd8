#pragma once

#include <string>

#include "TObject.h"
#include "TcxCanvas.h"

class TdxBarHintWindow;
class TdxBarManager;

// Measures and paints a hint.
class TdxBarCustomHintViewInfo : public TObject {
  CLASS(TdxBarCustomHintViewInfo, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager) { manager_ = manager; }
  TdxBarManager* BarManager() const { return manager_; }
  const TRect& Bounds() const { return bounds_; }
  virtual void Calculate(TcxCanvas* canvas) {}
  virtual void Paint(TcxCanvas* canvas) {}
  virtual bool IsScreenTip() { return false; }
  virtual void InitializeWindow(TdxBarHintWindow* window) {}

 protected:
  void PutBounds(const TRect& value) { bounds_ = value; }

 private:
  TdxBarManager* manager_ = nullptr;
  TRect bounds_;
};

// A plain text.
class TdxBarHintViewInfo : public TdxBarCustomHintViewInfo {
  CLASS(TdxBarHintViewInfo, TdxBarCustomHintViewInfo)
 public:
  using TdxBarCustomHintViewInfo::Create;
  virtual void Create(TdxBarManager* manager, const std::string& text) {
    Create(manager);
    text_ = text;
  }
  const std::string& Text() const { return text_; }

 private:
  std::string text_;
};
