#pragma once

#include <QtCore/QHash>
#include <list>

#include "mvc/BeanBase.h"
#include "runtime/Element.h"
#include "runtime/Subscription.h"

namespace velmora {

// The requests of a screen to its controller: one goes out per frame, at most one of a kind is on its way, and each is
// answered once. Nothing goes out before the screen had its first layout.
class RequestQueue : public Owner {
 public:
  using Answer = std::function<void(const HandleTokenPtr&)>;

  RequestQueue(Element& screen, Answer result, Answer progress)
      : screen_(screen), result_(std::move(result)), progress_(std::move(progress)) {}
  ~RequestQueue() { cancel(); }

  QString controllerId;
  bool silent = false;                                  // says nothing of the requests that it refuses
  std::function<void(HandleController&)> onController;  // told of the controller before each request

  void req(const QString& type, std::any data, int timeoutMs);
  HandleTokenPtr getTokenByEventType(const QString& type) const { return inFlight_.value(type); }
  // Nothing is heard of the requests made so far.
  void cancel();

 private:
  void step();
  void forget(const HandleTokenPtr& token);
  void listen(const HandleTokenPtr& token, bool on);
  void onToken(EventObject& event);

  Element& screen_;
  Answer result_, progress_;
  std::list<HandleTokenPtr> queue_;
  QHash<QString, HandleTokenPtr> inFlight_;
  Subscription frames_;
};

}  // namespace velmora
