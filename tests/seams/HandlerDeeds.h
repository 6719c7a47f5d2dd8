#pragma once

#include <span>

class TObject;
class TSeamsForm;

// What a handler may do to the window that it belongs to, and to the part that called it.
struct HandlerDeed {
  const char* name;
  // Whom it frees, if there is one; then it does nothing else.
  TObject* (*freed)(TSeamsForm* form, TObject* sender) = nullptr;
  void (*act)(TSeamsForm* form, TObject* sender) = nullptr;
};
std::span<const HandlerDeed> HandlerDeeds();
