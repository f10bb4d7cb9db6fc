/*
 * Keeps at most one promotion for each post and serves the operations that show, create, change
 * and delete it. Merchants' changes are made on a copy, which keep() checks and, if a code is
 * needed, holds back until the right one comes; only then does it replace the stored entry.
 * Reading goes through shown(), which adds city names and suggested prices. promote() stores
 * directly, without these checks.
 */
#include "localserver/posts/ClickPromotions.h"

#include "localserver/line/MerchantOperations.h"
#include "user/Profile.pb.h"

namespace localserver {

using namespace velmora::proto;

namespace {

constexpr int LEAST_BID = 30, BID_A_CITY = 20, CLICKS_A_DAY = 40;
constexpr int CODE_SECONDS = 300, SECONDS_BETWEEN_CODES = 60, GUARDED_BUDGET = 50000;

// One function serves requests with different fields: what the request type lacks is skipped at
// compile time and keeps its value in the entry. A city list replaces the old one as a whole.
template <class Request>
void takeTerms(ClickPromotions::Entry& entry, const Request& request) {
  if constexpr (requires { request.bid(); }) entry.set_bid(request.bid());
  if constexpr (requires { request.budget(); }) entry.set_budget(request.budget());
  if constexpr (requires { request.city_info_list(); }) *entry.mutable_city_info_list() = request.city_info_list();
}

// Returns what is wrong with the promotion, in words for the merchant; null if nothing is.
const char* faultOf(const ClickPromotions::Entry& entry) {
  // The order matters to the merchant, who sees just the first fault: a bid of 20 with a budget of
  // 10 is reported as too low a bid.
  if (entry.bid() < LEAST_BID) return "出价不能低于0.3元";
  if (entry.budget() < entry.bid()) return "每日预算不能低于出价";
  if (entry.city_info_list().empty()) return "请选择投放城市";
  return nullptr;
}

}  // namespace

template <class Request, class Response>
quint32 ClickPromotions::keep(const Person& merchant, const Entry& entry, const Request& request, Response& reply) {
  // This comes before the code, so no message is sent for a promotion that would be refused
  // anyway. Stopping or deleting passes here too, with the stored terms.
  if (const char* const fault = faultOf(entry)) {
    reply.set_resp_data(fault);
    return PB_RESP_SERVER_CPC_ERROR;
  }
  if constexpr (requires { request.sms_code(); }) {
    // The budget is that of the resulting entry, not of the request, so even stopping a costly
    // promotion can need a code. With a limit of 50000, a budget of 49999 passes without one.
    // redeem() comes last so that it is not called when no code is needed.
    if ((asksForCode || entry.budget() >= guardedBudget_) && !codes_.redeem(mobileOf(merchant), request.sms_code())) {
      // After a wrong code, no new code is sent: the one that was sent before stays valid.
      if (!request.has_sms_code() || codes_.sentTo(mobileOf(merchant)).empty()) codes_.send(mobileOf(merchant));
      reply.set_valid_time(CODE_SECONDS);
      reply.set_interval_time(SECONDS_BETWEEN_CODES);
      return PB_RESP_SMS_CODE;
    }
  }
  if (entry.subscribe_id())
    entries_[quint64(entry.info_id())] = entry;
  else
    entries_.erase(quint64(entry.info_id()));
  return PB_RESP_SUCCESS;
}

template <class Request, class Response>
void ClickPromotions::onChange(MerchantOperations& service, const char* subCmd,
                               void (*change)(Entry&, const Request&)) {
  service.on<Request, Response>(subCmd, [this, change](Person& merchant, const Request& request, Response& reply) {
    for (const Post& post : merchant.posts) {
      // Searching only the merchant's own posts keeps him from changing another's promotion by its
      // id.
      if (!entryOf(post.id) || entryOf(post.id)->subscribe_id() != request.subscribe_id()) continue;
      // The copy leaves the stored promotion untouched if keep() refuses the change.
      Entry entry = *entryOf(post.id);
      change(entry, request);
      return keep(merchant, entry, request, reply);
    }
    reply.set_resp_data("推广不存在或已删除");
    // The cast gives both returns of the lambda the same type, which its deduced return type
    // requires.
    return quint32(PB_RESP_SERVER_CPC_ERROR);
  });
}

ClickPromotions::ClickPromotions(World& world)
    : places_(world.get<Places>()),
      codes_(world.get<SmsCodes>()),
      guardedBudget_(world.options.lively ? GUARDED_BUDGET : INT_MAX) {
  using namespace vip;
  MerchantOperations service(world, "vip");
  service.on<CGetCpcEntryReq, Entry>("get_cpc_entry", [this](Person& merchant, const auto& request, auto& reply) {
    // The reply stays empty if the post is not his, and the missing id then marks the failure. A
    // post of his without a promotion still gets suggested prices, but no subscription id.
    reply = shown(merchant, quint64(request.info_id()), nullptr);
    return done(reply.has_info_id());
  });
  service.on<CGetCpcEntryByCityReq, Entry>(
      "get_cpc_entry_by_city", [this](Person& merchant, const auto& request, auto& reply) {
        // The cities of the request replace the stored ones in this answer only, so the client can
        // see prices for a choice not yet submitted.
        reply = shown(merchant, quint64(request.info_id()), &request.city_info_list());
        return done(reply.has_info_id());
      });
  service.on<CSubmitToCpcReq, CSubmitToCpcResp>(
      "submit_to_cpc", [this](Person& merchant, const auto& request, auto& reply) -> quint32 {
        if (!Posts::find(merchant, quint64(request.info_id())) || entryOf(quint64(request.info_id()))) {
          reply.set_resp_data("该信息不存在或已在推广中");
          return PB_RESP_SERVER_CPC_ERROR;
        }
        Entry entry;
        entry.set_info_id(request.info_id());
        // The entry needs its number before keep(), which takes a subscription id of 0 as a
        // deletion. A refused submission uses up its number, so the next attempt gets another.
        number(entry);
        takeTerms(entry, request);
        return keep(merchant, entry, request, reply);
      });
  onChange<CUpdateCpcInfoReq, CUpdateCpcInfoResp>(service, "update_cpc_info", takeTerms);
  onChange<CUpdateCpcBidReq, CUpdateCpcBidResp>(service, "update_cpc_bid", takeTerms);
  onChange<CUpdateCpcBudgetReq, CUpdateCpcBudgetResp>(service, "update_cpc_budget", takeTerms);
  onChange<CUpdateCpcCityReq, CUpdateCpcCityResp>(service, "update_cpc_city", takeTerms);
  // State 0 is running and 1 is paused, as in promote().
  onChange<CBeginCpcReq, CBeginCpcResp>(service, "begin_cpc",
                                        [](Entry& entry, auto&) { entry.set_subscribe_state(0); });
  onChange<CStopCpcReq, CStopCpcResp>(service, "stop_cpc", [](Entry& entry, auto&) { entry.set_subscribe_state(1); });
  // keep() erases an entry with id 0. The other fields stay as they were and must still pass its
  // checks.
  onChange<CDeleteCpcReq, CDeleteCpcResp>(service, "delete_cpc",
                                          [](Entry& entry, auto&) { entry.set_subscribe_id(0); });
  service.on<CGetSecurityCodeReq, CGetSecurityCodeResp>("get_security_code",
                                                        [this](Person& merchant, const auto&, auto& reply) {
                                                          codes_.send(mobileOf(merchant));
                                                          reply.set_valid_time(CODE_SECONDS);
                                                          reply.set_interval_time(SECONDS_BETWEEN_CODES);
                                                          return PB_RESP_SUCCESS;
                                                        });
}

// The pointer survives the addition of other promotions, since a std::map does not move its
// elements, but not the deletion of this one.
const ClickPromotions::Entry* ClickPromotions::entryOf(quint64 post) const {
  return entries_.contains(post) ? &entries_.at(post) : nullptr;
}

// The post must be the merchant's, or shown() returns an empty entry. A promotion that exists
// already is replaced under a new subscription id.
void ClickPromotions::promote(const Person& merchant, quint64 post, int city, bool isPaused) {
  Cities cities;
  cities.Add()->set_displocal_id(city);
  cities.at(0).set_percent(100);
  Entry entry = shown(merchant, post, &cities);
  number(entry);
  entry.set_subscribe_state(isPaused);
  // One city gives a bid of 30 + 20 = 50 fen and a daily budget of 50 * 40 = 2000.
  entry.set_bid(entry.reference_price());
  entry.set_budget(entry.default_budget());
  entries_[post] = entry;
}

void ClickPromotions::number(Entry& entry) {
  entry.set_subscribe_id(++lastSubscription_);
  entry.set_creative_id(qint64(ids::CREATIVES[quint64(lastSubscription_)]));
}

ClickPromotions::Entry ClickPromotions::shown(const Person& merchant, quint64 post, const Cities* cities) const {
  if (!Posts::find(merchant, post)) return {};
  Entry entry = entryOf(post) ? *entryOf(post) : Entry();
  entry.set_info_id(qint64(post));
  if (cities) *entry.mutable_city_info_list() = *cities;
  for (auto& city : *entry.mutable_city_info_list())
    if (const Locality* place = places_.locality(city.displocal_id()))
      city.set_displocal_name(place->name.toStdString());
  // Without cities the price is that for one, 50 fen; two cities give 70, and a budget of 2800.
  // Both are worked out anew on each call, while the merchant's own bid and budget stay as they
  // are.
  entry.set_reference_price(LEAST_BID + BID_A_CITY * std::max(1, entry.city_info_list_size()));
  entry.set_default_budget(entry.reference_price() * CLICKS_A_DAY);
  return entry;
}

// Codes are sent and redeemed under this number, so both must take it from here.
quint64 ClickPromotions::mobileOf(const Person& merchant) {
  return merchant.profile.value(user::USER_FIELD_MOBILE).toULongLong();
}

const World::Member<ClickPromotions> clickPromotions;

}  // namespace localserver
