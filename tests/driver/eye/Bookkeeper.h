#pragma once

#include <list>
#include <map>
#include <set>

#include "driver/Driver.h"
#include "driver/eye/Hands.h"
#include "localserver/calls/Calls.h"
#include "model/UserSession.h"

namespace velmora {

// Checks that the merchant reads what really happens to their balance and posts. Complains if one of these rules is
// broken:
//
// - When a change was made, the merchant soon reads that it was made, or that its result is unknown.
// - The change is not sent again before the merchant has read that it was made, unless the app has asked whether to
//   send it again.
// - A change is sent only shortly after the merchant has done something.
// - The balance decreases only by such changes.
class Bookkeeper {
 public:
  Bookkeeper(Driver& app, const Hands& hands, std::function<void(const QString& wrong)> complain);
  Bookkeeper(const Bookkeeper&) = delete;
  Bookkeeper& operator=(const Bookkeeper&) = delete;

  // Tracks a change until the merchant has read its result. Calls `heard` when the app receives a success or a refusal
  // in time. Does not call it otherwise, for example after a garbled answer or a lost connection.
  localserver::Calls::Witness follow(const localserver::Call& call, const localserver::Fault& fault,
                                     const std::function<void()>& heard);
  void look();
  // Whether the merchant must still be told of a change.
  bool isOpen() const;
  // Call it when this post was changed outside the app, for example on another device of the merchant. If `post` is 0,
  // the balance was changed.
  void allowOutsideChange(quint64 merchant, quint64 post = 0);
  // Returns how many changes of balances and posts were made through the app, to check that a random walk has made any.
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
    QString name, words;  // `name` is the call's name; `words` also has its values
    // `content` has the call's values without the time and the like, so that two calls for the same change have the
    // same content. `id` is the message id, by which the server recognises a repetition; empty if the call has none.
    QString content, id;
    Holdings before = {};
    qint64 spent = 0;  // in fen
    bool isDone = false, isTold = false, mayRepeat = false;
    bool isMisled = false;  // the answer was garbled, and may say anything
    bool isOver = false;    // the session in which it was made has ended
    qint64 sent = 0;
    std::optional<qint64> heard = {};
    std::vector<void*> line = {};  // the merchant's IM connections when the call was sent
    QStringList known = {};        // texts that were visible before the call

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
  std::list<UserActionPtr> open_;       // changes whose result the merchant has not read yet; oldest first
  std::list<UserActionPtr> doubtful_;   // made, but the app has no answer
  std::map<quint64, qint64> balances_;  // each merchant's balance after their last UserAction, in fen; by uid
  int actions_ = 0;
  const Subscription sessionOver_;
};

}  // namespace velmora
