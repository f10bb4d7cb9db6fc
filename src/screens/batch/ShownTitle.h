#pragma once

#include <QtCore/QString>

namespace velmora {

// As the lists of his posts show it.
inline QString shownTitle(const QString& title) {
  return title.isEmpty() ? "(暂无标题)" : title;
}

}  // namespace velmora
