#pragma once

#include "localserver/chat/ChatServer.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"

namespace localserver {

// Simulates the customers whom the site brings to a merchant: visitors of the posts, and customers whom the site
// selects or recommends. With World::Options::lively, new ones come while the merchant is online.
class Leads {
 public:
  explicit Leads(World& world);

  // Simulates the visits, messages and recommendations of customers that a merchant finds after the first login.
  void welcome(quint64 merchant);
  // Simulates that the customer looked at one of the merchant's posts `secondsAgo` seconds ago. `post` is its index.
  void visit(quint64 customer, quint64 merchant, qsizetype post, qint64 secondsAgo = 0);
  void select(quint64 customer, quint64 merchant, const QString& words);
  // Recommends a customer to a broker. Returns false if the customer does not fit the broker's conditions, if the
  // broker has switched recommendations off, or if today's limit is reached.
  bool recommend(quint64 customer, quint64 broker);
  bool hasRecommended(quint64 customer, quint64 broker) const {
    const auto found = recommended_.find(broker);
    return found != recommended_.end() && found->second.contains(customer);
  }

 private:
  void live();
  // Returns the next customer who looks for something that the merchant offers; null if there is none. After the last
  // one, starts again with the first.
  const Person* nextCustomer(const Person& merchant);
  void visitNext(const Person& merchant, qint64 secondsAgo = 0);
  void selectNext(const Person& merchant);
  void recommendNext(const Person& merchant);

  People& people_;
  ChatServer& chat_;
  Posts& posts_;
  const Places& places_;
  std::map<quint64, qsizetype> turns_;  // by merchant: how many customers nextCustomer() has returned
  std::map<quint64, int> stays_;        // how many seconds each merchant has been online
  std::map<quint64, std::set<quint64>> recommended_;
  // By merchant and customer: how many messages selectNext() has sent from the customer to the merchant.
  std::map<std::pair<quint64, quint64>, qsizetype> selected_;
  QTimer life_;
};

}  // namespace localserver
