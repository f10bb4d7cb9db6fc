#pragma once

#include <QtCore/QStringList>
#include <memory>

namespace velmora {

class Driver;

// The merchant takes nothing on trust. While this eye is open he checks by himself, whatever a test is about, that
//
// - each success that he reads is true (GoodNews), and what was done to his balance and his posts he reads
// (Bookkeeper),
// - what he has typed is somewhere (Writings), and nothing disturbs him while he types or chooses (Calm),
// - nothing asks the server in circles (Circles),
// - each talk stands in its order (Talks).
class Eye {
 public:
  explicit Eye(Driver& app);
  ~Eye();
  Eye(const Eye&) = delete;
  Eye& operator=(const Eye&) = delete;

  // What is wrong, each once.
  QStringList takeFindings();
  // The same after all that he is still to be told.
  QStringList close();
  // Somebody else has changed that post of his, or his balance.
  void allowOutsideChange(quint64 merchant, quint64 post = 0);
  // How often something was done to balances and posts, for who wonders whether a walk has found anything.
  int userActionCount() const;

 private:
  class Parts;
  const std::unique_ptr<Parts> parts_;
};

}  // namespace velmora
