#pragma once

#include "driver/Story.h"
#include "localserver/people/People.h"

namespace velmora {

// Tests a whole day's work of each merchant, from the login to the logout. Later steps use the results of earlier ones.
// The merchants only tap and type; the customers' actions and the payments are made directly at the server.
class Day : public Story {
 public:
  struct Road {
    Merchant merchant;
    void (Day::*walk)();
  };

  void brokersRoad();
  void recruitersRoad();
  void dealersRoad();
  void shopsRoad();
  void otherTradesRoad();

 protected:
  Day();

  void walk(const Road& road);

  // Notes a text that belongs to the current merchant, and that no other merchant may see. Returns the text.
  QString own(const QString& text) { return owned.emplace_back(text); }
  QStringList owned;
  QStringList customersPhones;  // phone numbers, which must not get into the log

  localserver::Person& person(quint64 uid) { return *server.get<localserver::People>().find(uid); }
  void arriveAt(const QString& name, Line line = Line::current());
  void backToTheTabs();
  void backTo(const QString& name);
  // Waits until this hint is shown, and then until it has disappeared.
  void read(const QString& words, Line line = Line::current());
  void addPhoto(const Target& way);
  // Pays on the pay page, and returns the amount that it asked for.
  double payTheShortfall(const Merchant& merchant);
  // Sends a text in the open conversation, and waits until the server has received it.
  void write(quint64 customer, const QString& words);
  void hear(quint64 customer, const Merchant& merchant, const QString& words);
  // Returns the contents of the chat messages to this customer that the server has received.
  QStringList sentTo(quint64 customer);

  // Steps of a recruiter that several tests share.
  void publishJob(const QString& name);
  QString receiveApplication(const Merchant& recruiter, const QString& job);
};

inline constexpr Day::Road ROADS[] = {{demo::BROKER, &Day::brokersRoad},
                                      {demo::RECRUITER, &Day::recruitersRoad},
                                      {demo::DEALER, &Day::dealersRoad},
                                      {demo::SHOP, &Day::shopsRoad},
                                      {demo::OTHER, &Day::otherTradesRoad}};

}  // namespace velmora
