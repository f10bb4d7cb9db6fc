#include "mvc/HandleToken.h"

#include "mvc/BeanBase.h"

namespace velmora {

HandleTokenPtr HandleToken::make(const QString& eventType, std::any reqData, int timeoutMs) {
  const HandleTokenPtr token(new HandleToken);
  token->eventType = eventType;
  token->reqData = std::move(reqData);
  // The running time-out keeps the token: a model may hold it for longer than the screen that asked.
  token->timeout_.start(timeoutMs, [token] { token->result(ResultCode::TIMEOUT); });
  return token;
}

void HandleToken::req(const std::shared_ptr<HandleBean>& bean) {
  if (destroyed_) return;
  if (!bean) throw MVCError("发起请求上行Handle为空，错误的事件为：" + eventType);
  bean->reqHandler(std::static_pointer_cast<HandleToken>(shared_from_this()));
}

void HandleToken::result(int code, std::any data) {
  if (destroyed_) return;
  resultCode = code;
  resultData = std::move(data);
  dispatchEvent(MVCEvent(MVCEvent::TOKEN_RESULT));
}

void HandleToken::progress(const QString& label, int value) {
  if (destroyed_) return;
  progressLabel = label;
  progressValue = value;
  dispatchEvent(MVCEvent(MVCEvent::TOKEN_PROGRESS));
}

void HandleToken::destory() {
  const auto held = shared_from_this();  // the time-out may be the last to hold it
  destroyed_ = true;
  timeout_.stop();
  dispatchEvent(MVCEvent(MVCEvent::TOKEN_DESTORY));
}

}  // namespace velmora
