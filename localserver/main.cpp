#include <QtCore/QCommandLineParser>
#include <QtCore/QCoreApplication>
#include <QtCore/QTimer>
#include <cstdio>

#include "localserver/chat/ChatServer.h"
#include "localserver/chat/OrdersService.h"
#include "localserver/desk/DeskServices.h"
#include "localserver/line/IMServer.h"
#include "localserver/people/UserService.h"
#include "localserver/web/WebServices.h"
#include "localserver/zp/HireService.h"

// The server that comes along, for the app to talk to without an account anywhere.
int main(int argc, char** argv) {
  QCoreApplication app(argc, argv);
  QCommandLineParser parser;
  parser.addHelpOption();
  const QCommandLineOption host("host", "Address to listen on.", "address", "127.0.0.1");
  const QCommandLineOption imPort("im-port", "Port of the IM server.", "port", "7443");
  const QCommandLineOption imKeyPart("im-key-part", "The client's share of the IM handshake.", "text", "vlm");
  const QCommandLineOption webPort("web-port", "Port of the web services, pictures and all.", "port", "7480");
  parser.addOptions({host, imPort, imKeyPart, webPort});
  parser.process(app);

  localserver::IMServer im(parser.value(imKeyPart));
  if (!im.listen(QHostAddress(parser.value(host)), parser.value(imPort).toUShort())) {
    std::fprintf(stderr, "IM server: %s\n", qPrintable(im.errorText()));
    return 1;
  }
  localserver::WebSessions sessions;
  localserver::UserService users(im, sessions);
  localserver::DeskServices desks(im, users.people);
  localserver::HireService hire(im, users.people);
  localserver::WebServices web(sessions);
  localserver::ChatServer chat(im, users, web);
  localserver::OrdersService orders(im, users.people);
  orders.onAnswer = chat.messages.onCustomer;
  QTimer nextOrder;
  nextOrder.callOnTimeout([&orders] { orders.releaseNext(); });
  nextOrder.start(std::chrono::minutes(2));
  web.listIMServer(parser.value(host), im.port());
  if (!web.http.listen(parser.value(webPort).toUShort(), QHostAddress(parser.value(host)))) {
    std::fprintf(stderr, "web services: %s\n", qPrintable(web.http.errorText()));
    return 1;
  }
  std::printf("web services on %s:%d\n", qPrintable(parser.value(host)), web.http.port());
  std::printf("IM server on %s:%d\n", qPrintable(parser.value(host)), im.port());
  std::fflush(stdout);
  return app.exec();
}
