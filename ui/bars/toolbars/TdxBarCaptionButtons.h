#pragma once

#include "TcxOwnedInterfacedCollection.h"

class TdxBar;

// A small button in a bar's caption.
class TdxBarCaptionButton : public TcxInterfacedCollectionItem {
  CLASS(TdxBarCaptionButton, TcxInterfacedCollectionItem)
};

class TdxBarCaptionButtons : public TcxOwnedInterfacedCollection {
  CLASS(TdxBarCaptionButtons, TcxOwnedInterfacedCollection)
 public:
  using TcxOwnedInterfacedCollection::Create;
  virtual void Create(TdxBar* bar);
};
