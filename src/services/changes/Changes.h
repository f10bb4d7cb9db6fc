#pragma once

#include <list>
#include <map>

#include "model/UserSession.h"
#include "services/changes/Doing.h"

namespace velmora {

// What became of many changes of one kind.
struct ChangeTally {
  int done = 0, failed = 0, unanswered = 0;
  QString refusal = {};  // the first one's words
  QString reason = {};   // the first one that was given for a refusal

  // Tells him so, as a success only if none is missing. Unless these words say it, he also reads the reason.
  void tell(const QString& words) const;
};

// The changes under way. They belong to the merchant, and this is where they live for as long as he does.
//
// - Each is sent once. Who wants the same meanwhile joins it; another wish for the same thing waits until it has ended.
// - What follows from it (records, lists, counts) follows wherever the merchant is by then, and he is told its end
// once:
//   on the screen that asked, or else with the name of the thing where he is.
// - After silence the truth is read, and counts. Where it cannot be read, the next wish for the same begins with a
//   question to him.
// - A mark is stored before anything is sent, and goes with the answer. So an app that ended, or another merchant's
//   login, leaves a change as open as silence does.
class Changes : private Owner {
 public:
  // How long an answer is listened for. A screen's patience ends long before that.
  static constexpr qint64 LISTENING_MS = 120'000;

  static Changes& instance();

  // Says how such a change is done. Whoever can do it does so as long as it lives.
  template <class Asked, class Answered>
  Doing<Asked, Answered>& define(const Change<Asked, Answered>& change,
                                 std::type_identity_t<typename Doing<Asked, Answered>::Send> send) {
    const auto doing = std::make_shared<Doing<Asked, Answered>>(change, std::move(send));
    doings_[change] = [doing](const std::any& asked) { return doing->wish(std::any_cast<const Asked&>(asked)); };
    return *doing;
  }

  // The watch may be null: then he is told where he is.
  template <class Asked, class Answered, Fits<Asked> Given>
  void make(const Change<Asked, Answered>& change, const Given& asked, const ChangeWatchPtr& watch = {}) {
    makeChange(change, std::make_any<Asked>(asked), watch);
  }
  // Each of them, and one word about all: when the last has ended, or his patience has. Of those that end later he is
  // told one by one. Those that may have been done before are not repeated; afterwards he is asked about them, once.
  template <class Asked, class Answered>
  void makeAll(const Change<Asked, Answered>& change, const QList<Asked>& all,
               std::function<void(const ChangeTally&)> sumUp) {
    std::vector<std::any> wishes(all.begin(), all.end());
    makeAll(change, wishes, change.patienceMs, std::move(sumUp));
  }
  // Who asked has no patience left. If nothing was sent yet, nothing will be; tells whether something was.
  bool giveUp(const ChangeWatchPtr& watch);
  // No answer has told whether it was done.
  bool isOpen(const EventName& change, const QString& thing) const;

  // While a screen does what it does at the end of a change: he has read elsewhere how that ended.
  bool isTold = false;

  // That nothing has come yet, and that he should look before he tries again.
  static QString noAnswerYet(const QString& deed);

 private:
  struct Work;
  using WorkPtr = std::shared_ptr<Work>;
  // One to which no answer came.
  struct Open {
    ChangeWish wish;
    ChangeWish::Proof proof;  // empty where nothing shows whether it was done
  };

  friend void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch);

  Changes();
  void makeAll(const EventName& change, const std::vector<std::any>& all, qint64 patienceMs,
               std::function<void(const ChangeTally&)> sumUp);
  void offerToRepeat(const EventName& change, const std::vector<std::any>& all);
  void make(const ChangeWish& wish, const ChangeWatchPtr& watch);
  // A function that does nothing once the work has ended.
  template <class Function>
  auto during(const WorkPtr& work, Function function);
  // These may end the work, and with it the last reference that they were given.
  void begin(WorkPtr work);
  void settle(const WorkPtr& work, const Open& former);
  void askHim(WorkPtr work);
  void prepare(const WorkPtr& work);
  void send(const WorkPtr& work, const ChangeWish::Proof& proof);
  void fallSilent(const WorkPtr& work, const ChangeWish::Proof& proof);
  void succeed(const WorkPtr& work, const std::any& answer);
  void finish(WorkPtr work, ChangeEnd end);
  void beginWaiting();
  // It is known what became of it.
  void close(const ChangeWish& wish);

  std::map<QString, std::function<ChangeWish(const std::any&)>> doings_;  // by the change's name
  std::list<WorkPtr> works_;                                              // oldest first
  std::list<Open> open_;
  const Subscription merchantGone_;
};

}  // namespace velmora
