/*
 * Sends pictures from the album to the desktop through a test server: a picture is first uploaded,
 * then announced to the desktop by msg.cm. The outcome is kept in a stored row, with status 3 for
 * sent and -1 for failed, so that a retry can go on from it even after a restart.
 */
#include "FriendsStory.h"
#include "localserver/line/IMServer.h"
#include "model/Config.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

class ImageAssistant : public FriendsStory {
 protected:
  static constexpr char SENT[] = "图片已发送至Velmora桌面版";

  void SetUp() override {
    logIn(demo::OTHER);
    open();
  }
  void open() {
    tap("常用工具");
    tap("发图助手");
  }
  // Chooses a picture from the album. Two pictures of the same shade are identical.
  void pick(int shade = 0) {
    album = {photo(64, 48, QColor(10 * shade, 120, 200))};
    tap("相册");
    readHints();
  }
  std::vector<ImageAssistantRow> stored() {
    settle();
    return ImageAssistantProxy::getInstance().check();
  }
  static QString fileOf(const ImageAssistantRow& row) { return QUrl(row.img).toLocalFile(); }
};

TEST_F(ImageAssistant, TheDesktopHearsOnlyOfAPictureThatTheServerTook) {
  server["/upload"].next().fail(500);
  pick();
  see("图片发送失败");
  EXPECT_EQ(stored().at(0).status, -1);
  EXPECT_EQ(server["msg.cm"].count(), 0);

  // The failed row outlives the restart, and the retry uploads it with the same time as before.
  restart();
  open();
  tap("重新发送");
  see(SENT);
  const ImageAssistantRow row = stored().at(0);
  EXPECT_EQ(row.status, 3);
  EXPECT_EQ(server["/upload"].values("tm"), QStringList(2, QString::number(row.time)));
  ASSERT_EQ(server["msg.cm"].count(), 1);
  const localserver::Call notice = server["msg.cm"].last();
  EXPECT_EQ(notice.value("type"), "3");
  EXPECT_EQ(notice.value("to_uid"), QString::number(demo::OTHER.uid));
  EXPECT_EQ(notice.value("data"), "<data><md5>" + row.md5 + "<md5><data>");
}

TEST_F(ImageAssistant, AScreenOpenedAgainFollowsTheRunningSend) {
  server["msg.cm"].next().hold();
  server["msg.cm"].next().fail();
  pick();
  back();
  open();
  see("发送中…");
  server["msg.cm"].release();
  tap("重新发送");
  see(SENT);
  // Only the notice has failed, so the retry must not upload the picture again.
  EXPECT_EQ(server["/upload"].count(), 1);
}

TEST_F(ImageAssistant, APictureSentTwiceKeepsItsFileUntilItsLastRowGoes) {
  pick();
  server["/upload"].next().fail();
  pick();
  const QString file = fileOf(stored().at(0));
  EXPECT_EQ(stored().at(1).status, 3);
  // Both rows share one file. With a limit of 20, these 19 pictures make 21, so the first row
  // goes, while the failed one, now the oldest, still needs the file.
  for (int shade = 1; shade < Config::MAX_IMGASSISTANT_COUNT; ++shade) pick(shade);
  ASSERT_EQ(stored().size(), 20u);
  EXPECT_EQ(stored().back().status, -1);
  EXPECT_TRUE(QFile::exists(file));
  pick(Config::MAX_IMGASSISTANT_COUNT);
  EXPECT_FALSE(QFile::exists(file));
}

TEST_F(ImageAssistant, APictureOfYesterdayDoesNotReadAsTodays) {
  pick();
  see(SENT);
  server.get<localserver::IMServer>().breakLines();  // the connection breaks while the phone sleeps
  Clock::instance().setManualTime(Clock::instance().now() + 24 * 3'600'000);
  // The screen stays open, so it has to renew the time it shows by itself.
  wait(61);
  see(DistanceTimeNow::getFormatTime(stored().at(0).time));
}

TEST_F(ImageAssistant, TheNextMerchantSeesNoPictureOfTheLast) {
  pick();
  see(SENT);
  logIn(demo::BROKER);
  scrollTo("常用工具");
  open();
  // Shows that the screen is open, since the check for a missing text would pass on another screen
  // too.
  see("相册");
  EXPECT_FALSE(shows(SENT));
}

TEST_F(ImageAssistant, SaysWhatIsWrongWithAFile) {
  album = {folder.filePath("missing.png")};
  tap("相册");
  see("图片压缩失败，请重试！");
  tap("知道了");
  // A file that cannot be read leaves no row, whereas the picture below is stored first and loses
  // its file later.
  EXPECT_THAT(stored(), testing::IsEmpty());

  server["/upload"].next().fail();
  pick();
  ASSERT_TRUE(QFile::remove(fileOf(stored().at(0))));
  restart();
  open();
  tap("重新发送");
  EXPECT_EQ(alert(), "图片不存在");
}

}  // namespace
}  // namespace velmora
