#pragma once

#include "runtime/CallbackOwner.h"
#include "runtime/Subscription.h"

namespace velmora {

// The time in which one merchant uses the app. It ends when the merchant logs out or changes their trade, but not when
// the connection is lost.
//
// Objects that keep data of the merchant delete them when the session ends:
//
//   gone_ = UserSession::instance().onEnd([this] { drafts_.clear(); });
//
// If an answer must not reach the next merchant, wrap its callback in the session's bound(), in addition to the
// object's own bound():
//
//   loader->load(url, UserSession::instance().bound(bound([this](const QString& text) { ... })));
class UserSession : public CallbackOwner {
 public:
  static UserSession& instance();

  [[nodiscard]] Subscription onEnd(std::function<void()> forget) const { return ended_.add(std::move(forget)); }
  // Calls heard(true) when a login has succeeded. Calls heard(false) when the connection to the IM server is lost, and
  // when the merchant logs out or a new login starts.
  [[nodiscard]] Subscription onLine(std::function<void(bool isUp)> heard) const { return line_.add(std::move(heard)); }
  // SessionCloser calls end(), and UserInfo::setIsOffline() calls lineChanged(). Nothing else may call them.
  void end();
  void lineChanged(bool isUp);

  // Whether the connection to the IM server was lost after a login and is not restored yet.
  bool hasLostLine() const { return state_ == LOST; }

 private:
  enum { NEVER_UP, UP, LOST } state_ = NEVER_UP;
  Callbacks<> ended_;
  Callbacks<bool> line_;
};

}  // namespace velmora
