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

// Returns the one before it, if that is still to be done.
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
  // Between the two ends of a tap all that he reads on the screen stays as it is.
  if (pending->onlyReads_ && layer_.parent() && isPressed(*layer_.parent()))
    return Frames::next(bound([=, this] { answered(pending, token); }));
  const std::optional<Failure>& failure = token->failure();
  const bool isCutOff = failure && pending->onlyReads_ && UserSession::instance().hasLostLine();
  const auto failed = pending->failed_;
  if (failure && pending->cover_ == Cover::LOADING && (isCutOff || !failed)) return update();
  pending->cover_ = Cover::NONE;
  pending->failed_ = [](const Failure&) {};  // what comes all the same is shown
  if (!isCutOff && !(failure && token->isLate())) pendingRequests_.remove(pending);
  update();
  if (!failure) return pending->done_(*token);
  if (failed) return failed(*failure);
  // A hint would close the pop-ups of another screen; only what was not done is worth that.
  if (!pending->onlyReads_ || ViewNavigator::instance().isSeen(layer_)) showWarning(textOf(*failure, pending->words_));
}

void PendingRequests::tryAgain() {
  for (const Pointer& one : pendingRequests_)
    if (one->token_ && one->token_->failure()) one->token_.reset();
  update();
}

// Covers say what he waits for.
void PendingRequests::lineChanged(bool isUp) {
  if (cover_) std::exchange(cover_, nullptr)->destroy();
  isUp ? tryAgain() : update();
}

ChangeWatchPtr PendingRequests::watching(const Pointer& change) {
  PendingRequest* const one = change.get();
  one->ended = bound([this, one](const ChangeEnd& end) { hear(*one, end); });
  one->isUncovered = one->cover_ == Cover::NONE;
  // Also of who has put the phone away for a moment: he reads it when he is back.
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
  if (isSilence && change.hint) return waitNoMore(change, *end.failure);  // those words stay, but nothing comes
  const bool isHere = pendingRequests_.remove_if([&](const Pointer& one) { return one.get() == &change; }) > 0;
  if (!isHere || !change.isAwaited_) return;
  if (!end.answer.has_value()) {
    if (end.failure && !end.isTold) change.isAlert_ ? AlertView::say(end.words) : showWarning(end.words);
    return waitNoMore(change, end.failure.value_or(Failure{ResultCode::FAIL_CLIENT}));
  }
  if (end.isTold) return waitNoMore(change, Failure{ResultCode::TIMEOUT});  // he was not there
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

// Sends what is next, and shows what he waits for.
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
