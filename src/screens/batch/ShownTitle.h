#pragma once

#include <QtCore/QString>

namespace velmora {

// Returns a post's title as the lists of the merchant's posts show it.
inline QString shownTitle(const QString& title) {
  return title.isEmpty() ? "(暂无标题)" : title;
}

}  // namespace velmora
