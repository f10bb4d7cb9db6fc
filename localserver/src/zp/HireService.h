#pragma once

#include <set>

#include "localserver/World.h"
#include "localserver/people/People.h"

namespace localserver {

// The "hire" service: runs the commands of the recruitment web server, from a table that grows with
//
//   hire.onCommand("getjoblist", [](Person& merchant, const auto& values) { return QJsonArray(); });
class HireService {
 public:
  using Values = QMultiMap<QString, QString>;
  // Gives the result; undefined is a failure that says nothing more.
  using Command = std::function<QJsonValue(Person& merchant, const Values& values)>;
  // Thrown by a command that says no in words.
  struct Refusal {
    QString text;
    int code = -2;
    QJsonValue result = QJsonValue::Undefined;
  };

  explicit HireService(World& world);

  void onCommand(const QString& name, Command command);
  // What his profile says of him: an ordinary recruiter, a VIP, or none at all.
  enum Kind { NO_RECRUITER = -1, ORDINARY, VIP };
  static int kindOf(const Person& merchant);

  // What a merchant has been told by a command: the last answer to each question.
  struct Told {
    Values question;
    QJsonValue result;
  };
  QList<Told> toldTo(quint64 merchant, const QString& command) const { return told_.value({merchant, command}); }

 private:
  QJsonObject pageOf(const QString& command, Person& merchant, const Values& values);

  Calls& calls_;
  std::map<QString, Command> commands_;
  std::set<quint64> rewarded_;
  QMap<std::pair<quint64, QString>, QList<Told>> told_;  // by merchant and command
};

}  // namespace localserver
