#pragma once

#include "services/calls/WebCalls.h"

namespace velmora {

// Calls of the web service that keeps a shop's appointments and comments.
class ShopCalls {
 public:
  Call get(const QString& operation, const Parameters& query = {}) {
    return web_.get("/yellowpage/" + operation, query);
  }

 private:
  WebCalls web_;
};

// Returns a reply that passes the outcome on. If the server's answer was unreadable, `words` replaces the failure's
// text.
template <class Data>
Reply<Data> sayingIfUnreadable(const QString& words, const Reply<Data>& reply) {
  return [words, reply](const Outcome<Data>& outcome) {
    const int code = outcome ? int(ResultCode::SUCCESS) : outcome.failure().code;
    const bool isUnreadable = code == ResultCode::FAIL_SERVER || code == ResultCode::FAIL_SERVER_DATA;
    reply(isUnreadable ? Outcome<Data>(Failure{code, words}) : outcome);
  };
}

}  // namespace velmora
