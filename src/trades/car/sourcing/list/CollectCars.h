#pragma once

#include "car/sourcing/SourcingModel.h"
#include "car/sourcing/filters/SavedCarFilters.h"
#include "model/PullDropListDataItem.h"
#include "screens/Page.h"

namespace velmora {

// A car that somebody offers, as a row of the list.
struct CollectCarListItemVO : PullDropListDataItem {
  QString infoid;
  QString uid;  // the seller's
  QString title;
  QString pic;                     // the address of the picture
  QString minPrice;                // in 10,000 yuan
  QString rundistance;             // in 10,000 km
  QString shangpainianyue;         // the year of its first registration, without the month
  QString paifangbiaozhun;         // its emission standard
  std::optional<qint64> postdate;  // milliseconds since 1970: when the car was posted, refreshed or repriced
  bool isBiz = false;              // the seller is a dealer
  bool zxjgxgsj = false;           // the seller has changed the price

  // Returns "9.8万"; empty if there is no price.
  QString price() const;
  // Returns "3.5万公里/2010年/国IV", without the parts that are unknown.
  QString facts() const;
  // Returns how long ago `postdate` was, as in "30秒" or "昨天", or the date, as in "03-07"; empty if it is unknown.
  QString age(qint64 now) const;
};

namespace CollectCarEvent {
using CarPages = PageRequest<CollectCarListItemVO, CollectCarQuery>;
inline constexpr CarPages REFRESH_COLLECT_CAR_LIST{"refresh_collect_car_list"};
inline constexpr CarPages QUERY_COLLECT_CAR_LIST{"query_collect_car_list"};
inline constexpr ReadRequest<Nothing, SavedCarFilters> INIT_COLLECTCAR_VIEW_DATAS{"init_collectcar_view_datas"};
inline constexpr Request<MoreOptions> SAVE_MORECHOOSE_VIEW_OPTION{"save_morechoose_view_option"};
inline constexpr Request<YearPlaces> SAVE_CARAGELIMITCHOOSE_VIEW_OPTION{"save_caragelimitchoose_view_option"};
// CHECK… returns whether to show the guide; CLOSE… stores that the dealer has seen it.
inline constexpr ReadRequest<Nothing, bool> CHECK_COLLECT_CAR_VIEW_GUIDE_STATE{"check_collect_car_view_guide_state"};
inline constexpr Request<> CLOSE_COLLECT_CAR_VIEW_GUIDE_STATE{"close_collect_car_view_guide_state"};
}  // namespace CollectCarEvent

// Loads the list of cars, PAGE_SIZE cars at a time. Stores the SavedCarFilters, and whether the dealer has closed the
// guide, a picture above the list.
class CollectCarViewModel : public SourcingModel {
 public:
  static constexpr int PAGE_SIZE = 20;

  CollectCarViewModel();

 private:
  void loadPage(const PageQuery<CollectCarQuery>& page, const Answer<Page<CollectCarListItemVO>>& answer);
};

}  // namespace velmora
