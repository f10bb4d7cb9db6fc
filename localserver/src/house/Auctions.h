#pragma once

#include <QtCore/QJsonArray>

#include "localserver/Ids.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/HttpServer.h"

namespace localserver {

// Serves the auctions in which brokers bid for the top places on the list pages of a zone (a business area). The other
// brokers' bids are made up, and never change.
class Auctions {
 public:
  struct Bid {
    int id = 0;
    Post post;
    int zone = 0;
    qint64 fen = 0;  // 0 until the merchant offers a price
  };

  explicit Auctions(World& world);

  // Returns the merchant's bids. A broker starts with a few.
  QList<Bid>& bidsOf(const Person& merchant) { return accountOf(merchant).bids; }

 private:
  struct Account {
    qint64 fen = 20'000;
    QList<Bid> bids;
  };

  Account& accountOf(const Person& merchant);
  Bid& bidNamed(const Person& merchant, const HttpRequest& request);
  const Post& postNamed(const Person& merchant, const HttpRequest& request) const;
  QJsonArray rows(const Person& merchant, const std::function<bool(const Bid&)>& wanted);
  QJsonObject zonesFor(const Person& merchant, const Post& post);
  int add(const Person& merchant, const Post& post, int zone);
  QString offer(const Person& merchant, Bid& bid, qint64 fen);

  const Places& places_;
  std::map<quint64, Account> accounts_;
  int lastId_ = ids::BIDS.first - 1;
};

}  // namespace localserver
