#pragma once

#include <QtCore/QString>

#include "imsocket/client/SocketListener.h"

namespace velmora {

// Prints the trace lines of the IM client on the console (by default only in debug builds), and sends them to its
// listeners. No line may contain a session key, a password or a cookie.
class Debug : public SocketListener {
 public:
  // An event for addListener(). Its content is the trace line, a QString.
  static constexpr char DEBUG[] = "debug";

 private:
  friend void trace(const QString& text);
  void debug(const QString& text);
};

// Writes a trace line. Only classes of the IM client call it.
void trace(const QString& text);
// Whether trace lines are printed or have a listener. Check it before composing lines for frequent messages.
bool traced();

}  // namespace velmora
