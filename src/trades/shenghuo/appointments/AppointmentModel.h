#pragma once

#include "model/PullDropListDataItem.h"
#include "model/UserInfo.h"
#include "screens/Page.h"
#include "services/changes/Changes.h"
#include "shenghuo/ShopCalls.h"

namespace velmora {

// An appointment that a customer has made with the shop.
struct OrderVO : PullDropListDataItem {
  enum Type {
    WAIT_CONFIRM,
    DONE,     // the merchant has accepted it
    DENIED,   // the merchant has refused it
    ABORTED,  // the customer has cancelled it
  };

  QString id, cellphone;
  QString client_id;     // the customer's name
  qint64 date_time = 0;  // when the customer booked, not the time of the appointment itself
  QString description;   // what the customer has ordered
  QString imageUrl;
  Type type = WAIT_CONFIRM;

  QString typeDescription() const;
};
using OrderPtr = std::shared_ptr<OrderVO>;

namespace SHEvent {
// Returns the appointments on the first page that the merchant still has to accept or refuse, the oldest first.
inline constexpr ReadRequest<Nothing, std::vector<OrderPtr>> DESK_APPOINTMENT_LIST_REQUEST{
    "DESK_APPOINTMENT_LIST_REQUEST"};
inline constexpr PageRequest<OrderVO> APPOINTMENT_REFRESH_PAGE_ONE_LIST_REQUEST{"APPOINTMENT_TOTAL_LIST_REQUEST"};
inline constexpr PageRequest<OrderVO> APPOINTMENT_LOAD_NEXT_PAGE_ONE_LIST_REQUEST{
    "APPOINTMENT_LOAD_NEXT_PAGE_ONE_LIST_REQUEST"};
// An appointment that the merchant accepts or refuses. Compared by its id, because each loaded page has new records.
struct Decided {
  OrderPtr order;
  // Whether the merchant decides in the list of all appointments. If not, the hint about an accepted appointment also
  // says where to find that list.
  bool isListed = false;
  bool operator==(const Decided& other) const { return order->id == other.order->id; }
};
using Decision = Change<Decided>;
// Any screen that shows appointments can send these. Do not change their names: the class Changes stores them on the
// disk.
inline constexpr Decision APPOINTMENT_DETAIL_ACCEPT_REQUEST{"accept_appointment", "确认"};
inline constexpr Decision APPOINTMENT_DETAIL_DENY_REQUEST{"deny_appointment", "拒绝"};
// Carries the appointment's id and its new state.
inline constexpr Event<QString, OrderVO::Type> APPOINTMENT_DECIDED{"appointment_decided"};
inline constexpr Event<> SHOW_MY_APPOINTMENT_VIEW{"SHOW_MY_APPOINTMENT_VIEW"};
inline constexpr Event<OrderPtr> SHOW_APPOINTMENT_DETAIL_VIEW{"SHOW_APPOINTMENT_DETAIL_VIEW"};
}  // namespace SHEvent

inline constexpr char PUSH_TYPE_NEW_APPOINTMENT[] = "sh_newappointment";

namespace AppointmentTexts {
inline constexpr char LIST_FAILED[] = "网络加载失败，请重试~";
inline constexpr char ACCEPTED[] = "确认成功，您可到“我的预约”查看";
}  // namespace AppointmentTexts

// Reads the shop's appointments, and sends the merchant's decisions to accept or refuse them.
class AppointmentModel : public AbstractLogicModel {
 public:
  static constexpr int PAGE_SIZE = 20;

  AppointmentModel();

  std::shared_ptr<UserInfo> userInfo;

 private:
  void fetch(const PageQuery<>& page, const Reply<Page<OrderVO>>& reply);
  void fetchWaiting(const Answer<std::vector<OrderPtr>>& answer);
  void findOnFirstPage(const QString& id, const Reply<OrderPtr>& reply);
  ChangeDefinition<SHEvent::Decided, Nothing>& define(const SHEvent::Decision& decision, const char* operation,
                                                      OrderVO::Type result);
  QString signatureOf(const QString& id) const;

  ShopCalls site_;
  // Counts the decisions. If one is made while a page is loading, the page may still show the state before it, and is
  // requested again.
  int decisions_ = 0;
};

}  // namespace velmora
