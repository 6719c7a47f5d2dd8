#include "BarKeyTips.h"

#include <algorithm>

#include "TdxBarAccessibilityHelper.h"
#include "Text.h"

BarKeyTipList CollectKeyTips(TdxBarAccessibilityHelper* container) {
  BarKeyTipList tips;
  container->CollectKeyTipsData(tips);
  std::erase_if(tips, [](const auto& tip) { return tip->info.text.empty(); });
  for (const auto& tip : tips) tip->info.text = AnsiUpperCase(tip->info.text);
  MakeKeyTipsUnique(tips);
  return tips;
}

namespace {

// Numbers all that are the same, or what begins another.
bool Distinguish(BarKeyTipList& tips, const std::string text) {
  std::vector<TdxBarKeyTipInfo*> same;
  bool beginsAnother = false;
  for (const auto& tip : tips) {
    if (tip->info.text == text)
      same.push_back(&tip->info);
    else
      beginsAnother |= tip->info.text.starts_with(text);
  }
  if (same.size() == 1 && !beginsAnother) return false;
  const std::size_t width = std::to_string(same.size()).size();
  for (std::size_t i = 0; i < same.size(); ++i) {
    const std::string number = std::to_string(i + 1);
    same[i]->text += std::string(width - number.size(), '0') + number;
  }
  return true;
}

}  // namespace

void MakeKeyTipsUnique(BarKeyTipList& tips) {
  for (bool changed = true; changed;) {
    changed = false;
    for (const auto& tip : tips) changed |= Distinguish(tips, tip->info.text);
  }
}

TdxBarAccessibilityHelper* BarKeyTips::Container() const {
  return container_.Get();
}

void BarKeyTips::Destroy() {
  HideAll();
}

void BarKeyTips::Show(TdxBarAccessibilityHelper* container, const std::string& typed) {
  const std::string letters = AnsiUpperCase(typed);
  if (container && container_ == container) {
    if (letters == typed_) return;
    typed_ = letters;
    return UpdateWindows();
  }
  HideAll();
  container_ = container;
  typed_.clear();
  if (!container) return;
  typed_ = letters;
  tips_ = CollectKeyTips(container);
  windows_ = dynamic_cast<TObject*>(container->QueryKeyTipWindowsManager());
  UpdateWindows();
}

void BarKeyTips::Refresh() {
  if (!Container()) return;
  BarKeyTipList tips = CollectKeyTips(Container());
  const auto isSame = [](const auto& one, const auto& other) {
    return one->element.Get() == other->element.Get() && one->info == other->info;
  };
  if (std::ranges::equal(tips, tips_, isSame)) return;
  HideAll();
  tips_ = std::move(tips);
  UpdateWindows();
}

IdxBarKeyTipWindowsManager* BarKeyTips::Windows() const {
  return Supports<IdxBarKeyTipWindowsManager>(windows_.Get());
}

void BarKeyTips::HideAll() {
  IdxBarKeyTipWindowsManager* windows = Windows();
  for (const auto& tip : std::exchange(tips_, {}))
    if (windows && tip->window) windows->DeleteKeyTipWindow(tip->window.Get());
}

void BarKeyTips::UpdateWindows() {
  IdxBarKeyTipWindowsManager* windows = Windows();
  if (!windows) return;
  for (const auto& tip : tips_) {
    if (!tip->info.isShown) continue;
    const bool isOpen = tip->info.text.starts_with(typed_);
    if (isOpen && !tip->window) tip->window = windows->AddKeyTipWindow(tip->info);
    if (!isOpen && tip->window) windows->DeleteKeyTipWindow(tip->window.Get());
  }
  windows->ShowKeyTipWindows();
}

BarKeyTips::Match BarKeyTips::Find(const BarKeyTipList& tips, const std::string& typed) {
  for (const auto& tip : tips) {
    if (!tip->info.text.starts_with(typed)) continue;
    const bool isComplete = tip->info.text == typed && tip->info.isEnabled;
    return {true, isComplete ? tip->element.Get() : nullptr};
  }
  return {};
}
