#pragma once

#include "runtime/EventDispatcher.h"
#include "runtime/Http.h"

namespace velmora {

// The base of classes that send one web request. Create the object with std::make_shared: it then lives until the
// request is answered, even if you release it. Wrap each listener in your own object's bound(), so that it is not
// called after your object was destroyed.
class WebLoader : public EventDispatcher {
 public:
  static constexpr char PROGRESS[] = "progress";
  static constexpr char ERROR[] = "error";

  // Cancels the request. No further event is sent.
  void close();
  // After an error: true if the request never reached a server. It had no effect then, and can safely be sent again.
  bool isUnsent() const { return isUnsent_; }

 protected:
  void send(const HttpRequest& request);
  virtual void answered(const HttpReply& reply) = 0;
  virtual void progressed(qint64, qint64) {}

 private:
  Subscription call_;
  bool isUnsent_ = false;
};

}  // namespace velmora
