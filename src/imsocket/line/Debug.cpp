#include "imsocket/line/Debug.h"

#include <QtCore/QLoggingCategory>

#include "imsocket/IMSocket.h"

namespace velmora {
namespace {

bool onConsole() {
  return QLoggingCategory::defaultCategory()->isDebugEnabled();
}

}  // namespace

void Debug::debug(const QString& text) {
  if (onConsole()) qt_message_output(QtDebugMsg, {}, text);
  if (!hasListener(DEBUG)) return;
  SocketDataAgent agent;
  agent.content = text;
  dispatch(DEBUG, agent);
}

void trace(const QString& text) {
  IMSocket::debug().debug(text);
}

bool traced() {
  static const QString name = Debug::DEBUG;
  return onConsole() || IMSocket::debug().hasListener(name);
}

}  // namespace velmora
