#include "TOpenDialog.h"

#include "GraphicClasses.h"
#include "Published.h"
#include "TFileDialogForm.h"
#include "TOpenPictureDialog.h"

namespace {

void AskForPictures(FileRequest& request) {
  request.showsPictures = true;
  if (request.kinds.empty()) request.kinds = ParseFilter(GraphicFilter(TGraphic::Class()));
}

}  // namespace

std::span<const Published> TOpenDialog::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(DefaultExt),
      PROPERTY(Filter),
      PROPERTY(Title),
  };
  return items;
}

bool TOpenDialog::Execute() {
  FileRequest request;
  Describe(request);
  const Alive alive(this);
  const Owned<TFileDialogForm> form(New<TFileDialogForm>(&TFileDialogForm::Build, request));
  if (form->ShowModal() != mrOk || !alive) return false;
  fileName_ = form->Chosen();
  return true;
}

void TOpenDialog::Describe(FileRequest& request) {
  request.title = title_.empty() ? "Open" : title_;
  request.kinds = ParseFilter(filter_);
  request.defaultExt = defaultExt_.substr(defaultExt_.starts_with('.') ? 1 : 0);
  request.start = fileName_;
}

void TSaveDialog::Describe(FileRequest& request) {
  Inherited::Describe(request);
  if (Title().empty()) request.title = "Save As";
  request.saves = true;
}

void TOpenPictureDialog::Describe(FileRequest& request) {
  Inherited::Describe(request);
  AskForPictures(request);
}

void TSavePictureDialog::Describe(FileRequest& request) {
  Inherited::Describe(request);
  AskForPictures(request);
  if (request.defaultExt.empty()) request.defaultExt = "png";  // without one it can't be saved
}
