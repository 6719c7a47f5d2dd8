#include "TTypingForm.h"

#include "Published.h"

std::span<const Published> TTypingForm::PublishedItems() {
  static constexpr Published items[] = {METHOD(Tell),         METHOD(Hear),       METHOD(HearNode),
                                        METHOD(HearQuestion), METHOD(HearRecord), METHOD(HearTab)};
  return items;
}
