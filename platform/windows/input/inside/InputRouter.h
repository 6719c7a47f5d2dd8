#pragma once

#include "DeviceInbox.h"
#include "PostedMessages.h"

// Turns what the display has reported into messages: finds their window when they are taken, since
// the handling of the one before may have changed everything.

DeviceInbox& Inbox();

// Takes or looks at the first mouse or key message that fits.
Step TakeInput(TMsg& message, const MessageFilter& filter, bool remove);
// A mouse that rests hears what has come under it.
void NoticeMissedMove();
// Handles other news that stand before all input but keys that wait: a focus change, a move by the
// window manager. False when there are none.
bool HandleNews(const MessageFilter& filter);
// Takes input that is nobody's, for when no message waits. False when there is none.
bool DropDeadInput();
