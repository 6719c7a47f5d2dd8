#include "CustomizingOptionsPage.h"

#include <algorithm>

#include "BarLayoutStorage.h"
#include "BarStrings.h"
#include "TBevel.h"
#include "TButton.h"
#include "TCheckBox.h"
#include "TComboBox.h"
#include "TLabel.h"
#include "TStrings.h"
#include "TdxBarManager.h"

namespace {
constexpr std::size_t kMenuOptions = 2;
}

void CustomizingOptionsPage::AddControls() {
  SetCaption(ResourceStringText(dxSBAR_TABSHEET3));
  TdxBarManager* bars = BarManager();
  menusHeading_ = AddHeading(ResourceStringText(dxSBAR_PERSMENUSANDTOOLBARS));
  TCheckBox* recent = AddOption(
      ResourceStringText(dxSBAR_MENUSSHOWRECENTITEMS),
      [bars] { return bars->MenusShowRecentItemsFirst(); },
      [bars](bool value) { bars->SetMenusShowRecentItemsFirst(value); });
  AddOption(
      ResourceStringText(dxSBAR_SHOWFULLMENUSAFTERDELAY),
      [bars] { return bars->ShowFullMenusAfterDelay(); },
      [bars](bool value) { bars->SetShowFullMenusAfterDelay(value); }, recent);
  resetUsage_ = Add<TButton>(ResourceStringText(dxSBAR_RESETUSAGEDATA));
  resetUsage_->SetEnabled(!bars->IsDesigning());
  resetUsage_->OnClick = TNotifyEvent::Of<&CustomizingOptionsPage::ResetUsageClick>(this);

  otherHeading_ = AddHeading(ResourceStringText(dxSBAR_OTHEROPTIONS));
  AddOption(
      ResourceStringText(dxSBAR_LARGEICONS), [bars] { return bars->ImageOptions()->LargeIcons(); },
      [bars](bool value) { bars->ImageOptions()->SetLargeIcons(value); });
  TCheckBox* hints = AddOption(
      ResourceStringText(dxSBAR_HINTOPT1), [bars] { return bars->ShowHint(); },
      [bars](bool value) { bars->SetShowHint(value); });
  AddOption(
      ResourceStringText(dxSBAR_HINTOPT2), [bars] { return bars->ShowShortCutInHint(); },
      [bars](bool value) { bars->SetShowShortCutInHint(value); }, hints);
  animationsLabel_ = Add<TLabel>(ResourceStringText(dxSBAR_MENUANIMATIONS));
  animations_ = Add<TComboBox>();
  for (const auto& name :
       {dxSBAR_MENUANIM1, dxSBAR_MENUANIM2, dxSBAR_MENUANIM3, dxSBAR_MENUANIM4, dxSBAR_MENUANIM5})
    animations_->Items()->Add(ResourceStringText(name));
  animations_->OnChange = TNotifyEvent::Of<&CustomizingOptionsPage::AnimationChange>(this);
  animationsLabel_->SetFocusControl(animations_);
}

TCheckBox* CustomizingOptionsPage::AddOption(const std::string& caption, std::function<bool()> get,
                                             std::function<void(bool)> set, TCheckBox* needed) {
  auto* box = Add<TCheckBox>(caption);
  box->OnClick = TNotifyEvent::Of<&CustomizingOptionsPage::OptionClick>(this);
  options_.push_back({box, std::move(get), std::move(set), needed});
  return box;
}

int CustomizingOptionsPage::PlaceOptions(std::size_t from, std::size_t to, int top) {
  constexpr int kLine = 24, kIndent = 20;
  for (std::size_t i = from; i < to; ++i, top += kLine) {
    const int left = kMargin + (options_[i].needed ? kIndent : 0);
    options_[i].box->SetBounds(left, top, ClientWidth() - kMargin - left, kLineHeight);
  }
  return top;
}

void CustomizingOptionsPage::PlaceControls() {
  constexpr TSize kButton{170, 27};
  int top = kMargin;
  if (menusHeading_.label->Visible()) {
    PlaceHeading(menusHeading_, top);
    top = PlaceOptions(0, kMenuOptions, top + kLineHeight + 4);
    resetUsage_->SetBounds(kMargin, top + 4, kButton.cx, kButton.cy);
    top += kButton.cy + 2 * kMargin;
    PlaceHeading(otherHeading_, top);
    top += kLineHeight + 4;
  }
  top = PlaceOptions(kMenuOptions, options_.size(), top) + 4;
  animationsLabel_->SetLeft(kMargin);
  animationsLabel_->SetTop(top + 5);
  animations_->SetBounds(2 * kMargin + animationsLabel_->Width(), top, 110, animations_->Height());
}

void CustomizingOptionsPage::Refresh() {
  const bool hasPersonalMenus = BarManager()->IsRecentItemsStyle();
  for (TControl* control : std::initializer_list<TControl*>{
           menusHeading_.label, menusHeading_.line, resetUsage_, otherHeading_.label,
           otherHeading_.line, options_[0].box, options_[1].box})
    control->SetVisible(hasPersonalMenus);
  for (const Option& option : options_) option.box->SetChecked(option.get());
  for (const Option& option : options_)
    if (option.needed) option.box->SetEnabled(option.needed->Checked());
  animations_->SetItemIndex(BarManager()->MenuAnimations());
  PlaceControls();
}

void CustomizingOptionsPage::OptionClick(TObject* sender) {
  const auto option = std::ranges::find(options_, sender, &Option::box);
  option->set(option->box->Checked());
}

void CustomizingOptionsPage::AnimationChange(TObject*) {
  BarManager()->SetMenuAnimations(static_cast<TdxBarMenuAnimations>(animations_->ItemIndex()));
}

void CustomizingOptionsPage::ResetUsageClick(TObject*) {
  BarManager()->Storage().ResetUsageDataWithConfirmation();
}
