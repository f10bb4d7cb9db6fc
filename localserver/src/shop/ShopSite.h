#pragma once

#include <QtCore/QTimer>

#include "localserver/Ids.h"
#include "localserver/chat/ChatServer.h"

namespace localserver {

// What a shop's appointments and comments have in common: their pages, their customers and their pace.
class ShopSite {
 public:
  static constexpr qint64 MINUTE_MS = 60'000;

  explicit ShopSite(World& world);

  // The merchant of the demonstration.
  const quint64 shop;

  // A page under /yellowpage/ for a merchant who is logged in. It gives the data of the answer.
  void on(const QString& operation, std::function<QJsonValue(quint64 merchant, const HttpRequest&)> answer);
  // In a lively world, for as long as that merchant is online.
  void every(std::chrono::seconds pause, std::function<void()> happen);

  // For any number.
  static QString customer(int number);
  static QString service(int number);

 private:
  World& world_;
  QObject life_;  // of the timers
};

}  // namespace localserver
