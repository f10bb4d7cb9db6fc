#pragma once

#include "house/owners/QFYDisposeHouseListRenderer.h"
#include "screens/Screen.h"

namespace velmora {

class EffectGroup;
class QFYHouseListViewTab;
class QFYIMTabItem;

// The owners' listings in two tabs: those that can be grabbed, and those that the broker holds.
class QFYHouseListView : public Screen {
 public:
  QFYHouseListView();

 private:
  class Shelf;

  void select(const QFYIMTabItem& tab);
  void onButton(QFYDisposeHouseListRenderer::ButtonEvent& event);
  void flyToGrabbed(const HousePtr& house, const std::shared_ptr<QFYDisposeHouseListRenderer>& row);

  std::shared_ptr<Shelf> houseListViewGroup_, disposeHouseListViewGroup_;
  std::shared_ptr<QFYHouseListViewTab> tab;
  std::shared_ptr<EffectGroup> effectGroup;
  QHash<QString, std::weak_ptr<QFYDisposeHouseListRenderer>> tapped_;  // by the ids of their listings
};

}  // namespace velmora
