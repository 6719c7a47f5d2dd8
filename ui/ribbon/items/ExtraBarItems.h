#pragma once

// The kinds of items that come with the ribbon.
void StartExtraBarItems();
void StopExtraBarItems();
