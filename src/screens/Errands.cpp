/*
 * Decides when a screen's requests are sent, what covers them and who hears the result. Requests
 * wait in errands_: update() sends the oldest waiting one of a free type, and end() makes room and
 * calls update() again. Changes go past the queue: watch() starts them and hear() takes their end.
 * showCovers() works out the covers from both lists, so code that alters a list or a state has to
 * call it afterwards. Between interrupt() and resume() the ends of changes are stored.
 */
#include "screens/Errands.h"

#include "runtime/Finger.h"
#include "runtime/Frames.h"
#include "runtime/Stage.h"
#include "runtime/TextField.h"
#include "screens/BusyCover.h"
#include "screens/Placeholder.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// Looks from the newest end, so a write is compared with the latest of its type: after A and B,
// another A is sent and not taken for a second tap.
const Errand* Errands::lastOf(const QString& type) const {
  const auto last =
      std::find_if(errands_.rbegin(), errands_.rend(), [&](const Pointer& one) { return one->type_ == type; });
  return last == errands_.rend() ? nullptr : last->get();
}

bool Errands::hidesContent() const {
  return std::ranges::any_of(errands_, [](const Pointer& one) { return one->cover_ == Cover::LOADING; });
}

Errand& Errands::take(const Pointer& errand, bool differs) {
  // One that has failed makes way for the next, whatever that carries.
  errands_.remove_if([&](const Pointer& one) { return one->type_ == errand->type_ && one->state_ >= Errand::FAILED; });
  if (errand->onlyReads_) overtake(errand->type_);
  // lastOf() is asked again because the failed one that `differs` was measured against may be gone
  // by now; then the same write is taken. A refused errand is kept in refused_, as the caller goes
  // on using the returned reference.
  if (layer_.destroyed() || (!errand->onlyReads_ && !differs && lastOf(errand->type_))) return *(refused_ = errand);
  errands_.push_back(errand);
  update();
  return *errand;
}

// Only what has reached the controller is waited for, and not for as long as if he still wanted it.
void Errands::overtake(const QString& type) {
  HandleTokenPtr unsent;
  errands_.remove_if([&](const Pointer& one) {
    if (one->type_ != type) return false;
    if (!one->hasToken()) return true;
    if (std::exchange(one->state_, Errand::OVERTAKEN) != Errand::OVERTAKEN)
      callLater(HandleToken::TIMEOUT_MS, [token = one->token_] {
        if (!token->destroyed()) token->destory();
      });
    if (one->token_ != queue_.getTokenByEventType(type)) unsent = one->token_;
    return false;
  });
  // Destroyed after the walk, as this may lead to end(), which removes from the same list. One
  // pointer is enough: update() lets one errand of a type have a token.
  if (unsent) unsent->destory();
}

// One that is still covered is a second tap; after that the new one joins what is under way.
Errand& Errands::watch(const Pointer& errand, std::list<Pointer>::iterator former) {
  if (layer_.destroyed() || (former != changes_.end() && (*former)->isWaitedFor_)) return *(refused_ = errand);
  // make_() may end the change at once, and hear() then alters changes_, so the iterator `former`
  // cannot be relied on after it.
  const Pointer held = errand, before = former == changes_.end() ? nullptr : *former;
  errand->watch_ = std::make_shared<ChangeWatch>(ChangeWatch{
      .ended = bound([this, weak = std::weak_ptr(errand)](const ChangeEnd& end) {
        if (const Pointer held = weak.lock()) hear(held, end);
      }),
      .isInFront =
          [this, alive = alive(), weak = std::weak_ptr(errand)] {
            const Pointer held = weak.lock();
            // `alive` comes first: the watch can outlast this object, and isSeen() needs it.
            return !alive.expired() && held && !held->isLeft_ && isSeen() && ViewNavigator::instance().appIsActivate;
          },
      .late = bound([this, weak = std::weak_ptr(errand)](const QString& words) {
        if (const Pointer held = weak.lock()) loseHisPatience(*held, words);
      })});
  changes_.push_back(errand);
  showCovers();
  held->make_();
  if (before) forget(before);
  if (!held->watch_) refused_ = held;  // it has ended already, and its caller may still say more of it
  return *held;
}

bool Errands::isSeen() const {
  return !isCovered_ && ViewNavigator::instance().isSeen(layer_);
}

void Errands::loseHisPatience(Errand& errand, const QString& words) {
  errand.isWaitedFor_ = false;
  showCovers();
  if (isSeen()) showWarning(words);
  listen(true);
}

// To what he touches or types from now on, a late end does nothing.
void Errands::listen(bool isOn) {
  Stage* const stage = layer_.stage();
  if (!stage) return;
  for (const char* deed : {TouchEvent::DOWN, EventObject::CHANGE}) {
    // Removed in both cases, so a second listen(true) does not leave two listeners.
    stage->removeEventListener(deed, listener(this, &Errands::onDeed), true);
    if (isOn) stage->addEventListener(deed, listener(this, &Errands::onDeed), true);
  }
}

void Errands::onDeed(EventObject& event) {
  const bool isTyped = event.type() == EventObject::CHANGE;
  if (!isSeen() || (isTyped && !dynamic_cast<const TextField*>(event.target()))) return;
  listen(false);
  for (const Pointer& one : changes_) one->isLeft_ = one->isLeft_ || !one->isWaitedFor_;
}

// An errand and its watch hold each other.
void Errands::forget(const Pointer& change) {
  change->watch_.reset();
  // clear() passes a reference into changes_ itself; the copy stays valid while the entry is
  // erased.
  changes_.remove(Pointer(change));
}

void Errands::hear(const Pointer& errand, const ChangeEnd& end) {
  const bool isAnswer = std::exchange(errand->isWaitedFor_, false);
  const auto tell = [isAnswer](const QString& words, bool isDone) {
    isAnswer ? isDone ? showSuccess(words) : showWarning(words) : tellEnd(words, isDone);
  };
  // The end waits in end_ until resume() hands it in again. isWaitedFor_ is false by then, so it
  // is told through tellEnd().
  if (isCovered_) {
    errand->end_ = end;
    return;
  }
  forget(errand);
  showCovers();
  if (errand->isLeft_) return;
  if (!end.isTold && end.failure)
    tell(textOf({.text = end.failure->text}, errand->words_.isEmpty() ? end.words : errand->words_), false);
  if (!end.isTold && !end.failure && !errand->isQuiet_ && !end.words.isEmpty()) tell(end.words, true);
  if (end.failure && errand->failed_) errand->failed_(*end.failure);
  if (end.answer.has_value()) errand->made_(end);
}

void Errands::resume() {
  // Has to come first: otherwise restart() would set INTERRUPTED again and hear() would store the
  // ends once more.
  isCovered_ = false;
  restart(Errand::INTERRUPTED);
  for (const Pointer& one : std::list(changes_))
    if (one->end_) hear(one, *std::exchange(one->end_, {}));
  if (!changes_.empty()) listen(true);
}

void Errands::interrupt() {
  isCovered_ = true;
  for (const Pointer& one : changes_) one->isWaitedFor_ = false;
  // A write that has failed stays for the button of the placeholder. A missed read stays too, and
  // is read again on resume().
  errands_.remove_if([](const Pointer& one) {
    return one->state_ == Errand::OVERTAKEN || (!one->onlyReads_ && one->state_ != Errand::FAILED);
  });
  for (const Pointer& one : errands_)
    if (one->state_ != Errand::FAILED) one->state_ = Errand::INTERRUPTED;
  showCovers();
}

void Errands::clear() {
  errands_.clear();
  while (!changes_.empty()) forget(changes_.front());
  showCovers();
}

void Errands::restart(Errand::State state) {
  // If the line comes back while another screen is in front, a failed read turns from FAILED to
  // INTERRUPTED, and resume() sends it.
  for (const Pointer& one : errands_)
    if (one->state_ == state) one->state_ = isCovered_ ? Errand::INTERRUPTED : Errand::WAITING;
  update();
}

// Covers say what he waits for.
void Errands::lineChanged(bool isUp) {
  for (const Errand::State state : {Errand::FAILED, Errand::MISSED})
    if (isUp) restart(state);
  if (cover_) std::exchange(cover_, nullptr)->destroy();
  showCovers();
}

void Errands::update() {
  // With writes A1, A2 and B1 waiting, A1 and B1 are sent; A2 follows when end() has removed A1.
  // An overtaken read blocks its type in the same way until it ends.
  QSet<QString> taken;
  for (const Pointer& one : errands_)
    if (one->hasToken()) taken.insert(one->type_);
  for (const Pointer& one : errands_) {
    if (one->state_ != Errand::WAITING || taken.contains(one->type_)) continue;
    taken.insert(one->type_);
    send(one);
  }
  showCovers();
}

void Errands::send(const Pointer& errand) {
  errand->state_ = Errand::UNDER_WAY;
  errand->token_ = errand->makeToken_();
  queue_.add(
      errand->token_, [this, errand](const HandleTokenPtr& token) { answered(errand, *token); },
      [this, errand] { end(errand); });
}

void Errands::answered(const Pointer& errand, const HandleToken& token) {
  if (errand->state_ == Errand::OVERTAKEN) return end(errand);
  // Between the two ends of a tap all that he reads on the screen stays as it is.
  if (errand->onlyReads_ && layer_.parent() && isPressed(*layer_.parent()))
    return Frames::next(bound([this, errand, answer = errand->token_] {
      // By the next frame a newer choice may have removed the errand, or it may have been sent
      // again with another token. INTERRUPTED is tested too, as it leaves token_ unchanged.
      const bool isAwaited = std::ranges::count(errands_, errand) > 0 && errand->state_ != Errand::INTERRUPTED;
      if (isAwaited && errand->token_ == answer) answered(errand, *answer);
    }));
  const std::optional<Failure>& failure = token.failure();
  const bool isCutOff = failure && errand->onlyReads_ && UserSession::instance().hasLostLine();
  // The errand stays listed, and the placeholder offers another try. A handler from orElse()
  // prevents that, but not for a read cut off by a lost line.
  if (failure && errand->cover_ == Cover::LOADING && (isCutOff || !errand->failed_)) {
    errand->state_ = Errand::FAILED;
    return update();
  }
  const auto failed = errand->failed_;
  // Stays listed without cover or caption, so an answer that comes after all still runs done_. The
  // empty handler keeps a further failure from being told twice; `failed` was copied above to
  // report this one.
  if (isCutOff || (failure && token.isLate())) {
    errand->state_ = Errand::MISSED;
    errand->cover_ = Cover::NONE;
    errand->caption_.clear();
    errand->failed_ = [](const Failure&) {};
    update();
  } else {
    end(errand);
  }
  // The errand is off the list by now, so the same write asked for inside done_ is not taken for a
  // second tap of this one.
  if (!failure) return errand->done_(token);
  if (failed) return failed(*failure);
  // A hint would close the pop-ups of another screen; only what was not done is worth that.
  if (!errand->onlyReads_ || ViewNavigator::instance().isInFront(layer_)) showWarning(textOf(*failure, errand->words_));
}

void Errands::end(const Pointer& errand) {
  errands_.remove(errand);
  update();
}

void Errands::showCovers() {
  if (layer_.destroyed()) return;
  const bool hides = hidesContent();
  bool waits = false;
  const Errand* failed = nullptr;
  for (const Pointer& one : errands_) {
    if (one->state_ == Errand::FAILED) failed = one.get();
    waits |= one->cover_ != Cover::NONE && one->state_ != Errand::FAILED && one->state_ != Errand::INTERRUPTED;
  }
  for (const Pointer& one : changes_) waits |= one->cover_ != Cover::NONE && one->isWaitedFor_;
  if (hides && !placeholder_) {
    placeholder_ = std::make_shared<Placeholder>([this] { restart(Errand::FAILED); });
    layer_.addElementAt(placeholder_, 0);
  }
  // placeholder_ is set here: a FAILED errand has Cover::LOADING, so `hides` was true above.
  if (failed)
    placeholder_->showFailed(textOf(*failed->token_->failure(), failed->words_));
  else if (placeholder_)
    hides ? placeholder_->showBlank() : placeholder_->hide();
  if (waits && !cover_) cover_ = layer_.add<BusyCover>([this] { return caption(); });
  if (!waits && cover_) std::exchange(cover_, nullptr)->destroy();
}

QString Errands::caption() const {
  // The oldest request with a caption wins, then the oldest change.
  for (const auto* const list : {&errands_, &changes_})
    for (const Pointer& one : *list)
      if (!one->caption_.isEmpty()) return one->caption_;
  return UserSession::instance().hasLostLine() ? Placeholder::NO_LINE : QString();
}

}  // namespace velmora
