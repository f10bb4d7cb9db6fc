#pragma once

#include <QtCore/QRandomGenerator>
#include <map>
#include <set>

#include "driver/Driver.h"
#include "driver/Sight.h"
#include "driver/eye/Eye.h"
#include "test_support/PaintedInParts.h"

namespace velmora {

// A merchant who does anything at any time, on a server that answers late, never or nonsense. He knows no screen: he
// taps what he sees, and rather what he has not tried yet. The same seed gives the same walk.
class Walk {
 public:
  struct Plan {
    Merchant merchant;
    quint32 seed;
    int steps;
    bool aloud = false;  // prints each step before it is taken, for a walk that ends in a crash
    // What the servers name by turns in place of every link and picture; only their own pages may be opened.
    QStringList forged = {};
  };

  Walk(Driver& app, const Plan& plan) : app_(app), plan_(plan), chance_(plan.seed) {}

  // What is wrong, with the last steps and the screen; empty when all went well.
  QString run();
  const QStringList& trail() const { return trail_; }
  // The classes of the screens and pop-ups that it reached, and at how many steps each was in front.
  const std::map<QString, int>& reached() const { return reached_; }
  // The classes of the widgets in which he saw a picture that was not the app's own, and where he came upon forged
  // links and voices.
  const std::set<QString>& doors() const { return doors_; }
  // What he had done to his balance and his posts.
  int userActionCount() const { return eye_.userActionCount(); }

 private:
  struct Finding {
    QString text;
  };
  // Something that can be tapped.
  struct Spot {
    int taps = 0;
    bool isDoor = false;  // another screen or a pop-up came
  };

  void prepareServer();
  void step();
  void note(const QString& action);
  void look();
  void lookAtWhatOthersNamed(const Sight& sight);
  void lookAtLinks();
  void balanceTheBooks();
  int below(qsizetype bound) { return int(chance_.bounded(qint64(bound))); }
  template <class Range>
  auto anyOf(const Range& range) {
    return *std::next(std::begin(range), below(std::ssize(range)));
  }
  QPointF anyPoint();
  QString front() const;

  // The merchant
  void tapSomething();
  void tapAnywhere();
  void drag();
  void write();
  void fillIn();
  QString entryFor(const QString& prompt);
  void goBack();
  void pressMenu();
  void switchAway();
  void openNotification();
  void lookAway();
  void sleep();
  void beginRecruiting();
  void doUserAction();
  void correct();
  void changeUser();
  void restart();
  void logIn(const Merchant& merchant);
  void leaveTheFormer();
  void idle();

  // The other side
  void spoilCall();
  void delayChange();
  void releaseAnswer();
  void hearFromCustomer();
  void workElsewhere();
  void breakLine();
  void mendServer();

  // What must hold
  void inspect();
  QString cover() const;
  std::optional<QPointF> veil() const;
  void findWayOut();

  Driver& app_;
  Eye eye_{app_};
  std::optional<PaintedInParts> window_;
  const Plan plan_;
  QRandomGenerator chance_;
  QStringList trail_;
  std::map<QString, int> reached_;
  std::set<QString> doors_;
  QStringList orders_{"1"};  // for which he has been at the pay page
  qsizetype opened_ = 0;     // of the links that were given to other programs, those that he has looked at
  std::map<QString, Spot> spots_;
  QString photo_;
  int sentences_ = 0;
  int jumble_ = 0;  // milliseconds within which the server's answers overtake each other
};

}  // namespace velmora
