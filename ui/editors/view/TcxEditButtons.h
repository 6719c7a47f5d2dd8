#pragma once

#include "BitmapField.h"
#include "ControlTypes.h"
#include "EditTypes.h"
#include "Store.h"
#include "TCollection.h"
#include "TColor.h"

class TcxCustomEditProperties;

NAMED_ENUM(TcxEditButtonKind, bkEllipsis, bkDown, bkGlyph, bkText)

// A button inside an editor.
class TcxEditButton : public TCollectionItem {
  PUBLISHED_CLASS(TcxEditButton, TCollectionItem)
 public:
  void Assign(TPersistent* source) override;

  const std::string& Caption() const { return caption_; }
  void SetCaption(const std::string& value);
  const std::string& VisibleCaption() const { return visibleCaption_; }  // without the "&"
  TAlignment ContentAlignment() const { return contentAlignment_; }
  void SetContentAlignment(TAlignment value) { Put(contentAlignment_, value); }
  bool Default() const { return default_; }  // one of them at most; ClickKey clicks it
  void SetDefault(bool value);
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool value) { Put(enabled_, value); }
  TBitmap* Glyph() { return glyph_.Get(); }
  void SetGlyph(TBitmap* value) { glyph_.Set(value); }
  bool HasGlyph() const { return !glyph_.IsEmpty(); }
  const std::string& Hint() const { return hint_; }
  void SetHint(const std::string& value) { hint_ = value; }
  TcxEditButtonKind Kind() const { return kind_; }
  void SetKind(TcxEditButtonKind value) { Put(kind_, value); }
  bool LeftAlignment() const { return leftAlignment_; }
  void SetLeftAlignment(bool value) { Put(leftAlignment_, value); }
  bool Stretchable() const { return stretchable_; }
  void SetStretchable(bool value) { Put(stretchable_, value); }
  TColor TextColor() const { return textColor_; }
  void SetTextColor(TColor value) { Put(textColor_, value); }
  bool Visible() const { return visible_; }
  void SetVisible(bool value) { Put(visible_, value); }
  int Width() const { return width_; }  // 0: by its content
  void SetWidth(int value) { Put(width_, std::max(value, 0)); }
  std::intptr_t Tag = 0;

 private:
  template <class T, class V>
  void Put(T& field, const V& value) {
    if (Store(field, value)) Changed(false);
  }
  void GlyphChanged(TObject* sender) { Changed(false); }

  std::string caption_;
  std::string visibleCaption_;
  std::string hint_;
  BitmapField glyph_{TNotifyEvent::Of<&TcxEditButton::GlyphChanged>(this)};
  TColor textColor_ = clBtnText;
  int width_ = 0;
  TAlignment contentAlignment_ = taCenter;
  TcxEditButtonKind kind_ = bkDown;
  bool default_ = false;
  bool enabled_ = true;
  bool leftAlignment_ = false;
  bool stretchable_ = true;
  bool visible_ = true;
};

class TcxEditButtons : public TCollection {
  CLASS(TcxEditButtons, TCollection)
 public:
  void Create() override { Create(nullptr, GetButtonClass()); }
  virtual void Create(TPersistent* owner, ClassRef<TcxEditButton> buttonClass);
  using Inherited::Create;
  TPersistent* GetOwner() override { return owner_; }
  virtual ClassRef<TcxEditButton> GetButtonClass() { return TcxEditButton::Class(); }

  TcxEditButton* Add() { return static_cast<TcxEditButton*>(Inherited::Add()); }
  TcxEditButton* Items(int index) const { return static_cast<TcxEditButton*>(Item(index)); }
  int VisibleCount() const;
  int DefaultButtonIndex() const;  // -1: none

  TNotifyEvent OnChange;

 protected:
  void Update(TCollectionItem* item) override { OnChange(this); }

 private:
  TPersistent* owner_ = nullptr;
};
