#pragma once

#include "localserver/Ids.h"
#include "localserver/people/SmsCodes.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"

namespace localserver {

class MerchantOperations;

// Promotes posts for a price per click, as a part of the "vip" service. Money is in fen.
class ClickPromotions {
 public:
  using Entry = velmora::proto::vip::CGetCpcEntryResp;

  explicit ClickPromotions(World& world);

  // Whether the merchant must confirm each change by an SMS code. If false, only a daily budget of 500 yuan or more
  // needs a code, and only if customers are simulated (World::Options::lively). Requests that have no field for a code
  // never need one.
  bool asksForCode = false;
  // Returns the promotion of a post; null if it is not promoted.
  const Entry* entryOf(quint64 post) const;
  // Promotes a post as if its merchant had done so, in this city and at the suggested prices.
  void promote(const Person& merchant, quint64 post, int city, bool isPaused = false);

 private:
  using Cities = google::protobuf::RepeatedPtrField<velmora::proto::vip::CCpcCityInfo>;

  // Serves an operation that changes a promotion. The request names the promotion by its subscription id.
  template <class Request, class Response>
  void onChange(MerchantOperations& service, const char* subCmd, void (*change)(Entry&, const Request&));
  // Stores the promotion, or removes it if its subscription id is 0, which means that the merchant has deleted it.
  // Changes nothing, and returns an error code, if the promotion is invalid or a required SMS code is missing or wrong.
  template <class Request, class Response>
  quint32 keep(const Person& merchant, const Entry& entry, const Request& request, Response& reply);
  void number(Entry& entry);
  Entry shown(const Person& merchant, quint64 post, const Cities* cities) const;
  static quint64 mobileOf(const Person& merchant);

  const Places& places_;
  SmsCodes& codes_;
  const int guardedBudget_;
  std::map<quint64, Entry> entries_;  // by the post's id
  int lastSubscription_ = ids::SUBSCRIPTIONS[499];
};

}  // namespace localserver
