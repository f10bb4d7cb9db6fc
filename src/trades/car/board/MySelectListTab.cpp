#include "car/board/MySelectListTab.h"

#include "events/ViewEvents.h"

namespace velmora {
namespace {

// At TAB_PERCENT of the header's width, the tab fits between the header's buttons even in the smallest window.
constexpr double TAB_BOTTOM = 16, TAB_PERCENT = 43;

}  // namespace

MySelectListTab::MySelectListTab(const QString& prefix, const UrgentKind& first, std::function<void()> switched)
    : MyClientTab(prefix + UrgentKind::at(0).name, prefix + UrgentKind::at(1).name) {
  setPercentWidth(TAB_PERCENT);
  setHorizontalCenter(0);
  setBottom(TAB_BOTTOM);
  selectedIndex(first.index, false);
  addEventListener(MyClientEvent::TAB_INDEX_CHANGE, [switched = std::move(switched)](EventObject&) { switched(); });
}

}  // namespace velmora
