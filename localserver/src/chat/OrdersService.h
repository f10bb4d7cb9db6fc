#pragma once

#include <QtCore/QDeadlineTimer>
#include <QtCore/QTimer>

#include "localserver/Ids.h"
#include "localserver/line/IMServer.h"
#include "localserver/people/People.h"
#include "msg/Msg.pb.h"

namespace localserver {

// Serves the "orders" service: customers publish which house they look for, and the first brokers who answer can talk
// to them.
class OrdersService {
 public:
  explicit OrdersService(World& world);

  // Publishes a customer's wish to the brokers who are logged in, and returns the order's id.
  std::string release(const Person& customer, int metres, int seconds = 1800);
  // Publishes the wish of one customer, with release(). The customers who have a wish take turns.
  void releaseNext();

  bool hasOrderOf(quint64 customer) const {
    return std::ranges::any_of(orders_, [customer](const auto& one) { return one.second.customer == customer; });
  }
  quint64 customerOf(const std::string& id) const { return orders_.contains(id) ? orders_.at(id).customer : 0; }

  size_t places = 3;  // how many brokers can answer an order
  // Called with a broker's answer to an order, which is a message to the customer.
  std::function<void(const velmora::proto::msg::CMsgPBContent& message)> onAnswer;

 private:
  struct Order {
    quint64 customer = 0;
    int metres = 0;
    QDeadlineTimer end;
    std::set<quint64> brokers;
  };

  IMServer& server_;
  People& people_;
  std::map<std::string, Order> orders_;
  quint64 lastCustomer_ = 0, lastOrder_ = ids::countFromNow();
  QTimer nextOrder_;
};

}  // namespace localserver
