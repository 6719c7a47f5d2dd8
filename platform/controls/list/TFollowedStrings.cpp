#include "TFollowedStrings.h"

#include "FindAgain.h"

void TFollowedStrings::Insert(int index, const std::string& text) {
  Change([&] { Inherited::Insert(index, text); },
         [&](int place) { return place + (place >= index); });
}

int TFollowedStrings::AddObject(const std::string& text, TObject* object) {
  const int count = Count();
  int index = count;
  if (Sorted()) Find(text, index);
  Change([&] { index = Inherited::AddObject(text, object); },
         [&](int place) { return place + (Count() > count && place >= index); });
  return index;
}

void TFollowedStrings::Delete(int index) {
  Change([&] { Inherited::Delete(index); },
         [&](int place) { return place == index ? -1 : place - (place > index); });
}

void TFollowedStrings::Clear() {
  Change([&] { Inherited::Clear(); }, [](int) { return -1; });
}

void TFollowedStrings::Exchange(int a, int b) {
  Change([&] { Inherited::Exchange(a, b); },
         [&](int place) { return place == a   ? b
                                 : place == b ? a
                                              : place; });
}

void TFollowedStrings::Move(int from, int to) {
  Change([&] { Inherited::Move(from, to); },
         [&](int place) {
           if (place == from) return to;
           return place - (place > from && place <= to) + (place < from && place >= to);
         });
}

void TFollowedStrings::CustomSort(Compare compare) {
  const auto before = MakeOwned<TStringList>();
  before->AddStrings(this);
  Change([&] { Inherited::CustomSort(compare); },
         [&](int place) {
           return FindAgain(*this, before->Get(place), before->GetObject(place), place);
         });
}
