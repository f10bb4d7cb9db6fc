#pragma once

#include "../desk/DeskStory.h"

namespace velmora {

// Base of the tests on a recruiter's company, its profile and its jobs.
class CompanyStory : public RecruitersDeskStory {
 protected:
  void arriveAt(const QString& name, Line line = Line::current()) {
    waitUntil([&] { return screen() == name; }, PATIENCE, line);
  }
  QMultiMap<QString, QString> saved() { return server["hire.setcominfo"].last().values; }
  // Chooses this place on the screen with the map, and confirms it.
  void pickArea(const QString& district, const QString& area, const QString& address) {
    tap("区域");
    tap(district);
    tap(area);
    arriveAt("ZPWorkAreaView");
    type("地址", address);
    tap("确定");
    // This takes a while, since the map page of the tests reports no position.
    waitUntil([this] { return screen() != "ZPWorkAreaView"; }, 20);
  }
};

}  // namespace velmora
