#include "screens/Errands.h"

#include "screens/BusyCover.h"
#include "screens/Placeholder.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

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
  errands_.remove_if([&](const Pointer& one) { return one->type_ == errand->type_ && one->state_ == Errand::FAILED; });
  if (errand->onlyReads_) overtake(errand->type_);
  if (layer_.destroyed() || (!errand->onlyReads_ && !differs && lastOf(errand->type_))) return *(refused_ = errand);
  errands_.push_back(errand);
  update();
  return *errand;
}

// Only what has reached the controller is waited for.
void Errands::overtake(const QString& type) {
  HandleTokenPtr unsent;
  errands_.remove_if([&](const Pointer& one) {
    if (one->type_ != type) return false;
    if (!one->hasToken()) return true;
    one->state_ = Errand::OVERTAKEN;
    if (one->token_ != queue_.getTokenByEventType(type)) unsent = one->token_;
    return false;
  });
  if (unsent) unsent->destory();
}

void Errands::interrupt() {
  errands_.remove_if([](const Pointer& one) {
    return one->state_ == Errand::OVERTAKEN || (!one->onlyReads_ && one->state_ != Errand::FAILED);
  });
  for (const Pointer& one : errands_)
    if (one->state_ != Errand::FAILED) one->state_ = Errand::INTERRUPTED;
  showCovers();
}

void Errands::clear() {
  errands_.clear();
  showCovers();
}

void Errands::restart(Errand::State state) {
  for (const Pointer& one : errands_)
    if (one->state_ == state) one->state_ = Errand::WAITING;
  update();
}

void Errands::update() {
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
  const std::optional<Failure>& failure = token.failure();
  if (failure && !errand->failed_ && errand->cover_ == Cover::LOADING) {
    errand->state_ = Errand::FAILED;
    return update();
  }
  end(errand);
  if (!failure) return errand->done_(token);
  if (errand->failed_) return errand->failed_(*failure);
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
  if (hides && !placeholder_) {
    placeholder_ = std::make_shared<Placeholder>([this] { restart(Errand::FAILED); });
    layer_.addElementAt(placeholder_, 0);
  }
  if (failed)
    placeholder_->showFailed(textOf(*failed->token_->failure(), failed->words_));
  else if (placeholder_)
    hides ? placeholder_->showBlank() : placeholder_->hide();
  if (waits && !cover_) cover_ = layer_.add<BusyCover>([this] { return caption(); });
  if (!waits && cover_) std::exchange(cover_, nullptr)->destroy();
}

QString Errands::caption() const {
  const auto said = std::ranges::find_if(errands_, [](const Pointer& one) { return !one->caption_.isEmpty(); });
  return said == errands_.end() ? QString() : (*said)->caption_;
}

}  // namespace velmora
