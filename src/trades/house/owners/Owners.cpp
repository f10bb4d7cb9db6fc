#include "house/owners/Owners.h"

#include "events/ReportLogData.h"
#include "sql/proxy/MarkProxy.h"
#include "utils/ReportLog.h"
#include "utils/SmsManager.h"

namespace velmora {
namespace {

constexpr char QFY_GUIDE_FLAG[] = "qfy_guide_flag_2";
enum PageCode { LISTED = 0, REFUSED = 1, NO_SUCH_PAGE = 2 };
enum GrabCode { GRANTED = 1, DENIED = 2, GONE = 3 };

const Failure SERVICE_FAULT{ResultCode::FAIL_SERVER, "服务异常，请稍后重试。"};

// The same reply, with our words for a failure that has none of the server's.
template <class Data>
Reply<Data> worded(const Reply<Data>& reply) {
  return [reply](const Outcome<Data>& outcome) {
    if (outcome || !outcome.failure().text.isEmpty()) return reply(outcome);
    const int code = outcome.failure().code;
    const bool isNetwork = code == ResultCode::FAIL_NETWORK || code == ResultCode::TIMEOUT;
    reply(isNetwork ? Failure{code, "网络异常，请稍后重试。"} : SERVICE_FAULT);
  };
}

Outcome<HousePage> housesOf(const Json& reply, House::State (*stateOf)(const Json& row)) {
  const Json code = reply["respCode"], rows = reply["respData"];
  if (code == NO_SUCH_PAGE) return HousePage{{{}, false}};
  if (code == REFUSED) return Failure{ResultCode::FAIL_OTHER_SERVER, reply["errMsg"].text()};
  if (code != LISTED || (rows.hasValue() && !rows.isList())) return SERVICE_FAULT;
  HousePage page;
  for (const Json& row : rows.items()) {
    House& house = *page.rows.emplace_back(std::make_shared<House>());
    house.hid = row["infoId"].text();
    house.community = row["location"].text();
    house.structure = row["shiting"].text();
    house.area = row["area"].text();
    house.rent = row["price"].text();
    house.contacts = row["ownerName"].text();
    house.date = row["postDate"].whole().value_or(0);
    house.phone = row["phoneNumber"].text();
    house.url = row["url"].text();
    house.state = stateOf(row);
  }
  page.more = !page.rows.empty();
  page.msg = reply["msg"].text();
  ReportLog::mtrace(QString("业主房源:%1条").arg(page.rows.size()));  // not the rows: they hold the owners' numbers
  return page;
}

Outcome<House::State> stateAfterGrab(const Json& reply) {
  if (reply["respCode"] != 0) return SERVICE_FAULT;
  if (reply["state"] == GRANTED) return House::VALID;
  if (reply["state"] == GONE) return House::INVALID;
  return reply["state"] == DENIED ? Failure{ResultCode::FAIL_OTHER_SERVER, reply["errMsg"].text()} : SERVICE_FAULT;
}

Parameters queryOf(const PageQuery<>& page) {
  return {{"pageSize", page.size}, {"pageIndex", page.number}};
}

void nobodyWaits(const Outcome<QString>&) {}

}  // namespace

QFYHouseListDataModel::QFYHouseListDataModel() {
  using namespace HouseEvent;
  for (const auto& request : {REFRESH_HOUSE_LIST, LOAD_HOUSE_LIST})
    serve(request, [this](const PageQuery<>& page, auto answer) { fetchOpen(page, answer); });
  for (const auto& request : {REFRESH_DISPOSEHOUSE_LIST, LOAD_DISPOSEHOUSE_LIST})
    serve(request, [this](const PageQuery<>& page, auto answer) { fetchGrabbed(page, answer); });
  serve(GET_HOUSE, [this](const HousePtr& house, auto answer) { grab(house, answer); });
  serve(CONTACT_OWNER, [this](const HousePtr& house) { contact(house); });
  serve(REFRESH_QFY_COUNT, [this](const HousePtr& house, auto answer) {
    const auto countOf = [](const Json& reply) { return std::max(0, reply["count"].toInt()); };
    web_.get("/house/getgrabusercount", {{"hid", house->hid}}).traced("获取已抢房源数量").readPage(countOf, answer);
  });
  serve(SHOW_QFY_GUIDE, [] {
    MarkProxy& marks = MarkProxy::getInstance();
    return marks.selectMarkByKey(QFY_GUIDE_FLAG).empty() && marks.updataMark(QFY_GUIDE_FLAG, false);
  });
}

void QFYHouseListDataModel::getAuthority(const Reply<bool>& reply) {
  web_.get("/house/getauthority")
      .traced("抢房源权限接口")
      .readPage([](const Json& page) { return page["respCode"] == 0 && page["authority"] == 1; }, reply);
}

void QFYHouseListDataModel::getHouseCount(const Reply<int>& reply) {
  const auto take = [this](const Json& page) -> std::optional<int> {
    if (page["respCode"] != 0) return std::nullopt;
    if (page["time"].number()) countedAt_ = page["time"].text();
    return std::max(0, page["houseCount"].toInt());
  };
  web_.get("/house/gethousecount").readPage(take, reply);
}

void QFYHouseListDataModel::cleanHouseCount() {
  if (countedAt_.isEmpty()) return;
  web_.post("/house/cleanhousecount", {{"time", countedAt_}}).traced("清除推荐房源个数接口").readText(nobodyWaits);
}

void QFYHouseListDataModel::fetchOpen(const PageQuery<>& page, const Reply<HousePage>& reply) {
  const auto take = [this](const Json& answer) {
    if (answer["respCode"] == LISTED) cleanHouseCount();
    return housesOf(answer, [](const Json& row) { return row["state"].toInt() ? House::NORMAL : House::INVALID; });
  };
  web_.get("/house/gethouselist", queryOf(page)).traced("抢房源列表接口").readPage(take, worded(reply));
}

void QFYHouseListDataModel::fetchGrabbed(const PageQuery<>& page, const Reply<HousePage>& reply) {
  const auto take = [](const Json& answer) {
    return housesOf(answer, [](const Json& row) { return row["hasConnected"] == 1 ? House::CONTACT : House::VALID; });
  };
  web_.get("/house/getdisposehouselist", queryOf(page)).traced("已抢房源列表接口").readPage(take, worded(reply));
}

void QFYHouseListDataModel::grab(const HousePtr& house, const Reply<Nothing>& reply) {
  if (house->isBeingGrabbed || house->state != House::NORMAL) return reply(SERVICE_FAULT);
  house->isBeingGrabbed = true;
  broadcast(HouseEvent::HOUSE_STATE_CHANGE, house);
  ReportLog::startReport(userInfo->selfUid, ReportLogData::QFY_BUTTON_CLICK);
  const Reply<House::State> end = [this, house, reply](const Outcome<House::State>& state) {
    house->isBeingGrabbed = false;
    if (state) house->state = *state;
    broadcast(HouseEvent::HOUSE_STATE_CHANGE, house);
    reply(state ? Outcome(Nothing()) : state.failure());
  };
  web_.get("/house/gethouse", {{"hid", house->hid}}).traced("抢房源接口").readPage(stateAfterGrab, worded(end));
}

void QFYHouseListDataModel::contact(const HousePtr& house) {
  ReportLog::startReport(userInfo->selfUid, ReportLogData::QFY_CONTACTS_BUTTON_CLICK);
  if (house->state == House::VALID)
    web_.post("/house/recordconnecthouseowner", {{"hid", house->hid}})
        .traced("修改已抢房源的联系状态接口")
        .readText(nobodyWaits);
  SmsManager::call(house->phone);
  house->state = House::CONTACT;
  broadcast(HouseEvent::HOUSE_STATE_CHANGE, house);
}

}  // namespace velmora
