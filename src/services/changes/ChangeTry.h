#pragma once

#include <QtCore/QStringList>

namespace velmora {

// One try to fulfil a wish, as the disk knows it from before it is sent until the merchant has read how it ended. So an
// app that ends, or another merchant's login, leaves it as open as silence does.
struct ChangeTry {
  enum State {
    ASKED,      // he is asked about it: an earlier one may have succeeded
    FULFILLED,  // likewise, and that one has
    PREPARED,   // still unsent
    SENT,       // and nothing has told yet that the wish is fulfilled
    SETTLED,    // sent, but no reason to ask any more: only its end is told
    PUBLISHED,  // done, and known for a day
  };

  qint64 number = 0;  // the later, the higher
  QString action = {}, name = {};
  QStringList keys = {};  // any of which finds it
  State state = ASKED;
  qint64 since = 0;      // his last tap for it, its sending or its success, by the clock on the wall
  bool isNamed = false;  // he has read after a login that it was left open

  bool isUnsent() const { return state <= PREPARED; }
  bool isOld() const;  // he knows by now
  bool isFoundBy(const QStringList& others) const;

  // False on a full disk.
  bool store() const;
  static bool remove(qint64 number);
  // Oldest first.
  static std::vector<ChangeTry> stored();
};

}  // namespace velmora
