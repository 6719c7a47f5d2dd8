#pragma once

// Skins made of pictures, and the registry of them.
#include "TdxBarSkinManager.h"
