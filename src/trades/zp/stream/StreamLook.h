#pragma once

#include "model/Chat.h"

namespace velmora {

// The content of a stream entry's row. An empty third line takes up no space.
struct StreamLook {
  static StreamLook of(const RecentMessageListVo& entry);

  const char* icon = nullptr;
  QString title = {}, time = {}, description = {}, thirdLine = {};
  int badge = 0;
  bool isMarkup = false;  // whether the description is HTML; only for texts of the app, never for those of other people
  bool isNote = false;    // whether the description may take two lines
  bool isRead = false, isClosed = false;
  bool canCall = false, canTap = true;
};

}  // namespace velmora
