#pragma once

#include "house/owners/QFYDisposeHouseListRenderer.h"
#include "screens/Screen.h"

namespace velmora {

class EffectGroup;
class QFYHouseListViewTab;
class QFYIMTabItem;

// The screen with the owners' listings, on two tabs: those that are offered to the broker, and those that the broker
// has grabbed.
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
  // The rows on which the broker has tapped to grab a listing, by the listing's id. They are animated after a success.
  QHash<QString, std::weak_ptr<QFYDisposeHouseListRenderer>> tapped_;
};

}  // namespace velmora
