#pragma once

#include <QtCore/QString>
#include <functional>
#include <variant>

#include "mvc/ResultCode.h"

namespace velmora {

// What a request carries, or answers, when there is nothing to tell.
struct Nothing {
  bool operator==(const Nothing&) const = default;
};

// Why something that was asked for did not come about.
struct Failure {
  int code = ResultCode::TIMEOUT;  // a ResultCode
  QString text = {};               // for the merchant, plain; empty when nobody had words for it
  int serverCode = 0;              // the other side's own code, where it gave one
};

// The end of something that was asked for: its data, or a failure.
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

// Where an outcome goes. It is called once at most.
template <class Data>
using Reply = std::function<void(const Outcome<Data>&)>;

}  // namespace velmora
