#pragma once

#include "runtime/ItemList.h"

namespace velmora {

// Base of the rows of a list with alphabetical sections.
struct ClassifyListDataItem : Item {
  bool classifyFlag = false;  // this row is a section's heading, which the list has inserted
  QString text;
  QString label;
};

}  // namespace velmora
