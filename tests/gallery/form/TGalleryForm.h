#pragma once

#include "TCustomForm.h"

class TBarsPage;
class TCheckBox;
class TComboBox;
class TCommandsPage;
class TEdit;
class TEditorsPage;
class TListBox;
class TMemo;
class TMenuItem;
class TPageControl;
class TPanel;
class TProgressBar;
class TRadioButton;
class TScrollingPage;
class TTabSheet;
class TTabsPage;

// Every standard control, each kind on a page of its own; then the component library's.
class TGalleryForm : public TForm {
  PUBLISHED_CLASS(TGalleryForm, TForm)
 public:
  static void Register();
  void Create(TComponent* owner) override;

  TPageControl* Pages = nullptr;
  TPageControl* MorePages = nullptr;  // on the last one
  TEdit* Name = nullptr;
  TMemo* Notes = nullptr;
  TComboBox* Polarity = nullptr;
  TListBox* Satellites = nullptr;
  TListBox* Chosen = nullptr;
  TCheckBox* Advanced = nullptr;
  TRadioButton* Fast = nullptr;
  TProgressBar* Progress = nullptr;
  TPanel* Status = nullptr;
  TMenuItem* LargeText = nullptr;
  TScrollingPage* Scrolling = nullptr;
  TCommandsPage* Commands = nullptr;
  TEditorsPage* Editors = nullptr;
  TTabsPage* Tabs = nullptr;
  TBarsPage* Bars = nullptr;

  std::vector<TTabSheet*> AllPages() const;
  void ShowPage(TTabSheet* page);
  // Pictures show it alone: a new page changes no other's.
  TTabSheet* ShownPage() const;
  // The file of a page's picture is called as its tab.
  static std::string PictureOf(TTabSheet* page);

  void AddClick(TObject* sender);     // the name goes into the list
  void RemoveClick(TObject* sender);  // and what is selected out of it
  void StepClick(TObject* sender);
  void AskClick(TObject* sender);
  void OpenClick(TObject* sender);
  void ChartsClick(TObject* sender);
  void RibbonClick(TObject* sender);
  void CompareClick(TObject* sender);
  void LookClick(TObject* sender);
  void LargeTextClick(TObject* sender);
  void CloseClick(TObject* sender);
  void ChoiceChange(TObject* sender);

 private:
  template <class Window>
  void Open();
};
