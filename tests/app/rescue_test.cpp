/*
 * Overwrites a page of the merchant's closed database and restarts the app, which must keep one
 * damaged copy and name its path in an alert. A later hint must not replace this alert, and once
 * confirmed, it must not return, even after another start.
 */
#include "driver/Story.h"
#include "ui/alerts/Hints.h"
#include "sql/SQLConnect.h"

namespace velmora {
namespace {

// Overwrites the database page that contains the last copy of this text.
void spoilPageOf(const QByteArray& text) {
  constexpr int PAGE = 1024;
  SQLConnect::getInstance().closeSQLConnect();
  QFile file(SQLConnect::getInstance().file_PrivateDB());
  ASSERT_TRUE(file.open(QFile::ReadWrite));
  const auto place = file.readAll().lastIndexOf(text);
  ASSERT_GT(place, 0);
  // Integer division rounds down to the start of the page: place 2500 gives 2048.
  file.seek(place / PAGE * PAGE);
  file.write(QByteArray(PAGE, '\xee'));
}

TEST_F(Story, WhoseDataHadToBeRescuedReadsOnceWhatHeMayMiss) {
  logIn(demo::OTHER);
  spoilPageOf("您来晚一步了");
  restart();
  waitUntil([this] { return alert().contains("可能缺失"); });
  const QStringList kept = QDir(folder.path()).entryList({"*.damaged-*"});
  ASSERT_EQ(kept.size(), 1);
  EXPECT_TRUE(alert().endsWith(folder.filePath(kept[0])));
  showWarning("网络不给力");
  wait(3);
  EXPECT_TRUE(alert().contains("可能缺失"));
  tap("确定");
  wait(1);
  EXPECT_EQ(popUp(), QStringList());
  restart();
  EXPECT_EQ(popUp(), QStringList());
}

}  // namespace
}  // namespace velmora
