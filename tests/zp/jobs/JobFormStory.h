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
    // No ready-made jobs come before the form, and no invitations before the screen of its success.
    auto& hire = server.get<localserver::HireService>();
    hire.onCommand("canpublishjob", [](auto&, auto&) { return QJsonObject{{"canpublish", true}}; });
    hire.onCommand("getjobseekerlist", [](auto&, auto&) { return QJsonArray(); });
  }

  // He has neither a company nor a job, and is past the guide.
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
  // On the screen of the map, whose page tells no position.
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
