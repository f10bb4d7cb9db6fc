#pragma once

#include "chat/leads/answer/AnswerRequests.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"

namespace velmora {

// A row with a listing that can be selected. If the broker can offer a discount on the selected listing, its row shows
// the discount instead of the date.
class IntegrityHouseListRenderer : public Pressable<RecordRow<ZNTJHouseListData>> {
 public:
  // An event that is sent when the discount is tapped. It bubbles up to the list.
  static constexpr char CLICK_CONCESSION[] = "CLICK_CONCESSION";

  explicit IntegrityHouseListRenderer(bool offersDiscount = false);
  static QString idOf(const Record& listing) { return listing.id; }

  void setSelected(bool selected) override;

 private:
  void show(const Record& listing) override;
  void drawBackground(double width, double height) override;

  const bool offersDiscount_;
  const std::shared_ptr<BitmapImage> radio_;
  const std::shared_ptr<Label> title_, date_, info_;
  const std::shared_ptr<Group> discount_;
  const std::shared_ptr<Label> discountText_;
};

}  // namespace velmora
