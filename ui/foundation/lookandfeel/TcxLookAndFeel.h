#pragma once

#include <string>
#include <vector>

#include "EnumNames.h"
#include "Event.h"
#include "Listeners.h"
#include "ObjectLink.h"
#include "Set.h"
#include "TcxExtendedStylePainters.h"
#include "TcxInterfacedPersistent.h"
#include "TdxBarManagerStyle.h"
#include "ThemeManager.h"

class TcxLookAndFeel;
class TcxSystemPaletteChangedNotifier;

NAMED_ENUM(TcxLookAndFeelKind, lfFlat, lfStandard, lfUltraFlat, lfOffice11)
NAMED_ENUM(TcxLookAndFeelValue, lfvKind, lfvNativeStyle, lfvSkinName)
using TcxLookAndFeelValues = Set<TcxLookAndFeelValue>;

using TcxLookAndFeelEvent = Event<void(TcxLookAndFeel* Sender, TcxLookAndFeelValues ChangedValues)>;

// Who takes values from a look-and-feel hears of its changes and of its end.
class IcxLookAndFeelListener {
 public:
  virtual void MasterChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) = 0;
  virtual void MasterDestroying(TcxLookAndFeel* sender) = 0;

 protected:
  ~IcxLookAndFeelListener() = default;
};

// Who has a look-and-feel that others may follow.
class IcxLookAndFeelOwner {
 public:
  virtual TcxLookAndFeel* GetLookAndFeel() = 0;

 protected:
  ~IcxLookAndFeelOwner() = default;
};

// Marks a control that draws itself with painters.
class IcxSkinnableControl {
 protected:
  virtual ~IcxSkinnableControl() = default;
};

// How a control looks: each setting is its own or comes from a master, in the end from the root.
// The settings choose the painter: lookAndFeel->GetPainter()->PaintButton(...). Every control owns
// one; OnChanged tells it when to lay out and paint anew.
class TcxLookAndFeel : public TcxInterfacedPersistent,
                       public virtual IcxLookAndFeelListener,
                       public virtual IcxSkinPainterListener {
  PUBLISHED_CLASS(TcxLookAndFeel, TcxInterfacedPersistent)
 public:
  void CreateOwned(TPersistent* owner) override;
  void Assign(TPersistent* source) override;

  // What holds now, from wherever it comes. Setting a value assigns it here.
  TcxLookAndFeelKind Kind() const { return state_.kind; }
  void SetKind(TcxLookAndFeelKind value);
  bool NativeStyle() const { return state_.nativeStyle; }
  void SetNativeStyle(bool value);
  const std::string& SkinName() const { return state_.skinName; }
  void SetSkinName(const std::string& value);
  // Values taken out of the set follow the master again.
  TcxLookAndFeelValues AssignedValues() const { return assignedValues_; }
  void SetAssignedValues(TcxLookAndFeelValues value);
  void ResetAssignedValues() { SetAssignedValues({}); }
  void SetFromBarManagerStyle(TdxBarManagerStyle style);

  TcxPainterClass GetPainter() const { return painter_; }
  // A painter that the program brought itself; nil when none is in use.
  TcxPainterClass SkinPainter() const { return skinPainter_; }
  // For elements that the theme may offer or not: the native painter only if it does.
  TcxPainterClass GetPainterForThemedObject(TdxThemeClass themeClass) const {
    return GetPainterForThemedObjects({themeClass});
  }
  TcxPainterClass GetPainterForThemedObjects(TdxThemeClasses themeClasses) const;

  // Nil for the root alone; without a master the root is it.
  TcxLookAndFeel* EffectiveMaster() const;
  void SetMasterLookAndFeel(TcxLookAndFeel* value);
  void AddChangeListener(IcxLookAndFeelListener* listener);
  void RemoveChangeListener(IcxLookAndFeelListener* listener);

  void MasterChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override;
  void MasterDestroying(TcxLookAndFeel* sender) override;
  void SkinPaintersChanged() override;

  TcxLookAndFeelEvent OnChanged;

 protected:
  void Destroy() override;

  virtual TcxLookAndFeelKind ResolveKind();
  virtual bool ResolveNativeStyle();
  virtual std::string ResolveSkinName();
  void Changed(TcxLookAndFeelValues changed);

 private:
  struct Settings {
    TcxLookAndFeelKind kind = lfUltraFlat;
    bool nativeStyle = false;
    std::string skinName;
  };
  template <TcxLookAndFeelValue Value>
  bool IsStored() const {
    return assignedValues_.Has(Value);
  }
  bool IsRoot() const;
  void PutMaster(TcxLookAndFeel* value);
  void UpdateCurrentState();
  // Runs a change of several values and reports those that came out different.
  template <class F>
  void ChangeTogether(F change);

  void SystemColorsChanged() { Changed({lfvNativeStyle}); }

  Settings own_;
  Settings state_;
  TcxPainterClass painter_;
  TcxPainterClass skinPainter_;
  Listeners<IcxLookAndFeelListener*> listeners_;
  TcxLookAndFeel* master_ = nullptr;
  TcxSystemPaletteChangedNotifier* colorNotifier_ = nullptr;
  TcxLookAndFeelValues assignedValues_;
};

// The look of everything that sets none of its own; nil once the unit has stopped.
TcxLookAndFeel* RootLookAndFeelInstance();
void StartLookAndFeels();
void StopLookAndFeels();
