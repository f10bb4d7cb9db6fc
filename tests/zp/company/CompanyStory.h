#pragma once

#include "../desk/DeskStory.h"

namespace velmora {

// The recruiter, who keeps his company's profile and publishes its jobs.
class CompanyStory : public RecruitersDeskStory {
 protected:
  void arriveAt(const QString& name, Line line = Line::current()) {
    waitUntil([&] { return screen() == name; }, PATIENCE, line);
  }
  QMultiMap<QString, QString> saved() { return server["hire.setcominfo"].last().values; }
  // On the map, from its first screen.
  void pickArea(const QString& district, const QString& area, const QString& address) {
    tap("区域");
    tap(district);
    tap(area);
    arriveAt("ZPWorkAreaView");
    type("地址", address);
    tap("确定");
    waitUntil([this] { return screen() != "ZPWorkAreaView"; }, 20);  // the map of the tests tells no position
  }
};

}  // namespace velmora
