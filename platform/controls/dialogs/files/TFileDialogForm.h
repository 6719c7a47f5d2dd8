#pragma once

#include "FilePatterns.h"
#include "Places.h"
#include "TCustomForm.h"

class TButton;
class TComboBox;
class TEdit;
class TFileList;
class TGlyphButton;
class TImageList;
class TListBox;
class TPathBar;
class TPicturePreview;

// What a file dialog is asked for.
struct FileRequest {
  std::string title;
  std::vector<FileKind> kinds;
  std::string defaultExt;  // without its point
  TFileName start;
  bool saves = false;
  bool showsPictures = false;
};

// The window of all file dialogs.
class TFileDialogForm : public TForm {
  CLASS(TFileDialogForm, TForm)
 public:
  virtual void Build(const FileRequest& request);
  const TFileName& Chosen() const { return chosen_; }

 protected:
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void DoShow() override;

 private:
  // --- FileDialogLayout.cpp ---
  void MakeNavigation();
  void MakeLists();
  void MakeNameRow();
  void MakeButtons();
  TGlyphButton* MakeGlyphButton(int x, DialogGlyph glyph, const char* hint);

  // --- Going through folders ---
  bool ShowFolder(const TFileName& folder);
  void GoTo(const TFileName& folder);
  void FocusFiles();
  void GoBack(TObject* sender);
  void GoUp(TObject* sender);
  void Refresh();
  void PathWanted(TObject* sender);
  void PlaceChosen(TObject* sender);
  void DrawPlace(TWinControl* control, int index, TRect rect, TOwnerDrawState state);
  void MarkPlace();
  void MakeFolder(TObject* sender);
  void KindChosen(TObject* sender);

  // --- Choosing a file ---
  bool IsTyping() const;
  void TypeName(const std::string& text);
  void NameChanged(TObject* sender);
  void Preview();
  void FileSelected(TObject* sender);
  void FileOpened(TObject* sender);
  void Accept(TObject* sender);
  bool Take(TFileName name);
  bool Refuse(const std::string& reason);
  TFileName WholePath(const TFileName& name) const;
  TFileName TypedName();
  const FileKind* Kind() const;  // that was chosen; nil when there are none
  std::string UsualExtension() const;
  bool IsOfAnyKind(const TFileName& name) const;
  TFileName WithExtension(const TFileName& name) const;

  FileRequest request_;
  std::vector<FolderPlace> places_;
  std::vector<TFileName> history_;
  TFileName folder_;
  TFileName picked_;  // in the list; the edit shows its text
  TFileName chosen_;
  TImageList* glyphs_ = nullptr;
  TGlyphButton* back_ = nullptr;
  TGlyphButton* up_ = nullptr;
  TPathBar* path_ = nullptr;
  TListBox* placeList_ = nullptr;
  TFileList* files_ = nullptr;
  TPicturePreview* preview_ = nullptr;
  TEdit* name_ = nullptr;
  TComboBox* kind_ = nullptr;
  TButton* ok_ = nullptr;
  bool showsHidden_ = false;
  bool isRowChosen_ = false;  // by the user; a folder that was left is only marked
};
