#pragma once

#include <QtCore/QString>

namespace velmora {

// The state of a promotion that the merchant can buy for a listing: a place at the top of the list (pinning), or the
// smart promotion.
struct HousePromotionData {
  static constexpr int NOT_PINNED = -1;

  QString postid;
  QString posttitle;
  QString currentstatename;
  int currentstateid = 0;  // the server's number of the state
  QString canuse;
  QString toptipmsg;  // a note for the screen that pins the listing
  QString desc;       // why the promotion cannot be used

  bool isUsable() const { return canuse.contains('1'); }
};

}  // namespace velmora
