#pragma once

#include <QtCore/QProperty>

#include "runtime/ItemList.h"

namespace velmora {

// Base of every row of a pull-to-refresh list.
struct PullDropListDataItem : Item {
  // The contents of a row: data, or one of the notices that the list itself inserts while it refreshes or loads more.
  enum Prompt : quint32 { DATA = 0, REFRESHING = 1, REFRESHED = 2, LOADING_MORE = 3 };

  QProperty<quint32> promptState{DATA};
};

}  // namespace velmora
