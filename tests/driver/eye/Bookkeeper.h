#pragma once

#include <list>
#include <map>
#include <set>

#include "driver/Driver.h"
#include "driver/eye/Hands.h"
#include "localserver/calls/Calls.h"
#include "model/UserSession.h"

namespace velmora {

// Holds what the server did to a merchant's balance and posts against what he reads meanwhile.
//
// - What was done he reads soon after its answer, or at the latest when nobody listens for that any more: then as done,
//   or as something of which nobody knows yet.
// - What was done is not sent again before he knows that it was, unless he was asked.
// - What goes out he has asked for a little while ago.
// - His balance falls by such actions alone.
class Bookkeeper {
 public:
  Bookkeeper(Driver& app, const Hands& hands, std::function<void(const QString& wrong)> complain);
  Bookkeeper(const Bookkeeper&) = delete;
  Bookkeeper& operator=(const Bookkeeper&) = delete;

  // Tells when the app has heard how it ended.
  localserver::Calls::Witness follow(const localserver::Call& call, const localserver::Fault& fault,
                                     const std::function<void()>& heard);
  void look();
  // He is still to be told of something.
  bool isOpen() const;
  // Somebody else has changed that post of his, or his balance.
  void allowOutsideChange(quint64 merchant, quint64 post = 0);
  // How many actions there were, for who wonders whether a walk has found any.
  int userActionCount() const { return actions_; }

 private:
  struct Holdings {
    qint64 fen = 0;
    QStringList posts;
    bool operator==(const Holdings&) const = default;
  };
  // A call that changes something.
  struct UserAction {
    quint64 merchant = 0;
    QString name, words;  // with what it carried
    QString content, id;  // all of that, and by what the server knows a repetition
    Holdings before = {};
    qint64 spent = 0;  // fen
    bool isDone = false, isTold = false, mayRepeat = false;
    bool isMisled = false;  // by an answer that says something else
    bool isOver = false;    // with the session in which it was asked for
    qint64 sent = 0;
    std::optional<qint64> heard = {};
    std::vector<void*> line = {};  // over which he is connected
    QStringList known = {};        // what he read before

    bool isSameAs(const UserAction& other) const {
      return merchant == other.merchant && name == other.name && content == other.content;
    }
  };
  using UserActionPtr = std::shared_ptr<UserAction>;

  Holdings holdingsOf(quint64 merchant);
  std::vector<void*> lineOf(quint64 merchant);
  static bool mayComeTwice(const UserAction& action);
  void settle(const UserActionPtr& action);
  QStringList newsInSight() const;
  void judge();
  static QString wordsFor(const UserAction& action);

  Driver& app_;
  const Hands& hands_;
  const std::function<void(const QString&)> complain_;
  std::list<UserActionPtr> open_;       // not told yet; oldest first
  std::list<UserActionPtr> doubtful_;   // done, and the app has no answer
  std::map<quint64, qint64> balances_;  // as the last action left them
  int actions_ = 0;
  const Subscription sessionOver_;
};

}  // namespace velmora
