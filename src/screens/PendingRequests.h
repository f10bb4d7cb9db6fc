#pragma once

#include <list>

#include "model/UserSession.h"
#include "services/changes/ChangeWatch.h"
#include "ui/component/Group.h"
#include "ui/component/RequestQueue.h"

namespace velmora {

class BusyCover;
class Placeholder;

// What the merchant sees while a request is under way.
enum class Cover {
  NONE,
  BUSY,     // a busy cover
  LOADING,  // that, and nothing of the content; a failure stands in its place, with a button to try again
};

// One thing that a screen has asked for. What ask() returns can still be told what a failure means:
//
//   ask(CONFIRM_ORDER, id, Cover::BUSY, [this] { close(); }).orSay("确认失败！");
class PendingRequest : ChangeWatch {
 public:
  // What its cover says meanwhile.
  PendingRequest& withCaption(const QString& text) {
    caption_ = text;
    return *this;
  }
  // The screen's words for a failure that brings none of the server's.
  PendingRequest& orSay(const QString& text) {
    words_ = text;
    return *this;
  }
  // The screen deals with a failure by itself, and nothing is shown. Of a change the merchant hears anyway, and this
  // runs once when it has ended without success, or the screen waits no more: silence is a TIMEOUT, and what he does
  // not want after all a FAIL_CLIENT.
  PendingRequest& orElse(std::function<void(const Failure&)> failed) {
    failed_ = std::move(failed);
    return *this;
  }
  // The words of a refusal stay until he has read them.
  PendingRequest& withFailureAlert() {
    isAlert_ = true;
    return *this;
  }
  // The screen shows the success of a change by itself.
  PendingRequest& withoutSuccessHint() {
    isQuiet_ = true;
    return *this;
  }

 private:
  friend class PendingRequests;
  // A failure that stands in place of the content.
  bool isShown() const { return cover_ == Cover::LOADING && token_ && token_->failure(); }

  QString type_, caption_, words_;
  std::any data_;
  Cover cover_ = Cover::NONE;
  std::function<void(const Failure&)> failed_;

  // Of a request
  bool onlyReads_ = false;
  std::function<HandleTokenPtr()> makeToken_;
  std::function<void(const HandleToken&)> done_;
  HandleTokenPtr token_;  // none until it is sent

  // Of a change
  bool isQuiet_ = false, isAlert_ = false;
  std::function<void(const std::any& answer)> made_;
  bool isAwaited_ = true;
};

// All that a screen or a panel has asked for and that has not ended, with the covers that belong to it.
//
// Of each type one request is under way at a time. A read takes the place of the one before it. Writes are sent in
// their order, each when the one before it has ended; one that carries the same as that is taken for a second tap and
// dropped.
//
// A read that comes after its time-out still fills the screen, unless he has chosen something else. What a broken line
// has cut off is read once more when it is back.
//
// A change is the merchant's, and the screen only waits for it: until it ends, another screen comes, or he has put away
// the words that no answer has come. An end after that is told as anywhere else, and the screen stays as it is.
class PendingRequests : public CallbackOwner {
 public:
  // The covers go into the layer.
  PendingRequests(RequestQueue& queue, Group& layer) : queue_(queue), layer_(layer) {}
  ~PendingRequests() { leave(); }

  template <class Asked, class Answered, class Done>
  PendingRequest& add(const Request<Asked, Answered>& request, const Asked& data, Cover cover, Done done,
                      int usualTimeoutMs) {
    const auto pending = std::make_shared<PendingRequest>();
    pending->onlyReads_ = request.onlyReads;
    pending->makeToken_ = [=] { return HandleToken::make(request, data, {}, usualTimeoutMs); };
    pending->done_ = [=](const HandleToken& token) mutable { call<Answered>(done, *token.outcome(request)); };
    if (take(pending, request, data, cover)) update();
    return *(last_ = pending);
  }

  template <class Asked, class Answered, class Done>
  PendingRequest& add(const Change<Asked, Answered>& change, const Asked& data, Cover cover, Done done) {
    const auto pending = std::make_shared<PendingRequest>();
    pending->made_ = [=](const std::any& answer) mutable {
      call<Answered>(done, std::any_cast<const Answered&>(answer));
    };
    if (take(pending, change, data, cover)) makeChange(change, pending->data_, watching(pending));
    return *(last_ = pending);
  }

  // Whether a busy cover is up.
  bool busy() const { return cover_ != nullptr; }
  // Whether the content is still to come, or has failed to.
  bool hidesContent() const;

  // The queue has dropped its requests. The writes are lost; the reads wait for resume(), and nobody waits for a
  // change.
  void interrupt();
  void resume();
  // He goes back: changes that were not sent end.
  void leave();
  // The same, and the reads are lost as well.
  void clear();

 private:
  using Pointer = std::shared_ptr<PendingRequest>;

  template <class Answered, class Done>
  static void call(Done& done, const Answered& answer) {
    if constexpr (std::is_invocable_v<Done&>)
      done();
    else
      done(answer);
  }
  // False for a second tap.
  template <class Asked>
  bool take(const Pointer& pending, const QString& type, const Asked& data, Cover cover) {
    static_assert(std::equality_comparable<Asked>, "without operator== a second tap cannot be told from another wish");
    pending->type_ = type;
    pending->data_ = data;
    pending->cover_ = cover;
    const Pointer former = makeWay(*pending);
    const Asked* const before = former ? std::any_cast<Asked>(&former->data_) : nullptr;
    if (layer_.destroyed() || (before && *before == data)) return false;
    pendingRequests_.push_back(pending);
    return true;
  }
  Pointer makeWay(const PendingRequest& pending);
  void answered(const Pointer& pending, const HandleTokenPtr& token);
  void tryAgain();
  void lineChanged(bool isUp);
  ChangeWatchPtr watching(const Pointer& change);
  void hear(PendingRequest& change, const ChangeEnd& end);
  void waitNoMore(PendingRequest& change, const Failure& why);
  void update();

  RequestQueue& queue_;
  Group& layer_;
  std::list<Pointer> pendingRequests_;  // oldest first
  Pointer last_;                        // its caller may still say more of it, also if it has ended
  bool isCovered_ = false;              // by another screen
  std::shared_ptr<BusyCover> cover_;
  std::shared_ptr<Placeholder> placeholder_;
  const Subscription lineChanged_ = UserSession::instance().onLine([this](bool isUp) { lineChanged(isUp); });
};

}  // namespace velmora
