#include "TcxContainerStyles.h"

void TcxContainerStyles::CreateStates(TPersistent* owner, ClassRef<TcxContainerStyle> styleClass) {
  for (const TcxStyleStateIndex state : {ssiNormal, ssiFocused, ssiDisabled, ssiHot})
    styles_[state] =
        styleClass.New(&TcxContainerStyle::CreateStyle, owner, false, styles_[ssiNormal], state);
}

void TcxContainerStyles::Destroy() {
  for (std::size_t i = styles_.size(); i-- > 0;) Free(styles_[i]);
}

void TcxContainerStyles::SetChangeHandler(TNotifyEvent value) {
  for (TcxContainerStyle* style : styles_) style->OnChanged = value;
}
