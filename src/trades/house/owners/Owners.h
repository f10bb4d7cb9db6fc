#pragma once

#include "model/AbstractHandleModel.h"
#include "model/PullDropListDataItem.h"
#include "screens/Page.h"
#include "services/calls/WebCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

// A listing that the home's owner has posted. A broker who grabs it gets the owner's number.
struct House : PullDropListDataItem {
  enum State {
    NORMAL = 1,   // it can be grabbed
    VALID = 2,    // the broker has grabbed it
    INVALID = 3,  // it can no longer be grabbed
    CONTACT = 4,  // the broker has grabbed it and called the owner
  };

  QString hid, community, structure, area, rent, contacts, phone, url;
  qint64 date = 0;
  // The model changes these two, and then sends HOUSE_STATE_CHANGE.
  State state = NORMAL;
  bool isBeingGrabbed = false;

  bool isHis() const { return state == VALID || state == CONTACT; }
  // Returns the owner's number. Its middle digits are hidden until the broker has grabbed the listing.
  QString shownPhone() const { return isHis() || phone.isEmpty() ? phone : phone.left(3) + "****" + phone.mid(7); }
};
using HousePtr = std::shared_ptr<House>;

// A request to grab an owner's listing, which means to get the owner's phone number. It is compared by the listing's
// id, since each fetch creates a new record of the listing.
struct HouseGrab {
  HousePtr house;
  bool operator==(const HouseGrab& other) const { return house->hid == other.house->hid; }
};

struct HousePage : Page<House> {
  QString msg;  // a message from the server to the broker
};

namespace HouseEvent {
inline constexpr Event<> SHOW_QFY_HOUSE_LIST_VIEW{"showQFYHouseListView"};
inline constexpr Event<HousePtr> SHOW_QFY_HOUSE_DETAIL_VIEW{"showQFYHouseDetailView"};
inline constexpr Event<HousePtr> HOUSE_STATE_CHANGE{"houseStateChange"};

inline constexpr ReadRequest<PageQuery<>, HousePage> REFRESH_HOUSE_LIST{"refreshHouseList"};
inline constexpr ReadRequest<PageQuery<>, HousePage> LOAD_HOUSE_LIST{"loadHouseList"};
// These two return the listings that the broker has grabbed.
inline constexpr ReadRequest<PageQuery<>, HousePage> REFRESH_DISPOSEHOUSE_LIST{"refreshDisposeHouseList"};
inline constexpr ReadRequest<PageQuery<>, HousePage> LOAD_DISPOSEHOUSE_LIST{"loadDisposeHouseList"};
// Grabs an owner's listing, so that the broker gets the owner's phone number. Returns the listing's new state, which is
// INVALID if the broker was too late. The state is also written into HouseGrab::house.
inline constexpr Change<HouseGrab, House::State> GET_HOUSE{"getHouse", "抢房源"};
inline constexpr Request<HousePtr> CONTACT_OWNER{"contactOwner"};
// Returns how many brokers have grabbed the listing.
inline constexpr ReadRequest<HousePtr, int> REFRESH_QFY_COUNT{"refreshQFYCount"};
// Returns whether to show the guide to the owners' listings: true only once for each merchant.
inline constexpr Request<Nothing, bool> SHOW_QFY_GUIDE{"showQFYGuide"};
}  // namespace HouseEvent

// Requests owners' listings from the business web server, and grabs them, so that the broker gets the owner's phone
// number. The desk uses this model as the bean "qfyHouseListDataModel".
class QFYHouseListDataModel : public AbstractHandleModel {
 public:
  static constexpr int PAGESIZE = 15;

  QFYHouseListDataModel();

  // Requests whether this broker may grab listings at all, and so get owners' phone numbers.
  void getAuthority(const Reply<bool>& reply);
  // Requests how many owners' listings are new to the broker. Loading the list marks the counted listings as seen.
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
  QString countedAt_;  // the server's time stamp of the last count
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { countedAt_.clear(); });
};

}  // namespace velmora
