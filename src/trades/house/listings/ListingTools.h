#pragma once

#include "house/listings/ListingKinds.h"
#include "ui/widgets/SlidingSearchBar.h"
#include "utils/Money.h"

namespace velmora {

// The pushes, the refreshes and the money that are left; nullopt while unknown.
struct VipHouseListRemainData {
  std::optional<int> pushRemainNum, refreshRemainNum;
  std::optional<Money> promotionBalance;
};

// The row above a list of listings: the batch button, the quota or the balance that is left, and the search.
class ListingTools : public SlidingSearchBar {
 public:
  ListingTools();

  const std::shared_ptr<Button> batchBtn;

  void show(const ListingKind& kind, bool isBatchStatus, const VipHouseListRemainData& remain);

 private:
  std::shared_ptr<Label> remain_;
};

}  // namespace velmora
