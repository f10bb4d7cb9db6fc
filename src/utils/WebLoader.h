#pragma once

#include "runtime/EventDispatcher.h"
#include "runtime/Http.h"

namespace velmora {

// Base of the one-shot web loaders. A started request goes on until it is answered, whoever holds the loader meanwhile:
// make loaders with std::make_shared, and bind the listeners to their owner.
class WebLoader : public EventDispatcher {
 public:
  static constexpr char PROGRESS[] = "progress";
  static constexpr char ERROR[] = "error";

  // Ends it: nothing more is told.
  void close();
  // After an error: the request never left.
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
