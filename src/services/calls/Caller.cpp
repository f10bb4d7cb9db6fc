#include "services/calls/Caller.h"

namespace velmora {
namespace {

constexpr qint64 NEXT_SESSION_MS = 1000;

}  // namespace

Caller::Caller()
    : merchantGone_(UserSession::instance().onEnd([this] { cancel(); })),
      lineChanged_(UserSession::instance().onLine([this](bool isUp) {
        if (!isUp) return lineIsBack_.stop();
        // The login that has brought it back may still close screens.
        lineIsBack_.start(0, [this] {
          for (auto& [call, waiting] : waiting_)
            if (!waiting.deadline.running()) ask(waiting);
        });
      })) {}

void Caller::keepAsking(std::function<void()> send, bool isLineUp) {
  Waiting& waiting = waiting_[calls_];
  waiting.send = std::move(send);
  waiting.reading = HandleToken::reading;
  const auto left = [this, call = calls_](EventObject&) {
    const auto found = waiting_.find(call);
    if (found != waiting_.end() && !found->second.deadline.running()) rest(found->second);
  };
  if (waiting.reading) waiting.reading->addEventListener(MVCEvent::TOKEN_DESTORY, Listener(bound(left)));
  isLineUp ? ask(waiting) : rest(waiting);
}

void Caller::ask(Waiting& waiting) {
  waiting.deadline.start(READ_MS, waiting.end);
  waiting.again.repeat(AGAIN_MS, [&waiting] {
    if (waiting.isWanted()) waiting.send();
  });
  waiting.send();
}

// Until the line is back, if a screen waits for it by then.
void Caller::rest(Waiting& waiting) {
  waiting.again.stop();
  waiting.deadline.stop();
  if (!waiting.isWanted()) waiting.deadline.start(0, waiting.end);
}

void Caller::lineIsGone() {
  for (auto& [call, waiting] : waiting_) rest(waiting);
}

bool Caller::isLostWithTheLine(quint64 call, const Failure* failure) {
  const auto found = waiting_.find(call);
  if (!failure || found == waiting_.end() || !found->second.isWanted()) return false;
  if (failure->code == ResultCode::FAIL_RECONNECT) {
    // The site has ended his session, and the next one is on its way. What it does not answer either has failed.
    found->second.again.start(NEXT_SESSION_MS, std::exchange(found->second.send, {}));
    return true;
  }
  if (failure->code != ResultCode::FAIL_NETWORK || !UserSession::instance().hasLostLine()) return false;
  rest(found->second);
  return true;
}

}  // namespace velmora
