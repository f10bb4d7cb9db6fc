#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QSet>
#include <QtCore/QString>

namespace localserver {

struct Call;

// What clients were told that is not so, and may repeat in good faith.
class Untruths {
 public:
  // A value that was made up.
  void noteUntrue(const QString& value);
  // Something was left out; who reads it all the same sends nothing, or a zero.
  void omit();
  // An answer that a test wrote: each of its values counts.
  void quote(const QByteArray& answer);

  // Of a long one, the beginning may have been kept.
  bool has(const QString& value) const;
  // Whether they can be why a call lacks something or does not fit together.
  bool mayExplain(const Call& call) const;

 private:
  QSet<QString> values_;
  bool omitted_ = false;
};

// What a broken server makes of a good answer. Seed 0 gives what cannot be read at all. The others give an answer that
// is empty, cut short or, most often, well formed with values that are missing, extreme or of another type.
// With the seed NO_FIGURES a page tells nothing in figures but codes, ids, times and what a recruiter's page leaves out
// when it is 0, and a message is as it was.
inline constexpr int NO_FIGURES = -1;
QByteArray garbledPage(const QByteArray& page, int seed, Untruths* told = nullptr);
QByteArray garbledMessage(const QByteArray& message, int seed, Untruths* told = nullptr);

}  // namespace localserver
