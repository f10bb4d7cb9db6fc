#pragma once

#include "events/ViewEvents.h"
#include "house/owners/HouseButton.h"
#include "screens/RecordRow.h"

namespace velmora {

// A row with an owner's listing, whether the broker has grabbed it or not.
class QFYDisposeHouseListRenderer : public RecordRow<House> {
 public:
  // Sent when the row's button is tapped. The event bubbles, with the row as its target.
  static constexpr char HOUSE_ITEM_CLICK[] = "houseItemClick";
  using ButtonEvent = DataEvent<HousePtr>;

  QFYDisposeHouseListRenderer();
  static QString idOf(const House& house) { return house.hid; }

 private:
  class Headline;

  void show(const House& house) override;
  template <class Line>
  std::shared_ptr<Line> addLine(double top);

  std::shared_ptr<Headline> headline_;
  std::shared_ptr<Label> facts_, contactsTextField, contactsPromptTextField;
  std::shared_ptr<SignedLabel> phoneTextField;
  std::shared_ptr<HouseButton> houseButton;
  std::shared_ptr<BusyIndicator> busyIndicator;
};

}  // namespace velmora
