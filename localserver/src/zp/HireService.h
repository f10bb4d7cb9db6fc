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

 private:
  Calls& calls_;
  std::map<QString, Command> commands_;
  std::set<quint64> rewarded_;
};

}  // namespace localserver
