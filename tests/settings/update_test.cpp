#include <climits>

#include "../platform/FakeBridge.h"
#include "SettingsStory.h"
#include "events/IMEvent.h"
#include "localserver/settings/AppSite.h"
#include "model/Settings.h"
#include "settings/update/BackupRestore.h"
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
  localserver::AppSite::Release& newest = server.get<localserver::AppSite>().newest;
};

TEST_F(Update, ACheckByHandTellsTheNewestVersionFromAFailure) {
  openSettings(demo::OTHER);
  tap("检查新版本");
  EXPECT_EQ(hint(), UpdateTexts::NEWEST);
  EXPECT_EQ(service.values("e"), QStringList({"0", "1"}));
  for (const char* page : {"<html><body>请先登录热点</body></html>", "<update><url>"}) {
    service.next().say(page);
    tap("检查新版本");
    EXPECT_EQ(hint(), UpdateTexts::UNKNOWN) << page;
  }
  EXPECT_EQ(reported("update_error").filter("k=xml").size(), 2);

  service.next().silent();
  tap("检查新版本");
  EXPECT_EQ(alert(), "正在检测新版本...");
  tap("取消");
  see(UpdateTexts::UNKNOWN, 20);

  server.get<localserver::HttpServer>().close();
  tap("检查新版本");
  EXPECT_EQ(popUp(), QStringList());
  EXPECT_EQ(hint(), UpdateTexts::UNKNOWN);
}

TEST_F(Update, AnOfferMayBeDeclinedAndOpensNothingButTheWeb) {
  openSettings(demo::OTHER);
  newest.version = "3.1.0";
  restart();
  EXPECT_EQ(alert(), UpdateTexts::RECOMMENDED);
  tap("取消");
  EXPECT_THAT(reported("update_cancel").join(' ').toStdString(), testing::EndsWith("&v=3.1.0"));

  tap("设置");
  service.next().say("<u><url>file:///bin/sh</url></u>");
  for (int checks = 0; checks < 2; ++checks) {
    tap("检查新版本");
    tap("确定");
  }
  EXPECT_EQ(opened, QList<QUrl>{server.webAddress() + "/update/download"});
  EXPECT_FALSE(hasExited);

  // Whoever listens on the line could forge what comes from another computer in the clear.
  for (const char* server : {"https://127.0.0.1:1", "http://example.com"}) {
    Settings::instance().appServer = server;
    AndUpdater::install("http://127.0.0.1/app.apk");
    EXPECT_EQ(opened.size(), 1) << server;
  }
}

TEST_F(Update, AForcedOneStaysUntilAButtonEndsTheApp) {
  logIn(demo::OTHER);
  newest = {"4.0.0", true};
  restart();
  back();
  showWarning("网络不给力");
  wait(3);
  EXPECT_EQ(popUp(), QStringList({UpdateTexts::FORCED, "取消", "确定"}));
  tap("取消");
  EXPECT_TRUE(hasExited);
  EXPECT_TRUE(opened.isEmpty());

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
  EXPECT_EQ(heard, "yes no no ");
}

class Backup : public SettingsStory {
 protected:
  Backup() { documents.mkpath("backup"); }
  ~Backup() override { QDir(documents).removeRecursively(); }

  static void write(const QString& path, const QByteArray& content) {
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(content);
  }
  // "name=content" of all files below it.
  static QStringList contentOf(const QDir& folder) {
    QStringList all;
    for (QDirIterator files(folder.path(), QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
         files.hasNext();) {
      QFile file(files.next());
      if (file.open(QIODevice::ReadOnly)) all += folder.relativeFilePath(file.fileName()) + '=' + file.readAll();
    }
    all.sort();
    return all;
  }
  // The accounts of this device, the broker the last of them; then the shop logs in.
  void backUpBrokersLogin() {
    logIn(demo::BROKER);
    SQLConnect::getInstance().sqlConnect_public().close();
    ASSERT_TRUE(QFile::copy(folder.filePath("QUELT"), backup + "/QUELT"));
    documents.rename("backup", "later");
    restart();
    logIn(demo::SHOP);
    documents.rename("later", "backup");
  }
  static QString account() { return UserInfo::getInstance().account; }

  QDir documents{QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation)};
  const QString backup = documents.filePath("backup");
};

TEST_F(Backup, IsRestoredBeforeTheLoginAndRemoved) {
  backUpBrokersLogin();
  restart();
  EXPECT_EQ(account(), demo::BROKER.account);
  EXPECT_TRUE(documents.isEmpty());
}

TEST_F(Backup, ThatCannotBeWrittenLeavesTheDataAndIsNotTriedAgain) {
  backUpBrokersLogin();
  write(backup + "/orvanevelmora/video", QByteArray(2 << 20, 'x'));
  {
    const FullDisk full(1 << 20);
    Phone::restart();
  }
  waitUntil([this] { return !shows(a<IMLaunch>()); });
  EXPECT_EQ(hint(), "OrvaneVelmora数据还原失败，不影响新版本使用。");
  EXPECT_EQ(reported("update_restore_error").size(), 1);
  restart();
  EXPECT_EQ(account(), demo::SHOP.account);
  EXPECT_EQ(contentOf(documents).size(), 2);
}

TEST_F(Backup, WithoutADatabaseOrWithOtherThingsIsTheUsersOwn) {
  write(backup + "/2015", "photos");
  restart();
  EXPECT_EQ(contentOf(documents), QStringList("backup/2015=photos"));

  write(backup + "/QUELT", "SQLite format 3");
  write(backup + "/thesis.odt", "text");
  restart();
  EXPECT_EQ(contentOf(documents),
            QStringList({"backup/2015=photos", "backup/QUELT=SQLite format 3", "backup/thesis.odt=text"}));
}

TEST_F(Backup, ThatFailsHalfwayPutsBackWhatItHadReplaced) {
  // So deep that the path of the last journal is too long once it is set aside.
  const QTemporaryDir root;
  QString deep = root.path();
  while (deep.size() < PATH_MAX - 250) deep += '/' + QString(100, 'd');
  const QString last(PATH_MAX - deep.size() - 20, '9');
  for (const QString& name : {QString("7"), last}) write(backup + '/' + name, "restored");
  for (const QString& name : {QString("7"), last + "-journal"}) write(deep + '/' + name, "present");

  EXPECT_FALSE(BackupRestore::run(backup, deep));
  EXPECT_EQ(contentOf(deep), QStringList({"7=present", last + "-journal=present"}));
  EXPECT_EQ(contentOf(documents).size(), 2);
}

TEST_F(Backup, ReplacesWholeEntriesWithTheirJournalsAndFollowsNoLink) {
  const QTemporaryDir storage, outside;
  write(outside.filePath("secret"), "mine");
  write(backup + "/7", "restored");
  QFile::setPermissions(backup + "/7", QFile::ReadOwner);
  write(backup + "/running.lock", "stale");
  write(backup + "/voice/a", "restored");
  ASSERT_TRUE(QFile::link(outside.path(), backup + "/voice/link"));
  for (const char* name : {"7", "7-wal", "8", "running.lock"}) write(storage.filePath(name), "present");
  ASSERT_TRUE(QFile::link(outside.path(), storage.filePath("voice")));

  EXPECT_TRUE(BackupRestore::run(backup, storage.path()));
  EXPECT_EQ(contentOf(storage.path()),
            QStringList({"7=restored", "8=present", "running.lock=present", "voice/a=restored"}));
  EXPECT_TRUE(QFile::permissions(storage.filePath("7")).testFlag(QFile::WriteOwner));
  EXPECT_EQ(contentOf(outside.path()), QStringList("secret=mine"));
}

}  // namespace
}  // namespace velmora
