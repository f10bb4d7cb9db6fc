#pragma once

#include "model/Chat.h"

namespace velmora {

// What the row of an entry of the message stream shows. What is empty takes no room.
struct StreamLook {
  static StreamLook of(const RecentMessageListVo& entry);

  const char* icon = nullptr;
  QString title = {}, time = {}, description = {}, thirdLine = {};
  int badge = 0;
  bool isMarkup = false;  // the description; only what the app wrote itself is
  bool isNote = false;    // the description may take two lines
  bool isRead = false, isClosed = false;
  bool canCall = false, canTap = true;
};

}  // namespace velmora
