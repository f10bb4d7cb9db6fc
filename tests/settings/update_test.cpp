/*
 * Drives the app against the local server and a fake phone to check how a newer version is
 * offered, declined or forced, how an older package is uninstalled, and how the data it left
 * behind is restored. The update tests script answers of the update route or change the server's
 * newest release, act on the screen, and then read the hint, the pop-up, the opened links and the
 * reported events. The backup tests first let the app store a message, then move its database
 * files away, so that the next start finds them as a backup. Whatever a start should meet must
 * therefore be set before the restart.
 */
#include "../platform/FakeBridge.h"
#include "SettingsStory.h"
#include "driver/Sight.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/settings/AppSite.h"
#include "model/Settings.h"
#include "settings/SettingsPages.h"
#include "settings/update/SystemUpdateManagerV3x.h"
#include "settings/update/UpdateTexts.h"
#include "shell/launch/IMLaunch.h"
#include "sql/SQLConnect.h"
#include "test_support/FullDisk.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

class Update : public SettingsStory {
 protected:
  const localserver::Route service = server["/update/update_android.jsp"];
  // Refers to the server's own release, so that an assignment in a test changes what the server
  // offers from then on.
  localserver::AppSite::Release& newest = server.get<localserver::AppSite>().newest;
};

TEST_F(Update, ACheckByHandTellsTheNewestVersionFromAFailure) {
  openSettings(demo::OTHER);
  tap("检查新版本");
  EXPECT_EQ(hint(), UpdateTexts::NEWEST);
  // Two requests are expected after one tap: the one with e=0 was sent before it, and the check by
  // hand sends e=1.
  EXPECT_EQ(service.values("e"), QStringList({"0", "1"}));
  // One page is well formed but no update answer, the other breaks off in the middle. Neither may
  // pass for "no newer version", and both are reported as k=xml, hence the 2 below.
  for (const char* page : {"<html><body>请先登录热点</body></html>", "<update><url>"}) {
    service.next().say(page);
    tap("检查新版本");
    EXPECT_EQ(hint(), UpdateTexts::UNKNOWN) << page;
  }
  EXPECT_EQ(reported("update_error").filter("k=xml").size(), 2);

  service.next().silent();
  tap("检查新版本");
  EXPECT_EQ(alert(), "正在检测新版本...");
  // Closes the alert but does not end the check: its result must still come as a hint, and must
  // leave the question about leaving the app open. The limit of 20 gives the unanswered request
  // time to be given up.
  tap("取消");
  tap("退出应用");
  see(UpdateTexts::UNKNOWN, 20);
  EXPECT_EQ(alert(), "您确认要退出OrvaneVelmora吗？");
  tap("取消");

  // Now the request fails instead of waiting. The alert about the running check must have gone by
  // itself when the hint comes.
  server.get<localserver::HttpServer>().close();
  tap("检查新版本");
  EXPECT_EQ(popUp(), QStringList());
  EXPECT_EQ(hint(), UpdateTexts::UNKNOWN);
}

TEST_F(Update, AnOfferMayBeDeclinedAndOpensNothingButTheWeb) {
  openSettings(demo::OTHER);
  // Set after the first start, so that the offer comes from the check at the restart and does not
  // get in the way of openSettings().
  newest.version = "3.1.0";
  restart();
  EXPECT_EQ(alert(), UpdateTexts::RECOMMENDED);
  tap("取消");
  EXPECT_THAT(reported("update_cancel").join(' ').toStdString(), testing::EndsWith("&v=3.1.0"));

  tap("设置");
  // Holds for the first of the two checks. The second gets the server's own answer, so the single
  // web address in the list proves that the file: link was not opened.
  service.next().say("<u><url>file:///bin/sh</url></u>");
  for (int checks = 0; checks < 2; ++checks) {
    tap("检查新版本");
    tap("确定");
  }
  EXPECT_EQ(opened, QList<QUrl>{server.webAddress() + "/update/download"});
  EXPECT_FALSE(hasExited);

  // If the app's server is reached by HTTPS, the app must not open an unencrypted link to a package: it could be
  // forged. Config uses HTTPS unless that server runs on this device, even if the setting begins with "http:".
  for (const char* server : {"https://127.0.0.1:1", "http://example.com"}) {
    // This name hides the fixture's server inside the loop. The expected size is 1 because the
    // download page opened above is still in the list.
    Settings::instance().appServer = server;
    AndUpdater::install("http://127.0.0.1/app.apk");
    EXPECT_EQ(opened.size(), 1) << server;
  }
}

TEST_F(Update, AnOfferThatComesLateWaitsUntilHeHasTyped) {
  openSettings(demo::OTHER);
  newest.version = "3.1.0";
  // Must come before the restart, so that the answer to the check at the start is still
  // outstanding while he goes to the feedback page.
  service.hold();
  restart();
  tap("设置");
  tap("意见反馈");
  tap(a<TextField>());
  service.release();
  wait(1);
  EXPECT_EQ(popUp(), QStringList());
  back();
  see(UpdateTexts::RECOMMENDED);
}

TEST_F(Update, TheEndOfASearchAnswersNoQuestionThatHasComeMeanwhile) {
  openSettings(demo::OTHER);
  service.hold();
  tap("检查新版本");
  // Opens a second pop-up while the search still has its own. The end of the search may close its
  // own alert but must leave this prompt and its buttons alone.
  Framework::getInstance().broadcast(IMEvent::SHOW_UPDATE_PROMPT_WINDOW, QString("现在升级？"), std::function<void()>(),
                                     std::function<void()>());
  service.release();
  see(UpdateTexts::NEWEST);
  EXPECT_EQ(popUp(), QStringList({"升级提示\n现在升级？", "取消", "确定"}));
}

TEST_F(Update, AForcedOneStaysUntilAButtonEndsTheApp) {
  logIn(demo::OTHER);
  // The second value makes the update compulsory: FORCED is shown instead of RECOMMENDED, and
  // declining ends the app as well.
  newest = {"4.0.0", true};
  restart();
  back();
  showWarning("网络不给力");
  wait(3);
  EXPECT_EQ(popUp(), QStringList({UpdateTexts::FORCED, "取消", "确定"}));
  tap("取消");
  EXPECT_TRUE(hasExited);
  EXPECT_TRUE(opened.isEmpty());

  // A new start is needed because the first button has ended the app. Nothing was opened then, so
  // the 1 below comes from the confirmation alone.
  restart();
  tap("确定");
  EXPECT_TRUE(hasExited);
  EXPECT_EQ(opened.size(), 1);
}

TEST_F(Update, OffersToUninstallTheOlderPackageOnce) {
  logIn(demo::OTHER);
  FakeBridge::Installed phone;
  phone->answers["hasApplication"] = true;
  SystemUpdateManagerV3x manager;
  manager.check(true);
  tap("确定");
  EXPECT_EQ(phone.takeCalls().filter("uninstallApplication").size(), 1);
  EXPECT_EQ(hint(), "");
  // The phone still says that the older package is there, yet the same manager must not ask again
  // and goes on to the check for a newer version.
  manager.check(true);
  EXPECT_EQ(hint(), UpdateTexts::NEWEST);
}

TEST_F(Update, ThePromptWindowCallsOneOfItsFunctions) {
  logIn(demo::OTHER);
  QString heard;
  for (const char* button : {"确定", "取消", ""}) {
    Framework::getInstance().broadcast(IMEvent::SHOW_UPDATE_PROMPT_WINDOW, QString("现在升级？"),
                                       std::function<void()>([&] { heard += "yes "; }),
                                       std::function<void()>([&] { heard += "no "; }));
    *button ? tap(button) : void(back());
  }
  // One word per prompt shows that exactly one function ran each time. Going back counts as a
  // refusal.
  EXPECT_EQ(heard, "yes no no ");
}

TEST_F(Update, TellsWhenThePhoneDoesNotAnswerAboutTheOlderPackage) {
  logIn(demo::OTHER);
  FakeBridge::Installed phone;
  phone->answers["hasApplication"] = "throw";
  SystemUpdateManagerV3x().check(false);
  EXPECT_EQ(reported("update_error").filter("k=checkInstall").size(), 1);
  // Now the package is found but its removal throws, so that the attempt and its failure are both
  // reported.
  phone->answers = {{"hasApplication", true}, {"uninstallApplication", "throw"}};
  SystemUpdateManagerV3x().check(false);
  tap("确定");
  EXPECT_EQ(reported("update_error").filter("k=uninstall").size(), 1);
  EXPECT_EQ(reported("update_uninstall").size(), 1);
  // Remove the errors that the fake phone has caused by throwing: the test would fail because of them.
  log.errors.clear();
}

// Tests with the data that an earlier version of the app, which had another package name, has left on the phone.
class Backup : public SettingsStory {
 protected:
  // Lets the app receive and show a message so that it is stored, and then turns the stored files
  // into a backup.
  Backup() {
    logIn(demo::BROKER);
    server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::BROKER.uid, "两居室还在吗？");
    tap("消息");
    see("两居室还在吗？");
    // Both connections must be closed before the files are moved, or the database would still have
    // them open.
    SQLConnect::getInstance().closeSQLConnect();
    SQLConnect::getInstance().sqlConnect_public().close();
    for (const QString& name :
         QDir(folder.path()).entryList({"QUELT", QString::number(demo::BROKER.uid)}, QDir::Files)) {
      QDir().mkpath(backup);
      EXPECT_TRUE(QFile::rename(folder.filePath(name), backup + '/' + name));
    }
  }
  ~Backup() override { QDir(documents).removeRecursively(); }

  // Comes before the backup path, which is built from it: members are initialized in the order of
  // their declaration, and before the constructor's body uses them.
  const QString documents = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
  const QString backup = documents + "/backup";
  FakeBridge::Installed phone;
};

TEST_F(Backup, IsRestoredBeforeTheLoginAndRemoved) {
  Phone::restart();
  // The app must still show that it is restoring the data. It works in the background, and gets the result only when
  // the event loop runs. Clock::advance() does not run the event loop.
  Clock::instance().advance(IMLaunch::minimumDisplayTime + 500);
  EXPECT_EQ(Sight(stage()).seen("正在还原数据，请稍候...").size(), 1u);
  // The database may not be opened while its files are still being put back.
  EXPECT_FALSE(SQLConnect::getInstance().sqlConnect_public().isOpen());
  waitUntil([this] { return screen() == "GuideView"; });
  EXPECT_TRUE(QDir(documents).isEmpty());
  logIn(demo::BROKER);
  tap("消息");
  see("两居室还在吗？");
}

TEST_F(Backup, ThatFindsNoRoomIsToldOf) {
  {
    // The lack of room ends with this block, so that the app can go on and the next start can
    // write again.
    const FullDisk full(4096);
    Phone::restart();
    settle();
  }
  waitUntil([this] { return !shows(a<IMLaunch>()); });
  EXPECT_EQ(hint(), "OrvaneVelmora数据还原失败，不影响新版本使用。");
  EXPECT_EQ(reported("update_restore_error").size(), 1);
  // A failed restore must not lose the data: after another start with room on the disk the message
  // is there, and the count of reports stays at 1.
  Driver::restart();
  logIn(demo::BROKER);
  tap("消息");
  see("两居室还在吗？");
  EXPECT_EQ(reported("update_restore_error").size(), 1) << "all of it is there";
}

}  // namespace
}  // namespace velmora
