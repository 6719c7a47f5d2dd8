#pragma once

#include "FolderListing.h"
#include "TCustomControl.h"

class TImageList;
class TListBox;

// The files of a folder, in rows below a header that sorts them.
class TFileList : public TCustomControl {
  CLASS(TFileList, TCustomControl)
 public:
  void Create(TComponent* owner) override;
  void SetGlyphs(TImageList* value) { glyphs_ = value; }
  TListBox* Rows() const { return rows_; }

  // `notice` stands in an empty list.
  void Show(std::vector<FileEntry> files, const std::string& notice);
  const FileEntry* Selected() const;  // or nil
  TFileName SelectedName() const;
  void Select(const TFileName& name);
  void SortBy(FileOrder order, bool descending);
  FileOrder Order() const { return order_; }

  TNotifyEvent OnSelect;
  TNotifyEvent OnOpen;  // a double click
  // What was typed begins no file's name.
  Event<void(const std::string& text)> OnTypedOther;

 protected:
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;

 private:
  struct Column {
    const char* caption;
    FileOrder order;
    int left;
    int right;
  };
  std::vector<Column> Columns();
  int ColumnAt(int x, int y);
  void SetHotColumn(int value);
  void RowText(TWinControl* control, int index, std::string& text);
  void FindRow(TWinControl* control, const std::string& text, int& index);
  void DrawRow(TWinControl* control, int index, TRect rect, TOwnerDrawState state);
  void MouseOnRows(TObject* sender, TShiftState shift, int x, int y);
  void MouseLeftRows(TObject* sender) { SetHotRow(-1); }
  void SetHotRow(int value);
  void RowChosen(TObject* sender) { OnSelect(this); }
  void RowOpened(TObject* sender) { OnOpen(this); }
  void FocusMoved(TObject* sender) { Invalidate(); }

  std::vector<FileEntry> files_;
  std::string notice_;
  TImageList* glyphs_ = nullptr;
  TListBox* rows_ = nullptr;
  FileOrder order_ = FileOrder::Name;
  bool descending_ = false;
  int hotColumn_ = -1;
  int hotRow_ = -1;
};

// "340 bytes", "12 KB", "3.4 MB"
std::string FileSizeText(std::int64_t size);
