#pragma once

#include <QtCore/QRegularExpression>

#include "driver/Story.h"
#include "localserver/zp/Jobs.h"
#include "zp/optimize/ZPOptimizeInfo.h"

namespace velmora {

class RecruitersDeskStory : public Story {
 protected:
  localserver::Person& recruiter() { return *server.get<localserver::People>().find(demo::RECRUITER.uid); }
  QList<localserver::Job>& jobs() { return server.get<localserver::Jobs>().of(recruiter()); }
  // Replaces the recruiter's jobs:
  // - `refresh` jobs can be refreshed: ids from 101, titles "刷1" and so on.
  // - `premium` jobs can be promoted: ids from 201, titles "精1" and so on.
  // - `extension` jobs can be extended: ids from 301, titles "延1" and so on.
  void letWait(int refresh, int premium, int extension) {
    const QDateTime now = localserver::World::now();
    jobs().clear();
    for (int i = 1; i <= refresh; ++i) jobs().append({quint64(100 + i), QString("刷%1").arg(i), 20, now.addDays(-5)});
    for (int i = 1; i <= premium; ++i) jobs().append({quint64(200 + i), QString("精%1").arg(i), 0, now});
    for (int i = 1; i <= extension; ++i)
      jobs().append({quint64(300 + i), QString("延%1").arg(i), 20, now, now.addDays(1)});
  }
  void openDesk() {
    logIn(demo::RECRUITER);
    tap("管理");
  }
  const ZPOptimizeInfo& info() { return *Framework::getInstance().bean<ZPOptimizeInfo>(ZPOptimizeInfo::BEAN); }
  // Returns the text of the open alert without the time in it.
  QString question() { return alert().remove(QRegularExpression(R"((\d\d-\d\d )?\d\d:\d\d)")); }
};

}  // namespace velmora
