#pragma once

#include "TdxBarButton.h"

// Stands for a button of an application menu and is as that button is.
class TdxBarApplicationMenuButtonItem : public TdxBarItem {
  CLASS(TdxBarApplicationMenuButtonItem, TdxBarItem)
 public:
  void Create(TComponent* owner) override;
  TdxBarButton* ExternalItem() const { return externalItem_.Get(); }
  void SetExternalItem(TdxBarButton* value);

  std::string GetCaption() override;
  std::string GetHint() override;
  bool GetEnabled() override;
  TBitmap* GetGlyph() override;
  int GetImageIndex() override;
  TdxBarScreenTip* GetScreenTip() override;
  TdxBarItemVisible GetVisible() const override;
  void Click() override;

 private:
  ObjectLink<TdxBarButton> externalItem_;
};
