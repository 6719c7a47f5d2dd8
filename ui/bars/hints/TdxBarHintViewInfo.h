#pragma once

#include <string>

#include "ObjectLink.h"
#include "TObject.h"
#include "TcxCanvas.h"

class TdxBarHintWindow;
class TdxBarManager;
class TdxBarPainter;

// Measures and paints a hint in its window.
class TdxBarCustomHintViewInfo : public TObject {
  CLASS(TdxBarCustomHintViewInfo, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager) { manager_ = manager; }
  TdxBarManager* BarManager() const { return manager_; }
  const TRect& Bounds() const { return bounds_; }  // empty: there is nothing to show
  virtual void Calculate(TcxCanvas* canvas) {}
  virtual void Paint(TcxCanvas* canvas) {}
  // It stays longer and has round corners.
  virtual bool IsScreenTip() { return false; }
  virtual void InitializeWindow(TdxBarHintWindow* window) {}

 protected:
  void PutBounds(const TRect& value) { bounds_ = value; }

 private:
  TdxBarManager* manager_ = nullptr;
  TRect bounds_;
};

// A plain text, as all hints of the program look.
class TdxBarHintViewInfo : public TdxBarCustomHintViewInfo {
  CLASS(TdxBarHintViewInfo, TdxBarCustomHintViewInfo)
 public:
  using TdxBarCustomHintViewInfo::Create;
  virtual void Create(TdxBarManager* manager, const std::string& text) {
    Create(manager);
    text_ = text;
  }
  const std::string& Text() const { return text_; }
  void Calculate(TcxCanvas* canvas) override;
  void Paint(TcxCanvas* canvas) override;
  void InitializeWindow(TdxBarHintWindow* window) override;

 private:
  TdxBarHintWindow* window_ = nullptr;
  std::string text_;
};

// A plain text in the colours of a skin's screen tips.
class TdxBarLikeHintScreenTipViewInfo : public TdxBarHintViewInfo {
  CLASS(TdxBarLikeHintScreenTipViewInfo, TdxBarHintViewInfo)
 public:
  using TdxBarHintViewInfo::Create;
  virtual void Create(TdxBarPainter* painter, TdxBarManager* manager, const std::string& text) {
    painter_ = painter;
    Create(manager, text);
  }
  bool IsScreenTip() override { return true; }
  void Calculate(TcxCanvas* canvas) override;
  void Paint(TcxCanvas* canvas) override;

 private:
  ObjectLink<TdxBarPainter> painter_;  // goes when the look changes
};
