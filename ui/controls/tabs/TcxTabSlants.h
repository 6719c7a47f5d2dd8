#pragma once

#include "CopyPublished.h"
#include "EnumNames.h"
#include "Event.h"
#include "Set.h"
#include "TPersistent.h"

NAMED_ENUM(TcxTabSlantKind, skCutCorner, skSlant)
NAMED_ENUM(TcxTabSlantPosition, spLeft, spRight)
using TcxTabSlantPositions = Set<TcxTabSlantPosition>;

// Which ends of the tabs are slanted, for the styles that have such tabs.
class TcxTabSlants : public TPersistent {
  SETTINGS_CLASS(TcxTabSlants, TPersistent)
 public:
  Event<void()> OnChange;

  using TPersistent::Create;
  virtual void Create(TPersistent* owner) { owner_ = owner; }
  TPersistent* GetOwner() override { return owner_; }

  TcxTabSlantKind Kind() const { return kind_; }
  void SetKind(TcxTabSlantKind value);
  TcxTabSlantPositions Positions() const { return positions_; }
  void SetPositions(TcxTabSlantPositions value);

 private:
  TPersistent* owner_ = nullptr;
  TcxTabSlantKind kind_ = skSlant;
  TcxTabSlantPositions positions_{spLeft};
};
