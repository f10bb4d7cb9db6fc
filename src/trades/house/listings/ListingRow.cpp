/*
 * Builds the tag and the badges once in the constructor, while fill() only changes what they show
 * for the current record.
 */
#include "house/listings/ListingRow.h"

namespace velmora {
namespace {

// The constructor and fill() both go through these pairs, so a new badge needs only its flag and
// picture here. Badges are added in this order.
constexpr std::pair<bool HousePostLstData::*, const char*> LISTING_BADGES[] = {
    {&HousePostLstData::isBidding, "resource3_0/house/jing.png"},
    {&HousePostLstData::isIntelligent, "resource3_0/house/zhi.png"},
    {&HousePostLstData::isTop, "resource3_0/house/ding.png"}};

}  // namespace

// The kind is kept as a reference, so it must not be null and must outlive the row.
ListingRow::ListingRow(const ListingKind* kind, std::shared_ptr<const BatchSelection> selection)
    : TickableHouseRow(std::move(selection)), kind_(*kind) {
  const auto right = addLastLine();
  right->setRight(0);
  (kind_.tagPlace == ListingKind::AT_THE_RIGHT ? right : lastLine)->addElementAt(tag_, 0);
  if (kind_.showsBadges)
    for (const auto& [flag, picture] : LISTING_BADGES) badges_.emplace_back(flag, right->add<BitmapImage>(picture));
}

void ListingRow::fill() {
  const auto& listing = record<HousePostLstData>();
  showHouse(listing, kind_.batch && kind_.batch->takes(listing));
  const bool runs = kind_.tagPlace == ListingKind::AT_THE_RIGHT && listing.isPromotionUseing;
  // A kind without a tag function passes an empty text, and only a tag at the right can get the
  // running look.
  tag_->show(kind_.tag ? kind_.tag(listing) : QString(), runs ? RowTag::RUNNING : RowTag::QUIET);
  for (const auto& [flag, badge] : badges_) badge->setShown(listing.*flag);
}

}  // namespace velmora
