/*
 * Turns the server's rows of offered cars into list items, words their price, facts and age for
 * the screen, and answers the requests of CollectCarEvent. The constructor ties each request to a
 * handler. Refreshing and querying share loadPage, whose answer passes through carsOf and then
 * carOf, row by row. The other requests read or store filters and the guide's mark, and the bool
 * from storing becomes a success or a failure in stored.
 */
#include "car/sourcing/list/CollectCars.h"

#include "sql/proxy/MarkProxy.h"
#include "utils/Thumbnail.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr char COLLECTCAR_VIEW_GUIDE[] = "collectcar_view_guide";

// Returns an empty text if the seller has entered nothing, which the server sends as "null".
QString withUnit(const QString& value, const char* unit) {
  // With the unit "年", "2010" becomes "2010年", while "null" becomes an empty text instead of
  // "null年".
  return value.isEmpty() || value == "null" ? QString() : value + unit;
}

std::shared_ptr<CollectCarListItemVO> carOf(const Json& row) {
  const auto car = std::make_shared<CollectCarListItemVO>();
  car->infoid = row["infoid"].id();
  car->uid = row["userid"].id();
  car->title = row["title"].text();
  car->pic = pictureAt(row["pic"].text());
  car->minPrice = row["MinPrice"].text();
  car->rundistance = row["rundistance"].text();
  car->shangpainianyue = row["shangpainianyue"].text();
  car->paifangbiaozhun = row["paifangbiaozhun"].text();
  // A time of zero or less leaves `postdate` unset, so age() returns an empty text and not a date
  // around 1970.
  if (const auto time = row["postdate"].wholeNumber(); time > 0) car->postdate = time;
  car->isBiz = row["isBiz"].flag();
  // Any value but these means that the seller has changed the price; it may be the time of the change.
  car->zxjgxgsj = !QStringList{"", "0", "false", "null"}.contains(row["zxjgxgsj"].text());
  return car;
}

// Returns nothing if the answer is not an object, which differs from an empty page: a total of 0
// gives a page without rows.
std::optional<Page<CollectCarListItemVO>> carsOf(const Json& data, int upToHere) {
  if (!data.isObject()) return std::nullopt;
  const int total = data["countTotal"].toInt();
  Page<CollectCarListItemVO> page;
  if (total > 0)
    for (const Json& row : data["postArray"].items()) page.rows.push_back(carOf(row));
  // With 45 cars in pages of 20, page 2 reaches 40 and more follow; page 3 reaches 60 and is the
  // last. A page without rows also ends the list, whatever the total says.
  page.more = !page.rows.empty() && upToHere < total;
  return page;
}

Outcome<Nothing> stored(bool isStored) {
  if (!isStored) return Failure{ResultCode::FAIL_CLIENT, "保存失败"};
  return Nothing();
}

}  // namespace

QString CollectCarListItemVO::price() const {
  return withUnit(minPrice, "万");
}

QString CollectCarListItemVO::facts() const {
  QStringList known{withUnit(rundistance, "万公里"), withUnit(shangpainianyue, "年"), withUnit(paifangbiaozhun, "")};
  // The unknown parts must go before joining, or the text would contain stray slashes.
  known.removeAll(QString());
  return known.join('/');
}

QString CollectCarListItemVO::age(qint64 now) const {
  if (!postdate) return {};
  // The divisions round down, so 90 seconds count as 1 minute.
  const qint64 seconds = (now - *postdate) / 1000, minutes = seconds / 60, hours = minutes / 60;
  // This also catches a `postdate` later than `now`, whose difference is negative.
  if (seconds < 1) return "刚刚";
  if (seconds < 60) return QString::number(seconds) + "秒";
  if (minutes < 60) return QString::number(minutes) + "分钟";
  if (hours < 24) return QString::number(hours) + "小时";
  const auto dayOf = [](qint64 time) { return QDateTime::fromMSecsSinceEpoch(time).date(); };
  // Counts calendar days, not spans of 24 hours. A car posted on Monday at 23:00 is 26 hours old
  // on Wednesday at 01:00, yet the dates are 2 days apart, which gives "前天".
  const qint64 days = dayOf(*postdate).daysTo(dayOf(now));
  if (days <= 2) return days < 2 ? "昨天" : "前天";
  return TimeShift::getTimeByFormat("MM-DD", *postdate);
}

CollectCarViewModel::CollectCarViewModel() : SourcingModel({SERVICE_FAULT}) {
  using namespace CollectCarEvent;
  serve(REFRESH_COLLECT_CAR_LIST, &CollectCarViewModel::loadPage);
  serve(QUERY_COLLECT_CAR_LIST, &CollectCarViewModel::loadPage);
  serve(INIT_COLLECTCAR_VIEW_DATAS, [] { return SavedCarFilters::read(); });
  serve(SAVE_MORECHOOSE_VIEW_OPTION, [](const MoreOptions& options) { return stored(SavedCarFilters::save(options)); });
  serve(SAVE_CARAGELIMITCHOOSE_VIEW_OPTION,
        [](const YearPlaces& places) { return stored(SavedCarFilters::save(places)); });
  // The guide is due as long as the lookup under this key finds nothing.
  serve(CHECK_COLLECT_CAR_VIEW_GUIDE_STATE,
        [] { return MarkProxy::getInstance().selectMarkByKey(COLLECTCAR_VIEW_GUIDE).empty(); });
  serve(CLOSE_COLLECT_CAR_VIEW_GUIDE_STATE,
        [] { return stored(MarkProxy::getInstance().updataMark(COLLECTCAR_VIEW_GUIDE, false)); });
}

void CollectCarViewModel::loadPage(const PageQuery<CollectCarQuery>& page,
                                   const Answer<Page<CollectCarListItemVO>>& answer) {
  const Parameters query = Parameters{{"pagesize", page.size}, {"pagenum", page.number}} + page.filter.parameters();
  // The product is the number of cars up to the end of this page, which holds only if pages are
  // counted from 1. It is captured as a value, so the reader does not depend on `page` when the
  // answer arrives.
  const auto read = [upToHere = page.number * page.size](const Json& data) { return carsOf(data, upToHere); };
  fetch(web_.get("/ershouche/getpostlist", query), "获取车辆列表接口返回:", read, answer);
}

}  // namespace velmora
