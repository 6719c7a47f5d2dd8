#pragma once

#include <array>

#include "EnumNames.h"
#include "ObjectLink.h"
#include "TcxNavigatorButton.h"

class TChangeLink;

using TcxNavigatorButtonClickEvent = Event<void(TObject* Sender, int AButtonIndex, bool& ADone)>;

// The sixteen buttons of a navigator, whatever they act on.
class TcxCustomNavigatorButtons : public TPersistent {
  CLASS(TcxCustomNavigatorButtons, TPersistent)
 public:
  void Create() override {}
  virtual void Create(IcxNavigatorOwner* owner);
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override { return owner_->GetNavigatorOwnerComponent(); }

  TcxNavigatorButton* Button(int index) const { return buttons_.at(index); }
  // Pictures for those that have an ImageIndex.
  TCustomImageList* Images() const { return images_.Get(); }
  void SetImages(TCustomImageList* value);
  bool ConfirmDelete() const { return confirmDelete_; }
  void SetConfirmDelete(bool value);
  void InitConfirmDelete(bool value) { confirmDelete_ = usuallyConfirmsDelete_ = value; }
  // Before a button acts; it does not if the handler is done.
  const TcxNavigatorButtonClickEvent& OnButtonClick() const { return onButtonClick_; }
  void SetOnButtonClick(TcxNavigatorButtonClickEvent value);

  virtual void PerformButtonAction(TcxNavigatorButtonIndex index) {}
  virtual bool IsButtonActionEnabled(TcxNavigatorButtonIndex index);
  virtual std::string DefaultButtonHint(TcxNavigatorButtonIndex index);
  virtual void ClearBookmarkIfSaved() {}
  void Changed(TcxNavigatorChangeKind kind, bool refresh);

 protected:
  void Destroy() override;
  bool IsConfirmDeleteStored() { return confirmDelete_ != usuallyConfirmsDelete_; }
  IcxNavigatorOwner* owner_ = nullptr;

 private:
  void ImagesChanged(TObject*) { Changed(nckProperties, true); }

  std::array<TcxNavigatorButton*, kNavigatorButtonCount> buttons_{};
  ObjectLink<TCustomImageList> images_;
  TChangeLink* imagesLink_ = nullptr;
  TcxNavigatorButtonClickEvent onButtonClick_;
  bool confirmDelete_ = true;
  bool usuallyConfirmsDelete_ = true;
};

// Those that act on the data of a control.
class TcxNavigatorControlButtons : public TcxCustomNavigatorButtons {
  PUBLISHED_CLASS(TcxNavigatorControlButtons, TcxCustomNavigatorButtons)
 public:
  // Without an answer every button is disabled.
  Event<void(IcxNavigator*& Target)> OnGetNavigatorTarget;

  void PerformButtonAction(TcxNavigatorButtonIndex index) override;
  bool IsButtonActionEnabled(TcxNavigatorButtonIndex index) override;
  void ClearBookmarkIfSaved() override;

 private:
  template <TcxNavigatorButtonIndex Index>
  TcxNavigatorButton* Read() const {
    return Button(Index);
  }
  template <TcxNavigatorButtonIndex Index>
  void Write(TcxNavigatorButton* value) {
    Button(Index)->Assign(value);
  }
  IcxNavigator* Target() const;
  void Act(TcxNavigatorButtonIndex index);
};
