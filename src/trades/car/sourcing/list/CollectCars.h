#pragma once

#include "car/sourcing/SourcingModel.h"
#include "car/sourcing/filters/SavedCarFilters.h"
#include "model/PullDropListDataItem.h"
#include "screens/Page.h"

namespace velmora {

// A car that somebody offers, as the list knows it.
struct CollectCarListItemVO : PullDropListDataItem {
  QString infoid;
  QString uid;  // the seller's
  QString title;
  QString pic;                     // an address
  QString minPrice;                // in 10,000 yuan
  QString rundistance;             // in 10,000 km
  QString shangpainianyue;         // the year of its first registration
  QString paifangbiaozhun;         // its emission standard
  std::optional<qint64> postdate;  // milliseconds since 1970
  bool isBiz = false;              // the seller is a dealer
  bool zxjgxgsj = false;           // he has changed the price

  // "9.8万"; empty without one.
  QString price() const;
  // "3.5万公里/2010年/国IV", or what is known of it.
  QString facts() const;
  // "30秒", "昨天", "03-07".
  QString age(qint64 now) const;
};

namespace CollectCarEvent {
using CarPages = PageRequest<CollectCarListItemVO, CollectCarQuery>;
inline constexpr CarPages REFRESH_COLLECT_CAR_LIST{"refresh_collect_car_list"};
inline constexpr CarPages QUERY_COLLECT_CAR_LIST{"query_collect_car_list"};
inline constexpr ReadRequest<Nothing, SavedCarFilters> INIT_COLLECTCAR_VIEW_DATAS{"init_collectcar_view_datas"};
inline constexpr Request<MoreOptions> SAVE_MORECHOOSE_VIEW_OPTION{"save_morechoose_view_option"};
inline constexpr Request<YearPlaces> SAVE_CARAGELIMITCHOOSE_VIEW_OPTION{"save_caragelimitchoose_view_option"};
// Whether the guide is due; and that it has been seen.
inline constexpr ReadRequest<Nothing, bool> CHECK_COLLECT_CAR_VIEW_GUIDE_STATE{"check_collect_car_view_guide_state"};
inline constexpr Request<> CLOSE_COLLECT_CAR_VIEW_GUIDE_STATE{"close_collect_car_view_guide_state"};
}  // namespace CollectCarEvent

// The pages of cars, the saved filters and the mark of the guide.
class CollectCarViewModel : public SourcingModel {
 public:
  static constexpr int PAGE_SIZE = 20;

  CollectCarViewModel();

 private:
  void loadPage(const PageQuery<CollectCarQuery>& page, const Answer<Page<CollectCarListItemVO>>& answer);
};

}  // namespace velmora
