#include "localserver/house/Auctions.h"
#include "localserver/posts/Channels.h"

namespace localserver {
namespace {

constexpr double MOST_TYPED = 1e20;  // in effect no limit: the service itself refuses a price that is too high

// The allowed fields and values of the calls with which brokers read and make bids, and of "/business/getstate", which
// returns a listing's other promotions. Brokers bid for the top places on the list pages of a business area (a zone).
struct AuctionTerms {
  explicit AuctionTerms(World& world) {
    const Judge hisBid = ofBid([](const Bid&, const QString&) { return true; });
    const Judge categoryOfBid = ofBid([](const Bid& bid, const QString& value) {
      return value == QString::number(bid.post.category) || value == shortChannelWith(bid.post.category);
    });
    const Judge zoneOfBid = ofBid([](const Bid& bid, const QString& value) { return value.toInt() == bid.zone; });
    Terms(world, "/bidrank").has("dcid", categoryOfBid).has("lid", zoneOfBid).has("bid", hisBid);
    // The price is the whole new bid, not the amount by which it raises an earlier one.
    const Judge aboveBid =
        ofBid([](const Bid& bid, const QString& value) { return value.toDouble() * 100 >= bid.fen; });
    Terms(world, "/dobid")
        .changes()
        .has("dcid", categoryOfBid)
        .has("bid", hisBid)
        .has("type", is("0"))
        .has("price", both(yuan(MOST_TYPED), aboveBid));
    Terms(world, "/endtime").has("dcid", categoryOfHis());
    for (const char* question : {"/balance", "/nowtime"}) Terms(world, question);

    for (const char* list : {"/bidlist", "/bidcounts"}) Terms(world, list).has("dcid", shortChannelOfHis());
    for (const char* question : {"/infobid", "/regionlist"})
      Terms(world, question).has("dcid", shortChannelOfPost("infoid")).has("infoid", hisPost());
    Terms(world, "/addbid").changes().has("lids", both(businessArea(), inHisCity())).has("infoid", hisPost());
    Terms(world, "/region3g").has("dlid", both(district(), inHisCity()));

    Terms(world, "/business/getstate").loggedIn().has("infoid", hisPost());
  }

 private:
  using Bid = Auctions::Bid;

  // Returns a judge that compares a value with the bid that the call names.
  static Judge ofBid(bool (*fits)(const Bid& bid, const QString& value)) {
    return [fits](const Asked& asked, const QString& value) {
      const int id = asked.call.value("bid").toInt();
      if (asked.merchant)
        for (const Bid& bid : asked.world.get<Auctions>().bidsOf(*asked.merchant))
          if (bid.id == id) return fits(bid, value) ? "" : "does not fit the bid";
      return asked.world.calls.untruths.has(asked.call.value("bid")) ? "" : "no bid of his";
    };
  }

  static Judge inHisCity() {
    return [](const Asked& asked, const QString& value) {
      const Places& places = asked.world.get<Places>();
      int city = value.toInt();
      while (const Locality* const place = places.locality(city)) {
        if (place->parent == 0) break;
        city = place->parent;
      }
      const auto isThere = [&](const auto& membership) { return std::ranges::count(membership.city_id(), city) > 0; };
      return asked.merchant && std::ranges::any_of(asked.merchant->membership.vip_infos(), isThere) ? "" : "elsewhere";
    };
  }
};

const World::Member<AuctionTerms> auctionTerms;

}  // namespace
}  // namespace localserver
