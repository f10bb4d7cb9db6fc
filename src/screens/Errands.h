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
class Errand {
 public:
  // What its cover says meanwhile.
  Errand& saying(const QString& text) {
    caption_ = text;
    return *this;
  }
  // The screen's words for a failure that brings none of the server's.
  Errand& orSay(const QString& text) {
    words_ = text;
    return *this;
  }
  // The screen deals with a failure by itself, and nothing is shown; but for a change, of which the merchant hears
  // anyway.
  Errand& orElse(std::function<void(const Failure&)> failed) {
    failed_ = std::move(failed);
    return *this;
  }
  // The screen shows the success of a change by itself. Its function may take a bool besides: he has read it elsewhere.
  Errand& quietly() {
    isQuiet_ = true;
    return *this;
  }

 private:
  friend class Errands;
  enum State {
    WAITING,
    UNDER_WAY,
    OVERTAKEN,
    INTERRUPTED,
    FAILED,  // which stands in place of the content
    MISSED,  // he has been told so, and what comes all the same is shown
  };

  bool hasToken() const { return state_ == UNDER_WAY || state_ == OVERTAKEN; }

  QString type_, caption_, words_;
  bool onlyReads_ = false;
  Cover cover_ = Cover::NONE;
  State state_ = WAITING;
  std::function<HandleTokenPtr()> makeToken_;
  std::function<void(const HandleToken&)> done_;
  std::function<void(const Failure&)> failed_;
  std::any data_;
  HandleTokenPtr token_;

  // Of a change
  bool isQuiet_ = false;
  std::function<void()> make_;
  std::function<void(const ChangeEnd&)> made_;
  ChangeWatchPtr watch_;
  bool isWaitedFor_ = true;       // the cover is up
  bool isLeft_ = false;           // after that he has gone on with something else
  std::optional<ChangeEnd> end_;  // until the screen is back
};

// All that a screen or a panel has asked for and that has not ended, with the covers that belong to it.
//
// Of each type one request is under way at a time, and the next is sent when that has ended. Among reads only the last
// choice counts: the answers of the earlier ones are dropped. Writes are sent in their order; one that carries the same
// as the one before it is taken for a second tap and dropped.
//
// A read that comes after its time-out still fills the screen, unless he has chosen something else. What a broken line
// has cut off is read once more when it is back.
//
// A change is the merchant's, and the screen only watches it: its cover goes when his patience ends, and what the
// screen does at its end is done then, or when the screen is back in front. Once he has touched something after that,
// the end is told as anywhere else, and the screen stays as it is.
class Errands : public Owner {
 public:
  // The covers go into the layer.
  Errands(RequestQueue& queue, Group& layer) : queue_(queue), layer_(layer) {}
  ~Errands() {
    while (!changes_.empty()) forget(changes_.front());
    listen(false);
  }

  template <class Asked, class Answered, class Done>
  Errand& add(const Request<Asked, Answered>& request, const Asked& data, Cover cover, Done done, int usualTimeoutMs) {
    static_assert(std::equality_comparable<Asked>, "without operator== a second tap cannot be told from another wish");
    const auto errand = std::make_shared<Errand>();
    errand->type_ = request;
    errand->onlyReads_ = request.onlyReads;
    errand->cover_ = cover;
    errand->data_ = data;
    errand->makeToken_ = [=] { return HandleToken::make(request, data, {}, usualTimeoutMs); };
    errand->done_ = [request, done]([[maybe_unused]] const HandleToken& token) mutable {
      if constexpr (std::is_invocable_v<Done&>)
        done();
      else
        done(*token.outcome(request));
    };
    const Errand* const last = lastOf(request);
    const Asked* const before = last ? std::any_cast<Asked>(&last->data_) : nullptr;
    return take(errand, last && (!before || *before != data));
  }

  template <class Asked, class Answered, class Done>
  Errand& add(const Change<Asked, Answered>& change, const Asked& data, Cover cover, Done done) {
    const auto errand = std::make_shared<Errand>();
    errand->type_ = change;
    errand->cover_ = cover;
    errand->data_ = data;
    errand->make_ = [change, data, errand = errand.get()] {
      makeChange(change, std::make_any<Asked>(data), errand->watch_);
    };
    errand->made_ = [done](const ChangeEnd& end) mutable {
      if constexpr (std::is_invocable_v<Done&>)
        done();
      else if constexpr (std::is_invocable_v<Done&, const Answered&>)
        done(std::any_cast<const Answered&>(end.answer));
      else
        done(std::any_cast<const Answered&>(end.answer), end.isTold);
    };
    const auto isSame = [&](const Pointer& one) {
      const Asked* const before = std::any_cast<Asked>(&one->data_);
      return one->type_ == errand->type_ && before && *before == data;
    };
    return watch(errand, std::ranges::find_if(changes_, isSame));
  }

  // Whether a busy cover is up.
  bool busy() const { return cover_ != nullptr; }
  // Whether the content is still to come, or has failed to.
  bool hidesContent() const;

  // The queue has dropped its requests. The writes are lost; the reads, and the ends of changes, wait for resume().
  void interrupt();
  void resume();
  // The same, and the reads are lost as well.
  void clear();

 private:
  using Pointer = std::shared_ptr<Errand>;

  Errand& watch(const Pointer& errand, std::list<Pointer>::iterator former);
  void forget(const Pointer& change);
  void loseHisPatience(Errand& errand, const QString& words);
  bool isSeen() const;
  void listen(bool isOn);
  void onDeed(EventObject& event);
  void hear(const Pointer& errand, const ChangeEnd& end);
  const Errand* lastOf(const QString& type) const;
  Errand& take(const Pointer& errand, bool differs);
  void overtake(const QString& type);
  void restart(Errand::State state);
  void lineChanged(bool isUp);
  void update();
  void send(const Pointer& errand);
  void answered(const Pointer& errand, const HandleToken& token);
  void end(const Pointer& errand);
  void showCovers();
  QString caption() const;

  RequestQueue& queue_;
  Group& layer_;
  std::list<Pointer> errands_;  // oldest first
  std::list<Pointer> changes_;
  bool isCovered_ = false;  // by another screen
  Pointer refused_;         // the last second tap, which its sender may still talk to
  std::shared_ptr<BusyCover> cover_;
  std::shared_ptr<Placeholder> placeholder_;
  const Subscription lineChanged_ = UserSession::instance().onLine([this](bool isUp) { lineChanged(isUp); });
};

}  // namespace velmora
