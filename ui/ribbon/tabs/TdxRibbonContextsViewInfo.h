#pragma once

#include <string>
#include <vector>

#include "ObjectLink.h"
#include "Rect.h"
#include "RibbonTypes.h"
#include "TObject.h"

class TcxCanvas;
class TdxCustomRibbon;

// The captions of the contexts, in the form's caption, each above its tabs.
class TdxRibbonContextsViewInfo : public TObject {
  CLASS(TdxRibbonContextsViewInfo, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon) { ribbon_ = ribbon; }

  void Clear() { contexts_.clear(); }
  // After the tabs.
  virtual void Calculate(const TRect& available);
  TRect Bounds() const;  // empty without a context
  void Paint(TcxCanvas* canvas);
  bool HitTest(TPoint point, RibbonHit& hit) const;
  bool IsContextCaptionCut(const TdxRibbonContext* context) const;
  // With its margins.
  int GetCaptionWidth(const std::string& text) const;

 private:
  struct Caption {
    ObjectLink<TdxRibbonContext> context;
    TRect bounds;
    bool isCut;
  };

  TdxCustomRibbon* ribbon_ = nullptr;
  std::vector<Caption> contexts_;
};
