#pragma once

#include "house/listings/ListingKinds.h"
#include "ui/widgets/SlidingSearchBar.h"
#include "utils/Money.h"

namespace velmora {

// What a channel has left to spend; nothing while that is not known.
struct VipHouseListRemainData {
  std::optional<int> pushRemainNum, refreshRemainNum;
  std::optional<Money> promotionBalance;
};

// The row above a list of listings: its batch button, what is left to spend on it, and the search.
class ListingTools : public SlidingSearchBar {
 public:
  ListingTools();

  const std::shared_ptr<Button> batchBtn;

  void show(const ListingKind& kind, bool isBatchStatus, const VipHouseListRemainData& remain);

 private:
  std::shared_ptr<Label> remain_;
};

}  // namespace velmora
