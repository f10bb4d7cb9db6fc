#pragma once

#include <map>

#include "services/changes/ChangeDefinition.h"

namespace velmora {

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

// The changes under way. They are the merchant's, and live as long as he does. Each tap for one is a try (ChangeTry).
//
// - Once a wish is fulfilled, nothing goes out that he asked for before. Where once more would add or cost, he is asked
//   as long as a try has had no answer; what he has published stays known for a day.
// - What he has tapped goes out under another screen, too. Where he goes back, or his patience ends, what adds and was
//   not sent ends: only photos have all their time, and what he has paid for goes on after the next login.
// - What was sent goes on. What follows from it (records, lists, counts) follows wherever he is by then, and he is told
//   its end once: on the screen that waits for it, or else with the name of the thing where he is.
// - No answer is an end, too: he is told to look. As long as he has not put these words away, he still waits.
class Changes {
 public:
  // How long an answer is listened for. A screen's patience ends long before that.
  static constexpr qint64 LISTENING_MS = 120'000;

  static Changes& instance();

  // Says how such a change is done. Whoever can do it does so as long as it lives.
  template <class Asked, class Answered>
  decltype(auto) define(const Change<Asked, Answered>& change,
                        std::type_identity_t<typename ChangeDefinition<Asked, Answered>::Send> send = {}) {
    const auto definition = std::make_shared<ChangeDefinition<Asked, Answered>>(change, std::move(send));
    kinds_[change] = definition;
    if constexpr (std::same_as<Asked, Nothing>)
      return definition->to([](Nothing) { return ChangeTarget(); });
    else if constexpr (std::convertible_to<Asked, QString>)
      return definition->to([](const Asked& id) { return ChangeTarget{id}; });
    else
      return ChangeDefinitionTo<Asked, Answered>{*definition};
  }

  // Without a watch he has paid for it, and is told where he is.
  template <class Asked, class Answered, Fits<Asked> Given>
  void make(const Change<Asked, Answered>& change, const Given& asked, const ChangeWatchPtr& watch = {}) {
    makeChange(change, std::make_any<Asked>(asked), watch);
  }
  // Each of them, and one word about all: when the last has ended, or his patience has. Those that end later are told
  // wherever he is.
  template <class Asked, class Answered>
  void makeAll(const Change<Asked, Answered>& change, const QList<Asked>& all,
               std::function<void(const ChangeTally&)> sumUp) {
    makeAll(change, std::vector<std::any>(all.begin(), all.end()), std::move(sumUp));
  }
  // It is on its way, or no answer has told whether it was done.
  bool isOpen(const EventName& change, const QString& thing) const;

 private:
  class UnderWay;
  friend void makeChange(const EventName& change, const std::any& asked, const ChangeWatchPtr& watch);
  friend void abandonChange(const ChangeWatch& watch);

  Changes();
  ~Changes();
  std::shared_ptr<const ChangeKind> kindOf(const EventName& change) const;
  void makeAll(const EventName& change, const std::vector<std::any>& all,
               std::function<void(const ChangeTally&)> sumUp);

  std::map<QString, std::shared_ptr<const ChangeKind>> kinds_;  // by the change's name
  const std::unique_ptr<UnderWay> underWay_;
};

}  // namespace velmora
