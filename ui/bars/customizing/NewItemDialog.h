#pragma once

class TdxBarItem;
class TdxBarManager;

// Asks a designer for a new command; nil when he wants none.
TdxBarItem* AskNewItem(TdxBarManager* manager, int category);
