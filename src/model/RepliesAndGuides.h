#pragma once

#include <QtCore/QProperty>

#include "model/EditableItem.h"

namespace velmora {

// One row of the quick-reply editor.
struct FastReplyListData : EditableItem {
  QProperty<QString> id;  // database id; empty if the reply is not stored yet
  QProperty<QString> info;
  QProperty<bool> isNew;     // the reply was just added, and the user is typing it
  QProperty<bool> isAddNew;  // this row is the button that adds a reply

  bool deletable() const override { return !isAddNew; }
};

// A mark that a guide was seen. No screen uses it yet.
struct MarkDataVo {
  QString keyName;
  bool seen = false;
};

// Names under which MarkProxy stores that the merchant has seen a guide. HOUSE_POPULARIZE is not used yet.
namespace ProductManager {
inline constexpr char HOUSECAR_LIST[] = "housecarlist";
inline constexpr char HOUSE_POPULARIZE[] = "housePopularize";
}  // namespace ProductManager

// Not used yet. When a member returns to their list of houses, it is to open this many pixels (at 320 DPI) above its
// last scroll position.
struct PublicPropertyClass {
  static constexpr double houseVPositionH = 150;
};

}  // namespace velmora
