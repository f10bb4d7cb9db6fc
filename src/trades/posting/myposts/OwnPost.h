#pragma once

#include "forms/publication/PublicationTypeData.h"
#include "model/PostLstData.h"

namespace velmora {

// A row of the merchant's own posts.
struct OwnPost : PostLstData {
  // The key of a setting that is stored when the merchant first taps the share button of a post. Until then, a dot
  // marks that button as new.
  static constexpr char SHARE_KNOWN[] = "normalPostListShareNewIcon";

  bool showsActions = false;

  bool isCar() const { return dispCateId.toInt() == PostCategory::USED_CAR; }
  bool isListing() const {
    constexpr int OTHER_HOUSES = 1997;
    const int category = dispCateId.toInt();
    return (category >= PostCategory::ENTIRE_RENT && category <= PostCategory::STORE_HOUSE) || category == OTHER_HOUSES;
  }
};

}  // namespace velmora
