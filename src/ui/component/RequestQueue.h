#pragma once

#include <QtCore/QHash>
#include <list>

#include "mvc/BeanBase.h"
#include "runtime/Element.h"
#include "runtime/Subscription.h"

namespace velmora {

// The requests of a screen to its controller: one goes out per frame, at most one of a kind is on its way, and each is
// answered once. Nothing goes out before the screen had its first layout. Of a read that has run out of time the data
// still come, in a second answer, unless another one of its kind has been sent since.
class RequestQueue : public CallbackOwner {
 public:
  using Hook = std::function<void(const HandleTokenPtr&)>;

  RequestQueue(Element& screen, Hook result, Hook progress)
      : screen_(screen), result_(std::move(result)), progress_(std::move(progress)) {}
  ~RequestQueue() { cancel(); }

  QString controllerId;
  bool silent = false;                                  // says nothing of the requests that it refuses
  std::function<void(HandleController&)> onController;  // told of the controller before each request

  // The answer goes to the result hook, and then to the reply.
  template <class Asked, class Answered>
  void req(const Request<Asked, Answered>& request, const Asked& data, const Reply<Answered>& reply,
           int usualTimeoutMs) {
    Hook hear;
    if (reply) hear = [request, reply](const HandleTokenPtr& token) { reply(token->outcome(request)); };
    add(HandleToken::make(request, data, {}, usualTimeoutMs), std::move(hear));
  }
  // `closed` hears when the token ends without an answer, but for cancel().
  void add(const HandleTokenPtr& token, Hook reply, std::function<void()> closed = {});
  HandleTokenPtr getTokenByEventType(const QString& type) const { return inFlight_.value(type); }
  // Nothing is heard of the requests made so far.
  void cancel();

 private:
  struct Ends {
    Hook reply;
    std::function<void()> closed;
  };

  void step();
  void forget(const HandleTokenPtr& token);
  void drop(const HandleTokenPtr& token);
  void listen(const HandleTokenPtr& token, bool on);
  void onToken(EventObject& event);

  Element& screen_;
  Hook result_, progress_;
  std::list<HandleTokenPtr> queue_;
  QHash<QString, HandleTokenPtr> inFlight_;
  QHash<const HandleToken*, Ends> ends_;
  Subscription frames_;
};

}  // namespace velmora
