#pragma once

#include <QtCore/QJsonArray>

#include "../desk/DeskStory.h"
#include "localserver/zp/HireService.h"
#include "test_support/StandInWebEngine.h"

namespace velmora {

class JobFormStory : public RecruitersDeskStory {
 protected:
  void SetUp() override {
    StandInWebEngine::install();
    // Prevents the app from offering ready-made jobs before the form, and invitations before the success screen.
    auto& hire = server.get<localserver::HireService>();
    hire.onCommand("canpublishjob", [](auto&, auto&) { return QJsonObject{{"canpublish", true}}; });
    hire.onCommand("getjobseekerlist", [](auto&, auto&) { return QJsonArray(); });
  }

  // Leaves the recruiter without a company and without jobs, but does not bring the guide for new recruiters back.
  void beNew() {
    recruiter().recruiter["createqy"] = 0;
    jobs().clear();
  }
  void openForm() {
    tap("发布");
    ASSERT_EQ(screen(), "ZPJobPublishView");
  }
  void pick(const QString& row, const QStringList& options) {
    tap(row);
    for (const QString& option : options) tap(option);
  }
  // Confirms the place on the screen with the map. In the tests, the map's web page never reports a position, so the
  // screen closes after a time-out, and the place keeps the position that it had.
  void confirmPlace() {
    tap("确定");
    waitUntil([this] { return screen() != "ZPWorkAreaView"; }, 20);
    rest();
  }
  void choosePlace(const QStringList& districtAndArea, const QString& address) {
    tap("工作地点：");
    pick("区域", districtAndArea);
    type("地址", address);
    confirmPlace();
  }
};

}  // namespace velmora
