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
    DENIED,   // or refused it
    ABORTED,  // the customer has called it off
  };

  QString id, cellphone;
  QString client_id;     // the customer's name
  qint64 date_time = 0;  // when he made it
  QString description;   // what he has ordered
  QString imageUrl;
  Type type = WAIT_CONFIRM;

  QString typeDescription() const;
};
using OrderPtr = std::shared_ptr<OrderVO>;

namespace SHEvent {
// Those of the first page that wait for the merchant, the oldest first.
inline constexpr ReadRequest<Nothing, std::vector<OrderPtr>> DESK_APPOINTMENT_LIST_REQUEST{
    "DESK_APPOINTMENT_LIST_REQUEST"};
inline constexpr PageRequest<OrderVO> APPOINTMENT_REFRESH_PAGE_ONE_LIST_REQUEST{"APPOINTMENT_TOTAL_LIST_REQUEST"};
inline constexpr PageRequest<OrderVO> APPOINTMENT_LOAD_NEXT_PAGE_ONE_LIST_REQUEST{
    "APPOINTMENT_LOAD_NEXT_PAGE_ONE_LIST_REQUEST"};
// One that the merchant decides on. Each page brings new records.
struct Decided {
  OrderPtr order;
  bool isListed = false;  // on the screen of all appointments
  bool operator==(const Decided& other) const { return order->id == other.order->id; }
};
using Decision = Change<Decided>;
// From whichever screen. Their texts also name the marks that Changes stores.
inline constexpr Decision APPOINTMENT_DETAIL_ACCEPT_REQUEST{"accept_appointment", "确认"};
inline constexpr Decision APPOINTMENT_DETAIL_DENY_REQUEST{"deny_appointment", "拒绝"};
// With the order's id, and what has become of it.
inline constexpr Event<QString, OrderVO::Type> APPOINTMENT_DECIDED{"appointment_decided"};
inline constexpr Event<> SHOW_MY_APPOINTMENT_VIEW{"SHOW_MY_APPOINTMENT_VIEW"};
inline constexpr Event<OrderPtr> SHOW_APPOINTMENT_DETAIL_VIEW{"SHOW_APPOINTMENT_DETAIL_VIEW"};
}  // namespace SHEvent

// The kind of a tapped push that tells of one.
inline constexpr char PUSH_TYPE_NEW_APPOINTMENT[] = "sh_newappointment";

namespace AppointmentTexts {
inline constexpr char LIST_FAILED[] = "网络加载失败，请重试~";
inline constexpr char ACCEPTED[] = "确认成功，您可到“我的预约”查看";
}  // namespace AppointmentTexts

// The shop's appointments, and the merchant's yes or no to them.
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
  int decisions_ = 0;  // so far
};

}  // namespace velmora
