#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QSet>
#include <QtCore/QString>

namespace localserver {

struct Call;

// Values that the server has sent, but that are false or outdated, such as those in garbled answers. A client that
// sends them back has made no mistake, so class Terms accepts them.
class Untruths {
 public:
  // Notes a value that the server has made up, or that is no longer true.
  void noteUntrue(const QString& value);
  // Notes that a value was left out of an answer, so that a client may send an empty value or a zero in its place.
  void omit();
  // Notes all values in an answer as untrue. The servers call it for an answer that a test has made up with
  // Route::say().
  void quote(const QByteArray& answer);

  // Whether one of the functions above has noted this value, so that class Terms accepts it. A long value also counts
  // if a noted one begins with it, because clients cut long texts.
  bool has(const QString& value) const;
  // Whether untrue answers may have misled the client, so that fields of the call are missing or contradictory.
  bool mayExplain(const Call& call) const;

 private:
  QSet<QString> values_;
  bool omitted_ = false;
};

// Return a faulty answer in place of a good one, as a broken server might. The seed selects the fault:
// - 0: the answer cannot be read
// - NO_FIGURES: in a page, most numbers are replaced by null, but not codes, ids, types, states, times, and figures
//   whose absence means 0; a message stays unchanged
// - others: the answer is unreadable, empty or cut short, or has missing, extreme or wrongly typed values
inline constexpr int NO_FIGURES = -1;
QByteArray garbledPage(const QByteArray& page, int seed, Untruths* told = nullptr);
QByteArray garbledMessage(const QByteArray& message, int seed, Untruths* told = nullptr);

}  // namespace localserver
