#pragma once

#include "runtime/Clock.h"
#include "ui/component/Group.h"

namespace velmora {

// A layer that blocks touches on a part of the screen while the merchant must wait. It becomes visible only after
// UNSEEN_MS, so that a quick answer causes no flicker. It is not a pop-up, because a new hint closes all pop-ups.
// Remove it when the wait has ended, unless the screen closes then.
class BusyCover : public Group {
 public:
  static constexpr qint64 UNSEEN_MS = 150;

  // `caption` returns the text of the cover, which may be empty. It is called when the cover becomes visible.
  explicit BusyCover(const std::function<QString()>& caption = {});

 private:
  void appear(const QString& caption);

  Timer appear_;
};

}  // namespace velmora
