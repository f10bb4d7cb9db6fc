#pragma once

#include <QtCore/QString>

#include "imsocket/client/SocketListener.h"

namespace velmora {

// The trace lines of the IM client: on the development console, and to whoever listens. None of them may carry a
// session key, a password or a cookie.
class Debug : public SocketListener {
 public:
  // Its content is the line, a QString.
  static constexpr char DEBUG[] = "debug";

 private:
  friend void trace(const QString& text);
  void debug(const QString& text);
};

// One line, from the IM client's own classes.
void trace(const QString& text);
// Whether anybody reads the lines. Who sends thousands of messages asks before forming one for each.
bool traced();

}  // namespace velmora
