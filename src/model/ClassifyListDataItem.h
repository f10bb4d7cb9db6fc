#pragma once

#include "runtime/ItemList.h"

namespace velmora {

// Base of the rows of a list that is sectioned by the alphabet.
struct ClassifyListDataItem : Item {
  bool classifyFlag = false;  // a section's heading, which the list put in
  QString text;
  QString label;
};

}  // namespace velmora
