#pragma once

#include <QtCore/QString>

namespace velmora {

// How a listing stands with one paid promotion: pinned to the top, or promoted smartly.
struct HousePromotionData {
  static constexpr int NOT_PINNED = -1;

  QString postid;
  QString posttitle;
  QString currentstatename;
  int currentstateid = 0;  // the server's
  QString canuse;
  QString toptipmsg;  // for the screen that pins it
  QString desc;       // why it cannot be used

  bool isUsable() const { return canuse.contains('1'); }
};

}  // namespace velmora
