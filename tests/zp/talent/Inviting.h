#pragma once

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "driver/Story.h"
#include "mvc/Framework.h"
#include "zp/talent/TalentRows.h"
#include "zp/talent/Talents.h"

namespace velmora {

// Base of the tests in which the recruiter invites job seekers. Like most stories, they begin at noon: nobody may be
// invited at night.
class Inviting : public Story {
 protected:
  void SetUp() override {
    logIn(demo::RECRUITER);
    tap("收下了");
  }

  // Returns a job seeker in the server's format, who has no résumé and can be invited. `fields` replaces or adds
  // values. The server knows the job seekers with the numbers 1 to 200.
  static QJsonObject seeker(int number, const QString& name, const QJsonObject& fields = {}) {
    QJsonObject row{{"uid", uidOf(number)}, {"name", name},         {"ispush", "false"},
                    {"distance", "850"},    {"focusjob", "保安员"}, {"sortid", 5}};
    for (const QString& key : fields.keys()) row[key] = fields[key];
    return row;
  }
  static QString uidOf(int number) { return localserver::ids::SEEKERS[quint64(199 + number)]; }
  void recommend(const QJsonArray& rows) {
    server["hire.getjobseekerlist"].next().say(QJsonDocument({{"resultcode", 0}, {"result", rows}}).toJson());
  }

  void arriveAt(const QString& name, Line line = Line::current()) {
    waitUntil([&] { return screen() == name; }, PATIENCE, line);
  }
  int marks(const QString& picture) {
    int count = 0;
    while (shows(icon(picture).nth(count))) ++count;
    return count;
  }
};

}  // namespace velmora
