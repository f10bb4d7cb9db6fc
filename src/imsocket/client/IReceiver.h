#pragma once

#include <string>

namespace velmora {

struct ReqContextItem;

// What a service client offers the request engine.
class IReceiver {
 public:
  virtual ~IReceiver() = default;
  // Takes a reply (with the caller's callback) or a notification (without one). False when the service's own message
  // in it does not decode and nobody was told: the engine then treats a reply as if it had never come.
  [[nodiscard]] virtual bool receive(const ReqContextItem& item) = 0;
  // Whether that notification speaks of the connection that brought it. Held back beyond its end, it is dropped.
  virtual bool endsWithConnection(const std::string& /*subCmd*/) const { return false; }
};

}  // namespace velmora
