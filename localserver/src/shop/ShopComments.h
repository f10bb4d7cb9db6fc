#pragma once

#include "localserver/shop/ShopSite.h"

namespace localserver {

// Serves customers' comments on a shop, with their follow-ups and pictures, and the merchant's answers.
class ShopComments {
 public:
  struct Words {
    QString text;
    qint64 time = 0;        // milliseconds since 1970; 0 if nothing was written
    QString pictures = {};  // paths, separated by commas
  };
  struct Comment {
    QString id, customer, title;
    int stars = 5;
    Words first;
    Words answer = {}, followUp = {}, secondAnswer = {};
  };

  explicit ShopComments(World& world);

  // Returns the comments on the merchant's shop, newest first.
  QList<Comment>& of(quint64 merchant) { return comments_[merchant]; }
  // Replaces the merchant's comments by four pages of invented ones.
  void stock(quint64 merchant);
  // Adds a comment that a customer writes now, and notifies the merchant.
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
