#pragma once

#include "driver/Story.h"
#include "localserver/people/People.h"

namespace velmora {

// A day's work of each merchant, from the login form back to it. He does nothing but tap and type, and each step works
// on what the one before has made. The server is only told what his customers do, and that he has paid.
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

  // Notes a text as the business of the merchant who is at work, and of no other.
  QString own(const QString& text) { return owned.emplace_back(text); }
  QStringList owned;
  QStringList customersPhones;  // those that the merchants have seen or typed

  localserver::Person& person(quint64 uid) { return *server.get<localserver::People>().find(uid); }
  void arriveAt(const QString& name, Line line = Line::current());
  void backToTheTabs();
  void backTo(const QString& name);
  // Waits for this hint, and until it has gone.
  void read(const QString& words, Line line = Line::current());
  void addPhoto(const Target& way);
  // On the pay page, which gives the amount that it asks for.
  double payTheShortfall(const Merchant& merchant);
  // In the open conversation, and so that it arrives.
  void write(quint64 customer, const QString& words);
  void hear(quint64 customer, const Merchant& merchant, const QString& words);
  // The bodies of the chat messages that the server got for him.
  QStringList sentTo(quint64 customer);

  // The steps that a recruiter takes with his first job as with any other.
  void publishJob(const QString& name);
  QString receiveApplication(const Merchant& recruiter, const QString& job);
};

inline constexpr Day::Road ROADS[] = {{demo::BROKER, &Day::brokersRoad},
                                      {demo::RECRUITER, &Day::recruitersRoad},
                                      {demo::DEALER, &Day::dealersRoad},
                                      {demo::SHOP, &Day::shopsRoad},
                                      {demo::OTHER, &Day::otherTradesRoad}};

}  // namespace velmora
