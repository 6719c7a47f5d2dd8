#pragma once

#include <functional>

#include "MessageLoop.h"

class TCustomForm;
class TWinControl;

// Whatever people press, choose or type outside of a field, the program hears of that field's text
// first; a refused entry raises, and nothing else happens. Each press and key comes here before
// anybody gets it; commands, which keys reach from within the field, call FinishTypingFor.
//
// False when the press is over: a message that the text has set off has taken the release.
bool FinishTypingBefore(TMsg& input);
// What an entry is refused by, whatever its class. Other errors come from the program, which has
// heard of the entry.
struct RefusedEntry {};

// Somebody does something else in the form. What is refused he types anew, as after Tab.
void FinishTypingIn(TCustomForm* form);

// Whose Cancel button is being clicked, or who hears of Esc: no refused entry keeps it open.
extern TCustomForm* cancelledForm;

// Also who has been left may hold something, as a grid does with a record.
void ForEachIn(TWinControl* parent, const std::function<void(TWinControl*)>& deed);
// Before a window or a page closes. People are led to what is refused.
void FinishEditorsIn(TWinControl* parent);

// Asks a control whether a press there, in LParam, does something that the program hears of while
// the keyboard stays where it is. 0 is for what only shows, moves or cancels, and for who takes the
// keyboard, since leaving a field tells its text; but with WParam 1 that is a toolbar's, which
// can't refuse to be left: kTakesKeyboard. By itself a control answers whether the program listens
// to its clicks.
inline constexpr std::uint32_t CM_ACTSONPRESS = 0xB03D;
inline constexpr LRESULT kTakesKeyboard = 2;

// Somebody goes on with a control that takes no keyboard, such as a picture, in the window in
// WParam. It goes to who has the keyboard and to all around it: unless that window is on a bar,
// too, a toolbar's field gives the keyboard back to the form, and answers 1.
inline constexpr std::uint32_t CM_PRESSEDBESIDE = 0xB040;

// Somebody types in a toolbar's field, and comes back from there to the form.
bool IsTypedOnBar();
// Pages take the keyboard from one that closes; it keeps it where an entry there is refused.
void TakeKeyboardFrom(TWinControl* page, TWinControl* pages);

// A command runs by the key in WParam. It goes to who has the keyboard and to all around it: what
// is dropped down there closes, and answers 1.
inline constexpr std::uint32_t CM_CLOSEDROPDOWN = 0xB03E;

// A control is to get the keyboard. One that only waits for its place on a toolbar takes it now:
// the message goes to what hides it. With WParam 1 a closed tab of a ribbon opens for it, too; not
// for one that only has the keyboard again by itself.
void TakePlace(TWinControl* control, bool opensTabs = true);
inline constexpr std::uint32_t CM_TAKEPLACE = 0xB03F;

// Asks whether what stands in a control stands on a bar.
inline constexpr std::uint32_t CM_HOLDSONBAR = 0xB042;
