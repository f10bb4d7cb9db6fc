#pragma once

#include "runtime/CallbackOwner.h"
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
class UserSession : public CallbackOwner {
 public:
  static UserSession& instance();

  [[nodiscard]] Subscription onEnd(std::function<void()> forget) const { return ended_.add(std::move(forget)); }
  // Hears that the line to the IM server is gone, and that a login has ended which brought it back.
  [[nodiscard]] Subscription onLine(std::function<void(bool isUp)> heard) const { return line_.add(std::move(heard)); }
  // Only the shell calls these.
  void end();
  void lineChanged(bool isUp);

  // He was connected, and is to be again.
  bool hasLostLine() const { return state_ == LOST; }

 private:
  enum { NEVER_UP, UP, LOST } state_ = NEVER_UP;
  Callbacks<> ended_;
  Callbacks<bool> line_;
};

}  // namespace velmora
