#pragma once

#include "driver/Story.h"
#include "localserver/people/People.h"

namespace velmora {

// A merchant at noon in Guomao, who follows roads: the taps from his main screen to a button, in one line.
//
//   "租房管理 > guideList.png > 国贸建外SOHO > 优先推送 > 3天"
//
// A step is a text, or the end of a picture's path. "确认 # 1" is the second of several from the top, "删除 @ 两居室"
// the one nearest to another text, and "售价: = 637" types. What is not in sight is scrolled to.
class Doer : public Story {
 protected:
  Doer();

  void TearDown() override {
    if (HasFailure()) std::printf("He has read: %s\n", qUtf8Printable(heard.join(" || ")));
    Story::TearDown();
  }
  void go(const QString& road);
  void step(const QString& step);
  static QString lastOf(const QString& road) { return road.section(" > ", -1); }
  static QString restOf(const QString& road) { return road.section(" > ", 0, -2); }
  // Whatever is asked on the way.
  void backToTheTabs();
  void openChat(quint64 merchant);
  localserver::Person& person(quint64 uid) { return *server.get<localserver::People>().find(uid); }

  // All hints and pop-ups since they were forgotten, as he has read them.
  QStringList heard;

 private:
  void listen();

  Timer ear_;
};

}  // namespace velmora
