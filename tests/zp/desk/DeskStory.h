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
  // So many jobs wait for each kind: "刷1" with the id 101 and so on, "精1" with 201, "延1" with 301.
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
  // The open alert without the time that it names.
  QString question() { return alert().remove(QRegularExpression(R"((\d\d-\d\d )?\d\d:\d\d)")); }
};

}  // namespace velmora
