#pragma once

#include <QtCore/QString>
#include <functional>
#include <variant>

#include "mvc/ResultCode.h"

namespace velmora {

// An empty type, for requests that carry no data or have no data in their answer.
struct Nothing {
  bool operator==(const Nothing&) const = default;
};

// The reason why a request or a change has failed.
struct Failure {
  int code = ResultCode::TIMEOUT;
  QString text = {};   // for the merchant, sometimes with markup (isMarkedUp()); empty if there is no special one
  int serverCode = 0;  // the server's own error code, or a SocketErrorCode if the connection has failed; 0 if none
};

// The result of a request: its data, or a Failure.
template <class Data>
class [[nodiscard]] Outcome {
 public:
  Outcome(Data data) : state_(std::move(data)) {}
  Outcome(Failure failure) : state_(std::move(failure)) {}

  explicit operator bool() const { return state_.index() == 0; }
  const Data& operator*() const { return std::get<Data>(state_); }
  const Data* operator->() const { return &**this; }
  const Failure& failure() const { return std::get<Failure>(state_); }

 private:
  std::variant<Data, Failure> state_;
};

// A function that receives an outcome. It is normally called at most once. The reply given to a screen's req() may be
// called again, with the data of a ReadRequest that had timed out.
template <class Data>
using Reply = std::function<void(const Outcome<Data>&)>;

}  // namespace velmora
