/*
 * Writes a text to Qt's debug output first, and then passes it to the DEBUG listeners if there are
 * any.
 */
#include "imsocket/Debug.h"

#include <QtCore/QtGlobal>

#include "imsocket/IMSocket.h"

namespace velmora {

void Debug::debug(const QString& text) {
  qt_message_output(QtDebugMsg, {}, text);
  if (!hasListener(DEBUG)) return;
  SocketDataAgent agent;
  agent.content = text;
  dispatch(DEBUG, agent);
}

void trace(const QString& text) {
  IMSocket::debug().debug(text);
}

}  // namespace velmora
