#include "TcxGridColumn.h"

#include "DefaultEditors.h"
#include "EditRegistry.h"
#include "Guards.h"
#include "Published.h"
#include "Store.h"
#include "TReader.h"
#include "TcxGridTableView.h"
#include "TcxTextEditProperties.h"

std::span<const Published> TcxGridColumnOptions::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Editing).Default(true)};
  return items;
}

void TcxGridColumnOptions::SetEditing(bool value) {
  if (Store(editing_, value)) static_cast<TcxGridColumn*>(GetOwner())->Changed();
}

// --- Life ---

std::span<const Published> TcxGridColumn::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Caption),    PROPERTY(DataBinding),       PROPERTY(PropertiesClassName),
      PROPERTY(Properties), PROPERTY(RepositoryItem),    PROPERTY(Options),
      PROPERTY(Styles),     PROPERTY(Width).Default(64),
  };
  return items;
}

void TcxGridColumn::Create(TComponent* owner) {
  Inherited::Create(owner);
  dataBinding_ = New<TcxGridDataBinding>(&TcxGridDataBinding::CreateOwned, this);
  options_ = New<TcxGridColumnOptions>(&TcxGridColumnOptions::CreateOwned, this);
  styles_ = New<TcxGridColumnStyles>(&TcxGridColumnStyles::CreateOwned, this);
  cellStyle_ = New<TcxEditStyle>(&TcxEditStyle::CreateStyle, nullptr, true, nullptr, ssiNormal);
  cellStyle_->SetButtonTransparency(ebtHideInactive);
  defaultProperties_ = New<TcxTextEditProperties>(&TcxTextEditProperties::CreateOwned, this);
  FollowDefaultProperties();
}

void TcxGridColumn::Destroy() {
  SetGridView(nullptr);
}

void TcxGridColumn::FreeParts() {
  SetRepositoryItem(nullptr);
  FreeProperties();
  Free(viewData_);
  Free(editData_);
  Free(defaultProperties_);
  Free(cellStyle_);
  Free(styles_);
  Free(options_);
  Free(dataBinding_);
}

void TcxGridColumn::Loaded() {
  Inherited::Loaded();
  Changed();
}

void TcxGridColumn::ReadState(TReader* reader) {
  Inherited::ReadState(reader);
  if (auto* view = Cast<TcxGridTableView>(reader->Parent())) SetGridView(view);
}

TComponent* TcxGridColumn::GetParentComponent() {
  return view_;
}

void TcxGridColumn::SetParentComponent(TComponent* value) {
  Inherited::SetParentComponent(value);
  if (auto* view = Cast<TcxGridTableView>(value)) SetGridView(view);
}

void TcxGridColumn::SetGridView(TcxGridTableView* value) {
  if (view_ == value) return;
  if (TcxGridTableView* old = std::exchange(view_, nullptr)) old->RemoveColumn(this);
  view_ = value;
  if (!value) return;
  value->AddColumn(this);
  dataBinding_->Apply();
}

int TcxGridColumn::Index() const {
  return view_ ? view_->IndexOfColumn(this) : -1;
}

// --- Settings ---

void TcxGridColumn::SetCaption(const std::string& value) {
  if (Store(caption_, value)) Changed();
}

void TcxGridColumn::SetWidth(int value) {
  if (Store(width_, std::max(value, 0))) Changed();
}

void TcxGridColumn::Changed() {
  Free(viewData_);
  if (view_) view_->LayoutChanged();
}

// --- The editor's settings ---

ClassRef<TcxCustomEditProperties> TcxGridColumn::PropertiesClass() const {
  return properties_ ? properties_->ClassType().As<TcxCustomEditProperties>()
                     : ClassRef<TcxCustomEditProperties>();
}

std::string TcxGridColumn::PropertiesClassName() const {
  return properties_ ? std::string(properties_->ClassName()) : std::string();
}

void TcxGridColumn::SetPropertiesClassName(const std::string& value) {
  const ClassRef<TPersistent> found = EditPropertiesClassRegistry()
                                          ? EditPropertiesClassRegistry()->FindByClassName(value)
                                          : ClassRef<TPersistent>();
  if (!found && !value.empty()) throw EClassNotFound("Class " + value + " not found");
  SetPropertiesClass(found ? found.As<TcxCustomEditProperties>()
                           : ClassRef<TcxCustomEditProperties>());
}

void TcxGridColumn::SetPropertiesClass(ClassRef<TcxCustomEditProperties> value) {
  if (PropertiesClass() == value) return;
  const Alive alive(this);
  FreeProperties();
  if (!alive) return;
  if (value) {
    properties_ = value.New(&TcxCustomEditProperties::CreateOwned, this);
    properties_->SetDefaultValuesProvider(dataBinding_->Provider());
    properties_->OnPropertiesChanged = TNotifyEvent::Of<&TcxGridColumn::OwnPropertiesChanged>(this);
  }
  Changed();
}

void TcxGridColumn::OwnPropertiesChanged(TObject* sender) {
  const Alive alive(this);
  if (view_)
    view_->Controller().Editing().PropertiesChanged(static_cast<TcxCustomEditProperties*>(sender));
  if (alive) Changed();
}

void TcxGridColumn::SetProperties(TcxCustomEditProperties* value) {
  if (!value || !properties_) return;
  const Alive alive(this);
  properties_->Assign(value);
  // What kind of values there are is the column's to say.
  if (alive && properties_) properties_->SetDefaultValuesProvider(dataBinding_->Provider());
}

void TcxGridColumn::FreeProperties() {
  if (!properties_) return;
  if (view_) view_->Controller().Editing().PropertiesGo(properties_);
  Free(viewData_);
  Free(properties_);
}

TcxCustomEditProperties* TcxGridColumn::GetProperties() {
  if (properties_) return properties_;
  if (repositoryItem_) return repositoryItem_->Properties();
  TakeDefaultEditor();
  return defaultProperties_;
}

// The one for its type of values; a copy, which hears from the column what those are.
void TcxGridColumn::TakeDefaultEditor() {
  auto* editors = EditDataRegisteredRepositoryItemsInstance();
  if (!editors) return;
  TcxEditRepositoryItem* item = editors->ItemForValueType(dataBinding_->ValueTypeClass());
  if (!item || defaultProperties_->ClassType() == item->GetPropertiesClass()) return;
  if (view_) view_->Controller().Editing().PropertiesGo(defaultProperties_);
  Free(viewData_);
  Free(editData_);
  Free(defaultProperties_);
  defaultProperties_ = item->GetPropertiesClass().New(&TcxCustomEditProperties::CreateOwned, this);
  defaultProperties_->Assign(item->Properties());
  FollowDefaultProperties();
}

void TcxGridColumn::FollowDefaultProperties() {
  defaultProperties_->SetDefaultValuesProvider(dataBinding_->Provider());
  defaultProperties_->OnPropertiesChanged =
      TNotifyEvent::Of<&TcxGridColumn::OwnPropertiesChanged>(this);
}

void TcxGridColumn::SetRepositoryItem(TcxEditRepositoryItem* value) {
  if (repositoryItem_ == value) return;
  if (view_ && repositoryItem_ && !properties_) {
    const Alive alive(this);
    view_->Controller().Editing().PropertiesGo(repositoryItem_->Properties());
    if (!alive) return;
  }
  if (repositoryItem_) repositoryItem_->RemoveListener(this);
  repositoryItem_ = value;
  if (value) value->AddListener(this);
  Changed();
}

void TcxGridColumn::ItemRemoved(TcxEditRepositoryItem*) {
  SetRepositoryItem(nullptr);
}

bool TcxGridColumn::CanEdit() {
  return view_ && view_->OptionsData()->Editing() && options_->Editing() &&
         GetProperties()->GetCapabilities().Has(ecEditable) && !GetProperties()->ReadOnly() &&
         DataBinding()->ValueTypeClass() != TcxObjectValueType::Class();  // nobody types an address
}

bool TcxGridColumn::CanFocus() {
  return !IsHidden() && (CanEdit() || !view_->HasEditableColumn());
}

TcxCustomEditViewData* TcxGridColumn::ViewData() {
  if (viewData_) return viewData_;
  viewData_ = GetProperties()->CreateViewData(cellStyle_, true);
  viewData_->PaintOptions.Include(epoEndEllipsis);
  return viewData_;
}
