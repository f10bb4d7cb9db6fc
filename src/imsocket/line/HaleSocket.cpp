/*
 * Logs socket errors through a handler connected in the constructor, with a message chosen by the
 * kind that troubleOf() returns.
 */
#include "imsocket/line/HaleSocket.h"

#include <QtCore/QDebug>

namespace velmora {

HaleSocket::HaleSocket() {
  errors_ = QObject::connect(this, &QAbstractSocket::errorOccurred, this, [](SocketError error) {
    switch (troubleOf(error)) {
      case NONE:
        break;
      case IO:
        qDebug().noquote() << "Socket IO异常: " + QString::number(error);
        break;
      case UNCAUGHT:
        qDebug().noquote() << "Socket未知异常: " + QString::number(error);
        break;
      case SECURITY:
        qDebug().noquote() << "Socket安全沙箱: " + QString::number(error);
        break;
    }
  });
}

void HaleSocket::close() {
  // Disconnected before closing, so that an error raised by the closing itself is not logged. Only
  // the constructor connects the handler, so the socket logs nothing from here on.
  QObject::disconnect(errors_);
  QTcpSocket::close();
}

HaleSocket::Trouble HaleSocket::troubleOf(SocketError error) {
  switch (error) {
    case RemoteHostClosedError:
      return NONE;
    case SocketAccessError:
      return SECURITY;
    case UnknownSocketError:
    case OperationError:
    case UnsupportedSocketOperationError:
      return UNCAUGHT;
    default:
      return IO;
  }
}

}  // namespace velmora
