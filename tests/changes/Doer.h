#pragma once

#include "driver/Story.h"
#include "driver/actions/Road.h"
#include "localserver/people/People.h"

namespace velmora {

// A merchant at noon in Guomao, who follows roads and remembers what he has read.
class Doer : public Story {
 protected:
  Doer();

  void TearDown() override {
    if (HasFailure()) std::printf("He has read: %s\n", qUtf8Printable(heard.join(" || ")));
    Story::TearDown();
  }
  void go(const QString& road) { followRoad(*this, road); }
  void step(const QString& step) { takeStep(*this, step); }
  // Whatever is asked on the way.
  void backToTheTabs(const std::function<void()>& atEachScreen = [] {});
  void openChat(quint64 merchant);
  localserver::Person& person(quint64 uid) { return *server.get<localserver::People>().find(uid); }

  // All hints and pop-ups since they were forgotten, as he has read them.
  QStringList heard;

 private:
  void listen();

  Timer ear_;
};

}  // namespace velmora
