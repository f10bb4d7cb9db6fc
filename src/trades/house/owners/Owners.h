#pragma once

#include "model/AbstractHandleModel.h"
#include "model/PullDropListDataItem.h"
#include "screens/Page.h"
#include "services/calls/WebCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

// A listing that its owner has posted himself. A broker who grabs it gets the owner's number.
struct House : PullDropListDataItem {
  enum State {
    NORMAL = 1,   // it can be grabbed
    VALID = 2,    // it is the broker's
    INVALID = 3,  // he came too late
    CONTACT = 4,  // it is his, and he has called the owner
  };

  QString hid, community, structure, area, rent, contacts, phone, url;
  qint64 date = 0;
  // Only the model changes these two, and tells of it with HOUSE_STATE_CHANGE.
  State state = NORMAL;
  bool isBeingGrabbed = false;

  bool isHis() const { return state == VALID || state == CONTACT; }
  // In full once it is his.
  QString shownPhone() const { return isHis() || phone.isEmpty() ? phone : phone.left(3) + "****" + phone.mid(7); }
};
using HousePtr = std::shared_ptr<House>;

// A listing to be grabbed. Each fetch makes new records, so the same one may have several.
struct HouseGrab {
  HousePtr house;
  bool operator==(const HouseGrab& other) const { return house->hid == other.house->hid; }
};

struct HousePage : Page<House> {
  QString msg;  // what the server wants the broker to know
};

namespace HouseEvent {
inline constexpr Event<> SHOW_QFY_HOUSE_LIST_VIEW{"showQFYHouseListView"};
inline constexpr Event<HousePtr> SHOW_QFY_HOUSE_DETAIL_VIEW{"showQFYHouseDetailView"};
inline constexpr Event<HousePtr> HOUSE_STATE_CHANGE{"houseStateChange"};

inline constexpr ReadRequest<PageQuery<>, HousePage> REFRESH_HOUSE_LIST{"refreshHouseList"};
inline constexpr ReadRequest<PageQuery<>, HousePage> LOAD_HOUSE_LIST{"loadHouseList"};
// These two hold what he has grabbed.
inline constexpr ReadRequest<PageQuery<>, HousePage> REFRESH_DISPOSEHOUSE_LIST{"refreshDisposeHouseList"};
inline constexpr ReadRequest<PageQuery<>, HousePage> LOAD_DISPOSEHOUSE_LIST{"loadDisposeHouseList"};
// Grabs a listing for the broker. Answers the state that it has now, which has been written into the listing.
inline constexpr Change<HouseGrab, House::State> GET_HOUSE{"getHouse", "抢房源"};
inline constexpr Request<HousePtr> CONTACT_OWNER{"contactOwner"};
// How many brokers have grabbed it.
inline constexpr ReadRequest<HousePtr, int> REFRESH_QFY_COUNT{"refreshQFYCount"};
// Yes, once for each merchant.
inline constexpr Request<Nothing, bool> SHOW_QFY_GUIDE{"showQFYGuide"};
}  // namespace HouseEvent

// The owners' listings on the business web server. The desk gets it as the bean "qfyHouseListDataModel".
class QFYHouseListDataModel : public AbstractHandleModel {
 public:
  static constexpr int PAGESIZE = 15;

  QFYHouseListDataModel();

  // Whether this broker may grab at all.
  void getAuthority(const Reply<bool>& reply);
  // How many new listings wait. They count as seen when the list has been fetched.
  void getHouseCount(const Reply<int>& reply);

 private:
  struct List;
  using Pages = ReadRequest<PageQuery<>, HousePage>;

  void servePages(const Pages& first, const Pages& next, const List& list);
  void fetch(const List& list, const PageQuery<>& page, const Reply<HousePage>& reply);
  void defineGrab();
  void grab(const HousePtr& house, const Reply<House::State>& reply);
  Outcome<Nothing> contact(const HousePtr& house);
  void cleanHouseCount();

  WebCalls web_;
  QString countedAt_;  // the server's stamp of the last count
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { countedAt_.clear(); });
};

}  // namespace velmora
