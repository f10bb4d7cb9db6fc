#pragma once

#include "model/PullDropListDataItem.h"
#include "model/UserInfo.h"
#include "screens/Page.h"
#include "shenghuo/YellowPages.h"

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
// These three carry the order's id. The first comes from a row of any list. Of a failure the model tells the merchant
// by itself, since he may have left the screen.
inline constexpr Request<QString> DESK_APPOINTMENT_ACCEPT_REQUEST{"DESK_APPOINTMENT_ACCEPT_REQUEST"};
inline constexpr Request<QString> APPOINTMENT_DETAIL_ACCEPT_REQUEST{"APPOINTMENT_DETAIL_ACCEPT_REQUEST"};
inline constexpr Request<QString> APPOINTMENT_DETAIL_DENY_REQUEST{"APPOINTMENT_DETAIL_DENY_REQUEST"};
inline constexpr Request<OrderPtr> SHOW_APPOINTMENT_DETAIL_VIEW{"SHOW_APPOINTMENT_DETAIL_VIEW"};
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
  struct Decision;

  void fetch(const PageQuery<>& page, const Reply<Page<OrderVO>>& reply);
  void fetchWaiting(const Answer<std::vector<OrderPtr>>& answer);
  std::optional<Page<OrderVO>> pageOf(const Json& rows) const;
  void decide(const Decision& decision, const QString& id, const Reply<Nothing>& reply);
  QString signatureOf(const QString& id) const;

  YellowPages site_;
  QHash<QString, OrderVO::Type> decided_;         // a page that was cut before the decision still calls them waiting
  int underWay_ = 0;                              // decisions that the service has not answered
  std::vector<std::function<void()>> postponed_;  // until it has
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    decided_.clear();
    underWay_ = 0;
    postponed_.clear();
  });
};

}  // namespace velmora
