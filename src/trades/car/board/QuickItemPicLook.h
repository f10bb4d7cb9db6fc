#pragma once

#include "ui/component/Group.h"

namespace velmora {

// A post's photos over the whole of the screen that it is added to. A tap beside them takes it away.
class QuickItemPicLook : public Group {
 public:
  explicit QuickItemPicLook(const QStringList& photoUrls);
};

}  // namespace velmora
