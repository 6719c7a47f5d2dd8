#pragma once

#include "Store.h"
#include "TComponent.h"

class TChartBrush;
class TChartPen;
class TCustomAxisPanel;

// A component that belongs to a chart, with a pen and a brush.
class TCustomChartElement : public TComponent {
  PUBLISHED_CLASS(TCustomChartElement, TComponent)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;

  bool Active() const { return active_; }
  virtual void SetActive(bool value) { Change(active_, value); }
  TCustomAxisPanel* ParentChart() const { return parentChart_; }
  virtual void SetParentChart(TCustomAxisPanel* value) { parentChart_ = value; }
  TChartPen* Pen() const { return pen_; }
  virtual void SetPen(TChartPen* value);
  TChartBrush* Brush() const { return brush_; }
  void SetBrush(TChartBrush* value);
  bool ShowInEditor() const { return showInEditor_; }
  void SetShowInEditor(bool value) { showInEditor_ = value; }

  // Not stored with the chart.
  bool IsInternal() const { return isInternal_; }
  void SetInternal(bool value) { isInternal_ = value; }

  void RequestRepaint();
  // Names the page of a chart's editor that is for it; the library has no such editor.
  virtual std::string EditorDescription() { return ""; }

  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;

 protected:
  void Destroy() override;
  virtual void BrushChanged(TObject* sender) { RequestRepaint(); }
  void PartChanged(TObject* sender) { RequestRepaint(); }

  // What setters do: stores a new value and repaints. A not-a-number is never a new one.
  template <class T, class V>
  bool Change(T& field, const V& value) {
    if constexpr (std::is_floating_point_v<T>)
      if (!(value < field || value > field)) return false;
    if (!Store(field, value)) return false;
    RequestRepaint();
    return true;
  }

  bool active_ = true;

 private:
  TCustomAxisPanel* parentChart_ = nullptr;
  TChartPen* pen_ = nullptr;
  TChartBrush* brush_ = nullptr;
  bool showInEditor_ = true;
  bool isInternal_ = false;
};
