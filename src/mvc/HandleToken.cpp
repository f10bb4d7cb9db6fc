#include "mvc/HandleToken.h"

#include "mvc/BeanBase.h"

namespace velmora {

HandleTokenPtr HandleToken::start(const RequestName& request, std::any data, int usualTimeoutMs) {
  const HandleTokenPtr token(new HandleToken);
  token->eventType = request;
  token->reqData_ = std::move(data);
  const int timeoutMs = request.timeoutMs > 0 ? request.timeoutMs : usualTimeoutMs;
  if (!request.onlyReads) token->wantedUntil_ = Clock::instance().now() + 2 * timeoutMs;
  // The running time-out keeps the token alive, so that the request is answered even if nobody else holds the token.
  token->timeout_.start(timeoutMs, [token, onlyReads = request.onlyReads] {
    token->isLate_ = onlyReads;
    token->settle({}, Failure{ResultCode::TIMEOUT});
  });
  return token;
}

void HandleToken::wrongTypes() const {
  throw MVCError(QString::fromUtf16(MVCError::PARAMETER_ERROR) + "：" + eventType);
}

void HandleToken::req(const std::shared_ptr<HandleBean>& bean) {
  if (destroyed_) return;
  if (!bean) throw MVCError("发起请求上行Handle为空，错误的事件为：" + eventType);
  bean->reqHandler(std::static_pointer_cast<HandleToken>(shared_from_this()));
}

void HandleToken::settle(std::any data, std::optional<Failure> failure) {
  if (destroyed_) return;
  if (isLate() && failure) return destory();  // ignore it: the screen was told of the time-out already
  // Timers do not run while the phone sleeps, so the time-out may be overdue. An answer this late counts as a time-out.
  if (!failure && Clock::instance().now() > wantedUntil_) return settle({}, Failure{ResultCode::TIMEOUT});
  const auto held = shared_from_this();  // a listener may release the last other reference to the token
  const auto reply = std::exchange(reply_, nullptr);
  resultData_ = std::move(data);
  failure_ = std::move(failure);
  dispatchEvent(MVCEvent(MVCEvent::TOKEN_RESULT));
  if (!reply) return;
  if (!destroyed_) destory();
  reply(*this);
}

void HandleToken::progress(const QString& label, int value) {
  if (destroyed_) return;
  progressLabel = label;
  progressValue = value;
  dispatchEvent(MVCEvent(MVCEvent::TOKEN_PROGRESS));
}

void HandleToken::destory() {
  const auto held = shared_from_this();  // stopping the time-out may release the last reference to the token
  destroyed_ = true;
  reply_ = nullptr;
  timeout_.stop();
  dispatchEvent(MVCEvent(MVCEvent::TOKEN_DESTORY));
}

}  // namespace velmora
