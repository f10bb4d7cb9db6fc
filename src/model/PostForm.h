#pragma once

#include <QtCore/QProperty>

#include "model/ClassifyListDataItem.h"
#include "model/VipInfo.h"

namespace velmora {

// Small records of the post forms.

// One option of a list in which the user chooses.
struct CheckListRenderLabelAndSelectedVo : Item {
  QProperty<QString> label;
  QProperty<bool> selected;
};

// A city, district or zone, as a row of a list.
struct DispLocal2 : ClassifyListDataItem, DispLocal {};

// The community of a published post, to be suggested for later posts. No screen uses it yet.
struct VillageDataVo {
  QString villageName;
};

// The kinds of results that a search for a housing estate can ask for.
namespace CommunityAssociativeData {
inline constexpr char COMMUNITY[] = "1";
inline constexpr char HOUSES[] = "2";
inline constexpr char ALL[] = "3";
}  // namespace CommunityAssociativeData

// One suggestion below an input field. No screen uses it yet.
struct IcoListData : Item {
  QString ico;  // a pin for a place nearby, a magnifying glass for text that the user has typed
  QString label;
  QString value;
};

}  // namespace velmora
