#pragma once

#include "house/listings/ListingKinds.h"
#include "screens/batch/TickableHouseRow.h"

namespace velmora {

// A row with a listing. The ListingKind of the list decides which tag and badges the row's last line shows.
class ListingRow : public TickableHouseRow {
 public:
  using Record = HousePostLstData;

  explicit ListingRow(const ListingKind* kind = &HouseVipProductType::HOUSELIST_STOCK,
                      std::shared_ptr<const BatchSelection> selection = std::make_shared<BatchSelection>());

 private:
  void fill() override;

  const ListingKind& kind_;
  const std::shared_ptr<RowTag> tag_ = std::make_shared<RowTag>();
  std::vector<std::pair<bool HousePostLstData::*, std::shared_ptr<BitmapImage>>> badges_;
};

}  // namespace velmora
