#pragma once

#include "localserver/Ids.h"
#include "localserver/people/SmsCodes.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"

namespace localserver {

class MerchantOperations;

// Posts that are promoted for a price per click, of the "vip" service. Money is in fen.
class ClickPromotions {
 public:
  using Entry = velmora::proto::vip::CGetCpcEntryResp;

  explicit ClickPromotions(World& world);

  // Changes that can carry an SMS code need one. On a lively server those with a daily budget from 500 yuan always do.
  bool asksForCode = false;
  // Of a post; null while it is not promoted.
  const Entry* entryOf(quint64 post) const;
  // As if its merchant had promoted it in this city at the suggested prices.
  void promote(const Person& merchant, quint64 post, int city, bool isPaused = false);

 private:
  using Cities = google::protobuf::RepeatedPtrField<velmora::proto::vip::CCpcCityInfo>;

  // An operation that changes the subscription which it names.
  template <class Request, class Response>
  void onChange(MerchantOperations& service, const char* subCmd, void (*change)(Entry&, const Request&));
  // Keeps the entry if it is sound and the merchant is verified; the answer says why not.
  template <class Request, class Response>
  quint32 keep(const Person& merchant, const Entry& entry, const Request& request, Response& reply);
  void number(Entry& entry);
  Entry shown(const Person& merchant, quint64 post, const Cities* cities) const;
  static quint64 mobileOf(const Person& merchant);

  const Places& places_;
  SmsCodes& codes_;
  const int guardedBudget_;
  std::map<quint64, Entry> entries_;  // by post
  int lastSubscription_ = ids::SUBSCRIPTIONS[499];
};

}  // namespace localserver
