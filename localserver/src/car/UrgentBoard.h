#pragma once

#include <QtCore/QDateTime>

#include "localserver/car/CarMarket.h"

namespace localserver {

// The board on which dealers post the cars that they urgently seek or sell. The demo dealer has four posts on it.
class UrgentBoard {
 public:
  static constexpr int WANT = 678460, SELL = 678461, MOST_POSTS = 10;
  enum State { SHOWN = 1, UNDER_REVIEW, REJECTED, EXPIRED };
  struct Notice {
    quint64 id = 0;
    int kind = WANT;
    quint64 poster = 0;  // 0 if the dealer has no account
    QString name, phone;
    int city = 1;
    QString content;
    QString pictures = {};  // paths, joined by "|"
    State state = SHOWN;
    QDateTime posted = World::now();
    QDateTime reviewed = {};  // when a notice under review will be shown; invalid for never
  };

  explicit UrgentBoard(World& world);

  // Gives the notice an id, and puts it at the top.
  void add(Notice notice);
  qsizetype countOf(quint64 poster) const;

  // The newest first.
  QList<Notice> notices;

 private:
  void stock(World& world);
  void showReviewed();
  QJsonObject page(const HttpRequest& request, const std::function<bool(const Notice&)>& belongs);
  QJsonObject publish(const HttpRequest& request);
  QJsonObject remove(const HttpRequest& request);
  QJsonObject refresh(const HttpRequest& request);
  // Returns the index of the notice that the request names; -1 if the caller has no such notice.
  qsizetype placeOf(const HttpRequest& request) const;

  quint64 lastId_ = ids::URGENT_OFFERS.first - 1;
};

}  // namespace localserver
