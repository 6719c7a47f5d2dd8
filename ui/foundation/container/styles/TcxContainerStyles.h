#pragma once

#include <array>

#include "TcxContainerStyle.h"

// The styles of a container's four states.
class TcxContainerStyles : public TObject {
  CLASS(TcxContainerStyles, TObject)
 public:
  using TObject::Create;
  virtual void CreateStates(TPersistent* owner, ClassRef<TcxContainerStyle> styleClass);

  TcxContainerStyle* StyleOfState(TcxStyleStateIndex state) const { return styles_[state]; }
  TcxContainerStyle* NormalStyle() const { return styles_[ssiNormal]; }
  TcxContainerStyle* FocusedStyle() const { return styles_[ssiFocused]; }
  TcxContainerStyle* DisabledStyle() const { return styles_[ssiDisabled]; }
  TcxContainerStyle* HotStyle() const { return styles_[ssiHot]; }
  void AssignStyle(TcxStyleStateIndex state, TcxContainerStyle* style) {
    styles_[state]->Assign(style);
  }
  void SetChangeHandler(TNotifyEvent value);

 protected:
  void Destroy() override;

 private:
  std::array<TcxContainerStyle*, 4> styles_{};
};
