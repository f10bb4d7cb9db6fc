/*
 * Loads pages of appointments, turns their JSON rows into records, and sends the merchant's
 * decisions. The requests of the lists and of the desk all go through fetch(), which loads a page
 * again if a decision was made meanwhile. Accepting and refusing share define(), and differ in
 * their server operation, resulting state and texts. Screens learn a result from
 * APPOINTMENT_DECIDED, which is also broadcast after a failed decision if the appointment turns
 * out to wait no longer.
 */
#include "shenghuo/appointments/AppointmentModel.h"

#include <QtCore/QCryptographicHash>

#include "shenghuo/TimeFormatUtil.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

constexpr int DECISION_TAKEN = 200;

// State 1 waits, 6 was cancelled and 7 was refused. Any other value counts as accepted, so an
// unknown state never offers the merchant a decision.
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

// Returns nothing if the reply is a filled object or a text where the rows should be, or if a
// single row is not an object. One bad row thus rejects the whole page, while a reply without rows
// gives an empty page.
std::optional<Page<OrderVO>> pageOf(const Json& rows) {
  if (!rows.value().toObject().isEmpty() || !rows.text().isEmpty()) return std::nullopt;
  Page<OrderVO> page;
  for (const Json& row : rows.items()) {
    if (!row.isObject()) return std::nullopt;
    page.rows.push_back(orderOf(row));
  }
  return page;
}

// The request can arrive and still be turned down: only the code 200 in the reply counts as a
// decision taken.
Outcome<Nothing> verdictOf(const Json& verdict) {
  if (verdict["code"] == DECISION_TAKEN) return Nothing();
  return Failure{ResultCode::FAIL_OTHER_SERVER};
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

AppointmentModel::AppointmentModel() {
  using namespace SHEvent;
  serve(DESK_APPOINTMENT_LIST_REQUEST, &AppointmentModel::fetchWaiting);
  // Refreshing and loading further pages need no separate methods, because the query carries the
  // page number.
  for (const auto& request : {APPOINTMENT_REFRESH_PAGE_ONE_LIST_REQUEST, APPOINTMENT_LOAD_NEXT_PAGE_ONE_LIST_REQUEST})
    serve(request, &AppointmentModel::fetch);
  define(APPOINTMENT_DETAIL_ACCEPT_REQUEST, "transimit/sellercomfirm", OrderVO::DONE)
      .undoing(APPOINTMENT_DETAIL_DENY_REQUEST)
      .saying(
          [](const Decided& decided, Nothing) { return decided.isListed ? "确认成功" : AppointmentTexts::ACCEPTED; })
      .orSaying("确认失败！");
  define(APPOINTMENT_DETAIL_DENY_REQUEST, "transimit/sellerrefuse", OrderVO::DENIED)
      .undoing(APPOINTMENT_DETAIL_ACCEPT_REQUEST)
      .saying([](auto&, Nothing) { return "拒绝成功"; })
      .orSaying("拒绝失败！");
}

void AppointmentModel::fetch(const PageQuery<>& page, const Reply<Page<OrderVO>>& reply) {
  // Keeps the count from the moment of the request. If it was 3 then and is 4 when the page
  // arrives, the page is dropped and requested again, and the new request starts from 4. The
  // caller gets no reply until a page arrives with the count unchanged.
  const auto take = [=, this, before = decisions_](const Outcome<Page<OrderVO>>& fetched) {
    if (before != decisions_) return fetch(page, reply);  // an appointment was decided meanwhile: the page may be old
    reply(fetched);
  };
  site_.get("getsellerpage", {{"num", page.number}, {"size", page.size}})
      .read(pageOf, sayingIfUnreadable<Page<OrderVO>>("数据异常！", take));
}

// Filters after loading, so the answer can hold fewer than PAGE_SIZE appointments, or none, even
// if more are waiting on later pages. Equal times keep the server's order, and an unreadable time,
// being 0, comes first.
void AppointmentModel::fetchWaiting(const Answer<std::vector<OrderPtr>>& answer) {
  fetch({.number = 1, .size = PAGE_SIZE}, [answer](const Outcome<Page<OrderVO>>& page) {
    if (!page) return answer(page.failure());
    std::vector<OrderPtr> waiting = page->rows;
    std::erase_if(waiting, [](const OrderPtr& order) { return order->type != OrderVO::WAIT_CONFIRM; });
    std::ranges::stable_sort(waiting, {}, &OrderVO::date_time);
    answer(waiting);
  });
}

// An appointment beyond the first PAGE_SIZE is reported as a failure, just like one that does not
// exist.
void AppointmentModel::findOnFirstPage(const QString& id, const Reply<OrderPtr>& reply) {
  fetch({.number = 1, .size = PAGE_SIZE}, [=](const Outcome<Page<OrderVO>>& page) {
    if (!page) return reply(page.failure());
    const auto order = std::ranges::find(page->rows, id, &OrderVO::id);
    order == page->rows.end() ? reply(Failure{ResultCode::FAIL_SERVER_DATA}) : reply(*order);
  });
}

// Returns the definition, so that the constructor can add what the decision undoes and the texts
// it shows.
ChangeDefinition<SHEvent::Decided, Nothing>& AppointmentModel::define(const SHEvent::Decision& decision,
                                                                      const char* operation, OrderVO::Type result) {
  using SHEvent::Decided;
  return Changes::instance()
      .define(decision,
              [this, operation](const Decided& decided, const Reply<Nothing>& reply) {
                const QString& id = decided.order->id;
                site_.get(operation, {{"orderid", id}, {"selleruid", userInfo->selfUid}, {"sn", signatureOf(id)}})
                    .changing()
                    .read(verdictOf, reply);
              })
      .to([](const Decided& decided) {
        return ChangeTarget{decided.order->id, decided.order->description};
      })
      .repeatable()
      .then([this, result](const Decided& decided, Nothing) {
        // Counted before the broadcast: a listener that loads a page at once then starts from the
        // new count, and its page is not fetched twice.
        ++decisions_;
        broadcast(SHEvent::APPOINTMENT_DECIDED, decided.order->id, result);
      })
      .reporting([this](const Decided& decided, bool isDone) {
        if (isDone) return;
        // Request the appointment's present state: the decision may have failed because the customer has cancelled
        // meanwhile.
        findOnFirstPage(decided.order->id, [this](const Outcome<OrderPtr>& order) {
          // Stays silent if the appointment still waits, as its state has not changed, or if it
          // could not be found.
          if (order && (*order)->type != OrderVO::WAIT_CONFIRM)
            broadcast(SHEvent::APPOINTMENT_DECIDED, (*order)->id, (*order)->type);
        });
      });
}

// The hash covers the user's id, the appointment's id and the key, joined in this order without
// separators. Another order would give another signature.
QString AppointmentModel::signatureOf(const QString& id) const {
  const QString signedText = userInfo->selfUid + id + Settings::instance().appointmentKey;
  return QCryptographicHash::hash(signedText.toUtf8(), QCryptographicHash::Md5).toHex();
}

}  // namespace velmora
