/*
 * Gives the database tests a common fixture that opens the databases before each test and closes
 * them afterwards.
 */
#pragma once

#include <gmock/gmock.h>

#include <QtCore/QTemporaryDir>

#include "model/Settings.h"
#include "sql/SQLConnect.h"
#include "sql/SQLManager.h"
#include "test_support/Support.h"
#include "utils/ReportLog.h"

namespace velmora {

// Databases in a folder of their own, with the user 1001 logged in.
class Databases : public testing::Test {
 protected:
  void SetUp() override {
    // The folder must be set first, since the databases are opened in it.
    Settings::instance().dataFolder = folder.path();
    sql.initSQL();
    sql.initSQLDB("1001");
  }
  void TearDown() override {
    // Closes the files before the temporary folder is removed with the fixture.
    SQLConnect::getInstance().closeSQLConnect();
    ReportLog::resetForTest();
  }

  static void run(const std::string& statement) {
    SQLConnect::getInstance().sqlConnect_private().connection().exec(statement);
  }
  static qint64 count(const std::string& from) {
    // -1 tells a query without a result from a count of 0.
    return userTable().number("SELECT count(*) FROM " + from).value_or(-1);
  }
  QString path(const QString& name) const { return folder.filePath(name); }

  QTemporaryDir folder;
  LogLines log;
  SQLManager sql;
};

}  // namespace velmora
