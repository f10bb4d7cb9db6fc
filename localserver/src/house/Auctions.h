#pragma once

#include <QtCore/QJsonArray>

#include "localserver/Ids.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/HttpServer.h"

namespace localserver {

// The bidding for the top places of a zone's list pages. Every zone has its rivals, whose prices stand still.
class Auctions {
 public:
  struct Bid {
    int id = 0;
    Post post;
    int zone = 0;
    qint64 fen = 0;  // 0 while no price was offered
  };

  explicit Auctions(World& world);

  // A broker begins with a few.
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
