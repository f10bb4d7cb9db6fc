/*
 * Runs a made-up auction for places on the list pages of zones, in which a merchant bids against
 * fixed rivals. Each path is registered through page(), which wraps the returned data in a JSON
 * answer and turns a thrown Refusal into an error. A merchant's account, with balance and bids, is
 * created when first needed. Amounts are kept in fen and converted to yuan only at the edge, in
 * requests and answers.
 */
#include "localserver/house/Auctions.h"

#include <QtCore/QDateTime>
#include <QtCore/QJsonDocument>

#include "localserver/people/UserService.h"

namespace localserver {
namespace {

// In fen: 2 yuan and 5 yuan, the amounts that the refusals in offer() mention.
constexpr qint64 LEAST_RAISE = 200, MOST_ABOVE_FIRST = 500;
constexpr int FIRST_ZONE = 1195, SECOND_ZONE = 1196, BROKERS_CITY = 1;

// Thrown by the functions below to end a request; page() sends its text to the client.
struct Refusal {
  QString text;
};

// Returns the bids of the other merchants in a zone, in fen, the highest first.
QList<qint64> rivalsIn(int zone) {
  // Three to five rivals, depending on the zone: 1195 % 3 is 1, so that zone has the first four,
  // and zone 1196 has all five. The list is never empty, which offer() relies on when it calls
  // first().
  return QList<qint64>{1800, 1500, 950, 600, 400}.mid(0, 3 + zone % 3);
}

// Counts from 0, and a rival with an equal bid stays ahead. In zone 1196 a bid of 1200 has 1800
// and 1500 before it, so the result is 2, the third place.
int placeOf(const Auctions::Bid& bid) {
  return int(std::ranges::count_if(rivalsIn(bid.zone), [&](qint64 rival) { return rival >= bid.fen; }));
}

QJsonArray rankingFor(const Auctions::Bid& bid) {
  QJsonArray places;
  for (const qint64 rival : rivalsIn(bid.zone))
    places.append(QJsonObject{{"price", rival / 100.0}, {"isCurrent", false}});
  // As the rivals are sorted, the place is also the index to insert at: 1200 in zone 1196 gives
  // 18, 15, 12, 9.5, 6, 4. A bid without a price yet is left out.
  if (bid.fen > 0) places.insert(placeOf(bid), QJsonObject{{"price", bid.fen / 100.0}, {"isCurrent", true}});
  return places;
}

// Whether the bid belongs to the category that the request names. Whole and shared homes to rent count as one.
bool isIn(const Auctions::Bid& bid, const HttpRequest& request) {
  const auto kind = [](quint32 category) { return category == 10 ? 8 : category; };
  return kind(bid.post.category) == kind(request.value("dcid").toUInt());
}

}  // namespace

Auctions::Auctions(World& world) : places_(world.get<Places>()) {
  using Data = std::function<QJsonValue(const Person&, const HttpRequest&)>;
  const auto page = [&](const QString& path, Data data) {
    // `data` is captured by value, since the handler runs on later requests, when this call of
    // page() is long over.
    world.get<UserService>().onRelayed(path, [data](Person& merchant, const HttpRequest& request) {
      QJsonObject answer{{"code", 0}};
      try {
        answer["data"] = data(merchant, request);
      } catch (const Refusal& refusal) {
        // Replaces the whole answer, so a refusal has no "data".
        answer = {{"code", -1}, {"msg", refusal.text}};
      }
      return QString::fromUtf8(QJsonDocument(answer).toJson(QJsonDocument::Compact));
    });
  };
  page("/bidrank", [this](auto& merchant, auto& request) { return rankingFor(bidNamed(merchant, request)); });
  page("/balance", [this](auto& merchant, auto&) { return accountOf(merchant).fen / 100.0; });
  page("/endtime", [](auto&, auto&) { return World::now().date().endOfDay().toMSecsSinceEpoch(); });
  page("/nowtime", [](auto&, auto&) { return World::clock(); });
  page("/dobid", [this](auto& merchant, auto& request) {
    // Rounding is needed because a price such as 19.99 times 100 can come out just below 1999.
    // Text that is no number becomes 0, which offer() refuses as too low.
    return offer(merchant, bidNamed(merchant, request), std::llround(request.value("price").toDouble() * 100));
  });
  page("/addbid", [this](auto& merchant, auto& request) {
    return QJsonArray{add(merchant, postNamed(merchant, request), request.value("lids").toInt())};
  });
  page("/infobid", [this](auto& merchant, auto& request) {
    return rows(merchant, [&](const Bid& bid) { return bid.post.id == request.value("infoid").toULongLong(); });
  });
  page("/bidlist", [this](auto& merchant, auto& request) {
    return rows(merchant, [&](const Bid& bid) { return isIn(bid, request); });
  });
  page("/bidcounts", [this](auto& merchant, auto& request) {
    const auto count = [&](bool offered) {
      // Counting through rows() leaves out the same bids as "/bidlist" does, so the numbers match
      // the lists.
      return rows(merchant, [&](const Bid& bid) { return isIn(bid, request) && (bid.fen > 0) == offered; }).size();
    };
    return QJsonObject{{"bidding", count(true)}, {"showing", 0}, {"unshow", count(false)}};
  });
  page("/regionlist",
       [this](auto& merchant, auto& request) { return zonesFor(merchant, postNamed(merchant, request)); });
  page("/region3g", [this](auto&, auto& request) {
    QJsonArray zones;
    for (const Locality& zone : places_.partsOf(request.value("dlid").toInt()))
      zones.append(QJsonObject{{"localId", zone.id}, {"localName", zone.name}});
    return zones;
  });
}

// Returns the merchant's account. The first call also gives him sample bids: two on his first
// listing of category 8, one of them with a price, and one on his first of category 12. Without
// such listings he starts with none.
Auctions::Account& Auctions::accountOf(const Person& merchant) {
  const auto [account, isNew] = accounts_.try_emplace(merchant.uid);
  if (!isNew) return account->second;
  QList<Bid>& bids = account->second.bids;
  if (const auto rentals = Posts::among(merchant, std::array{8u}); !rentals.empty())
    bids = {{++lastId_, rentals[0], SECOND_ZONE, 1200}, {++lastId_, rentals[0], FIRST_ZONE}};
  if (const auto forSale = Posts::among(merchant, std::array{12u}); !forSale.empty())
    bids.append(Bid{++lastId_, forSale[0], SECOND_ZONE, 700});
  return account->second;
}

// Searches only the merchant's own bids, so the id of another's bid is refused too. Returns a
// reference, through which offer() changes the price.
Auctions::Bid& Auctions::bidNamed(const Person& merchant, const HttpRequest& request) {
  for (Bid& bid : bidsOf(merchant))
    if (bid.id == request.value("bid").toInt()) return bid;
  throw Refusal{"竞价不存在"};
}

const Post& Auctions::postNamed(const Person& merchant, const HttpRequest& request) const {
  const Post* const post = Posts::find(merchant, request.value("infoid").toULongLong());
  if (!post) throw Refusal{"房源不存在"};
  return *post;
}

QJsonArray Auctions::rows(const Person& merchant, const std::function<bool(const Bid&)>& wanted) {
  QJsonArray rows;
  for (const Bid& bid : bidsOf(merchant)) {
    // A bid stays in the account when its listing is gone, but is no longer shown.
    if (!wanted(bid) || !Posts::find(merchant, bid.post.id)) continue;
    rows.append(QJsonObject{{"bidId", bid.id},
                            {"infoId", qint64(bid.post.id)},
                            {"localId", bid.zone},
                            {"localName", places_.locality(bid.zone)->name},
                            {"orderDesc", bid.fen > 0 ? QString("第%1名").arg(placeOf(bid) + 1) : "未出价"},
                            {"dispCateId", int(bid.post.category)}});
  }
  return rows;
}

// Returns the zones that are suggested for a listing (those of its own district), and all districts of the city.
QJsonObject Auctions::zonesFor(const Person& merchant, const Post& post) {
  const Community* const community = places_.communityIn(post.text);
  QJsonArray suggested, districts;
  // Goes from the listing's zone up to its district and down to all zones in it. If the text names
  // no known community, the district of FIRST_ZONE is used.
  for (const Locality& zone : places_.partsOf(places_.locality(community ? community->area : FIRST_ZONE)->parent)) {
    const bool bids =
        !rows(merchant, [&](const Bid& bid) { return bid.post.id == post.id && bid.zone == zone.id; }).empty();
    suggested.append(QJsonObject{{"id", zone.id}, {"regionName", zone.name}, {"state", bids}});
  }
  for (const Locality& district : places_.partsOf(BROKERS_CITY))
    districts.append(QJsonObject{{"DispLocalID", district.id}, {"LocalName", district.name}});
  return {{"regionVOs", suggested}, {"dispLocals", districts}};
}

int Auctions::add(const Person& merchant, const Post& post, int zone) {
  if (!places_.locality(zone)) throw Refusal{"该区域不支持竞价"};
  // Adding the same listing and zone again returns the id of the existing bid, so repeating a
  // request makes no duplicate.
  for (const Bid& bid : bidsOf(merchant))
    if (bid.post.id == post.id && bid.zone == zone) return bid.id;
  bidsOf(merchant).append({++lastId_, post, zone});
  return lastId_;
}

QString Auctions::offer(const Person& merchant, Bid& bid, qint64 fen) {
  qint64& balance = accountOf(merchant).fen;
  // With a bid of 1200 in zone 1196, the new one must be from 1400 to 2300, as the first rival has
  // 1800. All checks come before any change, so a refusal leaves balance and bid as they were.
  if (fen < bid.fen + LEAST_RAISE) throw Refusal{"出价/加价不能低于2元"};
  if (fen > std::max(rivalsIn(bid.zone).first(), bid.fen) + MOST_ABOVE_FIRST)
    throw Refusal{"竞价金额不能超过第一名5元"};
  if (fen - bid.fen > balance) throw Refusal{"竞价余额不足"};
  // Only the raise is paid: going from 1200 to 1600 takes 400 from the balance. The exchange also
  // stores the new price, so the place in the answer is the new one, here the second.
  balance -= fen - std::exchange(bid.fen, fen);
  return QString("出价成功，当前第%1名").arg(placeOf(bid) + 1);
}

const World::Member<Auctions> auctions;

}  // namespace localserver
