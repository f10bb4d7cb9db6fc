#pragma once

#include "driver/Story.h"
#include "localserver/pay/Till.h"
#include "localserver/zp/ResumeSales.h"
#include "test_support/StandInWebEngine.h"
#include "zp/search/ZPResumeSearchResultItemRenderer.h"

namespace velmora {

// Base of the tests in which the recruiter looks for job seekers.
class Searching : public Story {
 protected:
  void SetUp() override { logIn(demo::RECRUITER); }

  void openSearch() {
    if (!shows("简历搜索")) tap("管理");
    tap("简历搜索");
    arriveAt("ZPResumeSearchView");
  }
  void openInbox() {
    if (!shows("简历管理")) tap("管理");
    tap("简历管理");
  }
  // Searches for cashiers, none of whom has applied to the recruiter.
  void findCashiers() {
    openSearch();
    tap("收银员");
  }
  static Target hit(int index) { return a<ZPResumeSearchResultItemRenderer>().nth(index); }
  void arriveAt(const QString& name, Line line = Line::current()) {
    waitUntil([&] { return screen() == name; }, PATIENCE, line);
  }
  localserver::Person& recruiter() { return *server.get<localserver::People>().find(demo::RECRUITER.uid); }
};

}  // namespace velmora
