#include "ChoiceForm.h"
#include "TApplication.h"
#include "TButton.h"
#include "TComboBox.h"
#include "TCustomEdit.h"
#include "TFileDialogForm.h"
#include "TFileList.h"
#include "TFont.h"
#include "TGlyphButton.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TPathBar.h"
#include "TPicturePreview.h"
#include "TScreen.h"
#include "TStrings.h"

// What a file dialog consists of, and where it stands.

namespace {

constexpr int kMargin = 12;
constexpr int kGap = 8;
constexpr int kBarHeight = 28;
constexpr int kPlacesWidth = 150;
constexpr int kPreviewWidth = 200;
constexpr int kRowHeight = 25;
constexpr int kLabelWidth = 62;
constexpr int kKindWidth = 190;
constexpr int kButtonWidth = 88;
constexpr int kButtonHeight = 28;
constexpr TSize kSize{760, 480};
constexpr TSize kLeastSize{560, 360};

}  // namespace

void TFileDialogForm::Build(const FileRequest& request) {
  request_ = request;
  CreateNew(Application());
  SetCaption(request.title);
  SetBorderIcons({biSystemMenu, biMaximize});
  SetPosition(poOwnerFormCenter);
  SetKeyPreview(true);
  Font()->Assign(Screen()->MenuFont());
  const int width = kSize.cx + (request.showsPictures ? kPreviewWidth / 2 : 0);
  SetClientWidth(width);
  SetClientHeight(kSize.cy);
  glyphs_ = MakeDialogGlyphs(this);
  MakeNavigation();
  MakeLists();
  MakeNameRow();
  MakeButtons();
  Constraints()->SetMinWidth(kLeastSize.cx);
  Constraints()->SetMinHeight(kLeastSize.cy);
}

TGlyphButton* TFileDialogForm::MakeGlyphButton(int x, DialogGlyph glyph, const char* hint) {
  auto* button = AddControl<TGlyphButton>(this, Bounds(x, kMargin, kBarHeight, kBarHeight));
  button->SetGlyph(glyphs_, glyph);
  button->SetHint(hint);
  button->SetShowHint(true);
  return button;
}

void TFileDialogForm::MakeNavigation() {
  back_ = MakeGlyphButton(kMargin, DialogGlyph::Back, "Back (Alt+Left)");
  back_->OnClick = TNotifyEvent::Of<&TFileDialogForm::GoBack>(this);
  up_ = MakeGlyphButton(kMargin + kBarHeight, DialogGlyph::Up, "Up (Alt+Up)");
  up_->OnClick = TNotifyEvent::Of<&TFileDialogForm::GoUp>(this);

  int right = ClientWidth() - kMargin;
  if (request_.saves) {
    right -= kBarHeight;
    TGlyphButton* add = MakeGlyphButton(right, DialogGlyph::NewFolder, "New folder (Ctrl+Shift+N)");
    add->SetAnchors({akTop, akRight});
    add->OnClick = TNotifyEvent::Of<&TFileDialogForm::MakeFolder>(this);
    right -= kGap / 2;
  }
  const int left = kMargin + 2 * kBarHeight + kGap;
  path_ = AddControl<TPathBar>(this, {left, kMargin, right, kMargin + kBarHeight},
                               {akLeft, akTop, akRight});
  path_->OnGo = TNotifyEvent::Of<&TFileDialogForm::PathWanted>(this);
}

void TFileDialogForm::MakeLists() {
  const int top = kMargin + kBarHeight + kGap;
  const int bottom = ClientHeight() - kMargin - kButtonHeight - kMargin - kRowHeight - kMargin;
  placeList_ = AddControl<TListBox>(this, {kMargin, top, kMargin + kPlacesWidth, bottom},
                                    {akLeft, akTop, akBottom});
  placeList_->SetBorderStyle(bsNone);
  placeList_->SetStyle(lbOwnerDrawFixed);
  placeList_->SetItemHeight(kBarHeight);
  placeList_->SetColor(clBtnFace);
  placeList_->OnDrawItem = TDrawItemEvent::Of<&TFileDialogForm::DrawPlace>(this);
  placeList_->OnClick = TNotifyEvent::Of<&TFileDialogForm::PlaceChosen>(this);
  places_ = FindPlaces();
  for (const FolderPlace& place : places_) placeList_->Items()->Add(place.caption);

  int right = ClientWidth() - kMargin;
  if (request_.showsPictures) {
    right -= kPreviewWidth;
    preview_ = AddControl<TPicturePreview>(this, {right, top, right + kPreviewWidth, bottom},
                                           {akTop, akRight, akBottom});
    right -= kGap;
  }
  const int left = kMargin + kPlacesWidth + kGap;
  files_ =
      AddControl<TFileList>(this, {left, top, right, bottom}, {akLeft, akTop, akRight, akBottom});
  files_->SetGlyphs(glyphs_);
  files_->OnSelect = TNotifyEvent::Of<&TFileDialogForm::FileSelected>(this);
  files_->OnOpen = TNotifyEvent::Of<&TFileDialogForm::FileOpened>(this);
  files_->OnTypedOther = Event<void(const std::string&)>::Of<&TFileDialogForm::TypeName>(this);
}

void TFileDialogForm::MakeNameRow() {
  const int top = ClientHeight() - kMargin - kButtonHeight - kMargin - kRowHeight;
  const int left = kMargin + kPlacesWidth + kGap;
  const int right = ClientWidth() - kMargin;
  const bool hasKinds = !request_.kinds.empty();
  auto* label =
      AddControl<TLabel>(this, Bounds(left, top + 5, kLabelWidth, 15), {akLeft, akBottom});
  label->SetCaption("File &name:");
  name_ = AddControl<TEdit>(
      this, {left + kLabelWidth, top, right - (hasKinds ? kKindWidth + kGap : 0), top + kRowHeight},
      {akLeft, akRight, akBottom});
  name_->OnChange = TNotifyEvent::Of<&TFileDialogForm::NameChanged>(this);
  label->SetFocusControl(name_);
  if (!hasKinds) return;
  kind_ = AddControl<TComboBox>(this, {right - kKindWidth, top, right, top + kRowHeight},
                                {akRight, akBottom});
  for (const FileKind& kind : request_.kinds) kind_->Items()->Add(kind.text);
  kind_->SetItemIndex(0);
  kind_->OnChange = TNotifyEvent::Of<&TFileDialogForm::KindChosen>(this);
}

void TFileDialogForm::MakeButtons() {
  const int top = ClientHeight() - kMargin - kButtonHeight;
  int right = ClientWidth() - kMargin;
  for (const bool accepts : {false, true}) {
    auto* button = AddControl<TButton>(
        this, {right - kButtonWidth, top, right, top + kButtonHeight}, {akRight, akBottom});
    button->SetCaption(!accepts ? "Cancel" : request_.saves ? "&Save" : "&Open");
    right -= kButtonWidth + kGap;
    if (accepts) {
      button->SetDefault(true);
      button->OnClick = TNotifyEvent::Of<&TFileDialogForm::Accept>(this);
      ok_ = button;
    } else {
      button->SetCancel(true);
      button->SetModalResult(mrCancel);
    }
  }
  ok_->SetTabOrder(ok_->TabOrder() - 1);
}
