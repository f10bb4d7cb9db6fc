#pragma once

#include <QtCore/QHash>
#include <list>

#include "mvc/BeanBase.h"
#include "runtime/Element.h"
#include "runtime/Subscription.h"

namespace velmora {

// Sends the requests of a screen to its controller: one in each frame, once the screen has had its first layout. While
// a request waits for its answer, a second one of the same type is refused: its reply is never called. After a
// time-out, the data of a ReadRequest may still arrive, as a second answer.
class RequestQueue : public CallbackOwner {
 public:
  using Hook = std::function<void(const HandleTokenPtr&)>;

  RequestQueue(Element& screen, Hook result, Hook progress)
      : screen_(screen), result_(std::move(result)), progress_(std::move(progress)) {}
  ~RequestQueue() { cancel(); }

  QString controllerId;
  bool silent = false;                                  // does not log the requests that it refuses
  std::function<void(HandleController&)> onController;  // called with the controller before each request

  // Sends a request. Its answer is passed to `result`, the function given to the constructor, and then to `reply`.
  template <class Asked, class Answered>
  void req(const Request<Asked, Answered>& request, const Asked& data, const Reply<Answered>& reply,
           int usualTimeoutMs) {
    Hook hear;
    if (reply) hear = [request, reply](const HandleTokenPtr& token) { reply(token->outcome(request)); };
    add(HandleToken::make(request, data, {}, usualTimeoutMs), std::move(hear));
  }
  // Sends a request, and passes its answer to `reply`. If the request ends without an answer, calls `closed`. Neither
  // is called after cancel(), or if the screen is destroyed already.
  void add(const HandleTokenPtr& token, Hook reply, std::function<void()> closed = {});
  HandleTokenPtr getTokenByEventType(const QString& type) const { return inFlight_.value(type); }
  // Ends all requests made so far. None of their callbacks is called any more. Requests that were not sent yet are
  // never sent; the others may still have an effect at the server.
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
