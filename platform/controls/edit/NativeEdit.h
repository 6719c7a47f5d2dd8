#pragma once

// The window class "EDIT", on which all text editors sit; EditMessages.h names what it
// understands. It works without any control around it.
void RegisterEditClass();
