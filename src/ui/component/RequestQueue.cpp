#include "ui/component/RequestQueue.h"

#include "mvc/Framework.h"
#include "runtime/Frames.h"
#include "ui/core/IDestroyable.h"

namespace velmora {

void RequestQueue::add(const HandleTokenPtr& token, Hook reply, std::function<void()> closed) {
  if (const auto* screen = dynamic_cast<IDestroyable*>(&screen_); screen && screen->destroyed())
    return token->destory();
  ends_.insert(token.get(), {std::move(reply), std::move(closed)});
  if (const auto former = inFlight_.value(token->eventType); former && former->isLate()) drop(former);
  // Listens to the token even before it is sent: it may time out in the queue, and the screen must be told of that.
  listen(token, true);
  queue_.push_back(token);
  if (!frames_) frames_ = Frames::each([this] { step(); });
}

void RequestQueue::listen(const HandleTokenPtr& token, bool on) {
  for (const char* type : {MVCEvent::TOKEN_RESULT, MVCEvent::TOKEN_DESTORY, MVCEvent::TOKEN_PROGRESS})
    on ? token->addEventListener(type, listener(this, &RequestQueue::onToken))
       : token->removeEventListener(type, listener(this, &RequestQueue::onToken));
}

void RequestQueue::step() {
  if (queue_.empty()) return frames_.end();
  if (!screen_.initialized()) return;
  const HandleTokenPtr token = queue_.front();
  queue_.pop_front();
  // A request that is refused below gets no answer. Destroying its token calls its `closed` callback instead.
  auto refused = qScopeGuard([&] { token->destory(); });
  QString error;
  if (token->eventType.isEmpty()) error += "ERROR Token中事件类型为空";
  if (inFlight_.contains(token->eventType)) error += "ERROR 重复请求";
  const auto controller = Framework::getInstance().getControllerById(controllerId);
  if (!controller) error += "ERROR 在框架中未找到指定的控制器:" + controllerId;
  if (controller && onController) onController(*controller);
  if (!error.isEmpty()) {
    if (!silent) DLogger::log(error);
    return;
  }
  refused.dismiss();
  inFlight_.insert(token->eventType, token);
  token->req(controller);
}

void RequestQueue::forget(const HandleTokenPtr& token) {
  listen(token, false);
  queue_.remove(token);
  // Searches for the token, not for its type: a controller may have changed the type since.
  for (auto at = inFlight_.begin(); at != inFlight_.end(); ++at)
    if (at.value() == token) {
      inFlight_.erase(at);
      return;
    }
}

void RequestQueue::drop(const HandleTokenPtr& token) {
  ends_.remove(token.get());
  forget(token);
  token->destory();
}

void RequestQueue::onToken(EventObject& event) {
  const auto token = std::static_pointer_cast<HandleToken>(event.target()->shared_from_this());
  const auto held = screen_.weak_from_this().lock();  // the screen may be removed while it handles the answer
  if (event.type() == QLatin1String(MVCEvent::TOKEN_PROGRESS)) return progress_(token);
  const Ends ends = ends_.take(token.get());
  const bool isAnswer = event.type() == QLatin1String(MVCEvent::TOKEN_RESULT);
  const bool mayFollow = isAnswer && token->isLate() && inFlight_.values().contains(token);
  mayFollow ? void(ends_.insert(token.get(), {ends.reply, {}})) : forget(token);
  if (!isAnswer) {
    if (ends.closed) ends.closed();
    return;
  }
  if (!mayFollow) token->destory();
  result_(token);
  if (ends.reply) ends.reply(token);
}

void RequestQueue::cancel() {
  frames_.end();
  for (const auto& token : std::list(queue_)) drop(token);
  for (const auto& token : inFlight_.values()) drop(token);
}

}  // namespace velmora
