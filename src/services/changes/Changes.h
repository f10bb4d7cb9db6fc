#pragma once

#include <list>
#include <map>

#include "model/UserSession.h"
#include "runtime/Clock.h"
#include "services/changes/ChangeMarks.h"
#include "services/changes/Doing.h"

namespace velmora {

class AlertView;

// What became of many changes of one kind.
struct ChangeTally {
  int done = 0, failed = 0, unanswered = 0;
  QString refusal = {};  // the first one's words
  QString reason = {};   // the first one that was given for a refusal

  int count() const { return done + failed + unanswered; }
  void add(const ChangeEnd& end);
  // Tells him so, as a success only if none is missing. Unless these words say it, he also reads the reason.
  void tell(const QString& words) const;
};

// The changes under way. They belong to the merchant, and this is where they live for as long as he does.
//
// - Each wish is sent once, and is answered by its own end. The same once more waits for that with it; another one for
//   the same thing is a wish of its own.
// - What speaks against a wish is read right before it goes out, and never kept from earlier.
// - What was not sent yet goes with its screen or his patience, and makes way for a newer wish. What was sent goes on.
// - What follows from it (records, lists, counts) follows wherever the merchant is by then, and he is told its end
//   once: on the screen that asked, or else with the name of the thing where he is.
// - No answer is an end, too, and known as soon as the line is gone. The truth is read then, or at the end of the next
//   login.
// - What he has not read is not settled. Where it would add to what may be there, a wish for the same thing, however it
//   differs, begins with a question when it would be sent. His yes settles the earlier one for good; so does what takes
//   it back, and a success that he has read.
// - A mark is stored before anything is sent, and goes when he has read the end. So an app that ended, or another
//   merchant's login, leaves a change as open as silence does, and the next login names it, like one still unsent.
class Changes : private Owner {
 public:
  // How long an answer is listened for. A screen's patience ends long before that.
  static constexpr qint64 LISTENING_MS = 120'000;

  static Changes& instance();

  // Says how such a change is done. Whoever can do it does so as long as it lives.
  template <class Asked, class Answered>
  decltype(auto) define(const Change<Asked, Answered>& change,
                        std::type_identity_t<typename Doing<Asked, Answered>::Send> send) {
    const auto doing = std::make_shared<Doing<Asked, Answered>>(change, std::move(send));
    doings_[change] = [doing](const std::any& asked) { return doing->wish(std::any_cast<const Asked&>(asked)); };
    if constexpr (std::same_as<Asked, Nothing>)
      return doing->to([](Nothing) { return Thing(); });
    else if constexpr (std::convertible_to<Asked, QString>)
      return doing->to([](const Asked& id) { return Thing{id}; });
    else
      return DoingTo<Asked, Answered>{*doing};
  }

  // The watch may be null: then he is told where he is.
  template <class Asked, class Answered, Fits<Asked> Given>
  void make(const Change<Asked, Answered>& change, const Given& asked, const ChangeWatchPtr& watch = {}) {
    makeChange(change, std::make_any<Asked>(asked), watch);
  }
  // Each of them, and one word about all: when the last has ended, or his patience has. Those that end later are told
  // wherever he is, and several at once as one piece of news.
  template <class Asked, class Answered>
  void makeAll(const Change<Asked, Answered>& change, const QList<Asked>& all,
               std::function<void(const ChangeTally&)> sumUp) {
    makeAll(change, std::vector<std::any>(all.begin(), all.end()), std::move(sumUp));
  }
  // No answer has told whether it was done.
  bool isOpen(const EventName& change, const QString& thing) const;
  // For a screen that has a question of its own before more of it: that an earlier one may have been done, if so.
  template <class Asked, class Answered>
  QString doubtAbout(const Change<Asked, Answered>& change, const QString& thing) {
    return doubtAbout(ChangeWish{.name = change, .deed = change.deed, .thing = {thing}});
  }
  // He has said yes to that.
  void settle(const EventName& change, const QString& thing);

  // While a screen does what it does at the end of a change: he has read elsewhere how that ended.
  bool isTold = false;

  // That nothing has come yet, and that he should look before he tries again.
  static QString noAnswerYet(const QString& deed);

 private:
  struct Watcher;
  struct Work;
  using WorkPtr = std::shared_ptr<Work>;

  friend void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch);

  Changes();
  void makeAll(const EventName& change, const std::vector<std::any>& all,
               std::function<void(const ChangeTally&)> sumUp);
  ChangeWish wishFor(const EventName& change, const std::any& asked) const;
  QString doubtAbout(const ChangeWish& wish);
  // A function of the work that does nothing once that has ended.
  template <class Function>
  auto during(const WorkPtr& work, Function function);
  // These may end the work, and with it the last reference that they were given.
  void make(const ChangeWish& wish, const ChangeWatchPtr& watch, bool isBatch = false);
  void join(const WorkPtr& work, const ChangeWatchPtr& watch, bool isBatch);
  void startPatience(const WorkPtr& work, const Watcher& watcher);
  void askHim(WorkPtr work, const WorkPtr& former);
  void updateQuestion(AlertView& question);
  void heAnswered(const AlertView* question, bool isYes);
  void getReady(WorkPtr work);
  void giveUp(WorkPtr work, const Failure& failure);
  void prepare(WorkPtr work);
  void meetFormer(WorkPtr work);
  WorkPtr formerOf(const WorkPtr& work);
  void settle(const WorkPtr& work, const WorkPtr& former);
  void goOn(const WorkPtr& former);
  void send(WorkPtr work);
  void fallSilent(WorkPtr work);
  void lineIsBack();
  void readTruth(WorkPtr work);
  void leaveOpen(WorkPtr work);
  void succeed(WorkPtr work, const std::any& answer);
  void settleUndone(const QString& key);
  void finishUnsent(WorkPtr work, const QString& why = {});
  void finish(WorkPtr work, const ChangeEnd& end);
  void tell(const WorkPtr& work, ChangeEnd end);
  bool isBegunAgain(const WorkPtr& work) const;
  void forgetOld();
  void close(const Work& work);
  void hasRead();
  void nameThoseLeft();

  std::map<QString, std::function<ChangeWish(const std::any&)>> doings_;  // by the change's name
  std::list<WorkPtr> works_;                                              // oldest first
  ChangeMarks marks_;
  bool hasNamed_ = false;
  const Subscription merchantGone_, lineChanged_;
};

}  // namespace velmora
