/*
 * Checks that the test run itself uses an IM server other than the default, no local web address,
 * and data and configuration folders below the temporary directory.
 */
#include <gtest/gtest.h>

#include "model/Settings.h"

namespace velmora {
namespace {

TEST(Sandbox, KeepsATestFromTheUsersServerAndFolders) {
  // The first is a reference to the shared settings in use, the second a new object that holds the
  // defaults.
  const Settings &used = Settings::instance(), usual;
  EXPECT_NE(used.imServer, usual.imServer);
  for (const Settings::Option& option : SETTINGS)
    if (const auto* text = std::get_if<QString Settings::*>(&option.field)) {
      // The variant holds a pointer to a member and get_if returns a pointer to that, hence two
      // stars.
      EXPECT_FALSE((used.**text).startsWith(LOCAL_WEB)) << option.name;
    }
  EXPECT_TRUE(used.dataPath().startsWith(QDir::tempPath()));
  EXPECT_TRUE(QStandardPaths::writableLocation(QStandardPaths::AppConfigLocation).startsWith(QDir::tempPath()));
}

}  // namespace
}  // namespace velmora
