#pragma once

#include "localserver/chat/ChatServer.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"

namespace localserver {

// The customers whom the site brings to a merchant before they write: visitors, selected customers, and for brokers
// recommended ones. In a lively world he finds some when he first comes, and more arrive while he stays.
class Leads {
 public:
  explicit Leads(World& world);

  // What a merchant finds when he first comes.
  void welcome(quint64 merchant);
  // The customer looks at the merchant's post with that index, or did so many seconds ago.
  void visit(quint64 customer, quint64 merchant, qsizetype post, qint64 secondsAgo = 0);
  void select(quint64 customer, quint64 merchant, const QString& words);
  // With a wish that fits the broker's conditions. False when he takes no such customer, or no more today.
  bool recommend(quint64 customer, quint64 broker);
  bool hasRecommended(quint64 customer, quint64 broker) const {
    const auto found = recommended_.find(broker);
    return found != recommended_.end() && found->second.contains(customer);
  }

 private:
  void live();
  // Those who look for what he offers take turns.
  const Person* nextCustomer(const Person& merchant);
  void visitNext(const Person& merchant, qint64 secondsAgo = 0);
  void selectNext(const Person& merchant);
  void recommendNext(const Person& merchant);

  People& people_;
  ChatServer& chat_;
  Posts& posts_;
  const Places& places_;
  std::map<quint64, qsizetype> turns_;  // by merchant
  std::map<quint64, int> stays_;        // how many seconds each has been online
  std::map<quint64, std::set<quint64>> recommended_;
  std::map<std::pair<quint64, quint64>, qsizetype> selected_;  // how many wishes each merchant has from each customer
  QTimer life_;
};

}  // namespace localserver
