#pragma once

#include <QtCore/QString>

namespace velmora {

// The content that the user shares with other people.
struct ShareDataVo {
  QString title = {};
  QString titleLink = {};
  QString imageSource = {};
  QString dis = {};  // the description
  QString disLink = {};
  QString appType = {};  // the app to share with; set by the share panel
};

}  // namespace velmora
