#include "DateText.h"
#include "ExtendedEditorsTest.h"
#include "FormatSettings.h"
#include "ReferencePicture.h"
#include "SystemInfo.h"
#include "TcxCustomCalendar.h"

namespace {

using CalendarPicture = ExtendedEditorsTest;

// Both kinds in each look; the last ones in other settings, with the long names of another month.
TEST_F(CalendarPicture, ShowsEachLook) {
  const ScopedSystem turkish("tr_TR");
  auto* form = MakeForm(905, 570);
  form->SetColor(clBtnShadow);
  int x = 10;
  int y = 10;
  const auto add = [&](TcxLookAndFeelKind look, bool isNative, TcxCalendarKind kind) {
    auto* calendar = New<TcxCustomCalendar>(form);
    calendar->LookAndFeel()->SetNativeStyle(isNative);
    calendar->LookAndFeel()->SetKind(look);
    calendar->SetFlat(look != lfStandard);
    calendar->SetKind(kind);
    calendar->SetParent(form);
    calendar->SelectDate(EncodeDate(2024, 9, 12));
    calendar->SetTime(EncodeTime(10, 9, 36, 0));
    calendar->SetBounds(x, y, 0, 0);
    return calendar;
  };
  for (const TcxCalendarKind kind : {ckDate, ckDateTime}) {
    int height = 0;
    x = 10;
    for (int look = -1; look < 4; ++look) {
      TcxCustomCalendar* calendar =
          add(look < 0 ? lfFlat : static_cast<TcxLookAndFeelKind>(look), look < 0, kind);
      if (kind == ckDateTime && look % 2 == 0)
        calendar->SetDateButtons({btnClear, btnNow, btnToday});
      if (look == 1) calendar->SetWeekNumbers(true);
      if (look == 2) calendar->SetArrowsForYear(false);
      x += calendar->Width() + 10;
      height = std::max(height, calendar->Height());
      if (kind == ckDateTime && look == 1) {
        x = 10;
        y += height + 10;
      }
    }
    y += height + 10;
  }
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/editors-extended/dates/calendars.png"));
}

}  // namespace
