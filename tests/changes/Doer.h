#pragma once

#include "driver/Story.h"
#include "driver/actions/Road.h"
#include "localserver/people/People.h"

namespace velmora {

// Base of the tests on changes that the merchant makes at the server, such as a publication. Follows roads (the
// captions to tap on the way to a button), and records all hints and pop-ups that the merchant could read. The phone is
// in Guomao, where the merchant can check in, and its album has photos.
class Doer : public Story {
 protected:
  Doer();

  void TearDown() override {
    if (HasFailure()) std::printf("He has read: %s\n", qUtf8Printable(heard.join(" || ")));
    Story::TearDown();
  }
  void go(const QString& road) { followRoad(*this, road); }
  void step(const QString& step) { takeStep(*this, step); }
  // Goes back to the main screen. Answers the alerts on the way, such as whether to save a draft.
  void backToTheTabs(const std::function<void()>& atEachScreen = [] {});
  void openChat(quint64 merchant);
  localserver::Person& person(quint64 uid) { return *server.get<localserver::People>().find(uid); }

  // All hints and pop-ups that were shown since this list was last cleared.
  QStringList heard;

 private:
  void listen();

  Timer ear_;
};

}  // namespace velmora
