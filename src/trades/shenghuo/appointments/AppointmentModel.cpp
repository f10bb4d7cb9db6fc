#include "shenghuo/appointments/AppointmentModel.h"

#include <QtCore/QCryptographicHash>

#include "shenghuo/TimeFormatUtil.h"
#include "ui/alerts/Hints.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

constexpr int DECISION_TAKEN = 200;

OrderVO::Type typeOf(const Json& state) {
  if (state == 1) return OrderVO::WAIT_CONFIRM;
  if (state == 6) return OrderVO::ABORTED;
  return state == 7 ? OrderVO::DENIED : OrderVO::DONE;
}

OrderPtr orderOf(const Json& row) {
  const auto order = std::make_shared<OrderVO>();
  order->id = row["orderid"].text();
  order->cellphone = row["phone"].text();
  order->client_id = row["buyernick"].text();
  order->date_time = TimeFormatUtil::read(row["createdate"].text());
  order->description = row["ordertitle"].text();
  order->imageUrl = webLink(row["url"].text()).toString();
  order->type = typeOf(row["state"]);
  return order;
}

}  // namespace

QString OrderVO::typeDescription() const {
  switch (type) {
    case WAIT_CONFIRM:
      return "待确认";
    case DONE:
      return "已确认";
    case DENIED:
      return "已拒绝";
    case ABORTED:
      return "买家取消";
  }
  return "不明状态";
}

struct AppointmentModel::Decision {
  const char* operation;
  OrderVO::Type result;
  const char* failed;
};

AppointmentModel::AppointmentModel() {
  using namespace SHEvent;
  static constexpr Decision ACCEPT{"transimit/sellercomfirm", OrderVO::DONE, "确认失败！"};
  static constexpr Decision DENY{"transimit/sellerrefuse", OrderVO::DENIED, "拒绝失败！"};
  serve(DESK_APPOINTMENT_LIST_REQUEST, &AppointmentModel::fetchWaiting);
  for (const auto& request : {APPOINTMENT_REFRESH_PAGE_ONE_LIST_REQUEST, APPOINTMENT_LOAD_NEXT_PAGE_ONE_LIST_REQUEST})
    serve(request, &AppointmentModel::fetch);
  for (const auto& request : {DESK_APPOINTMENT_ACCEPT_REQUEST, APPOINTMENT_DETAIL_ACCEPT_REQUEST})
    serve(request, [this](const QString& id, auto answer) { decide(ACCEPT, id, answer); });
  serve(APPOINTMENT_DETAIL_DENY_REQUEST, [this](const QString& id, auto answer) { decide(DENY, id, answer); });
}

void AppointmentModel::fetch(const PageQuery<>& page, const Reply<Page<OrderVO>>& reply) {
  site_.get("getsellerpage", {{"num", page.number}, {"size", page.size}})
      .read([this](const Json& rows) { return pageOf(rows); }, sayingIfUnreadable("数据异常！", reply));
}

// He may be back at the desk before his decision has arrived, and must not be asked for it again.
void AppointmentModel::fetchWaiting(const Answer<std::vector<OrderPtr>>& answer) {
  if (underWay_ > 0) return postponed_.push_back([this, answer] { fetchWaiting(answer); });
  fetch({.number = 1, .size = PAGE_SIZE}, [answer](const Outcome<Page<OrderVO>>& page) {
    if (!page) return answer(page.failure());
    std::vector<OrderPtr> waiting = page->rows;
    std::erase_if(waiting, [](const OrderPtr& order) { return order->type != OrderVO::WAIT_CONFIRM; });
    std::ranges::stable_sort(waiting, {}, &OrderVO::date_time);
    answer(waiting);
  });
}

std::optional<Page<OrderVO>> AppointmentModel::pageOf(const Json& rows) const {
  if (rows.isObject() || !rows.text().isEmpty()) return std::nullopt;
  Page<OrderVO> page;
  for (const Json& row : rows.items()) {
    if (!row.isObject()) return std::nullopt;
    OrderVO& order = *page.rows.emplace_back(orderOf(row));
    if (order.type == OrderVO::WAIT_CONFIRM) order.type = decided_.value(order.id, order.type);
  }
  return page;
}

void AppointmentModel::decide(const Decision& decision, const QString& id, const Reply<Nothing>& reply) {
  ++underWay_;
  site_.get(decision.operation, {{"orderid", id}, {"selleruid", userInfo->selfUid}, {"sn", signatureOf(id)}})
      .read([](const Json& verdict) { return verdict["code"] == DECISION_TAKEN; },
            [this, decision, id, reply](const Outcome<bool>& isTaken) {
              const bool succeeded = isTaken && *isTaken;
              if (succeeded) decided_[id] = decision.result;
              if (--underWay_ == 0)
                for (const auto& fetchNow : std::exchange(postponed_, {})) fetchNow();
              if (succeeded) return reply(Nothing());
              showWarning(decision.failed);
              reply(Failure{ResultCode::FAIL_OTHER_SERVER});
            });
}

QString AppointmentModel::signatureOf(const QString& id) const {
  const QString signedText = userInfo->selfUid + id + Settings::instance().appointmentKey;
  return QCryptographicHash::hash(signedText.toUtf8(), QCryptographicHash::Md5).toHex();
}

}  // namespace velmora
