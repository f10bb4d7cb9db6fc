#pragma once

#include <set>

#include "localserver/World.h"
#include "localserver/people/People.h"

namespace localserver {

// Serves the commands of the recruitment server, as the "hire" service of the IM server. Other classes add commands:
//
//   hire.onCommand("getjoblist", [](Person& merchant, const auto& values) { return QJsonArray(); });
class HireService {
 public:
  using Values = QMultiMap<QString, QString>;
  // Returns the command's result. If the command fails, returns undefined, or throws a Refusal that has a message.
  using Command = std::function<QJsonValue(Person& merchant, const Values& values)>;
  // Thrown by a command that refuses with a message.
  struct Refusal {
    QString text;
    int code = -2;
    QJsonValue result = QJsonValue::Undefined;
  };

  explicit HireService(World& world);

  void onCommand(const QString& name, Command command);
  // The kind of recruiter that the merchant is, according to the merchant's profile.
  enum Kind { NO_RECRUITER = -1, ORDINARY, VIP };
  static int kindOf(const Person& merchant);

  // The result of a merchant's command, by which Terms can check later calls. `question` has the values that the client
  // has sent with the command. Of several calls with the same values, only the last result is kept.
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
