#pragma once

#include "runtime/Clock.h"
#include "ui/component/Group.h"

namespace velmora {

// Lies over what must not be touched while the merchant waits. It takes the touches at once and shows a moment later,
// so that a quick answer makes no flicker. It is in the tree only while it is up; it is no pop-up, and no hint closes
// it.
class BusyCover : public Group {
 public:
  static constexpr qint64 UNSEEN_MS = 150;

  // Its caption, if it has one, is asked for when it shows.
  explicit BusyCover(const std::function<QString()>& caption = {});

 private:
  void appear(const QString& caption);

  Timer appear_;
};

}  // namespace velmora
