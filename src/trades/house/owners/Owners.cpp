/*
 * Answers the requests about owners' listings by calling the web server and turning its JSON into
 * House records and states. The constructor registers the handlers; the offered and the grabbed
 * listings share servePages() and fetch(), and differ only in their List values. On the way back,
 * an answer is parsed first and then passes through wrappers that log a failure and, for the
 * lists, give it a text. Grabbing and calling change the shared House record itself and broadcast
 * HOUSE_STATE_CHANGE. The time stamp kept by getHouseCount() is what cleanHouseCount() later
 * sends, once the offered listings have been loaded.
 */
#include "house/owners/Owners.h"

#include "events/Reports.h"
#include "runtime/DLogger.h"
#include "sql/proxy/MarkProxy.h"
#include "utils/ReportLog.h"
#include "utils/SmsManager.h"

namespace velmora {
namespace {

constexpr char QFY_GUIDE_FLAG[] = "qfy_guide_flag_2";
enum PageCode { LISTED = 0, REFUSED = 1, NO_SUCH_PAGE = 2 };
// Values of `state` in the answer to a grab. They differ from House::State: 2 is a refusal here,
// but VALID there, so stateAfterGrab() has to translate them.
enum GrabCode { GRANTED = 1, DENIED = 2, GONE = 3 };

const Failure SERVICE_FAULT{ResultCode::FAIL_SERVER, "服务异常，请稍后重试。"};

// Wraps `reply`: a failure without a text from the server gets a default text.
template <class Data>
Reply<Data> worded(const Reply<Data>& reply) {
  // The lambda keeps its own copy of `reply`, because it can run after this function has returned.
  return [reply](const Outcome<Data>& outcome) {
    if (outcome || !outcome.failure().text.isEmpty()) return reply(outcome);
    const int code = outcome.failure().code;
    const bool isNetwork = code == ResultCode::FAIL_NETWORK || code == ResultCode::TIMEOUT;
    // A network failure keeps its code and gets only a text, while any other failure without a
    // text is replaced by SERVICE_FAULT, including its code.
    reply(isNetwork ? Failure{code, "网络异常，请稍后重试。"} : SERVICE_FAULT);
  };
}

// Returns a reply that also writes a failure to the debug log. Answers are not logged: they contain owners' numbers.
template <class Data>
Reply<Data> logged(const char* failed, const Reply<Data>& reply) {
  return [failed, reply](const Outcome<Data>& outcome) {
    if (!outcome) DLogger::log(failed + QString::number(outcome.failure().code));
    reply(outcome);
  };
}

// For requests whose outcome nobody waits for: a failure leaves a line in the log and has no other
// effect.
Reply<QString> onlyLogged(const char* failed) {
  return logged<QString>(failed, [](const Outcome<QString>&) {});
}

Outcome<HousePage> housesOf(const Json& reply, const char* answered, House::State (*stateOf)(const Json& row)) {
  const Json code = reply["respCode"], rows = reply["respData"];
  DLogger::log(answered + QString("respCode=%1 rows=%2").arg(code.toInt(-1)).arg(rows.items().size()));
  // Asking for a page beyond the end is normal while scrolling, so it gives an empty page and not
  // a failure.
  if (code == NO_SUCH_PAGE) return HousePage{{{}, false}};
  if (code == REFUSED) return Failure{ResultCode::FAIL_OTHER_SERVER, reply["errMsg"].text()};
  // An answer without rows passes as an empty page, but rows that are present and not a list are a
  // fault.
  if (code != LISTED || (rows.hasValue() && !rows.isList())) return SERVICE_FAULT;
  HousePage page;
  for (const Json& row : rows.items()) {
    // The id identifies a listing in every later request and in the comparison of two grabs, so a
    // row without one is useless and is left out.
    if (row["infoId"].text().isEmpty()) continue;
    House& house = *page.rows.emplace_back(std::make_shared<House>());
    house.hid = row["infoId"].text();
    house.community = row["location"].text();
    house.structure = row["shiting"].text();
    house.area = row["area"].text();
    house.rent = row["price"].text();
    house.contacts = row["ownerName"].text();
    house.date = row["postDate"].wholeNumber().value_or(0);
    house.phone = row["phoneNumber"].text();
    house.url = row["url"].text();
    house.state = stateOf(row);
  }
  page.msg = reply["msg"].text();
  return page;
}

// GONE is a successful outcome with the state INVALID, so that the new state gets written into the
// record. A refusal is a failure instead, and leaves the record's state as it was.
Outcome<House::State> stateAfterGrab(const Json& reply) {
  if (reply["respCode"] != 0) return SERVICE_FAULT;
  if (reply["state"] == GRANTED) return House::VALID;
  if (reply["state"] == GONE) return House::INVALID;
  return reply["state"] == DENIED ? Failure{ResultCode::FAIL_OTHER_SERVER, reply["errMsg"].text()} : SERVICE_FAULT;
}

}  // namespace

// The differences between two lists of owners' listings: those that are offered to the broker, and those that the
// broker has grabbed. To grab a listing means to get the owner's phone number.
struct QFYHouseListDataModel::List {
  const char* path;
  House::State (*stateOf)(const Json& row);
  bool holdsTheNewOnes;
  const char *refreshing, *loading, *asking, *answered, *failed;  // texts for the debug log
};

QFYHouseListDataModel::QFYHouseListDataModel() {
  using namespace HouseEvent;
  // Rows of this list are either NORMAL or INVALID, since none of them counts as grabbed by this
  // broker.
  servePages(REFRESH_HOUSE_LIST, LOAD_HOUSE_LIST,
             {.path = "/house/gethouselist",
              .stateOf = [](const Json& row) { return row["state"].toInt() ? House::NORMAL : House::INVALID; },
              .holdsTheNewOnes = true,
              .refreshing = "抢房源列表开始刷新",
              .loading = "抢房源列表开始加载",
              .asking = "开始请求抢房源列表接口:pageIndex=",
              .answered = "抢房源列表接口返回:",
              .failed = "请求抢房源列表接口异常："});
  // Each row here has been grabbed already, so `hasConnected` only tells whether the owner has
  // been called: 1 gives CONTACT, anything else VALID.
  servePages(REFRESH_DISPOSEHOUSE_LIST, LOAD_DISPOSEHOUSE_LIST,
             {.path = "/house/getdisposehouselist",
              .stateOf = [](const Json& row) { return row["hasConnected"] == 1 ? House::CONTACT : House::VALID; },
              .holdsTheNewOnes = false,
              .refreshing = "已抢房源列表开始刷新",
              .loading = "已抢房源列表开始加载",
              .asking = "开始请求已抢房源列表接口:pageIndex=",
              .answered = "已抢房源列表接口:",
              .failed = "请求已抢房源列表接口异常："});
  defineGrab();
  serve(CONTACT_OWNER, [this](const HousePtr& house) { return contact(house); });
  serve(REFRESH_QFY_COUNT, [this](const HousePtr& house, auto answer) {
    const auto countOf = [](const Json& reply) {
      // A negative count becomes 0, for example -3. A count that is not a whole number gives no
      // value, so that it is not mistaken for 0.
      return reply["count"].wholeNumber() ? std::optional(std::max(0, reply["count"].toInt())) : std::nullopt;
    };
    web_.get("/house/getgrabusercount", {{"hid", house->hid}})
        .readPage(countOf, logged<int>("获取已抢房源数量失败:", answer));
  });
  serve(SHOW_QFY_GUIDE, [] {
    MarkProxy& marks = MarkProxy::getInstance();
    // Only the presence of the mark counts, not its value. It is written before the answer is
    // given, so the next request finds it and returns false.
    const bool isDue = marks.selectMarkByKey(QFY_GUIDE_FLAG).empty();
    DLogger::log(QString("checking guide。。。。。。。。") + (isDue ? "true" : "false"));
    if (!isDue) return false;
    DLogger::log("updating guide。。。。。。。。");
    return marks.updataMark(QFY_GUIDE_FLAG, false);
  });
}

void QFYHouseListDataModel::getAuthority(const Reply<bool>& reply) {
  const auto mayGrab = [](const Json& page) -> std::optional<bool> {
    // Any authority other than 1 is a valid answer, "may not grab". A wrong respCode gives no
    // value instead, so that callers can tell a refusal from a failed check.
    if (page["respCode"] == 0) return page["authority"] == 1;
    DLogger::log(page["respCode"].hasValue() ? "抢房源权限接口返回结果解析异常:respCode不为0"
                                             : "抢房源权限接口返回结果解析异常:Json解析错误");
    return std::nullopt;
  };
  web_.get("/house/getauthority").readPage(mayGrab, logged("抢房源权限接口返回结果解析异常：", reply));
}

void QFYHouseListDataModel::getHouseCount(const Reply<int>& reply) {
  const auto take = [this](const Json& page) -> std::optional<int> {
    if (page["respCode"] != 0) return std::nullopt;
    // Without a numeric time, the stamp of the previous count stays in place.
    if (page["time"].number()) countedAt_ = page["time"].text();
    return std::max(0, page["houseCount"].toInt());
  };
  web_.get("/house/gethousecount")
      .traced("开始获取推荐房源个数")
      .readPage(take, logged("获取推荐房源个数异常:", reply));
}

void QFYHouseListDataModel::cleanHouseCount() {
  // There is no stamp before the first count or after the merchant's session has ended, and then
  // there is nothing to mark as seen. The stamp is not cleared after use, so later loads send it
  // again until a new count replaces it.
  if (countedAt_.isEmpty()) return;
  web_.post("/house/cleanhousecount", {{"time", countedAt_}})
      .traced("开始清除推荐房源个数:time" + countedAt_)
      .readText(onlyLogged("请求清除推荐房源个数接口失败:"));
}

void QFYHouseListDataModel::servePages(const Pages& first, const Pages& next, const List& list) {
  // Both requests take the same path and differ only in the line they log; the page number comes
  // from the query. The handlers copy `list` because the constructor passes a temporary, which is
  // gone when a request arrives.
  for (const auto& [request, line] : {std::pair(first, list.refreshing), std::pair(next, list.loading)})
    serve(request, [this, list, line = line](const PageQuery<>& page, auto answer) {
      DLogger::log(line);
      fetch(list, page, answer);
    });
}

void QFYHouseListDataModel::fetch(const List& list, const PageQuery<>& page, const Reply<HousePage>& reply) {
  DLogger::log(list.asking + QString("%1 pageSize:%2").arg(page.number).arg(page.size));
  const auto take = [this, list](const Json& answer) {
    // Only a successful answer for the offered listings marks them as seen. The grabbed ones have
    // no part in the count.
    if (list.holdsTheNewOnes && answer["respCode"] == LISTED) cleanHouseCount();
    return housesOf(answer, list.answered, list.stateOf);
  };
  // logged() is the outer wrapper, so the log gets the original failure code before worded() can
  // replace it.
  web_.get(list.path, {{"pageSize", page.size}, {"pageIndex", page.number}})
      .readPage(take, logged(list.failed, worded(reply)));
}

// Ties the steps of a grab together: grab() sends the request, and the handlers below update the
// record and choose the message. INVALID arrives as a success, so the success message has to
// distinguish it from a real grab.
void QFYHouseListDataModel::defineGrab() {
  Changes::instance()
      .define(HouseEvent::GET_HOUSE,
              [this](const HouseGrab& wanted, const Reply<House::State>& reply) { grab(wanted.house, reply); })
      .to([](const HouseGrab& wanted) {
        return ChangeTarget{wanted.house->hid, wanted.house->community};
      })
      .then([](const HouseGrab& wanted, House::State state) { wanted.house->state = state; })
      .reporting([this](const HouseGrab& wanted, bool) {
        // The flag is cleared whatever the second argument says; otherwise a failed grab would
        // leave the listing marked as being grabbed.
        wanted.house->isBeingGrabbed = false;
        broadcast(HouseEvent::HOUSE_STATE_CHANGE, wanted.house);
      })
      .saying([](const HouseGrab&, House::State state) { return state == House::INVALID ? "来晚啦:(" : "抢房源成功"; })
      .orSaying(SERVICE_FAULT.text);
}

void QFYHouseListDataModel::grab(const HousePtr& house, const Reply<House::State>& reply) {
  DLogger::log("执行抢房源操作");
  ReportLog::report(ReportLogData::QFY_BUTTON_CLICK);
  // Set and broadcast before the request goes out, so that listeners can show the grab as under
  // way until the final broadcast.
  house->isBeingGrabbed = true;
  broadcast(HouseEvent::HOUSE_STATE_CHANGE, house);
  web_.get("/house/gethouse", {{"hid", house->hid}})
      .changing()
      .traced("开始请求抢房源接口")
      .readPage(stateAfterGrab, logged("开始请求抢房源接口异常：", reply));
}

Outcome<Nothing> QFYHouseListDataModel::contact(const HousePtr& house) {
  DLogger::log("经纪人点击'联系业主'");
  ReportLog::report(ReportLogData::QFY_CONTACTS_BUTTON_CLICK);
  // Handed to SmsManager::call() and not run here. The state must be tested before it is
  // overwritten: only the step from VALID to CONTACT is reported to the server, while a repeated
  // call just broadcasts again.
  const auto record = [this, house] {
    if (house->state == House::VALID)
      web_.post("/house/recordconnecthouseowner", {{"hid", house->hid}})
          .traced("开始修改已抢房源的联系状态（标记为已联系过），")
          .readText(onlyLogged("修改已抢房源的联系状态失败:"));
    house->state = House::CONTACT;
    broadcast(HouseEvent::HOUSE_STATE_CHANGE, house);
  };
  if (!SmsManager::call(house->phone, record)) return Failure{ResultCode::FAIL_SERVER_DATA, "无法获取电话号码"};
  return Nothing();
}

}  // namespace velmora
