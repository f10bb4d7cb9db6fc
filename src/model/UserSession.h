#pragma once

#include "runtime/Owner.h"
#include "runtime/Subscription.h"

namespace velmora {

// The time of one merchant in the app: from a login until the user changes. A reconnection goes on with it.
//
// Whoever keeps something of the merchant forgets it here:
//
//   gone_ = UserSession::instance().onEnd([this] { drafts_.clear(); });
//
// and an answer that must not reach the next merchant goes through bound() of the session as well:
//
//   loader->load(url, UserSession::instance().bound(bound([this](const QString& text) { ... })));
class UserSession : public Owner {
 public:
  static UserSession& instance();

  [[nodiscard]] Subscription onEnd(std::function<void()> forget) const { return ended_.add(std::move(forget)); }
  // Only the shell calls this.
  void end();

 private:
  Callbacks<> ended_;
};

}  // namespace velmora
