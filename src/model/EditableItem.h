#pragma once

#include <QtCore/QProperty>

#include "runtime/ItemList.h"

namespace velmora {

// Base of the rows of a list that has an edit mode, in which the user can delete rows.
struct EditableItem : Item {
  QProperty<bool> isEditting;  // the list is in edit mode
  QProperty<bool> toDel;       // the row shows its delete button

  // Whether the user can delete the row in edit mode. Return false for a row such as the one that adds an entry: in
  // edit mode, a tap then opens this row, as usual.
  virtual bool deletable() const { return true; }
};

}  // namespace velmora
