#pragma once

#include <any>

#include "mvc/ResultCode.h"
#include "runtime/Clock.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

class HandleBean;
class HandleToken;
using HandleTokenPtr = std::shared_ptr<HandleToken>;

// What a token raises. It carries nothing but its type: read the token that is its target.
class MVCEvent : public EventObject {
 public:
  static constexpr char TOKEN_DESTORY[] = "tokenDestory";
  static constexpr char TOKEN_RESULT[] = "tokenResult";
  static constexpr char TOKEN_PROGRESS[] = "tokenProgress";

  using EventObject::EventObject;
};

// A request on its way from a screen through its controller to a model, and back. It answers itself with
// ResultCode::TIMEOUT when nobody has destroyed it in time.
class HandleToken : public EventDispatcher {
 public:
  static HandleTokenPtr make(const QString& eventType, std::any reqData = {}, int timeoutMs = 5000);

  QString eventType;  // a controller may re-aim a token before it passes it on
  std::any reqData;
  int resultCode = ResultCode::SUCCESS;
  std::any resultData;
  QString progressLabel;
  int progressValue = 0;

  // The data as this type; a default value where it is missing or something else.
  template <class T>
  T request() const {
    return read<T>(reqData);
  }
  template <class T>
  T answer() const {
    return read<T>(resultData);
  }

  void req(const std::shared_ptr<HandleBean>& bean);
  void result(int code, std::any data = {});
  void progress(const QString& label, int value = 0);
  // No answer follows; one that comes later is dropped.
  void destory();
  bool destroyed() const { return destroyed_; }

 private:
  HandleToken() = default;
  template <class T>
  static T read(const std::any& data) {
    const T* value = std::any_cast<T>(&data);
    return value ? *value : T{};
  }

  bool destroyed_ = false;
  Timer timeout_;
};

}  // namespace velmora
