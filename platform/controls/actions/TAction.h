#pragma once

#include <vector>

#include "ControlTypes.h"
#include "Listeners.h"
#include "TComponent.h"

class TActionLink;
class TCustomActionList;
class TCustomImageList;

// Something that can be carried out: controls and menu items that are linked to it follow it.
class TBasicAction : public TComponent {
  CLASS(TBasicAction, TComponent)
 public:
  // True when somebody has done it.
  virtual bool Execute();
  virtual bool Update();
  void RegisterChanges(TActionLink* link);
  void UnRegisterChanges(TActionLink* link);
  TNotifyEvent OnExecute;
  TNotifyEvent OnUpdate;
  TNotifyEvent OnChange;

 protected:
  void Destroy() override;
  virtual void Change();

  Listeners<TActionLink*> clients_;

 private:
  friend class TActionLink;
};

// Between an action and one of its clients.
class TActionLink : public TObject {
  CLASS(TActionLink, TObject)
 public:
  void Create() override {}
  virtual void Create(TObject* client) { AssignClient(client); }
  TBasicAction* Action() const { return action_; }
  virtual void SetAction(TBasicAction* value);
  virtual bool Execute(TComponent* component);
  virtual bool Update() { return action_ && action_->Update(); }
  TNotifyEvent OnChange;

  // The client has a copy of OnExecute. It runs the action as long as it has no handler of its own,
  // also where the action has got another one since.
  TNotifyEvent TakeOnExecute() { return taken_ = action_->OnExecute; }
  bool RunsAction(const TNotifyEvent& handler) const;

  virtual bool IsCaptionLinked() { return HasCustomAction(); }
  virtual bool IsCheckedLinked() { return HasCustomAction(); }
  virtual bool IsEnabledLinked() { return HasCustomAction(); }
  virtual bool IsHelpContextLinked() { return HasCustomAction(); }
  virtual bool IsHintLinked() { return HasCustomAction(); }
  virtual bool IsImageIndexLinked() { return HasCustomAction(); }
  virtual bool IsShortCutLinked() { return HasCustomAction(); }
  virtual bool IsVisibleLinked() { return HasCustomAction(); }
  virtual bool IsOnExecuteLinked() { return HasCustomAction(); }
  virtual void SetCaption(const std::string& value) {}
  virtual void SetChecked(bool value) {}
  virtual void SetEnabled(bool value) {}
  virtual void SetHelpContext(int value) {}
  virtual void SetHint(const std::string& value) {}
  virtual void SetImageIndex(int value) {}
  virtual void SetShortCut(TShortCut value) {}
  virtual void SetVisible(bool value) {}
  virtual void SetOnExecute(TNotifyEvent value) {}

 protected:
  void Destroy() override;
  virtual void AssignClient(TObject* client) {}
  virtual void Change() { OnChange(action_); }

 private:
  friend class TBasicAction;
  bool HasCustomAction() const;

  TBasicAction* action_ = nullptr;
  TNotifyEvent taken_;
};

class TCustomAction : public TBasicAction {
  PUBLISHED_CLASS(TCustomAction, TBasicAction)
 public:
  void Assign(TPersistent* source) override;
  bool Execute() override;
  bool Update() override;

  const std::string& Caption() const { return look_.caption; }
  void SetCaption(const std::string& value);
  bool Checked() const { return look_.checked; }
  void SetChecked(bool value);
  bool Enabled() const { return look_.enabled; }
  void SetEnabled(bool value);
  int HelpContext() const { return look_.helpContext; }
  void SetHelpContext(int value);
  const std::string& Hint() const { return look_.hint; }
  void SetHint(const std::string& value);
  int ImageIndex() const { return look_.imageIndex; }
  void SetImageIndex(int value);
  TShortCut ShortCut() const { return look_.shortCut; }
  void SetShortCut(TShortCut value);
  bool Visible() const { return look_.visible; }
  void SetVisible(bool value);
  const std::string& Category() const { return category_; }
  void SetCategory(const std::string& value) { category_ = value; }
  TCustomActionList* ActionList() const { return actionList_; }
  void SetActionList(TCustomActionList* value);
  // May change the hint; False shows none.
  virtual bool DoHint(std::string& hint) { return true; }

  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;

 protected:
  void Destroy() override;

 private:
  // What the clients follow.
  struct Look {
    std::string caption;
    std::string hint;
    int helpContext = 0;
    int imageIndex = -1;
    TShortCut shortCut = 0;
    bool checked = false;
    bool enabled = true;
    bool visible = true;
  };
  template <class T, class V>
  void Put(T Look::*member, const V& value, void (TActionLink::*set)(V),
           bool (TActionLink::*linked)());
  void TakeLook(const Look& look);
  bool AskProgram();  // by OnUpdate; false: there is nothing to ask

  Look look_;
  std::string category_;
  TCustomActionList* actionList_ = nullptr;
  const Look* before_ = nullptr;  // while OnUpdate works
  bool isFailing_ = false;        // OnUpdate has, and has said so
};

class TAction : public TCustomAction {
  CLASS(TAction, TCustomAction)
};

class TCustomActionList : public TComponent {
  PUBLISHED_CLASS(TCustomActionList, TComponent)
 public:
  TCustomImageList* Images() const;
  void SetImages(TCustomImageList* value);
  // Runs the action that has this shortcut.
  bool IsShortCut(TShortCut shortCut);
  void GetChildren(ChildWriter& write, TComponent* root) override;

 protected:
  void Destroy() override;

 private:
  friend class TCustomAction;
  std::vector<TCustomAction*> actions_;
  ObjectLink<TCustomImageList> images_;
};

class TActionList : public TCustomActionList {
  CLASS(TActionList, TCustomActionList)
};
