#include "TcxLabel.h"

#include "MessageLoop.h"
#include "Published.h"
#include "TMenuItem.h"
#include "VariantTexts.h"

std::span<const Published> TcxLabel::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Caption),
      PROPERTY(FocusControl),
      PROPERTY(Properties),
  };
  return items;
}

bool TcxCustomLabel::UsesParentBackground() const {
  return !IsInplace() && !Transparent() && ParentColor() && !IsStyleValueAssigned(csvColor);
}

// --- Text ---

void TcxCustomLabel::ShowDisplayValue(const Variant& value) {
  const std::string text = VariantToAnsiString(value);
  if (ViewInfo()->Text == text) return;
  ViewInfo()->Text = text;
  hadText_ = true;
  const Alive alive(this);
  RefreshAtCursor();
  if (alive) Invalidate();
}

void TcxCustomLabel::RefreshDisplayValue() {
  if (!IsDestroying()) ShowDisplayValue(EditValueToDisplayValue(GetEditValue()));
}

void TcxCustomLabel::InternalSetEditValue(const Variant& value) {
  if (!isCopying_) {
    const ScopedValue copying(isCopying_, true);
    SetCaption(VariantToAnsiString(value));
  }
  if (!IsDying()) Inherited::InternalSetEditValue(value);
}

void TcxCustomLabel::ActivePropertiesChanged(TObject* sender) {
  Inherited::ActivePropertiesChanged(sender);
  if (IsDying()) return;
  // A line wants more room than the text needs.
  if (ActiveProperties()->LineOptions()->Visible()) SetAutoSize(false);
  Invalidate();
}

void TcxCustomLabel::AutoSizeChanged() {
  Inherited::AutoSizeChanged();
  if (AutoSize())
    static_cast<TcxCustomLabelProperties*>(OwnProperties())->LineOptions()->SetVisible(false);
}

// --- Its letter ---

void TcxCustomLabel::SetFocusControl(TWinControl* value) {
  if (value != this) focusControl_ = value;
}

void TcxCustomLabel::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_DIALOGCHAR:
      if (!focusControl_ || !Enabled() || !Visible() || !ActiveProperties()->ShowAccelChar() ||
          !focusControl_->CanFocus() || !IsAccel(static_cast<int>(message.WParam), Caption()))
        break;
      message.Result = 1;
      return focusControl_->FocusByLetter();
    case CM_TEXTCHANGED: {
      Inherited::Dispatch(message);
      if (IsDying() || isCopying_) return;
      const ScopedValue copying(isCopying_, true);
      return SetEditValueUnlocked(Caption());
    }
    default:
      break;
  }
  Inherited::Dispatch(message);
}
