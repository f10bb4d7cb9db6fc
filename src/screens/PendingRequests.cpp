#include "screens/PendingRequests.h"

#include "runtime/Frames.h"
#include "runtime/UserInput.h"
#include "screens/BusyCover.h"
#include "screens/Placeholder.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

bool PendingRequests::hidesContent() const {
  return std::ranges::any_of(pendingRequests_, [](const Pointer& one) { return one->cover_ == Cover::LOADING; });
}

// Removes the earlier requests of the same type that `pending` replaces. If `pending` is a read, these are all of them.
// Otherwise, these are only failed requests whose failure is shown in place of the content. Returns the last remaining
// request or change of this type that the screen waits for; null if there is none.
PendingRequests::Pointer PendingRequests::makeWay(const PendingRequest& pending) {
  Pointer former;
  for (const Pointer& one : std::list(pendingRequests_)) {
    if (one->type_ != pending.type_ || !one->isAwaited_) continue;
    const bool isOver = pending.onlyReads_ || one->isShown();
    if (!isOver) former = one;
    if (isOver) pendingRequests_.remove(one);
    if (isOver && one->token_) one->token_->destory();
  }
  return former;
}

void PendingRequests::answered(const Pointer& pending, const HandleTokenPtr& token) {
  if (std::ranges::count(pendingRequests_, pending) == 0 || pending->token_ != token) return;
  // Do not change the content while the merchant is about to tap on it: the tap could hit something else.
  if (pending->onlyReads_ && layer_.parent() && isPressed(*layer_.parent()))
    return Frames::next(bound([=, this] { answered(pending, token); }));
  const std::optional<Failure>& failure = token->failure();
  const bool isCutOff = failure && pending->onlyReads_ && UserSession::instance().hasLostLine();
  const auto failed = pending->failed_;
  if (failure && pending->cover_ == Cover::LOADING && (isCutOff || !failed)) return update();
  pending->cover_ = Cover::NONE;
  // The request may be answered a second time, after a time-out or because it was repeated. Do not report a second
  // failure: the merchant knows already.
  pending->failed_ = [](const Failure&) {};
  if (!isCutOff && !(failure && token->isLate())) pendingRequests_.remove(pending);
  update();
  if (!failure) return pending->done_(*token);
  if (failed) return failed(*failure);
  // Do not show the failure of a read while another screen is in front: the merchant no longer waits for the data. Show
  // any other failure wherever the merchant is.
  if (!pending->onlyReads_ || ViewNavigator::instance().isSeen(layer_)) showWarning(textOf(*failure, pending->words_));
}

void PendingRequests::tryAgain() {
  for (const Pointer& one : pendingRequests_)
    if (one->token_ && one->token_->failure()) one->token_.reset();
  update();
}

// Replaces the busy cover, since its text depends on the connection to the IM server. When the connection is back,
// repeats failed requests.
void PendingRequests::lineChanged(bool isUp) {
  if (cover_) std::exchange(cover_, nullptr)->destroy();
  isUp ? tryAgain() : update();
}

ChangeWatchPtr PendingRequests::watching(const Pointer& change) {
  PendingRequest* const one = change.get();
  one->ended = bound([this, one](const ChangeEnd& end) { hear(*one, end); });
  one->isUncovered = one->cover_ == Cover::NONE;
  // Also true while the app is in the background: the merchant reads the result on this screen when they return to the
  // app.
  one->isInFront = [this, one] { return one->isAwaited_ && ViewNavigator::instance().isSeen(layer_); };
  const auto putAway = bound([this, weak = std::weak_ptr(change)] {
    const Pointer late = weak.lock();
    if (late && std::exchange(late->hint, {}))
      Frames::next(bound([this, late] { waitNoMore(*late, Failure{ResultCode::TIMEOUT}); }));
  });
  one->late = bound([this, one, putAway](const QString& words) {
    if (one->isInFront()) one->hint = showLasting(words, putAway);
    if (!one->hint) waitNoMore(*one, Failure{ResultCode::TIMEOUT});
  });
  update();
  return {change, one};
}

void PendingRequests::hear(PendingRequest& change, const ChangeEnd& end) {
  const bool isSilence = end.failure && end.failure->code == ResultCode::TIMEOUT;
  if (isSilence && !end.isTold) change.late(end.words);
  // The change has ended without an answer. Stop waiting for it, but keep the hint open that asks the merchant to check
  // the result.
  if (isSilence && change.hint) return waitNoMore(change, *end.failure);
  const bool isHere = pendingRequests_.remove_if([&](const Pointer& one) { return one.get() == &change; }) > 0;
  if (!isHere || !change.isAwaited_) return;
  if (!end.answer.has_value()) {
    if (end.failure && !end.isTold) change.isAlert_ ? AlertView::say(end.words) : showWarning(end.words);
    return waitNoMore(change, end.failure.value_or(Failure{ResultCode::FAIL_CLIENT}));
  }
  // The change has succeeded, but the merchant learns of it elsewhere, so this screen must not react to it: do not call
  // the function given to ask(). Call only the one given to orElse(). It takes no success, so it receives TIMEOUT,
  // which means that this screen does not know the result.
  if (end.isTold) return waitNoMore(change, Failure{ResultCode::TIMEOUT});
  change.isAwaited_ = false;
  update();
  if (!change.isQuiet_ && !end.words.isEmpty()) showSuccess(end.words);
  change.made_(end.answer);
}

void PendingRequests::waitNoMore(PendingRequest& change, const Failure& why) {
  if (!std::exchange(change.isAwaited_, false)) return;
  update();
  if (const auto failed = change.failed_) failed(why);
}

void PendingRequests::interrupt() {
  isCovered_ = true;
  pendingRequests_.remove_if([](const Pointer& one) { return !one->made_ && !one->onlyReads_ && !one->isShown(); });
  for (const Pointer& one : std::list(pendingRequests_)) {
    if (!one->isShown()) one->token_.reset();
    if (const auto words = std::exchange(one->hint, {})) showPassingHint(*words, false);
    if (one->made_) waitNoMore(*one, Failure{ResultCode::TIMEOUT});
  }
  update();
}

void PendingRequests::leave() {
  for (const Pointer& one : std::list(pendingRequests_)) {
    if (const auto words = std::exchange(one->hint, {})) showPassingHint(*words, false);
    if (one->made_) abandonChange(*one);
  }
}

void PendingRequests::resume() {
  isCovered_ = false;
  update();
}

void PendingRequests::clear() {
  leave();
  const std::list<Pointer> gone = std::exchange(pendingRequests_, {});
  last_.reset();
  update();
}

// Sends the next requests, and updates the busy cover and the placeholder.
void PendingRequests::update() {
  if (layer_.destroyed()) return;
  QSet<QString> taken;
  Pointer failed, awaited;
  for (const Pointer& one : pendingRequests_) {
    if (one->isShown()) failed = one;
    if (one->cover_ != Cover::NONE && !one->isShown() && one->isAwaited_ && !isCovered_) awaited = one;
    const bool isNext = !taken.contains(one->type_) && !one->token_ && one->makeToken_;
    taken.insert(one->type_);
    if (!isNext || (isCovered_ && one->onlyReads_)) continue;
    one->token_ = one->makeToken_();
    queue_.add(
        one->token_, [this, one](const HandleTokenPtr& token) { answered(one, token); },
        [this, one] {
          pendingRequests_.remove(one);
          update();
        });
  }
  if (hidesContent() && !placeholder_) {
    placeholder_ = std::make_shared<Placeholder>([this] { tryAgain(); });
    layer_.addElementAt(placeholder_, 0);
  }
  if (failed)
    placeholder_->showFailed(textOf(*failed->token_->failure(), failed->words_));
  else if (placeholder_)
    hidesContent() ? placeholder_->showBlank() : placeholder_->hide();
  if (awaited && !cover_)
    cover_ = layer_.add<BusyCover>([one = std::weak_ptr(awaited)] {
      const QString caption = one.expired() ? QString() : one.lock()->caption_;
      return caption.isEmpty() && UserSession::instance().hasLostLine() ? Placeholder::NO_LINE : caption;
    });
  if (!awaited && cover_) std::exchange(cover_, nullptr)->destroy();
}

}  // namespace velmora
