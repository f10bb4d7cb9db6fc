#pragma once

#include <string>

namespace velmora {

struct ReqContextItem;

// The interface through which the request engine (Control) passes replies and notifications to a service client.
class IReceiver {
 public:
  virtual ~IReceiver() = default;
  // Handles a reply or a notification; only a reply has a callback. Returns false if the body is invalid and was
  // ignored: the request then keeps waiting for a reply.
  [[nodiscard]] virtual bool receive(const ReqContextItem& item) = 0;
  // Whether a notification no longer matters after a reconnection, such as the notice that the user was logged out.
  // Control then drops it instead of delivering it late.
  virtual bool endsWithConnection(const std::string& /*subCmd*/) const { return false; }
};

}  // namespace velmora
