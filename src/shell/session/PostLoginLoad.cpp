/*
 * Works through a fixed table of login steps, one request at a time. request() sends the current
 * step, its outcome reaches next(), and next() moves on or repeats the step by calling request()
 * again. start() drops a pending request and begins at the first step.
 */
#include "shell/session/PostLoginLoad.h"

#include "events/IMEvent.h"
#include "mvc/Framework.h"

namespace velmora {
namespace {

constexpr const IMEvent::LoginStep* STEPS[] = {
    &IMEvent::LOGIN_GET_SQL_DATA_TEAM,
    &IMEvent::LOGIN_GET_SQL_DATA_FRIEND,
    &IMEvent::LOGIN_GET_SQL_DATA_TIMESTAMP,
    &IMEvent::LOGIN_GET_SQL_DATA_CONTACT,
    &IMEvent::LOGIN_GET_SQL_DATA_SYSMEG,
    &IMEvent::LOGIN_GET_TIMESTAMP,
    &IMEvent::LOGIN_GET_TEAM,
    &IMEvent::LOGIN_GET_FRIEND,
    &IMEvent::LOGIN_GET_BLOCK,
    &IMEvent::LOGIN_GET_FRIEND_INFO,
    &IMEvent::LOGIN_GET_RECOMMEND,
    &IMEvent::LOGIN_START_LOCALTION,
    &IMEvent::LOGIN_GET_TEAM_INFO,
};

}  // namespace

void PostLoginLoad::start() {
  stop();
  step_ = 0;
  try_ = 0;
  request();
}

void PostLoginLoad::stop() {
  if (const auto token = std::exchange(token_, nullptr)) token->destory();
}

void PostLoginLoad::request() {
  token_ = HandleToken::make(
      *STEPS[step_], try_, [this](const Outcome<Nothing>& done) { next(bool(done)); }, TIMEOUT_MS);
  // Held here: the answer may come before the call returns, and with it the next request.
  const auto token = token_;
  token->req(Framework::getInstance().getControllerById(CONTROLLER));
}

void PostLoginLoad::next(bool done) {
  token_ = nullptr;
  if (done) {
    ++step_;
    try_ = 0;
  } else {
    ++try_;
  }
  // try_ counts the failures of this step. With TRIES = 3, it is sent with try_ 0, 1, 2 and 3; the
  // fourth failure makes try_ 4, and nothing more is requested.
  if (step_ < std::size(STEPS) && try_ <= TRIES) request();
}

}  // namespace velmora
