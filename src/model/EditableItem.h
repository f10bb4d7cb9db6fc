#pragma once

#include <QtCore/QProperty>

#include "runtime/ItemList.h"

namespace velmora {

// Base of the rows of a list that has an edit mode for deleting them.
struct EditableItem : Item {
  QProperty<bool> isEditting;  // the list is in edit mode
  QProperty<bool> toDel;       // the row shows its delete button

  // One that is not, such as a row that adds another, opens in edit mode too.
  virtual bool deletable() const { return true; }
};

}  // namespace velmora
