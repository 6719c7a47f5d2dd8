#include "IcxEditDefaultValuesProvider.h"

#include "LiveEditProperties.h"
#include "TcxCustomEditProperties.h"

void TcxCustomEditDefaultValuesProvider::Destroy() {
  DetachFromAllProperties();
  Inherited::Destroy();
}

void TcxCustomEditDefaultValuesProvider::DetachFromAllProperties() {
  for (TcxCustomEditProperties* properties : LiveEditProperties())
    if (properties->DefaultValuesProvider() == this) properties->ResetDefaultValuesProvider();
}
