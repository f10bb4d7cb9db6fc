#pragma once

#include <QtCore/QProperty>

#include "model/ClassifyListDataItem.h"
#include "model/VipInfo.h"

namespace velmora {

// Small records of the post forms.

// One choice of several.
struct CheckListRenderLabelAndSelectedVo : Item {
  QProperty<QString> label;
  QProperty<bool> selected;
};

// One city of an alphabetical list.
struct DispLocal2 : ClassifyListDataItem, DispLocal {};

// The community of a published post, remembered for the next ones. No screen uses it yet.
struct VillageDataVo {
  QString villageName;
};

// What a search for communities may find.
namespace CommunityAssociativeData {
inline constexpr char COMMUNITY[] = "1";
inline constexpr char HOUSES[] = "2";
inline constexpr char ALL[] = "3";
}  // namespace CommunityAssociativeData

// One suggestion. No screen uses it yet.
struct IcoListData : Item {
  QString ico;  // a pin for a place nearby, a glass for what was typed
  QString label;
  QString value;
};

}  // namespace velmora
