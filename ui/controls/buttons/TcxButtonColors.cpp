#include "TcxButtonColors.h"

#include "Published.h"
#include "Store.h"
#include "TcxButton.h"

std::span<const Published> TcxButtonColors::PublishedItems() {
#define BUTTON_COLOR(Name)                                                                 \
  Property<&TcxButtonColors::Read<cxbc##Name>, &TcxButtonColors::Write<cxbc##Name>>(#Name) \
      .Names(kColorNames)                                                                  \
      .NoDefault()                                                                         \
      .Stored<&TcxButtonColors::IsStored<cxbc##Name>>()
  static constexpr Published items[] = {
      Property<&TcxButtonColors::AssignedColors, &TcxButtonColors::IgnoreAssignedColors>(
          "AssignedColors")
          .NotStored(),
      BUTTON_COLOR(Default),
      BUTTON_COLOR(DefaultText),
      BUTTON_COLOR(Normal),
      BUTTON_COLOR(NormalText),
      BUTTON_COLOR(Hot),
      BUTTON_COLOR(HotText),
      BUTTON_COLOR(Pressed),
      BUTTON_COLOR(PressedText),
      BUTTON_COLOR(Disabled),
      BUTTON_COLOR(DisabledText),
  };
#undef BUTTON_COLOR
  return items;
}

void TcxButtonColors::Assign(TPersistent* source) {
  const auto* other = Cast<TcxButtonColors>(source);
  if (!other) return Inherited::Assign(source);
  colors_ = other->colors_;
  button_->Invalidate();
}

void TcxButtonColors::SetColor(TcxButtonAssignedColor which, TColor value) {
  if (Store(colors_[which], value == clNone ? clDefault : value)) button_->Invalidate();
}

TcxButtonAssignedColors TcxButtonColors::AssignedColors() const {
  TcxButtonAssignedColors assigned;
  for (std::size_t i = 0; i < colors_.size(); ++i)
    assigned.Put(static_cast<TcxButtonAssignedColor>(i), colors_[i] != clDefault);
  return assigned;
}

TColor TcxButtonColors::ColorOf(TcxButtonState state, int isText) const {
  constexpr TcxButtonAssignedColor own[] = {cxbcDefault, cxbcNormal, cxbcHot, cxbcPressed,
                                            cxbcDisabled};
  const auto color = [&](TcxButtonAssignedColor which) { return colors_[which + isText]; };
  if (color(own[state]) != clDefault) return color(own[state]);
  return color(state == cxbsNormal ? cxbcDefault : cxbcNormal);
}
