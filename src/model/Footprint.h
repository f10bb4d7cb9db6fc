#pragma once

#include <QtCore/QProperty>

#include "model/EditableItem.h"

namespace velmora {

// A notice that somebody looked at one of the merchant's posts, in the form in which it is stored.
struct RemindData {
  QString fromUid;
  // Time of the notice at the server. It identifies the stored row: if another row already has the same time, the new
  // row gets a later one.
  QString time;
  QString remindData;  // XML with the post's title, url and postID, and the visit's postTime
  QString showName;
  int markread = -1;  // -1 unread, 1 read
};

// One row of the list of visitors.
struct FootprintData : EditableItem {
  QString formUid;
  QString title;     // the post's title up to the first " - "
  QString time;      // time of the visit, as the list shows it
  QString posttime;  // RemindData::time of the server's notice about this visit, which identifies the stored row
  QString showName;
  QProperty<bool> isOnline;
  QProperty<int> markread{-1};  // -1 unread, 1 read
  QString postID;
  QString postUrl;
};

}  // namespace velmora
