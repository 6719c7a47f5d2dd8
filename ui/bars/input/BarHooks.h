#pragma once

// See the program's input before its windows do: keys go to the bar that is active, and a press
// beside the open menus closes them. They are there while there is a bar manager.
void InstallBarHooks();
void RemoveBarHooks();
