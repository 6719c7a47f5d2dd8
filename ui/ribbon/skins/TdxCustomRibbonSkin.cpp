#include "TdxCustomRibbonSkin.h"

namespace {

constexpr int kFirstNumber = spCaption;
constexpr int kStates = 9;

// All schemes share it, and it goes with the last of them.
std::shared_ptr<SkinSheet> CommonSheet() {
  static std::weak_ptr<SkinSheet> shared;
  std::shared_ptr<SkinSheet> sheet = shared.lock();
  if (!sheet) shared = sheet = std::make_shared<SkinSheet>("RIBBONCOMMON");
  return sheet;
}

TRect CellOf(const SkinPartPlace& place, int cell) {
  const auto& [left, top, width, height] = place.first;
  return place.sideBySide ? Bounds(left + cell * width, top, width, height)
                          : Bounds(left, top + cell * height, width, height);
}

}  // namespace

void TdxCustomRibbonSkin::Create() {
  Inherited::Create(GetSchemeName());
}

void TdxCustomRibbonSkin::Clear() {
  byNumber_.clear();
  Inherited::Clear();
}

void TdxCustomRibbonSkin::LoadParts() {
  const std::shared_ptr<SkinSheet> sheets[] = {
      CommonSheet(), std::make_shared<SkinSheet>(std::string(RibbonSheet())),
      std::make_shared<SkinSheet>(std::string(FormSheet()))};
  for (const SkinPartPlace& place : SkinPartPlaces())
    for (int state = 0; place.cells[state]; ++state) {
      if (place.cells[state] == '-') continue;
      const int number = place.part + state;
      const int index = AddPartFromBitmap(sheets[static_cast<int>(place.sheet)],
                                          CellOf(place, place.cells[state] - '0'), number, {},
                                          place.margins, place.interpolation);
      const auto at = static_cast<std::size_t>(number - kFirstNumber);
      if (byNumber_.size() <= at) byNumber_.resize(at + 1);
      byNumber_[at] = Part(index);
    }
}

void TdxCustomRibbonSkin::Draw(SkinPart part, HDC dc, const TRect& rect, int state,
                               std::uint8_t alpha) {
  if (byNumber_.empty()) LoadParts();
  if (state < 0 || state >= kStates) return;
  const auto at = static_cast<std::size_t>(part + state - kFirstNumber);
  if (at < byNumber_.size() && byNumber_[at]) byNumber_[at]->Draw(dc, rect, alpha);
}
