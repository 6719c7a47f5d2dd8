#include "BarDialog.h"

#include "BarStrings.h"
#include "TApplication.h"
#include "TButton.h"
#include "TFont.h"

void BarDialog::CreateDialog(const std::string& caption, TSize client, TFont* font) {
  CreateNew(Application());
  SetCaption(caption);
  SetBorderStyle(bsDialog);
  SetPosition(poScreenCenter);
  Font()->Assign(font);
  SetClientWidth(client.cx);
  SetClientHeight(client.cy);
}

void BarDialog::AddButtons() {
  constexpr int kMargin = 12, kGap = 8;
  constexpr TSize kButton{82, 27};
  TRect place = Bounds(ClientWidth() - kMargin - 2 * kButton.cx - kGap,
                       ClientHeight() - kMargin - kButton.cy, kButton.cx, kButton.cy);
  ok_ = Add<TButton>(ResourceStringText(dxSBAR_OK), place);
  ok_->SetModalResult(mrOk);
  ok_->SetDefault(true);
  OffsetRect(place, kButton.cx + kGap, 0);
  auto* cancel = Add<TButton>(ResourceStringText(dxSBAR_CANCEL), place);
  cancel->SetModalResult(mrCancel);
  cancel->SetCancel(true);
}

bool IsConfirmed(TObject* asking, const std::string& question, int buttons) {
  const Alive alive(asking);
  const int answer =
      Application()->MessageBox(question, Application()->Title(), buttons | MB_ICONWARNING);
  return alive && (answer == mrYes || answer == mrOk);
}

void Refuse(const std::string& reason) {
  Application()->MessageBox(reason, Application()->Title(), MB_OK | MB_ICONSTOP);
}
