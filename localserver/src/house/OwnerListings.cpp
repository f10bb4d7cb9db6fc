/*
 * Answers the calls by which a broker counts, lists and grabs a fixed set of 52 listings, and
 * serves a web page for each listing. No listing is stored: describe() computes one from its
 * index, and brokers_ keeps just what each broker has seen, grabbed and called. Requesting page 1
 * fixes the list from which later pages are cut. takers() adds real grabs to an invented number,
 * so one broker's grab changes what the others see. Counts and grants are also noted in
 * OwnerListingsTold as they are given out.
 */
#include <QtCore/QDateTime>
#include <QtCore/QJsonArray>

#include "localserver/Ids.h"
#include "localserver/house/OwnerListingsTold.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

// Serves the listings that owners have posted themselves, for brokers to grab. At most five brokers get each of them.
class OwnerListings {
 public:
  explicit OwnerListings(World& world) : world_(world), told_(world.get<OwnerListingsTold>()) {
    WebServices& web = world.get<WebServices>();
    // The first request with a uid creates that broker's record, because operator[] inserts a
    // default one. A handler sets respCode only to report something other than 0, as pageOf() does
    // for an empty page.
    const auto page = [&](const QString& name, std::function<QJsonObject(Broker&, const HttpRequest&)> answer) {
      web.http.on("/house/" + name, web.loggedIn([this, answer](const HttpRequest& request) {
        QJsonObject reply = answer(brokers_[request.value("uid")], request);
        if (!reply.contains("respCode")) reply["respCode"] = 0;
        HttpResponse response = json(reply);
        // A grab that ends in DENIED or GONE is answered, but does not count as done. Replies
        // without a top-level state always do; the state inside the rows of a list does not matter
        // here.
        response.isDone = !reply.contains("state") || reply["state"] == GRANTED;
        return response;
      }));
    };
    page("getauthority", [](Broker&, auto&) { return QJsonObject{{"authority", 1}}; });
    page("gethousecount", [this](Broker& broker, auto&) {
      // Noted before the reply leaves, so that the broker can send this very stamp back with
      // cleanhousecount.
      told_.countedAt.insert(QString::number(posted_));
      // seenUntil starts at 0, so a new broker is told of 7 new listings. Once he returns the
      // stamp, seenUntil equals posted_ and the count is 0.
      return QJsonObject{{"houseCount", broker.seenUntil < posted_ ? NEW_ONES : 0}, {"time", posted_}};
    });
    page("cleanhousecount", [](Broker& broker, auto& request) {
      broker.seenUntil = request.value("time").toLongLong();
      return QJsonObject();
    });
    page("gethouselist", [this](Broker& broker, auto& request) { return open(broker, request); });
    page("getdisposehouselist", [this](Broker& broker, auto& request) {
      return pageOf(broker, broker.held, request, QString("已抢到%1套，尽快联系业主吧").arg(broker.held.size()));
    });
    page("gethouse", [this](Broker& broker, auto& request) {
      const QJsonObject answer = grab(broker, listingIn(request));
      // Kept as the texts of the request. A repeated grab is granted again, but the set holds the
      // pair once.
      if (answer["state"] == GRANTED) told_.granted.insert({request.value("uid"), request.value("hid")});
      return answer;
    });
    page("getgrabusercount", [this](Broker&, auto& request) {
      return QJsonObject{{"count", takers(listingIn(request))}};
    });
    page("recordconnecthouseowner", [](Broker& broker, auto& request) {
      broker.called.insert(listingIn(request));
      return QJsonObject();
    });
    web.http.on("/owners/",
                [this](const HttpRequest& request) { return sitePage(request.path.section('/', -1).toLongLong()); });
  }

 private:
  static constexpr int LISTINGS = 52, NEW_ONES = 7, MOST_TAKERS = 5, MOST_HELD = 20;
  static constexpr qint64 FIRST_ID = ids::OWNER_LISTINGS.first, HOUR_MS = 3'600'000;

  // These values go to the client as the state of a grab. The state in a list row is a different
  // one: 1 if the listing can still be grabbed, 0 if not.
  enum GrabState { GRANTED = 1, DENIED = 2, GONE = 3 };

  struct Broker {
    QList<int> offered;  // the list that the broker sees, all pages together; renewed when page 1 is requested
    QList<int> held;     // grabbed by the broker, newest first
    QSet<int> called;
    qint64 seenUntil = 0;
  };

  // Takes 64 bits, so that an id is checked before it is narrowed to int.
  static bool exists(qint64 listing) { return listing >= 0 && listing < LISTINGS; }
  // Returns the index of the listing that the request names, or -1 if the id is missing, malformed
  // or out of range. Callers must cope with -1.
  static int listingIn(const HttpRequest& request) {
    const qint64 listing = request.value("hid").toLongLong() - FIRST_ID;
    return exists(listing) ? int(listing) : -1;
  }

  int takers(int listing) const {
    // Listings 3, 10, 17 and so on start with 5 takers, so nobody can grab them. The others start
    // with 0 to 2: listing 4 has 4 % 3 = 1, which leaves room for four brokers. std::abs keeps the
    // count from being negative for -1.
    int count = listing % 7 == 3 ? MOST_TAKERS : std::abs(listing) % 3;
    for (const auto& [uid, broker] : brokers_) count += broker.held.contains(listing);
    return count;
  }

  // Needs an index that exists() accepts, since the remainders serve as list positions. The same
  // index gives the same listing each time, so the list and the web page agree.
  QJsonObject describe(int listing) const {
    static const QStringList communities{"富力城",   "苹果社区", "九龙花园", "劲松五区", "建外SOHO",
                                         "后现代城", "光华里",   "农光里",   "金都杭城", "东方雅苑国际公寓二期南区",
                                         "新城国际"};
    static const QStringList owners{"张女士", "李先生", "王阿姨", "刘先生", "赵女士", "孙先生", "周女士"};
    // Listing 4 has 1 + 20 % 3 = 3 rooms and 18 + 90 + 28 % 19 = 117 square metres. Its price is
    // 117 * 85 + 520 = 10465, rounded down to 10400.
    const int rooms = 1 + listing * 5 % 3, metres = 18 + 30 * rooms + listing * 7 % 19;
    return {{"infoId", FIRST_ID + listing},
            {"location", communities[listing % communities.size()]},
            {"shiting", QString("%1室%2厅").arg(rooms).arg(1 + rooms / 3)},
            {"area", QString("%1㎡").arg(metres)},
            {"price", QString("%1元/月").arg((metres * 85 + listing * 130 % 900) / 100 * 100)},
            {"ownerName", owners[listing % owners.size()]},
            {"postDate", posted_ - listing * 3 * HOUR_MS},
            {"phoneNumber", QString::number(13'910'020'000 + listing * 10'307)},
            {"url", QString("%1/owners/%2").arg(world_.webAddress()).arg(FIRST_ID + listing)}};
  }

  QJsonObject pageOf(const Broker& broker, const QList<int>& listings, const HttpRequest& request,
                     const QString& note) const {
    // A missing or malformed number reads as 0 and becomes 1. The upper limits keep the product
    // below small.
    const int size = std::clamp(request.value("pageSize").toInt(), 1, LISTINGS);
    const int index = std::clamp(request.value("pageIndex").toInt(), 1, LISTINGS);
    QJsonArray rows;
    // mid() returns what is left, or nothing past the end. With 52 listings and 15 to a page, page
    // 4 has 7 rows and page 5 has none, which gives respCode 2.
    for (const int listing : listings.mid((index - 1) * size, size)) {
      QJsonObject row = describe(listing);
      row["state"] = takers(listing) < MOST_TAKERS ? 1 : 0;
      row["hasConnected"] = broker.called.contains(listing) ? 1 : 0;
      rows.append(row);
    }
    return rows.empty() ? QJsonObject{{"respCode", 2}} : QJsonObject{{"respData", rows}, {"msg", note}};
  }

  QJsonObject open(Broker& broker, const HttpRequest& request) const {
    // The list is rebuilt for page 1 alone. If a grab removed its listing at once, the later rows
    // would move up and the next page would skip one.
    if (request.value("pageIndex") == "1") {
      broker.offered.clear();
      for (int listing = 0; listing < LISTINGS; ++listing)
        if (!broker.held.contains(listing)) broker.offered.append(listing);
    }
    return pageOf(broker, broker.offered, request,
                  QString("每套房源限%1人抢，每天可抢%2套").arg(MOST_TAKERS).arg(MOST_HELD));
  }

  // The order of the checks matters. A listing that the broker already holds is granted again
  // without being counted twice, even if it has reached 5 takers. A listing that is gone is
  // reported as such even to a broker who holds 20.
  QJsonObject grab(Broker& broker, int listing) const {
    if (broker.held.contains(listing)) return {{"state", GRANTED}};
    if (!exists(listing) || takers(listing) >= MOST_TAKERS) return {{"state", GONE}};
    if (broker.held.size() >= MOST_HELD) return {{"state", DENIED}, {"errMsg", "今天的抢房次数已用完"}};
    broker.held.prepend(listing);
    return {{"state", GRANTED}};
  }

  HttpResponse sitePage(qint64 id) const {
    if (!exists(id - FIRST_ID)) return {404, "no such listing"};
    const QJsonObject listing = describe(int(id - FIRST_ID));
    const QString page =
        QString(R"(<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<body style="margin:16px;font:15px/1.7 sans-serif;color:#40352d"><h3>%1 %2 业主直租</h3>
<p style="font-size:22px;color:#f54f40">%3</p><p>%4 · 南北通透 · 精装修 · 押一付三</p>
<p>自住房首次出租，家具家电齐全，步行五分钟到地铁站，看房请提前半天联系。</p>)")
            .arg(listing["location"].toString(), listing["shiting"].toString(), listing["price"].toString(),
                 listing["area"].toString());
    return {200, page.toUtf8(), "text/html; charset=utf-8"};
  }

  World& world_;
  OwnerListingsTold& told_;
  // Read once, so the post dates and the stamp of the counts stay the same as long as this object
  // lives.
  const qint64 posted_ = World::clock();  // when the newest listing was posted
  std::map<QString, Broker> brokers_;
};

const World::Member<OwnerListings> ownerListings;

}  // namespace
}  // namespace localserver
