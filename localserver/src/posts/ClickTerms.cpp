#include "localserver/calls/Terms.h"
#include "localserver/posts/ClickPromotions.h"

namespace localserver {

using namespace velmora::proto;

namespace {

constexpr int MOST_FEN = 999'999;  // 9,999.99 yuan
constexpr quint32 WHOLE_CITY = 100;

Judge fen() {
  return integer(1, MOST_FEN);
}

Judge typedCode() {
  return anything();  // the merchant types the code, and may mistype it
}

// Returns the merchant's promotion whose subscription id is in the call; null if there is none.
const ClickPromotions::Entry* entryOf(const Asked& asked) {
  if (!asked.merchant) return nullptr;
  for (const Post& post : asked.merchant->posts)
    if (const auto* const entry = asked.world.get<ClickPromotions>().entryOf(post.id);
        entry && QString::number(entry->subscribe_id()) == asked.call.value("subscribe_id"))
      return entry;
  return nullptr;
}

Judge hisSubscription() {
  return
      [](const Asked& asked, const QString&) { return entryOf(asked) ? QString() : QString("no subscription of his"); };
}

Judge itsCampaign() {
  return [](const Asked& asked, const QString& value) {
    const auto* const entry = entryOf(asked);
    return !entry || value == QString::number(entry->creative_id()) ? QString() : QString("another campaign");
  };
}

QString promotedAlready(const Asked& asked) {
  const quint64 post = asked.call.value("info_id").toULongLong();
  return asked.world.get<ClickPromotions>().entryOf(post) ? "it has a promotion" : "";
}

QString bidBeyondBudget(const Asked& asked) {
  return asked.call.value("bid").toInt() > asked.call.value("budget").toInt() ? "a click costs more than a day" : "";
}

// Returns what is wrong with the cities of a promotion; empty if nothing is. There must be at least one city, and none
// twice. Each must be sent with its id, without its name, and with 100 percent: the whole city.
template <class Request>
QString wrongCities(const Asked& asked) {
  Request request;
  request.ParseFromArray(asked.call.body.constData(), int(asked.call.body.size()));
  std::set<int> cities;
  for (const vip::CCpcCityInfo& one : request.city_info_list()) {
    const Locality* const place = asked.world.get<Places>().locality(one.displocal_id());
    if (!place || place->parent) return QString("%1 is no city").arg(one.displocal_id());
    if (one.percent() != WHOLE_CITY || one.has_displocal_name()) return place->name + " is not named as it should be";
    if (!cities.insert(place->id).second) return place->name + " comes twice";
  }
  return cities.empty() ? "no city" : "";
}

// The allowed fields and values of the calls for click promotion, in the "vip" service.
struct ClickTerms {
  explicit ClickTerms(World& world) {
    Terms(world, "vip.get_cpc_entry").has("info_id", hisPost());
    withCities<vip::CGetCpcEntryByCityReq>(world, "vip.get_cpc_entry_by_city").has("info_id", hisPost());
    withCities<vip::CSubmitToCpcReq>(world, "vip.submit_to_cpc")
        .changes()
        .has("info_id", hisPost())
        .has("bid", fen())
        .has("budget", fen())
        .may("sms_code", typedCode())
        .holds(bidBeyondBudget)
        .holds(promotedAlready);
    withCities<vip::CUpdateCpcInfoReq>(world, "vip.update_cpc_info")
        .changes()
        .has("subscribe_id", hisSubscription())
        .has("bid", fen())
        .has("budget", fen())
        .may("sms_code", typedCode())
        .holds(bidBeyondBudget);
    for (const char* name : {"vip.begin_cpc", "vip.stop_cpc"})
      Terms(world, name).changes().has("subscribe_id", hisSubscription()).may("sms_code", typedCode());
    Terms(world, "vip.delete_cpc")
        .changes()
        .has("subscribe_id", hisSubscription())
        .has("creative_id", itsCampaign())
        .may("sms_code", typedCode());
    nobodyAsks(world, {"vip.update_cpc_bid", "vip.update_cpc_budget", "vip.update_cpc_city", "vip.get_security_code"});
  }

 private:
  template <class Request>
  static Terms withCities(World& world, const char* name) {
    return Terms(world, name)
        .each("city_info_list.displocal_id", anything())  // wrongCities() checks both fields
        .each("city_info_list.percent", anything())
        .holds(wrongCities<Request>);
  }
};

const World::Member<ClickTerms> clickTerms;

}  // namespace
}  // namespace localserver
