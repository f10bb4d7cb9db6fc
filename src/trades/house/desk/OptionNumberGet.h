#pragma once

#include "model/VipBrokerData.h"
#include "services/calls/RelayCalls.h"

namespace velmora {

// Requests numbers about categories of listings, and stores each when its answer is received. One of them is how many
// listings the broker can still push, which means that the site's lists show them for some days.
class OptionNumberGet : public CallbackOwner {
 public:
  using Category = std::shared_ptr<VipBrokerData>;

  // Requests how many refreshes and pushes are left in each category, and stores these numbers in WorkBenchData. If the
  // request for a number fails, the stored number stays.
  void getQuotas(const std::vector<Category>& categories, int productId);
  bool lacksQuotas() const { return lacksQuotas_; }
  // Requests figures about the rental listings, such as the number of pushed ones, and stores them in `category`. No
  // screen shows them yet. A figure is "--" if its request fails. Without a passport cookie, by which the web servers
  // know the merchant, waits until the app has one.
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
