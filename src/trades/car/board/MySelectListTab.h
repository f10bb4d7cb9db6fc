#pragma once

#include "car/board/QuickBusiness.h"
#include "ui/tabs/MyClientTab.h"

namespace velmora {

// The switch in the middle of a header that selects one of the two kinds of urgent posts.
class MySelectListTab : public MyClientTab {
 public:
  // The captions are the prefix and a kind's name. `switched` is called after taps, not for the initial selection.
  MySelectListTab(const QString& prefix, const UrgentKind& first, std::function<void()> switched);

  const UrgentKind& kind() const { return UrgentKind::at(index()); }
};

}  // namespace velmora
