#pragma once

#include <QtCore/QTimer>

#include "localserver/Ids.h"
#include "localserver/chat/ChatServer.h"

namespace localserver {

// Serves the pages with a shop's appointments and comments. Also invents the names of customers and services in them,
// and runs the timers that add new appointments and comments.
class ShopSite {
 public:
  static constexpr qint64 MINUTE_MS = 60'000;

  explicit ShopSite(World& world);

  // The uid of the demo's shop.
  const quint64 shop;

  // Adds a page under /yellowpage/ for merchants who are logged in. `answer` returns the data of the page.
  void on(const QString& operation, std::function<QJsonValue(quint64 merchant, const HttpRequest&)> answer);
  // Calls `happen` at this interval while the demo's shop is online, but only with World::Options::lively.
  void every(std::chrono::seconds pause, std::function<void()> happen);

  // Return an invented name of a customer or a service, for the same number always the same.
  static QString customer(int number);
  static QString service(int number);

 private:
  World& world_;
  QObject life_;  // its end stops the timers
};

}  // namespace localserver
