#pragma once

// The panel styles of status bars, as stored forms name them.
void StartStatusBars();
void StopStatusBars();
