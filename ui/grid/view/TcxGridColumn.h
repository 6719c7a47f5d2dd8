#pragma once

#include "CopyPublished.h"
#include "TcxComponent.h"
#include "TcxCustomEdit.h"
#include "TcxGridDataBinding.h"
#include "TcxGridStyles.h"

class TcxGridTableView;

class TcxGridColumnOptions : public TcxInterfacedPersistent {
  SETTINGS_CLASS(TcxGridColumnOptions, TcxInterfacedPersistent)
 public:
  bool Editing() const { return editing_; }
  void SetEditing(bool value);

 private:
  bool editing_ = true;
};

// A column: its values, and the editor that shows and edits them.
class TcxGridColumn : public TcxComponent, public virtual IcxRepositoryItemObserver {
  PUBLISHED_CLASS(TcxGridColumn, TcxComponent)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;
  void ReadState(TReader* reader) override;
  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;

  TcxGridTableView* GridView() const { return view_; }
  void SetGridView(TcxGridTableView* value);
  int Index() const;

  const std::string& Caption() const { return caption_; }
  void SetCaption(const std::string& value);
  TcxGridDataBinding* DataBinding() const { return dataBinding_; }
  void SetDataBinding(TcxGridDataBinding* value) { dataBinding_->Assign(value); }
  TcxGridColumnOptions* Options() const { return options_; }
  void SetOptions(TcxGridColumnOptions* value) { options_->Assign(value); }
  TcxGridColumnStyles* Styles() const { return styles_; }
  void SetStyles(TcxGridColumnStyles* value) { styles_->Assign(value); }
  // As set, and as shown.
  int Width() const { return width_; }
  void SetWidth(int value);
  int ShownWidth = 0;

  // The editor's settings. Their class is chosen by name; an unknown one raises EClassNotFound.
  std::string PropertiesClassName() const;
  void SetPropertiesClassName(const std::string& value);
  ClassRef<TcxCustomEditProperties> PropertiesClass() const;
  void SetPropertiesClass(ClassRef<TcxCustomEditProperties> value);
  TcxCustomEditProperties* Properties() const { return properties_; }
  void SetProperties(TcxCustomEditProperties* value);
  TcxEditRepositoryItem* RepositoryItem() const { return repositoryItem_; }
  void SetRepositoryItem(TcxEditRepositoryItem* value);
  // Those in force, never nil.
  TcxCustomEditProperties* GetProperties();

  bool IsHidden() const { return width_ == 0; }
  bool CanEdit();   // its cells have an editor that may change them
  bool CanFocus();  // its cells take the focus

  // For painting its cells.
  TcxCustomEditViewData* ViewData();
  TcxCustomEditStyle* CellStyle() const { return cellStyle_; }
  TcxCustomEditData*& EditData() { return editData_; }

  void Changed();

 protected:
  void Destroy() override;
  void FreeParts() override;
  void ItemRemoved(TcxEditRepositoryItem* sender) override;
  void PropertiesChanged(TcxEditRepositoryItem* sender) override { Changed(); }

 private:
  void OwnPropertiesChanged(TObject* sender);
  void FreeProperties();
  void TakeDefaultEditor();
  void FollowDefaultProperties();

  TcxGridTableView* view_ = nullptr;
  TcxGridDataBinding* dataBinding_ = nullptr;
  TcxGridColumnOptions* options_ = nullptr;
  TcxGridColumnStyles* styles_ = nullptr;
  TcxCustomEditProperties* properties_ = nullptr;
  TcxCustomEditProperties* defaultProperties_ = nullptr;
  TcxEditRepositoryItem* repositoryItem_ = nullptr;
  TcxCustomEditViewData* viewData_ = nullptr;
  TcxCustomEditStyle* cellStyle_ = nullptr;
  TcxCustomEditData* editData_ = nullptr;
  std::string caption_;
  int width_ = 64;
};
