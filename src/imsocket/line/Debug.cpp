/*
 * Prints a trace line if the logging category allows it, and passes it to DEBUG listeners either
 * way; the free functions reach the Debug object through IMSocket::debug().
 */
#include "imsocket/line/Debug.h"

#include <QtCore/QLoggingCategory>

#include "imsocket/IMSocket.h"

namespace velmora {
namespace {

// Release builds print trace lines only with QT_LOGGING_RULES=velmora.im.debug=true.
#ifdef NDEBUG
Q_LOGGING_CATEGORY(console, "velmora.im", QtInfoMsg)
#else
Q_LOGGING_CATEGORY(console, "velmora.im")
#endif

}  // namespace

void Debug::debug(const QString& text) {
  qCDebug(console).noquote() << text;
  if (!hasListener(DEBUG)) return;
  SocketDataAgent agent;
  agent.content = text;
  dispatch(DEBUG, agent);
}

void trace(const QString& text) {
  IMSocket::debug().debug(text);
}

bool traced() {
  // Converted to a QString just once, since callers ask before composing frequent messages.
  static const QString name = Debug::DEBUG;
  return console().isDebugEnabled() || IMSocket::debug().hasListener(name);
}

}  // namespace velmora
