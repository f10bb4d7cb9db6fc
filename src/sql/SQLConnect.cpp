/*
 * Assigns each of the two databases its file in the data folder, which is created if it is
 * missing, and connects to it at once.
 */
#include "sql/SQLConnect.h"

#include <QtCore/QDir>
#include <QtCore/QFile>

#include "events/Reports.h"
#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "runtime/DLogger.h"
#include "sql/SqlSentence.h"
#include "utils/ReportLog.h"

namespace velmora {

namespace {

QString fileIn(const QString& name) {
  const QString folder = Settings::instance().dataPath();
  // Only a folder created here is restricted to its owner; an existing one keeps its permissions.
  if (!QDir(folder).exists() && QDir().mkpath(folder))
    QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
  return folder + "/" + name;
}

}  // namespace

SQLConnect& SQLConnect::getInstance() {
  static SQLConnect instance;
  return instance;
}

SQLConnect::SQLConnect() : public_(SqlSentence::PUBLIC_TABLES), private_(SqlSentence::PRIVATE_TABLES) {}

void SQLConnect::initSQLConnection_Public() {
  public_.setFile(fileIn("QUELT"));
  // This check has to come before open(), after which the file may exist. A missing file counts as
  // a new installation.
  if (!QFile::exists(public_.file()))
    ReportLog::startReport("", ReportLogData::INSTALLED, {"fromid"}, {Config::fromVersion});
  open(public_);
}

void SQLConnect::initSQLConnection_Private(const QString& name) {
  // The name becomes part of a path, so only a valid uid gets that far.
  private_.setFile(ResourceDirectory::isUid(name) ? fileIn(name) : QString());
  open(private_);
}

void SQLConnect::open(SqlDatabase& database) {
  DLogger::log(database.file());
  SqlAccess(database).attempt([](SqlDatabase& file) { return &file.connection(); });
}

}  // namespace velmora
