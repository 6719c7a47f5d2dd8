#pragma once

#include <vector>

#include "ObjectLink.h"
#include "TListBox.h"

class TcxCanvas;

// A list of the "Customize" window.
class CustomizingListBox : public TListBox {
  CLASS(CustomizingListBox, TListBox)
 protected:
  // A menu is for the row below the mouse.
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  // For a row that is about to be drawn: while the keyboard is elsewhere, the selection is quieter,
  // as in other lists.
  void TakeQuietSelection(TOwnerDrawState state);
};

// Its rows stand for objects that come and go.
class CustomizingList : public CustomizingListBox {
  CLASS(CustomizingList, CustomizingListBox)
 public:
  void Create(TComponent* owner) override;
  struct Row {
    std::string text;
    TObject* object;
  };
  // Keeps what is selected and what is in view.
  void SetRows(const std::vector<Row>& rows);
  // Shows what the design controller has selected.
  void FollowSelection();
  // Nil for a row whose object has gone.
  TObject* ObjectAt(int row) const;
  TObject* SelectedObject() { return ObjectAt(ItemIndex()); }
  // A list where one row is selected keeps it when these have none.
  void SelectObjects(const std::vector<TObject*>& objects);
  std::vector<int> SelectedRows();
  std::vector<TObject*> SelectedObjects();
  // Frees them.
  void DeleteSelected();
  // Without it, what is selected here is nobody else's business.
  void SetSharesSelection(bool value) { sharesSelection_ = value; }

 protected:
  void FreeParts() override;
  void Click() override;
  void DrawItem(int index, const TRect& rect, TOwnerDrawState state) final;
  // Of a row without an object.
  virtual void DrawHeading(TcxCanvas* canvas, const std::string& text, const TRect& rect);
  virtual void DrawRow(TcxCanvas* canvas, TObject* object, const TRect& rect, bool selected) = 0;

 private:
  std::vector<ObjectLink<TObject>> objects_;
  TcxCanvas* rowCanvas_ = nullptr;
  bool sharesSelection_ = true;
};
