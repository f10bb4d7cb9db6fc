#pragma once

#include <QtCore/QProperty>

#include "model/EditableItem.h"

namespace velmora {

// A notice that somebody looked at one of the user's posts, as it is stored.
struct RemindData {
  QString fromUid;
  QString time;        // as the notice gives it
  QString remindData;  // XML of the post: title, postTime, url and postID
  QString showName;
  int markread = -1;  // -1 unread, 1 read
};

// One row of the list of visitors.
struct FootprintData : EditableItem {
  QString formUid;
  QString title;     // of the post, up to the first " - "
  QString time;      // of the post
  QString posttime;  // of the notice
  QString showName;
  QProperty<bool> isOnline;
  QProperty<int> markread{-1};  // -1 unread, 1 read
  QString postID;
  QString postUrl;
};

}  // namespace velmora
