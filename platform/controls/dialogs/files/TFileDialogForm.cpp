#include "TFileDialogForm.h"

#include <sys/stat.h>

#include <algorithm>
#include <cerrno>
#include <cstring>

#include "DrawText.h"
#include "Exception.h"
#include "FolderListing.h"
#include "Identifier.h"
#include "IndexIn.h"
#include "Input.h"
#include "InputBox.h"
#include "MessageBox.h"
#include "TApplication.h"
#include "TBrush.h"
#include "TButton.h"
#include "TCanvas.h"
#include "TComboBox.h"
#include "TCustomEdit.h"
#include "TFileList.h"
#include "TFont.h"
#include "TGlyphButton.h"
#include "TImageList.h"
#include "TListBox.h"
#include "TPathBar.h"
#include "TPicturePreview.h"
#include "TStrings.h"
#include "Text.h"
#include "Theme.h"

namespace {

// The system's reason why nobody can say whether a file is there; empty if it is or is not.
std::string WhyUnseen(const TFileName& name) {
  struct stat status;
  if (stat(name.Bytes().c_str(), &status) == 0 || errno == ENOENT || errno == ENOTDIR) return {};
  return Utf8ToAnsi(std::strerror(errno));
}

bool IsPaste(int key, TShiftState shift) {
  return (key == 'V' && shift == TShiftState{ssCtrl}) ||
         (key == VK_INSERT && shift == TShiftState{ssShift});
}

}  // namespace

void TFileDialogForm::DoShow() {
  Inherited::DoShow();
  // Where the file lies, else where people were last.
  std::vector<TFileName> starts = RecentFolders();
  const TFileName path = ExtractFilePath(request_.start);
  if (!path.IsEmpty()) starts.insert(starts.begin(), TidyPath(path));
  starts.push_back(HomeFolder());
  starts.push_back("/");
  for (const TFileName& start : starts)
    if (FolderExists(start) && ShowFolder(start)) break;

  const TFileName name = ExtractFileName(request_.start);
  if (!name.IsEmpty()) {
    files_->Select(name);
    picked_ = name;
    name_->SetText(name.Text());
    Preview();
  }
  request_.saves ? SetActiveControl(name_) : FocusFiles();
}

// An empty list cannot take the focus.
void TFileDialogForm::FocusFiles() {
  SetActiveControl(files_->Rows()->Visible() ? files_->Rows() : static_cast<TWinControl*>(name_));
}

// --- Going through folders ---

// An unreadable folder is shown too, with the reason.
bool TFileDialogForm::ShowFolder(const TFileName& folder) {
  std::vector<FileEntry> files;
  std::string notice = "No files of this kind";
  bool readable = true;
  try {
    files = ReadFolder(folder);
  } catch (const EInOutError& error) {
    notice = error.Message();
    readable = false;
  }
  const FileKind* kind = Kind();
  std::erase_if(files, [&](const FileEntry& file) {
    if (file.IsHidden() && !showsHidden_) return true;
    return !file.isFolder && kind && !kind->Includes(file.name);
  });
  // What was picked to be opened lies in the folder that is left.
  if (!request_.saves && folder != folder_ && name_->Text() == picked_.Text()) {
    picked_ = {};
    name_->SetText({});
  }
  if (folder != folder_) isRowChosen_ = false;
  folder_ = folder;
  path_->SetFolder(folder);
  const bool inFiles = files_->Rows()->Focused();
  files_->Show(std::move(files), notice);
  if (inFiles) FocusFiles();
  back_->SetEnabled(!history_.empty());
  up_->SetEnabled(folder.Bytes() != "/");
  if (preview_) preview_->Show({});
  MarkPlace();
  return readable;
}

void TFileDialogForm::GoTo(const TFileName& folder) {
  if (folder == folder_) return Refresh();
  history_.push_back(folder_);
  ShowFolder(folder);
}

void TFileDialogForm::GoBack(TObject*) {
  if (history_.empty()) return;
  const TFileName left = folder_;
  const TFileName folder = history_.back();
  history_.pop_back();
  ShowFolder(folder);
  files_->Select(ExtractFileName(left));
}

void TFileDialogForm::GoUp(TObject*) {
  if (folder_.Bytes() == "/") return;
  const TFileName left = folder_;
  GoTo(ParentFolder(folder_));
  files_->Select(ExtractFileName(left));
}

void TFileDialogForm::Refresh() {
  const TFileName name = files_->SelectedName();
  ShowFolder(folder_);
  files_->Select(name);
  Preview();
}

void TFileDialogForm::PathWanted(TObject*) {
  const bool typed = path_->IsTyping();
  const TFileName wanted = WholePath(path_->Wanted());
  if (typed) FocusFiles();
  // A mistyped folder is no name for a new file.
  if (FolderExists(wanted) || FileExists(wanted) || !WhyUnseen(wanted).empty())
    return void(Take(wanted));
  MessageDlg("The folder \"" + wanted.Text() + "\" does not exist.", mtWarning, {mbOK}, 0);
}

void TFileDialogForm::PlaceChosen(TObject*) {
  const int index = placeList_->ItemIndex();
  if (index >= 0) GoTo(places_[static_cast<std::size_t>(index)].folder);
}

void TFileDialogForm::MarkPlace() {
  placeList_->SetItemIndex(IndexIn(places_, folder_, &FolderPlace::folder));
}

void TFileDialogForm::DrawPlace(TWinControl*, int index, TRect rect, TOwnerDrawState state) {
  TCanvas* canvas = placeList_->Canvas();
  canvas->Brush()->SetColor(clBtnFace);
  canvas->FillRect(rect);
  if (index < 0 || index >= std::ssize(places_)) return;
  const FolderPlace& place = places_[static_cast<std::size_t>(index)];
  const bool focused = placeList_->Focused();
  if (state.Has(odSelected))
    DrawThemeBackground(OpenThemeData("ToolBar"), canvas->Handle(), TP_BUTTON,
                        focused ? TS_PRESSED : TS_HOT, rect);
  glyphs_->Draw(canvas, rect.Left + 8, rect.Top + (rect.Height() - kDialogGlyphSize) / 2,
                static_cast<int>(place.glyph));
  canvas->Font()->SetColor(clWindowText);
  canvas->Brush()->SetStyle(bsClear);
  rect.Left += 8 + kDialogGlyphSize + 8;
  DrawText(canvas->Handle(), place.caption, rect,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
}

void TFileDialogForm::MakeFolder(TObject*) {
  std::string text = "New folder";
  if (!InputQuery("New folder", "Name of the folder:", text)) return;
  const TFileName name(Trim(text));
  if (name.IsEmpty()) return;
  const TFileName folder = JoinPath(folder_, name);
  const bool hasSlash = name.Bytes().find('/') != std::string::npos;
  if (!hasSlash && mkdir(folder.Bytes().c_str(), 0777) == 0) return GoTo(folder);
  const char* const reason = hasSlash ? "A name cannot contain a slash" : std::strerror(errno);
  MessageDlg("The folder could not be made.\n" + Utf8ToAnsi(reason), mtError, {mbOK}, 0);
}

// --- Choosing a file ---

bool TFileDialogForm::IsTyping() const {
  return Is<TCustomEdit>(ActiveControl());
}

// What is typed or pasted elsewhere goes on in the name's field.
void TFileDialogForm::TypeName(const std::string& text) {
  SetActiveControl(name_);
  name_->SetText(text);
  name_->SetSelStart(static_cast<int>(text.size()));
}

// One of both is meant, never another one that is still marked.
void TFileDialogForm::NameChanged(TObject*) {
  if (name_->Text() == picked_.Text()) return;
  files_->Select({});
  Preview();
}

void TFileDialogForm::Preview() {
  const FileEntry* file = files_->Selected();
  const bool isFile = file && !file->isFolder;
  if (preview_) preview_->Show(isFile ? JoinPath(folder_, file->name) : TFileName());
}

void TFileDialogForm::FileSelected(TObject*) {
  isRowChosen_ = true;
  Preview();
  const FileEntry* file = files_->Selected();
  const bool isFile = file && !file->isFolder;
  // A name to save under stays while folders are looked at.
  if (!isFile && request_.saves) return;
  picked_ = isFile ? file->name : TFileName();
  name_->SetText(picked_.Text());
}

void TFileDialogForm::FileOpened(TObject*) {
  if (const FileEntry* file = files_->Selected()) Take(JoinPath(folder_, file->name));
}

void TFileDialogForm::Accept(TObject*) {
  const FileEntry* file = files_->Selected();
  const TFileName name = TypedName();
  const bool isFolderMeant = file && file->isFolder && isRowChosen_;
  if (file && (name.IsEmpty() || isFolderMeant || files_->Rows()->Focused()))
    FileOpened(nullptr);
  else if (!name.IsEmpty() && Take(name))
    name_->SetText({});
}

// What was picked is meant as it stands, also when the edit cannot hold its letters.
TFileName TFileDialogForm::TypedName() {
  if (!picked_.IsEmpty() && name_->Text() == picked_.Text()) return JoinPath(folder_, picked_);
  return TFileName(Trim(name_->Text()));
}

const FileKind* TFileDialogForm::Kind() const {
  if (!kind_) return nullptr;
  return &request_.kinds[static_cast<std::size_t>(std::max(kind_->ItemIndex(), 0))];
}

// With its point; that of the chosen kind, unless the default one is of that kind, too.
std::string TFileDialogForm::UsualExtension() const {
  if (request_.defaultExt.empty()) return {};
  const std::string usual = "." + request_.defaultExt;
  const FileKind* const kind = Kind();
  return !kind || kind->Includes("name" + usual) ? usual : kind->Extension();
}

bool TFileDialogForm::IsOfAnyKind(const TFileName& name) const {
  return std::ranges::any_of(request_.kinds, [&](auto& kind) { return kind.Includes(name); });
}

// "Minutes 4.3" and "Letter to Dr. Miller" have a point, but end in no kind of file.
static bool HasExtension(const TFileName& name) {
  const std::string extension = ExtractFileExt(name).Text();
  return extension.find(' ') == extension.npos &&
         extension.find_first_not_of(".0123456789") != extension.npos;
}

TFileName TFileDialogForm::WithExtension(const TFileName& name) const {
  const std::string usual = UsualExtension();
  if (usual.empty() || SameIdentifier(ExtractFileExt(name).Text(), usual)) return name;
  // Nor does "Turksat 42.0E".
  const bool isKnown = request_.kinds.empty() || IsOfAnyKind(name);
  return HasExtension(name) && isKnown ? name : name + usual;
}

// A name to save under becomes one of the chosen kind. That is no typing: a chosen folder stays so.
void TFileDialogForm::KindChosen(TObject*) {
  const TFileName row = files_->SelectedName();
  const TFileName name = TypedName();
  if (request_.saves && !UsualExtension().empty() && HasExtension(name) && IsOfAnyKind(name) &&
      !Kind()->Includes(name)) {
    picked_ = ChangeFileExt(picked_, UsualExtension());
    name_->SetText(ChangeFileExt(name_->Text(), UsualExtension()).Text());
  }
  files_->Select(row);
  Refresh();
}

// What was typed may begin at home, or in the folder that is shown.
TFileName TFileDialogForm::WholePath(const TFileName& name) const {
  const std::string& bytes = name.Bytes();
  if (bytes == "~" || bytes.starts_with("~/"))
    return TidyPath(HomeFolder() + TFileName::FromBytes(bytes.substr(1)));
  return TidyPath(bytes.starts_with('/') ? name : JoinPath(folder_, name));
}

// A folder is gone into (True); a file ends the dialog, unless there is a reason against it.
bool TFileDialogForm::Take(TFileName name) {
  const bool isFolder = name.Bytes().ends_with('/');
  name = WholePath(name);
  if (FolderExists(name)) {
    GoTo(name);
    return true;
  }
  const TFileName folder = isFolder ? name : ParentFolder(name);
  if (!FileExists(name)) name = WithExtension(name);
  const std::string shown = "\"" + ExtractFileName(name).Text() + "\"";
  const bool exists = FileExists(name);
  const std::string obstacle = exists ? "" : WhyUnseen(name);
  if (!obstacle.empty()) return Refuse(shown + " cannot be reached.\n" + obstacle);
  if (!FolderExists(folder)) return Refuse("The folder \"" + folder.Text() + "\" does not exist.");
  if (!request_.saves && !exists) return Refuse("There is no file " + shown + ".");
  if (request_.saves && exists &&
      MessageDlg(shown + " already exists.\nDo you want to replace it?", mtConfirmation, mbYesNo, 0,
                 mbNo) != mrYes)
    return false;
  chosen_ = name;
  RememberFolder(ParentFolder(name));
  SetModalResult(mrOk);
  return false;
}

// The next letters put it right.
bool TFileDialogForm::Refuse(const std::string& reason) {
  MessageDlg(reason, mtWarning, {mbOK}, 0);
  SetActiveControl(name_);
  name_->SelectAll();
  return false;
}

// The list of files looks for what is typed, and hands on what it doesn't have: a path, for
// instance. What is typed where nothing takes it is a name, too.
void TFileDialogForm::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (key <= ' ' || IsTyping() || ActiveControl() == kind_ || files_->Rows()->Focused()) return;
  TypeName(std::string(1, std::exchange(key, '\0')));
}

void TFileDialogForm::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  const bool alt = shift == TShiftState{ssAlt};
  const bool control = shift == TShiftState{ssCtrl};
  const bool inFiles = files_->Rows()->Focused();
  if (alt && key == VK_LEFT)
    GoBack(nullptr);
  else if ((alt && key == VK_UP) || (inFiles && key == VK_BACK))
    GoUp(nullptr);
  else if (control && key == 'L')
    path_->StartTyping();
  else if (request_.saves && shift == TShiftState{ssShift, ssCtrl} && key == 'N')
    MakeFolder(nullptr);
  else if (control && key == 'H')
    showsHidden_ = !showsHidden_, Refresh();
  else if (key == VK_F5)
    Refresh();
  else if (!IsTyping() && IsPaste(key, shift))
    TypeName({}), name_->PasteFromClipboard();
  else
    return;
  key = 0;
  UseKeyUp();
}
