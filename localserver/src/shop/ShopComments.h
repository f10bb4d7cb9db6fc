#pragma once

#include "localserver/shop/ShopSite.h"

namespace localserver {

// What customers say of a shop, with their follow-ups and pictures, and what its merchant answers.
class ShopComments {
 public:
  struct Words {
    QString text;
    qint64 time = 0;        // milliseconds since 1970; 0 while nothing was said
    QString pictures = {};  // their paths, with commas between them
  };
  struct Comment {
    QString id, customer, title;
    int stars = 5;
    Words first;
    Words answer = {}, followUp = {}, secondAnswer = {};
  };

  explicit ShopComments(World& world);

  // The newest first.
  QList<Comment>& of(quint64 merchant) { return comments_[merchant]; }
  // Four pages of them in place of what he has.
  void stock(quint64 merchant);
  // A customer writes one now, and the merchant is told.
  void receive(quint64 merchant, int stars, const QString& text);

 private:
  Comment& add(quint64 merchant, int stars, const Words& words);
  Comment* find(quint64 merchant, const QString& id);
  QJsonArray page(quint64 merchant, const HttpRequest& request);
  QJsonObject rating(quint64 merchant);
  QJsonObject talk(quint64 merchant, const HttpRequest& request);
  QJsonObject answer(quint64 merchant, const HttpRequest& request);

  MsgService& messages_;
  ShopSite& site_;
  std::map<quint64, QList<Comment>> comments_;
  int written_ = 0;
};

}  // namespace localserver
