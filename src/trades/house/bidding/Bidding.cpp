/*
 * Talks to the bidding service and turns its JSON answers into bids, zones and the state of a
 * bidding. Readers return nothing for data that they cannot read. The state comes from four
 * requests that are gathered into one reply, and only a complete set counts. An offer passes
 * through Changes: if the broker already holds a price, it is read again before the offer is sent,
 * and a success is broadcast afterwards.
 */
#include "house/bidding/Bidding.h"

#include "house/listings/HousePostLstData.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Config.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// The test picks out negative codes. A code that is missing or not a number counts as 0 and so
// does not match.
constexpr Envelope BIDDING_ENVELOPE{"code", "data", "msg",
                                    [](const Json& code) { return code.number().value_or(0) < 0; }};

std::optional<Bids> bidsOf(const Json& rows) {
  // A missing list means that there are no bids; a value of another kind is unreadable.
  if (rows.hasValue() && !rows.isList()) return std::nullopt;
  Bids bids;
  for (const Json& row : rows.items()) {
    HousePostLstData& bid = *bids.emplace_back(std::make_shared<HousePostLstData>());
    bid.auctionID = row["bidId"].id();
    bid.tid = row["infoId"].id();
    bid.localId = row["localId"].id();
    bid.localName = row["localName"].text();
    bid.orderDesc = row["orderDesc"].text();
    bid.dispCateId = row["dispCateId"].id();
    bid.isVip = true;
  }
  return bids;
}

void addZone(const Json& id, const Json& name, std::vector<DispLocal>& zones) {
  if (id.toInt() > 0 && !name.text().isEmpty()) zones.push_back({id.toInt(), name.text()});
}

std::optional<AuctionZones> zonesOf(const Json& data) {
  if (!data.isObject()) return std::nullopt;
  AuctionZones zones;
  // Regions whose state flag is set are left out. For regions and districts alike, addZone() drops
  // entries without a positive id or a name.
  for (const Json& zone : data["regionVOs"].items())
    if (!zone["state"].flag()) addZone(zone["id"], zone["regionName"], zones.suggestLocationsForNewAuctionArray);
  for (const Json& district : data["dispLocals"].items())
    addZone(district["DispLocalID"], district["LocalName"], zones.districtLocationsForNewAuctionArray);
  return zones;
}

std::optional<QString> unlessEmpty(const QString& text) {
  return text.isEmpty() ? std::nullopt : std::optional(text);
}

// Each take function reads the data of one server answer into `stage`, and returns false if they are unreadable.

bool takeRanking(const Json& places, EstateAuctioinStageVO& stage) {
  for (const Json& place : places.items()) {
    // Before the price is appended, the list's size is the index of this place: 2 for the third
    // row. An unreadable price is kept as zero, so that the later places keep their index.
    if (place["isCurrent"].flag()) stage.currentRankPosition = int(stage.rankArray.size());
    stage.rankArray.append(place["price"].yuan().value_or(Money()));
  }
  // If the broker holds a place, refuse a ranking without the price of that place: the next offer is this price plus
  // the amount that the broker adds.
  return places.isList() &&
         (!stage.holdsAPlace() || places.items()[stage.currentRankPosition]["price"].yuan() >= Money());
}

bool takeBalance(const Json& yuan, EstateAuctioinStageVO& stage) {
  stage.balance = yuan.yuan().value_or(Money());
  return yuan.yuan().has_value();
}

template <qint64 EstateAuctioinStageVO::*TIME>
bool takeTime(const Json& milliseconds, EstateAuctioinStageVO& stage) {
  const std::optional<qint64> time = milliseconds.wholeNumber();
  stage.*TIME = time.value_or(0);
  // Zero is let through as an unknown time, for which leftTime() gives -1. Other times must be
  // convertible as seconds: 1700000000000 is tried as 1700000000.
  return time == 0 || TimeShift::fromSeconds(QString::number(stage.*TIME / 1000));
}

void describeBid(HousePostLstData& bid, const QList<FangChanPostInfo>& posts) {
  const auto post = std::find_if(posts.begin(), posts.end(), [&](const auto& one) { return one.postid == bid.tid; });
  if (post == posts.end()) return;
  bid.time = TimeShift::getTimeByFormat("MM-DD", post->addTime * 1000);
  bid.title = post->title;
  bid.postUrl = post->postUrl;
  bid.price = post->price;
  bid.community = post->village;
  bid.room = post->houseType;
  // The listing's category replaces the one from the bid's row. AuctionStageView prefers this
  // field to the channel's category when it builds its BidKey.
  bid.dispCateId = QString::number(post->cate_id);
  bid.viewNum = post->yesterdayVisitCount;
}

}  // namespace

EstateAuctionService::EstateAuctionService() {
  serve(EstateAuctionEvent::AUCTION_STAGE_INFO_BY_ID_REQUEST,
        [this](const BidKey& bid, auto answer) { auctionStageInfoRequest(bid, answer); });
  defineOffer();
}

Call EstateAuctionService::post(const QString& address, const Parameters& form) {
  return relay_.post(address, form).in(BIDDING_ENVELOPE);
}

void EstateAuctionService::specificEstateListRequest(const QString& category, const QString& listing,
                                                     const Reply<Bids>& reply) {
  post(Config::AUCTION_SPECIFIC_ITEMS(), {{"dcid", category}, {"infoid", listing}}).read(bidsOf, reply);
}

void EstateAuctionService::userAllAuctionsListRequest(const QString& category, const Reply<Bids>& reply) {
  post(Config::AUCTION_ALL_ITEMS(), {{"dcid", category}}).read(bidsOf, [this, reply](const Outcome<Bids>& bids) {
    bids ? describe(*bids, reply) : reply(bids);
  });
}

void EstateAuctionService::describe(const Bids& bids, const Reply<Bids>& reply) {
  GetFangChanPostInfoReq question{{.timeOut = RelayCalls::ANSWER_MS}};
  for (const auto& bid : bids) question.post_id.append(bid->tid);
  relay_.ask<GetFangChanPostInfoResp>(IMSocket::vip(), &IVip::getFangChanPostInfo, question,
                                      [bids, reply](const Outcome<GetFangChanPostInfoResp>& answer) {
                                        // The bids are shared objects that are filled in place, so
                                        // the same list is the reply whether or not the details
                                        // have arrived.
                                        if (answer)
                                          for (const auto& bid : bids) describeBid(*bid, answer->post_infos);
                                        reply(bids);
                                      });
}

void EstateAuctionService::locationsListInfoRequest(const QString& category, const QString& listing,
                                                    const Reply<AuctionZones>& reply) {
  post(Config::AUCTION_SUGGEST_LOCATION(), {{"dcid", category}, {"infoid", listing}}).read(zonesOf, reply);
}

void EstateAuctionService::applyNewAuctionIdRequest(const QString& zone, const QString& listing,
                                                    const Reply<QString>& reply) {
  // The answer is a list, of which the first id is taken. An empty id counts as unreadable, so
  // that no caller receives a bid without an id.
  post(Config::AUCTION_APPLY_ID(), {{"lids", zone}, {"infoid", listing}})
      .changing()
      .read([](const Json& ids) { return unlessEmpty(ids.items().value(0).id()); }, reply);
}

void EstateAuctionService::auctionStageInfoRequest(const BidKey& bid, const Reply<EstateAuctioinStageVO>& reply,
                                                   qint64 deadlineMs) {
  struct Gathered {
    EstateAuctioinStageVO stage;
    int missing = 0;
    bool failed = false;
  };
  // Shared by the callbacks of the four requests, so that it outlives this method.
  const auto all = std::make_shared<Gathered>();
  const auto gather = [&](const Call& call, bool (*take)(const Json&, EstateAuctioinStageVO&)) {
    ++all->missing;
    call.within(deadlineMs).read(std::identity(), [all, take, reply](const Outcome<Json>& part) {
      // The first failure settles the whole request: it is reported once, and later answers are
      // ignored.
      if (all->failed) return;
      all->failed = !part || !take(*part, all->stage);
      // An answer that arrived but could not be read becomes FAIL_SERVER_DATA; a failed call
      // passes on its own failure.
      if (all->failed) return reply(part ? Failure{ResultCode::FAIL_SERVER_DATA} : part.failure());
      if (--all->missing == 0) reply(all->stage);
    });
  };
  // The answers may come in any order, since each take function fills its own fields.
  gather(post(Config::AUCTIONRANK(), {{"dcid", bid.category}, {"lid", bid.zone}, {"bid", bid.id}}), takeRanking);
  gather(post(Config::AUCTION_BALANCE()), takeBalance);
  gather(post(Config::AUCTION_ENDTIME(), {{"dcid", bid.category}}), takeTime<&EstateAuctioinStageVO::auctionEndTime>);
  gather(post(Config::SERVER_CURRENT_TIME()), takeTime<&EstateAuctioinStageVO::currentServerTime>);
}

void EstateAuctionService::summitAuctionInfoRequest(const BidOffer& offer, const Reply<QString>& reply) {
  // Sends the total, not the raise: an own price of 12 and a raise of 3 give 15.
  post(Config::AUCTION_DO_BID(),
       {{"dcid", offer.bid.category}, {"bid", offer.bid.id}, {"type", 0}, {"price", offer.price()}})
      .changing()
      .read([](const Json& message) { return message.text(); }, reply);
}

void EstateAuctionService::defineOffer() {
  Changes::instance()
      .define(EstateAuctionEvent::SUMMIT_AUCTIOIN_OPERATION_REQUEST,
              [this](const BidOffer& offer, const Reply<QString>& reply) { summitAuctionInfoRequest(offer, reply); })
      .to([](const BidOffer& offer) {
        return ChangeTarget{offer.bid.id, offer.listing, {}, offer.price()};
      })
      .after([this](const BidOffer& offer, const Reply<Nothing>& ready) {
        // Without an own price, there is nothing that could have changed since it was shown.
        if (offer.own == Money()) return ready(Nothing());
        const auto compare = [offer, ready](const Outcome<EstateAuctioinStageVO>& now) {
          if (!now) return ready(now.failure());
          // Without this check, a raise of 3 on a shown price of 12 would send 15 even if the own
          // price were already 14, which is a raise of only 1.
          if (now->ownPrice() == offer.own) return ready(Nothing());
          ready(Failure{ResultCode::FAIL_CLIENT, "您的出价已有变化，请重新出价"});
        };
        auctionStageInfoRequest(offer.bid, compare, RelayCalls::ANSWER_MS);
      })
      .then([this](const BidOffer&, const QString& message) {
        // An open AuctionStageView hears this and reads its state again unless it is busy.
        broadcast(EstateAuctionEvent::HANDLE_AUCTION_OPERATION_DATA, message);
      })
      .saying([](const BidOffer&, const QString& message) { return message.isEmpty() ? "出价已提交" : message; });
}

void EstateAuctionService::zonesOfDistrict(const QString& path, const QString& parameter,
                                           const std::function<void(const std::optional<QString>&)>& reply) {
  // Splits at the first equals sign: "a=b=c" gives the name "a" and the value "b=c".
  relay_.post(Settings::instance().bidServer + path, {{parameter.section('=', 0, 0), parameter.section('=', 1)}})
      .readText([reply](const Outcome<QString>& page) { reply(page ? std::optional(*page) : std::nullopt); });
}

}  // namespace velmora
