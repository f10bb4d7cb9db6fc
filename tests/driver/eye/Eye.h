#pragma once

#include <QtCore/QStringList>
#include <memory>

namespace velmora {

class Driver;

// Finds faults that a merchant would notice, whatever a test is about. While this object exists, it checks that
//
// - each success that the app reports is true (GoodNews),
// - each change of the balance and the posts is reported (Bookkeeper),
// - no typed text is lost (Writings),
// - nothing disturbs the merchant's typing and tapping (Calm),
// - the app does not repeat the same request endlessly (Circles),
// - each conversation shows its messages in order (Talks).
class Eye {
 public:
  explicit Eye(Driver& app);
  ~Eye();
  Eye(const Eye&) = delete;
  Eye& operator=(const Eye&) = delete;

  // Returns the faults found since the last call of this function, each once.
  QStringList takeFindings();
  // Like takeFindings(), but first waits until the merchant has been told of all changes.
  QStringList close();
  // Call it when this post was changed outside the app, for example on another device of the merchant. If `post` is 0,
  // the balance was changed.
  void allowOutsideChange(quint64 merchant, quint64 post = 0);
  // Returns how many changes of balances and posts there were, to check that a random walk has found any.
  int userActionCount() const;

 private:
  class Parts;
  const std::unique_ptr<Parts> parts_;
};

}  // namespace velmora
