#pragma once

#include <string>

#include "ControlTypes.h"
#include "Event.h"
#include "TcxComponent.h"
#include "Variant.h"

enum TcxLookupStep : std::uint8_t { lsFirst, lsLast, lsNext, lsPrior, lsPageUp, lsPageDown };

class TControl;
class TWinControl;

// The list of texts behind a text editor: the current one, finding one by its beginning, stepping
// through them, and the list box that a drop-down editor shows.
class IcxTextEditLookupData {
 public:
  virtual bool IsEmpty() = 0;
  virtual bool ContainsText(const std::string& text) = 0;
  virtual std::string GetDisplayText(const Variant& key) = 0;
  virtual Variant GetCurrentKey() = 0;
  // Also in an update of the items, which the editor hears of at its end.
  virtual Variant FindCurrentKey() = 0;
  virtual void SetCurrentKey(const Variant& key) = 0;
  // Finds the next item that begins with the text; the text becomes its beginning as it is written
  // there, and tail the rest.
  virtual bool Locate(std::string& text, std::string& tail, bool next) = 0;
  virtual void Go(TcxLookupStep step, bool cycle) = 0;
  // The item of the list box becomes the current one, and the reverse.
  virtual void SelectItem() = 0;
  virtual void RestoreListItemIndex() = 0;
  // The current item follows the editor's text.
  virtual void SyncWithEditText() = 0;
  virtual void ItemsChanged() = 0;

  // --- The list in a drop-down window ---
  virtual TControl* GetActiveControl() = 0;
  virtual void PrepareList(TWinControl* parent) = 0;
  virtual void SetListSize(const TRect& bounds) = 0;
  virtual TSize GetPreferredListSize(int maxWidth, int maxHeight) = 0;
  virtual bool FitListSize(TSize& size, int maxWidth, int maxHeight) = 0;
  virtual bool IsMouseOverList(TPoint screenPoint) = 0;
  virtual void DropDownStarting() = 0;
  virtual void DropDownShown(const std::string& text) = 0;
  // Its list may lie in a window that goes with the editor.
  virtual void EditDestroying() = 0;

  virtual void SetOnCurrentKeyChanged(Event<void()> value) = 0;
  virtual void SetOnSelectItem(Event<void()> value) = 0;

 protected:
  ~IcxTextEditLookupData() = default;
};
