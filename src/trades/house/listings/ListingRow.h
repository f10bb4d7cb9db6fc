#pragma once

#include "house/listings/ListingKinds.h"
#include "screens/RecordRow.h"
#include "screens/batch/Ticks.h"

namespace velmora {

// A listing in any of the lists: title and date, community and price, and a last line that the kind of the list shapes.
// In batch mode it makes room for its tick.
class ListingRow : public RecordRow<HousePostLstData> {
 public:
  explicit ListingRow(const ListingKind* kind = &ListingKinds::STOCK,
                      std::shared_ptr<const Ticks> ticks = std::make_shared<Ticks>());

  static QString idOf(const HousePostLstData& listing) { return listing.tid; }

 protected:
  void show(const HousePostLstData& listing) override;
  void measure() override;
  void drawBackground(double width, double height) override;

 private:
  class Tag;

  void addLastLine();
  void showTick(const HousePostLstData& listing);
  double textLeft() const;
  void onTouch(TouchEvent& event);

  const ListingKind& kind_;
  const std::shared_ptr<const Ticks> ticks_;
  const Subscription following_;
  std::shared_ptr<BitmapImage> tick_;
  std::shared_ptr<Group> text_;
  std::shared_ptr<Label> title_, time_, houseInfo_, yesterdayCount_;
  std::shared_ptr<Tag> tag_;
  std::vector<std::pair<bool HousePostLstData::*, std::shared_ptr<BitmapImage>>> badges_;
  bool pressed_ = false;
};

}  // namespace velmora
