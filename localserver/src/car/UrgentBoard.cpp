#include "localserver/car/UrgentBoard.h"

#include <QtCore/QJsonArray>

#include "localserver/car/Provinces.h"
#include "localserver/line/Paging.h"
#include "user/Profile.pb.h"

namespace localserver {
namespace {

using Notice = UrgentBoard::Notice;

constexpr int NOTICES = 180, MINUTES_APART = 47, BOARD_CATEGORY = 41891, LONGEST_NOTICE = 200, DEMO_DEALERS_CITY = 3,
              REVIEW_SECONDS = 60;
constexpr const char* STATE_WORDS[] = {"", "显示中", "审核中", "审核未通过", "已失效"};
constexpr const char* WANT_ENDINGS[] = {
    "有车的同行请联系。", "客户已交定金，今天就能看车打款。",
    "要求一手车、无事故无泡水，最好有完整的保养记录。外地车也可以，物流费我出，成交必有酬谢。"};
constexpr const char* SELL_ENDINGS[] = {"回笼资金，同行价出。", "手续齐全，当天可过户。",
                                        "原版原漆，支持第三方检测。店面搬迁急出，价格好商量，欢迎同行来电。"};

QJsonObject accepted(const QJsonValue& data = "ok") {
  return {{"respCode", 0}, {"respData", data}};
}

QJsonObject declined(const QString& words) {
  return {{"respCode", -1}, {"respData", words}, {"errMsg", words}};
}

quint64 callerOf(const HttpRequest& request) {
  return request.value("uid").toULongLong();
}

QString cityNameOf(int id) {
  for (const Province& province : Province::all())
    for (const Province::City& city : province.cities)
      if (city.id == id) return city.name;
  return {};
}

// Returns a notice by the seller in `by`. It seeks a car like the one in `offer` (kind WANT), or sells that car.
Notice noticeOf(const CarMarket::Offer& offer, int kind, const CarMarket::Offer& by) {
  Notice notice{.kind = kind,
                .poster = by.seller->uid,
                .name = by.seller->profile.value(velmora::proto::user::USER_FIELD_NICK_NAME),
                .phone = by.phone(),
                .city = by.city,
                .content = {}};
  const QString car = offer.brand->name + offer.series->name;
  const double price = offer.prices.last().amount;
  const int year = offer.registered.year();
  const quint64 ending = offer.id / 2 % std::size(WANT_ENDINGS);
  if (kind == UrgentBoard::WANT) {
    notice.content = QString("急求%1年以后的%2，%3优先，预算%4万左右。%5")
                         .arg(QString::number(year), car, offer.colour, QString::number(price), WANT_ENDINGS[ending]);
    return notice;
  }
  notice.content = QString("急售%1年%2，%3，%4万公里，%5万。%6")
                       .arg(QString::number(year), car, offer.colour, QString::number(offer.mileage),
                            QString::number(price), SELL_ENDINGS[ending]);
  QStringList photos;
  for (int i = 0; i < offer.photos; ++i) photos += offer.photo(i);
  notice.pictures = photos.join('|');
  return notice;
}

QJsonObject noticeAsJson(const Notice& notice, const QDate& today) {
  const bool isToday = notice.posted.date() == today;
  return {{"infoId", qint64(notice.id)},
          {"userId", qint64(notice.poster)},
          {"name", notice.name},
          {"phone", notice.phone},
          {"city", cityNameOf(notice.city)},
          {"content", notice.content},
          {"pic_url", notice.pictures},
          {"state", notice.state},
          {"stateTxt", STATE_WORDS[notice.state]},
          {"postDate", notice.posted.toString(isToday ? "HH:mm" : "MM-dd")},
          {"timeStamp", notice.posted.toMSecsSinceEpoch()}};
}

const World::Member<UrgentBoard> urgentBoard;

}  // namespace

UrgentBoard::UrgentBoard(World& world) {
  stock(world);
  WebServices& web = world.get<WebServices>();
  const auto serve = [&](const QString& path, std::function<QJsonObject(const HttpRequest&)> answer) {
    web.http.on(path, web.loggedIn([answer](const HttpRequest& request) { return json(answer(request)); }));
  };
  serve("/ershouche/jqjs/list", [this](const HttpRequest& request) {
    const QStringList cities = request.value("city").split(',', Qt::SkipEmptyParts);
    return page(request, [&](const Notice& notice) {
      const bool isPublic = notice.state == SHOWN || notice.state == EXPIRED;
      return isPublic && (cities.isEmpty() || cities.contains(QString::number(notice.city)));
    });
  });
  serve("/ershouche/jqjs/manage", [this](const HttpRequest& request) {
    return page(request, [&](const Notice& notice) { return notice.poster == callerOf(request); });
  });
  serve("/ershouche/jqjs/getremain",
        [this](const HttpRequest& request) { return accepted(MOST_POSTS - countOf(callerOf(request))); });
  serve("/ershouche/jqjs/del", [this, &untruths = world.calls.untruths](const HttpRequest& request) {
    // A client may still send the id of a deleted notice, because its list is not updated at once. After noteUntrue(),
    // class Terms accepts this id.
    untruths.noteUntrue(request.value("infoid"));
    return remove(request);
  });
  serve("/ershouche/jqjs/refresh", [this](const HttpRequest& request) { return refresh(request); });
  serve("/ershouche/fastpost", [this](const HttpRequest& request) { return publish(request); });
}

void UrgentBoard::stock(World& world) {
  const std::map<int, State> demoDealers{{10, SHOWN}, {14, UNDER_REVIEW}, {40, REJECTED}, {150, EXPIRED}};
  const Person& dealer = *world.get<People>().findAccount("ershouche");
  const QList<CarMarket::Offer>& offers = world.get<CarMarket>().offers;
  for (int number = NOTICES - 1; number >= 0; --number) {
    // A notice that seeks a car describes the car of another offer, not the one that its author offers: otherwise the
    // author would seek the very car that they sell.
    const int kind = number % 2 == 0 ? WANT : SELL;
    Notice notice = noticeOf(offers[kind == WANT ? (number + 8) % offers.size() : number], kind, offers[number]);
    notice.posted = notice.posted.addSecs(-60 * (1 + number * MINUTES_APART));
    if (number % 14 == 4) notice.poster = 0;
    if (number % 22 == 6 || number % 22 == 7) notice.state = EXPIRED;
    if (demoDealers.contains(number)) {
      notice.poster = dealer.uid;
      notice.name = dealer.profile.value(velmora::proto::user::USER_FIELD_REAL_NAME);
      notice.phone = dealer.profile.value(velmora::proto::user::USER_FIELD_MOBILE);
      notice.city = DEMO_DEALERS_CITY;
      notice.state = demoDealers.at(number);
    }
    add(notice);
  }
}

void UrgentBoard::add(Notice notice) {
  notice.id = ++lastId_;
  notices.prepend(notice);
}

qsizetype UrgentBoard::countOf(quint64 poster) const {
  return std::ranges::count(notices, poster, &Notice::poster);
}

void UrgentBoard::showReviewed() {
  for (Notice& notice : notices)
    if (notice.state == UNDER_REVIEW && notice.reviewed.isValid() && notice.reviewed <= World::now())
      notice.state = SHOWN;
}

QJsonObject UrgentBoard::page(const HttpRequest& request, const std::function<bool(const Notice&)>& belongs) {
  showReviewed();
  QList<Notice> found = notices;
  found.removeIf(
      [&](const Notice& notice) { return notice.kind != request.value("type").toInt() || !belongs(notice); });
  QJsonArray rows;
  const QDate today = World::now().date();
  for (const Notice& notice : pageOf(found, request.value("page").toUInt(), request.value("size").toUInt()))
    rows += noticeAsJson(notice, today);
  return accepted(rows);
}

QJsonObject UrgentBoard::publish(const HttpRequest& request) {
  const Notice notice{.kind = request.value("jqjsleixing").toInt(),
                      .poster = callerOf(request),
                      .name = request.value("name"),
                      .phone = request.value("Phone"),
                      .city = request.value("DispLocalID").toInt(),
                      .content = request.value("Content"),
                      .pictures = request.value("Pic"),
                      .state = UNDER_REVIEW,
                      .reviewed = World::now().addSecs(REVIEW_SECONDS)};
  if (request.method != "POST" || request.value("DispCateID").toInt() != BOARD_CATEGORY ||
      request.value("UserID") != request.value("uid") || (notice.kind != WANT && notice.kind != SELL))
    return declined("参数错误");
  if (cityNameOf(notice.city).isEmpty()) return declined("该城市暂未开通");
  if (notice.content.isEmpty() || notice.content.size() > LONGEST_NOTICE) return declined("内容须在200字以内");
  if (notice.name.isEmpty() || notice.phone.isEmpty()) return declined("请填写联系方式");
  if (countOf(notice.poster) >= MOST_POSTS) return declined("最多只能发布10条信息");
  add(notice);
  return accepted(qint64(lastId_));
}

qsizetype UrgentBoard::placeOf(const HttpRequest& request) const {
  const auto found = std::ranges::find(notices, request.value("infoid").toULongLong(), &Notice::id);
  return found != notices.end() && found->poster == callerOf(request) ? found - notices.begin() : -1;
}

QJsonObject UrgentBoard::remove(const HttpRequest& request) {
  const qsizetype place = placeOf(request);
  if (place < 0) return declined("信息不存在或已删除");
  notices.removeAt(place);
  return accepted();
}

QJsonObject UrgentBoard::refresh(const HttpRequest& request) {
  const qsizetype place = placeOf(request);
  if (place < 0) return declined("信息不存在或已删除");
  Notice& notice = notices[place];
  if (notice.state != SHOWN && notice.state != EXPIRED) return declined("未通过审核的信息不能刷新");
  notice.state = SHOWN;
  notice.posted = World::now();
  notices.move(place, 0);
  return accepted();
}

}  // namespace localserver
