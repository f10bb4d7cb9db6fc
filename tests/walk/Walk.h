#pragma once

#include <QtCore/QRandomGenerator>
#include <map>
#include <set>

#include "driver/Driver.h"
#include "driver/Sight.h"
#include "driver/eye/Eye.h"
#include "test_support/PaintedInParts.h"

namespace velmora {

// Taps and types at random, on a server that answers late, never, or with nonsense. Knows no screen: it taps on what is
// visible, and prefers what was not tried yet. The same seed gives the same walk.
class Walk {
 public:
  struct Plan {
    Merchant merchant;
    quint32 seed;
    int steps;
    bool aloud = false;  // prints each step before it is taken, for a walk that ends in a crash
    // Forged addresses, which the servers send in place of links and pictures. Some of them may be pages of the servers
    // themselves: the app may open these, but no others. If empty, the servers send the true addresses.
    QStringList forged = {};
  };

  Walk(Driver& app, const Plan& plan) : app_(app), plan_(plan), chance_(plan.seed) {}

  // Takes the walk. Returns the fault that was found, with the last steps and the screen; empty if there is none.
  QString run();
  const QStringList& trail() const { return trail_; }
  // Returns how often the walk has seen each screen, tab and pop-up, by class name. A screen that stays open counts
  // again after each step.
  const std::map<QString, int>& reached() const { return reached_; }
  // Returns the places in the app where pictures, links and voice messages from servers or customers were shown or
  // opened.
  const std::set<QString>& doors() const { return doors_; }
  // Returns how many actions of the merchant have changed the balance or the posts.
  int userActionCount() const { return eye_.userActionCount(); }

 private:
  struct Finding {
    QString text;
  };
  // Something that can be tapped.
  struct Spot {
    int taps = 0;
    bool isDoor = false;  // a tap has opened another screen or a pop-up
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

  // Actions of the merchant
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

  // Actions of the server and the customers
  void spoilCall();
  void delayChange();
  void releaseAnswer();
  void hearFromCustomer();
  void workElsewhere();
  void breakLine();
  void mendServer();

  // Whether the merchant can use and leave the screen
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
  QStringList orders_{"1"};  // orders that were on the pay page
  qsizetype opened_ = 0;     // number of links in Phone::opened that were checked
  std::map<QString, Spot> spots_;
  QString photo_;
  int sentences_ = 0;
  int jumble_ = 0;  // the longest random delay of the server's answers, in milliseconds
};

}  // namespace velmora
