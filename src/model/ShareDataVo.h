#pragma once

#include <QtCore/QString>

namespace velmora {

// What the user shares with others.
struct ShareDataVo {
  QString title = {};
  QString titleLink = {};
  QString imageSource = {};
  QString dis = {};  // the description
  QString disLink = {};
  QString appType = {};  // where to: the share panel sets it
};

}  // namespace velmora
