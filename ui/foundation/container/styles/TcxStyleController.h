#pragma once

#include "Listeners.h"
#include "TcxContainerStyles.h"

// Four styles that many containers share: what a container's style leaves open comes from here.
class TcxStyleController : public TComponent {
  PUBLISHED_CLASS(TcxStyleController, TComponent)
 public:
  void Create(TComponent* owner) override;
  void DefineProperties(TFiler* filer) override;
  void Loaded() override;

  TcxContainerStyle* StyleOfState(TcxStyleStateIndex state) const {
    return styles_->StyleOfState(state);
  }
  TcxContainerStyle* NormalStyle() const { return styles_->NormalStyle(); }
  void AssignStyle(TcxStyleStateIndex state, TcxContainerStyle* style) {
    styles_->AssignStyle(state, style);
  }

  // Normal styles that take their values from here.
  virtual void AddListener(TcxContainerStyle* style);
  virtual void RemoveListener(TcxContainerStyle* style);

  TNotifyEvent OnStyleChanged;

 protected:
  void Destroy() override;
  virtual ClassRef<TcxContainerStyle> GetControllerStyleClass() {
    return TcxContainerStyle::Class();
  }

 private:
  // For form designers, which show the controller of a controller this way.
  TcxStyleController* FakeStyleController() const { return NormalStyle()->StyleController(); }
  void SetFakeStyleController(TcxStyleController* value) {}
  void SetPixelsPerInch(int value);
  void StylesChanged(TObject* sender = nullptr);

  TcxContainerStyles* styles_ = nullptr;
  Listeners<TcxContainerStyle*> listeners_;
  int pixelsPerInch_ = 0;  // of the screen on which it was stored; 0: not told
};
