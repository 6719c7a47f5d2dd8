#pragma once

#include <functional>

#include "Store.h"
#include "TColor.h"
#include "TStrings.h"
#include "TabTypes.h"

class TcxCustomTabControl;
class TcxTabs;
class TcxVisibleTabList;

// One tab. Each change is told to the control, which lays all tabs out anew or repaints this one.
class TcxTab : public TPersistent {
  PUBLISHED_CLASS(TcxTab, TPersistent)
 public:
  using TPersistent::Create;
  virtual void Create(TcxTabs* tabs, int index);

  const std::string& Caption() const { return caption_; }
  void SetCaption(const std::string& value);
  TColor Color() const { return color_; }
  void SetColor(TColor value) { Put(color_, value); }
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool value) { Put(enabled_, value); }
  bool Highlighted() const { return highlighted_; }
  void SetHighlighted(bool value) { Put(highlighted_, value); }
  int ImageIndex() const { return imageIndex_; }
  void SetImageIndex(int value);
  // Marked beside the tab that is open; for several at a time.
  bool Selected() const { return selected_; }
  void SetSelected(bool value);
  bool Visible() const { return visible_; }
  void SetVisible(bool value);

  int Index() const { return index_; }
  int VisibleIndex() const;  // -1 while it is not visible
  TObject* Object() const { return object_; }
  void SetObject(TObject* value) { object_ = value; }

 protected:
  void Destroy() override;
  void AssignTo(TPersistent* target) override;

 private:
  friend class TcxCustomTabControl;
  friend class TcxTabs;

  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) Repaint();
  }
  void Repaint();
  bool IsImageIndexStored() const { return imageIndex_ != index_; }

  // How long it wants to be, at least, and its caption.
  struct Measures {
    int length = 0;
    int minLength = 0;
    int textWidth = 0;
  };

  TcxTabs* tabs_ = nullptr;
  TObject* object_ = nullptr;
  std::string caption_;
  int index_ = 0;
  int imageIndex_ = 0;
  TColor color_ = clDefault;
  bool enabled_ = true;
  bool highlighted_ = false;
  bool selected_ = false;
  bool visible_ = true;

  // --- By the layout ---
  Measures measures_;
  int length_ = 0;  // in its row
  int start_ = 0;   // along its row
  int row_ = 0;     // from the top or the left
};

// The tabs of a control. As strings they are their captions, and only these are stored.
class TcxTabs : public TStrings {
  CLASS(TcxTabs, TStrings)
 public:
  using TStrings::Create;
  virtual void Create(TcxCustomTabControl* control);
  TcxCustomTabControl* Control() const { return control_; }

  // The open tab stays open, and the pressed one pressed, where it is there again.
  void Assign(TPersistent* source) override {
    FillAnew([&] { Inherited::Assign(source); });
  }
  void SetText(const std::string& value) override {
    FillAnew([&] { Inherited::SetText(value); });
  }

  TcxTab* Tabs(int index) const;
  TcxTab* VisibleTab(int visibleIndex) const;
  const TcxVisibleTabList& VisibleTabs() const { return *visible_; }

  int Count() const override { return static_cast<int>(tabs_.size()); }
  std::string Get(int index) const override { return Checked(index, "Get")->caption_; }
  void Put(int index, const std::string& text) override { Tabs(index)->SetCaption(text); }
  TObject* GetObject(int index) const override { return Tabs(index)->object_; }
  void PutObject(int index, TObject* object) override { Tabs(index)->object_ = object; }
  void Clear() override;
  void Delete(int index) override;
  void Insert(int index, const std::string& text) override;
  void Move(int from, int to) override;
  void Exchange(int a, int b) override;
  TPersistent* GetOwner() override;

 protected:
  void Destroy() override;
  void SetUpdateState(bool updating) override;

 private:
  friend class TcxTab;
  void FillAnew(const std::function<void()>& fill);
  TcxTab* Checked(int index, const char* operation) const;
  void Renumber(int from);
  void Remove(TcxTab* tab);
  // Tabs from this one on have changed or moved.
  void Changed(int from);

  TcxCustomTabControl* control_ = nullptr;
  std::vector<TcxTab*> tabs_;
  std::unique_ptr<TcxVisibleTabList> visible_;
};

// The indexes of the visible tabs, in order. Layout, painting and mouse know tabs by their place
// in this list: the visible index.
class TcxVisibleTabList {
 public:
  explicit TcxVisibleTabList(const TcxTabs* tabs) : tabs_(tabs) {}
  int Count() const { return static_cast<int>(indexes_.size()); }
  bool Has(int visibleIndex) const { return visibleIndex >= 0 && visibleIndex < Count(); }
  TcxTab* GetTab(int visibleIndex) const;
  int IndexOf(int tabIndex) const;  // -1: not visible
  // The place of a tab or, when it is not visible, the one that it would have.
  int PlaceOf(int tabIndex) const;
  void Rebuild(int from);

 private:
  const TcxTabs* tabs_;
  std::vector<int> indexes_;
};
