#pragma once

#include <vector>

#include "EnumNames.h"
#include "Listeners.h"
#include "Set.h"
#include "TColor.h"
#include "TcxStyleRepository.h"

class TBitmap;
class TFont;
class TcxCustomStyle;

// Who draws with styles hears of their changes and of their end.
class IcxStyleChangeObserver {
 public:
  virtual void StyleChanged(TcxCustomStyle* style) = 0;
  virtual void StyleRemoved(TcxCustomStyle* style) = 0;

 protected:
  ~IcxStyleChangeObserver() = default;
};

// A style of any kind.
class TcxCustomStyle : public TcxStyleRepositoryItem {
  CLASS(TcxCustomStyle, TcxStyleRepositoryItem)
 public:
  void BeforeDestruction() override;

  virtual void Changed();
  // One that is added again counts once.
  virtual void AddObserver(IcxStyleChangeObserver* observer);
  virtual void RemoveObserver(IcxStyleChangeObserver* observer);
  virtual void ResetValues() {}

 private:
  Listeners<IcxStyleChangeObserver*> observers_;
};

NAMED_ENUM(TcxStyleValue, svBitmap, svColor, svFont, svTextColor)
using TcxStyleValues = Set<TcxStyleValue>;

// Values for drawing a part of a control. Each may be left to somebody else.
class TcxStyle : public TcxCustomStyle {
  PUBLISHED_CLASS(TcxStyle, TcxCustomStyle)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;
  void ReadState(TReader* reader) override;
  // The font stays as it is, but counts no longer.
  void ResetValues() override;

  // Setting a value assigns it, clDefault and an empty bitmap take it back.
  TcxStyleValues AssignedValues() const { return assignedValues_; }
  void SetAssignedValues(TcxStyleValues value);
  TBitmap* Bitmap() const { return bitmap_; }
  void SetBitmap(TBitmap* value);
  TColor Color() const { return color_; }
  void SetColor(TColor value) { SetColorValue(color_, value, svColor); }
  TFont* Font() const { return font_; }
  void SetFont(TFont* value);
  TColor TextColor() const { return textColor_; }
  void SetTextColor(TColor value) { SetColorValue(textColor_, value, svTextColor); }

 protected:
  void Destroy() override;

 private:
  template <TcxStyleValue Value>
  bool IsStored() const {
    return assignedValues_.Has(Value);
  }
  void SetColorValue(TColor& field, TColor value, TcxStyleValue flag);
  void BitmapChanged(TObject* sender);
  void FontChanged(TObject* sender);

  TBitmap* bitmap_ = nullptr;
  TFont* font_ = nullptr;
  TColor color_ = clDefault;
  TColor textColor_ = clDefault;
  TcxStyleValues assignedValues_;
};

inline bool IsStyleValueAssigned(const TcxStyle* style, TcxStyleValue value) {
  return style && style->AssignedValues().Has(value);
}
