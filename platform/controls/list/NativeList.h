#pragma once

// The window class "LISTBOX"; ListMessages.h names what it understands.
void RegisterListClass();
