#pragma once

#include "car/board/QuickBusiness.h"
#include "ui/tabs/MyClientTab.h"

namespace velmora {

// The switch between the two kinds, for the middle of a header.
class MySelectListTab : public MyClientTab {
 public:
  // The names of the kinds follow the prefix. `switched` hears of taps only.
  MySelectListTab(const QString& prefix, const UrgentKind& first, std::function<void()> switched);

  const UrgentKind& kind() const { return UrgentKind::at(index()); }
};

}  // namespace velmora
