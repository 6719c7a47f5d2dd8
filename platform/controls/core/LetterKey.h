#pragma once

// Handlers are being told that a key that edits the text goes down or up: nobody has given a
// command. Keys that only walk don't count.
bool IsLetterKeyTold();
