#pragma once

#include "model/VipBrokerData.h"
#include "services/calls/RelayCalls.h"

namespace velmora {

// Fetches the numbers of a category of listings, and writes each where it belongs as its answer comes.
class OptionNumberGet : public CallbackOwner {
 public:
  using Category = std::shared_ptr<VipBrokerData>;

  // The refreshes and pushes that are left, into WorkBenchData. What cannot be had stays as it is.
  void getQuotas(const std::vector<Category>& categories, int productId);
  bool lacksQuotas() const { return lacksQuotas_; }
  // How many rental listings are pushed, bidding, refreshed and real, into the category. What cannot be had reads "--".
  // Without the passport cookie it waits for one.
  void getZFEveryInfo(const Category& category, int productId);

 private:
  static Call askPromotions(RelayCalls& calls, const char* path, const VipBrokerData& category, int productId,
                            Cookie cookie);
  void onCookie(EventObject&);

  RelayCalls relay_, quotas_;
  bool lacksQuotas_ = false;
  std::function<void()> withCookie_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { withCookie_ = nullptr; });
};

}  // namespace velmora
