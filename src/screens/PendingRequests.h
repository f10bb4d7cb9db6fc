#pragma once

#include <list>

#include "model/UserSession.h"
#include "services/changes/ChangeWatch.h"
#include "ui/component/Group.h"
#include "ui/component/RequestQueue.h"

namespace velmora {

class BusyCover;
class Placeholder;

// The cover that the merchant sees while a request is under way.
enum class Cover {
  NONE,
  BUSY,     // a busy cover, which blocks taps
  LOADING,  // a busy cover that also hides the content; after a failure, the reason and a button to try again
};

// A request or change for which a screen has called ask(). That function returns this object, so that the screen can
// set options:
//
//   ask(GET_ORDER, id, Cover::BUSY, [this](const Order& order) { show(order); }).orSay("加载失败！");
class PendingRequest : ChangeWatch {
 public:
  // Sets the text of the busy cover.
  PendingRequest& withCaption(const QString& text) {
    caption_ = text;
    return *this;
  }
  // Sets the text for a failure that has no text of its own. If the app has to reconnect before the request can be
  // sent, the merchant reads a text that says so instead. This has no effect on a change: use
  // ChangeDefinition::orSaying().
  PendingRequest& orSay(const QString& text) {
    words_ = text;
    return *this;
  }
  // Sets a function to call after a failure.
  //
  // - For a Request, `failed` is called in place of showing the failure. A ReadRequest may still succeed after that,
  //   for example if the answer is late. The function given to ask() is then called, too.
  // - For a Change, the failure is shown, too. `failed` is called once: when the change has failed, or when the screen
  //   stops waiting for it. It is not called after the screen was closed.
  //
  // After these codes, a Change may have been made in spite of the failure, or may still be made:
  //
  //   TIMEOUT      this screen does not know the result
  //   FAIL_CLIENT  this try was dropped or replaced, or the merchant has to pay first; another try to make the same
  //                change may have succeeded, or may follow, for example after the payment
  PendingRequest& orElse(std::function<void(const Failure&)> failed) {
    failed_ = std::move(failed);
    return *this;
  }
  // Shows the failure of a change in an alert, which stays until the merchant has read it, and not in a hint.
  PendingRequest& withFailureAlert() {
    isAlert_ = true;
    return *this;
  }
  // Shows no hint when a change has succeeded, since the screen shows the success itself.
  PendingRequest& withoutSuccessHint() {
    isQuiet_ = true;
    return *this;
  }

 private:
  friend class PendingRequests;
  // Whether its failure is shown in place of the content.
  bool isShown() const { return cover_ == Cover::LOADING && token_ && token_->failure(); }

  QString type_, caption_, words_;
  std::any data_;
  Cover cover_ = Cover::NONE;
  std::function<void(const Failure&)> failed_;

  // Only for a Request, not for a Change:
  bool onlyReads_ = false;
  std::function<HandleTokenPtr()> makeToken_;
  std::function<void(const HandleToken&)> done_;
  HandleTokenPtr token_;  // null until the request is in the RequestQueue, and again while it waits to be repeated

  // Only used for a Change, not for a Request:
  bool isQuiet_ = false, isAlert_ = false;
  std::function<void(const std::any& answer)> made_;
  bool isAwaited_ = true;
};

// The requests and changes of a screen or a panel that have not ended, and the busy covers that block taps meanwhile.
// If the screen asks for a change while it still waits for the last one of the same name, and the data are the same,
// this counts as a second tap and is ignored. The same applies to a Request, but not to a ReadRequest: a new read
// replaces the earlier one.
//
// For requests:
//
// - A read replaces an earlier read of its type. Other requests of one type are sent one after the other.
// - An answer to a read that comes after the time-out still fills the screen, unless a newer read has replaced it.
// - Reads that have failed because the connection to the IM server was lost are repeated when it is back.
//
// For changes:
//
// - Changes do not wait for each other.
// - If no answer has come within patienceMs, a hint says so. The screen waits until the change ends or the merchant
//   closes the hint. If the merchant is busy (isUserBusy()), the screen stops waiting at once.
// - The screen also stops waiting when another screen covers it.
// - A change goes on when the screen has stopped waiting. The merchant is told the result wherever they are, but the
//   function given to ask() is not called.
// - If the merchant closes the screen, changes that were not sent yet may be dropped, see leave().
class PendingRequests : public CallbackOwner {
 public:
  // `layer` is the group to which the busy covers are added, and the placeholder for missing content.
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

  bool busy() const { return cover_ != nullptr; }
  // Whether the content has not come yet, or could not be loaded.
  bool hidesContent() const;

  // Call it when another screen covers this one, after RequestQueue::cancel(). It has these effects:
  // - Reads are sent again after resume().
  // - Other requests are dropped.
  // - Changes go on, but the screen no longer waits for them.
  void interrupt();
  void resume();
  // Call it when the merchant leaves the screen. Drops changes that were not sent yet, unless they are repeatable() or
  // paid for.
  void leave();
  // Does what leave() does, and also drops each Request. A Change that leave() has not dropped goes on.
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
  // Adds a request or change. Returns false, and adds nothing, if the screen is closed or if this is a second tap: the
  // last request of this type has the same data, and the screen still waits for it.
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
  // The last request, even if it has ended or was ignored. ask() returns a reference to it, with which the caller may
  // still call a function such as orSay().
  Pointer last_;
  bool isCovered_ = false;  // another screen is in front of this one
  std::shared_ptr<BusyCover> cover_;
  std::shared_ptr<Placeholder> placeholder_;
  const Subscription lineChanged_ = UserSession::instance().onLine([this](bool isUp) { lineChanged(isUp); });
};

}  // namespace velmora
