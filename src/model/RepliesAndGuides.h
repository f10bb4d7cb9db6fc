#pragma once

#include <QtCore/QProperty>

#include "model/EditableItem.h"

namespace velmora {

// One row of the quick-reply editor.
struct FastReplyListData : EditableItem {
  QProperty<QString> id;  // of a stored one
  QProperty<QString> info;
  QProperty<bool> isNew;     // just added, and being typed
  QProperty<bool> isAddNew;  // the row that adds another

  bool deletable() const override { return !isAddNew; }
};

// A mark that a guide was seen. No screen uses it yet.
struct MarkDataVo {
  QString keyName;
  bool seen = false;
};

// The names of such marks.
namespace ProductManager {
inline constexpr char HOUSECAR_LIST[] = "housecarlist";
inline constexpr char HOUSE_POPULARIZE[] = "housePopularize";
}  // namespace ProductManager

// How far above its saved position a member's house list comes back, at 320 DPI. No screen uses it yet.
struct PublicPropertyClass {
  static constexpr double houseVPositionH = 150;
};

}  // namespace velmora
