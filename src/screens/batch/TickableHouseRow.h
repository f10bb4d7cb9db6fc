#pragma once

#include "model/PostLstData.h"
#include "screens/batch/TickableRow.h"

namespace velmora {

// A list row with a house. It has three lines: title and date, community and price, yesterday's views. Without a
// community and a price, the row is less high.
class TickableHouseRow : public TickableRow {
 public:
  static QString idOf(const PostLstData& house) { return house.tid; }

 protected:
  explicit TickableHouseRow(std::shared_ptr<const BatchSelection> selection);

  void showHouse(const PostLstData& house, bool canBeTicked);
  void measure() override;

  const std::shared_ptr<HGroup> lastLine = addLastLine();

 private:
  const std::shared_ptr<Label> timeTextView_, houseInfoTextView_, yesterdayCountTextView_;
};

}  // namespace velmora
