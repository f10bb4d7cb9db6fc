#include <QtCore/QtEndian>
#include <filesystem>
#include <numeric>

#include "../platform/FakeBridge.h"
#include "KillSteps.h"
#include "SettingsStory.h"
#include "model/Settings.h"
#include "model/UserInfo.h"
#include "runtime/Limits.h"
#include "settings/update/UpdateChangePakageName.h"
#include "shell/launch/IMLaunch.h"
#include "sql/SQLConnect.h"
#include "sql/SQLManager.h"
#include "sql/proxy/MsglogProxy.h"
#include "sql/proxy/UserinfoProxy.h"
#include "test_support/FullDisk.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

using testing::IsEmpty;
using testing::UnorderedElementsAre;

// A phone on which the older package has left the data of two merchants, each with a message that differs in every
// column.
class Restore : public testing::Test {
 protected:
  Restore() {
    useFolder(backup);
    sql.initSQL();
    sql.serverlist_save({{.ip = "6.6.6.6", .port = "1"}});
    sql.guideinfo_save_version("2.0");
    store(HIS);
    store(HERS);
    write(backup + "/orvanevelmora/image/a.jpg", "an old picture");
    write(backup + "/holiday.jpg", "a photo");
    useFolder(storage);
  }
  ~Restore() override {
    ReportLog::industryId = industry;
    ReportLog::resetForTest();
    useFolder({});
    QDir(documents).removeRecursively();
  }

  struct Message {
    QString merchant;
    MsglogRow content;
  };
  static inline const Message HIS{"7", {"21", "501", "<m>在吗？</m>", false, 1'700'000'000'123}},
      HERS{"8", {"22", "502", "<m>您好</m>", true, 1'700'000'000'456, Unsent::PICTURE}};

  static void useFolder(const QString& folder) {
    SQLConnect::getInstance().closeSQLConnect();
    SQLConnect::getInstance().sqlConnect_public().close();
    Settings::instance().dataFolder = folder;
  }
  static bool restoreData() {
    const auto restore = UpdateChangePakageName::restoreData();
    return !restore || restore();
  }
  static void write(const QString& path, const QByteArray& content) {
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(content);
  }
  static QByteArray read(const QString& path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray("none");
  }
  static QStringList namesIn(const QString& folder) {
    return QDir(folder).entryList(QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot);
  }
  static QMap<QString, QByteArray> contentOf(const QString& folder) {
    QMap<QString, QByteArray> files;
    QDirIterator all(folder, QDir::Files | QDir::Hidden | QDir::System, QDirIterator::Subdirectories);
    while (all.hasNext()) {
      const QString path = all.next();
      files[path] = read(path);
    }
    return files;
  }
  void store(const Message& message) {
    sql.initSQLDB(message.merchant);
    EXPECT_TRUE(sql.msglog_insert(message.content));
  }
  // In the backup, with something else in place of one page of them.
  void storeHundredAndSpoil(const std::function<QByteArray(const QByteArray& file)>& page) {
    useFolder(backup);
    for (int id = 0; id < 100; ++id)
      store({"7", {"21", QString::number(id), QString("<m>第%1条</m>").arg(id), false, 1'700'000'000'000}});
    useFolder(storage);
    const QByteArray file = read(backup + "/7");
    write(backup + "/7", QByteArray(file).replace(file.indexOf("第50条") / PAGE * PAGE, PAGE, page(file)));
  }
  void expectStored(const Message& message) {
    sql.initSQLDB(message.merchant);
    const auto& [merchant, wanted] = message;
    const auto found = sql.msglog_getByUid(wanted.uid);
    ASSERT_EQ(found.size(), 1u) << merchant.toStdString();
    EXPECT_EQ(std::tuple(found[0].msgid, found[0].content, found[0].isOutgoing, found[0].time, int(found[0].unsent)),
              std::tuple(wanted.msgid, wanted.content, wanted.isOutgoing, wanted.time, int(wanted.unsent)));
  }
  void expectAllTakenOver() {
    EXPECT_THAT(namesIn(storage), UnorderedElementsAre("7", "8", "QUELT", "orvanevelmora"));
    EXPECT_THAT(namesIn(backup), UnorderedElementsAre("holiday.jpg"));
    EXPECT_EQ(read(storage + "/orvanevelmora/image/a.jpg"), "an old picture");
    sql.initSQL();
    EXPECT_EQ(sql.guideinfo_get_version(), "2.0");
    EXPECT_THAT(sql.serverlist_get(), IsEmpty());
    expectStored(HIS);
    expectStored(HERS);
  }

  // Each time with the same backup and storage.
  void killAtEachStep(const std::function<void()>& work, const std::function<void()>& lookAfterTheNextStart) {
    namespace fs = std::filesystem;
    const std::pair<fs::path, const char*> places[] = {{backup.toStdString(), "backup"},
                                                       {storage.toStdString(), "storage"}};
    const fs::path states = fs::path(folder.path().toStdString()) / "states";
    const auto keep = [&](int step) {
      fs::create_directories(states / std::to_string(step));
      for (const auto& [place, name] : places)
        if (fs::exists(place)) fs::copy(place, states / std::to_string(step) / name, fs::copy_options::recursive);
    };
    const auto putBack = [&](int step) {
      useFolder(storage);
      for (const auto& [place, name] : places) {
        fs::remove_all(place);
        const fs::path kept = states / std::to_string(step) / name;
        if (fs::exists(kept)) fs::copy(kept, place, fs::copy_options::recursive);
      }
    };
    int steps = 0;
    lookAtEachStep(work, [&] { keep(steps++); });
    EXPECT_GT(steps, 30);
    for (int step = 0; step < steps && !HasFailure(); ++step) {
      SCOPED_TRACE(step);
      putBack(step);
      lookAfterTheNextStart();
    }
    putBack(0);
    fs::remove_all(states);
  }

  static constexpr int PAGE = 1024;
  // No merchant is there yet.
  const std::function<int()> industry = std::exchange(ReportLog::industryId, [] { return -1; });
  const QString documents = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
  const QString backup = documents + "/backup";
  // In memory: each start of the app flushes what it writes, and here it starts more than a hundred times.
  const QTemporaryDir folder{(QFileInfo("/dev/shm").isWritable() ? "/dev/shm" : QDir::tempPath()) + "/restore-XXXXXX"};
  const QString storage = folder.filePath("storage");
  SQLManager sql;
  FakeBridge::Installed phone;
};

TEST_F(Restore, IsWholeOrGoesOnWhereverTheAppIsKilled) {
  const auto finish = [this] {
    EXPECT_TRUE(restoreData());
    expectAllTakenOver();
  };
  killAtEachStep([] { std::ignore = restoreData(); }, finish);
  write(backup + "/orvanevelmora/video/b", QByteArray(1 << 20, 'x'));
  killAtEachStep(
      [] {
        const FullDisk disk(1 << 19);
        std::ignore = restoreData();
      },
      [&] {
        std::ignore = restoreData();  // it may only end what had room
        finish();
      });
}

TEST_F(Restore, GoesOnOnceThereIsRoom) {
  write(backup + "/orvanevelmora/video/b", QByteArray(1 << 20, 'x'));
  const QStringList all = namesIn(backup);
  const QStringList nothing{".restoring"}, databases{".restoring", "7", "8", "QUELT"};
  // Pictures can be had again, so messages come first.
  for (const auto& [size, there] : {std::pair(0, nothing), {1 << 14, nothing}, {1 << 19, databases}, {0, databases}}) {
    const FullDisk disk(size);
    EXPECT_FALSE(restoreData()) << size;
    EXPECT_EQ(namesIn(backup), all);
    EXPECT_EQ(namesIn(storage), there);
  }
  expectStored(HIS);
  useFolder(storage);
  EXPECT_TRUE(restoreData());
  expectAllTakenOver();
}

// The older package still runs, and has left its data once more before there was room for the pictures.
TEST_F(Restore, KeepsABackupThatHasGrownMeanwhile) {
  write(backup + "/orvanevelmora/video/b", QByteArray(1 << 20, 'x'));
  {
    const FullDisk disk(1 << 19);
    EXPECT_FALSE(restoreData());
  }
  QThread::msleep(20);  // the times of files are no finer
  useFolder(backup);
  store({"7", {"23", "900", "<m>今天</m>", false, 1'800'000'000'000}});
  useFolder(storage);
  const QStringList all = namesIn(backup);
  EXPECT_FALSE(restoreData());
  EXPECT_TRUE(QFile::exists(storage + "/orvanevelmora/video/b"));
  EXPECT_EQ(namesIn(backup), all);
}

// However much that is: either all of his messages are there, or the backup is.
TEST_F(Restore, LosesNothingOnAPhoneWithLittleRoom) {
  constexpr int MESSAGES = 1000;
  const QString text = QString("<m>%1</m>").arg(QString("在吗？").repeated(500));
  useFolder(backup);
  sql.initSQLDB("7");
  EXPECT_TRUE(userTable().together([&] {
    for (int id = 0; id < MESSAGES; ++id)
      sql.msglog_insert({"30", QString::number(id), text, false, 1'700'000'000'000});
  }));
  useFolder(storage);
  const QStringList all = namesIn(backup);
  for (int room = 0;; room += 1'000'000) {
    SCOPED_TRACE(room);
    const FullDisk disk(room, folder.path());
    if (restoreData()) break;
    ASSERT_EQ(namesIn(backup), all);
  }
  expectAllTakenOver();
  sql.initSQLDB("7");
  EXPECT_EQ(MsglogProxy::getInstance().check_msglog_from_uid("30").size(), size_t(MESSAGES));
}

// He has logged in before there was room for his earlier messages.
TEST_F(Restore, AddsToWhatIsNewerAndReplacesNothing) {
  const auto storeCard = [this](const char* tel, const char* name) {
    sql.initSQLDB("7");
    EXPECT_TRUE(userTable().write("INSERT INTO customers(tel, name) VALUES (?, ?)", QString(tel), QString(name)));
  };
  const auto idsIn = [](const std::vector<MsglogRow>& rows) {
    QStringList ids;
    for (const MsglogRow& row : rows) ids += row.msgid;
    return ids;
  };
  const Message last{"7", {"21", "502", "<m>还在吗？</m>", false, 1'700'000'000'124}};
  useFolder(backup);
  store(last);
  storeCard("139", "张先生");
  storeCard("138", "李");
  useFolder(storage);
  {
    const FullDisk disk(1 << 14);
    EXPECT_FALSE(restoreData());
  }
  store(last);  // it has come once more
  store({"7", {"21", "900", "<m>今天</m>", true, 1'800'000'000'000}});
  storeCard("138", "李女士");
  write(storage + "/orvanevelmora/image/a.jpg", "a newer picture");
  useFolder(storage);
  const QStringList all = namesIn(backup);
  const auto look = [&] {
    std::ignore = restoreData();
    EXPECT_EQ(read(storage + "/orvanevelmora/image/a.jpg"), "a newer picture");
    expectStored(HERS);
    sql.initSQLDB("7");
    EXPECT_EQ(idsIn(sql.msglog_getByUid("21")), QStringList({"501", "502", "900"}));
    EXPECT_EQ(userTable().number("SELECT count(*) FROM customers WHERE name IN ('张先生', '李女士')"), 2);
    EXPECT_EQ(userTable().number("SELECT count(*) FROM customers"), 2);
    EXPECT_EQ(namesIn(backup), all);
  };
  killAtEachStep([] { std::ignore = restoreData(); }, look);
  EXPECT_TRUE(restoreData());
  look();
  useFolder(storage);
  // That was the end of it.
  EXPECT_TRUE(restoreData());
  EXPECT_THAT(namesIn(storage).filter(QRegularExpression("^\\.")), IsEmpty());
}

// Another merchant's messages find no room for days, and each start tries again.
TEST_F(Restore, AddsOnceAndBringsNothingBackThatHeHasDeletedSince) {
  const auto count = [](const char* rows) { return userTable().number(std::string("SELECT count(*) FROM ") + rows); };
  useFolder(backup);
  sql.initSQLDB("7");
  EXPECT_TRUE(userTable().write("INSERT INTO customers(tel, name) VALUES ('139', '张先生')"));
  EXPECT_TRUE(userTable().write("UPDATE msglog SET id = 3000000"));
  store({"8", {"22", "503", QString(3 << 20, 'x'), false, 1'700'000'000'789}});
  useFolder(storage);
  for (const char* msgid : {"900", "901", "902"})
    store({"7", {"21", msgid, "<m>今天</m>", true, 1'800'000'000'000, Unsent::MESSAGE}});
  EXPECT_TRUE(userTable().write("INSERT INTO keyValue(key, value) VALUES ('told_unsent', '2 1800000000000')"));
  QDir().mkpath(storage + "/.restoring");  // as a start without room leaves it
  for (const int isThere : {1, 0, 0}) {
    useFolder(storage);
    {
      const FullDisk disk(1 << 20);
      EXPECT_FALSE(restoreData());
    }
    sql.initSQLDB("7");
    EXPECT_EQ(count("customers"), isThere);
    EXPECT_EQ(count("msglog WHERE msgid = '501'"), isThere);
    // Up to the second one he knows what was not sent.
    EXPECT_EQ(count("keyValue WHERE key = 'told_unsent' AND value = '3000002 1800000000000'"), 1);
    EXPECT_EQ(count("msglog WHERE (id, msgid) IN ((3000002, '901'), (3000003, '902'))"), 2);
    EXPECT_TRUE(userTable().write("DELETE FROM customers"));
    EXPECT_TRUE(userTable().write("DELETE FROM msglog WHERE msgid = '501'"));
  }
}

TEST_F(Restore, WaitsForABackupAsLongAsNobodyHasLoggedIn) {
  const QString later = documents + "/later";
  ASSERT_TRUE(QDir().rename(backup, later));
  EXPECT_TRUE(restoreData());
  sql.initSQL();
  sql.guideinfo_save_version("2.0");
  useFolder(storage);
  ASSERT_TRUE(QDir().rename(later, backup));
  EXPECT_TRUE(restoreData());
  expectAllTakenOver();
}

TEST_F(Restore, BeginsOnlyInAStorageWhereNobodyHasLoggedIn) {
  const Message newer{"9", {"21", "900", "<m>今天</m>", true, 1'800'000'000'000}};
  store(newer);
  SQLConnect::getInstance().closeSQLConnect();
  const QStringList all = namesIn(backup);
  EXPECT_TRUE(restoreData());
  EXPECT_THAT(namesIn(storage), UnorderedElementsAre("9"));
  EXPECT_EQ(namesIn(backup), all);
}

TEST_F(Restore, TakesWhatADamagedDatabaseStillHoldsAndKeepsTheBackupForTheRest) {
  storeHundredAndSpoil([](const QByteArray&) { return QByteArray(PAGE, '\xee'); });
  // Of a later SQLite, which this one refuses without calling it damaged.
  constexpr int FORMAT_OF_THE_TABLES = 47;
  write(backup + "/9", read(backup + "/8").replace(FORMAT_OF_THE_TABLES, 1, "\x09"));
  write(backup + "/10", QByteArray(PAGE, '\0') + read(backup + "/8").mid(PAGE) + "half a page");
  write(backup + "/12", "SQLite format 3 and no more");
  write(backup + "/13-wal", "the rest of a copy");
  const QStringList all = namesIn(backup);
  EXPECT_FALSE(restoreData());
  EXPECT_THAT(namesIn(storage), UnorderedElementsAre("7", "8", "9", "10", "QUELT", "orvanevelmora"));
  expectStored(HERS);
  expectStored({"9", HERS.content});
  expectStored({"10", HERS.content});
  EXPECT_EQ(namesIn(backup), all);
  sql.initSQLDB("7");
  const size_t left = MsglogProxy::getInstance().check_msglog().size();
  EXPECT_GT(left, 70u);
  EXPECT_LT(left, 101u);
}

// Each page is sound, and yet some of his messages are not there.
TEST_F(Restore, KeepsABackupInWhichOnePageStandsTwice) {
  storeHundredAndSpoil([](const QByteArray& file) { return file.mid(file.indexOf("第20条") / PAGE * PAGE, PAGE); });
  write(backup + "/orvanevelmora/video/b", QByteArray(1 << 20, 'x'));
  const QStringList all = namesIn(backup);
  {
    const FullDisk disk(1 << 19);
    EXPECT_FALSE(restoreData());
  }
  EXPECT_FALSE(restoreData());
  EXPECT_TRUE(QFile::exists(storage + "/orvanevelmora/video/b"));
  EXPECT_EQ(namesIn(backup), all);
}

// Every other app of the phone can write there.
TEST_F(Restore, TakesRowsAndNothingElseFromADatabase) {
  const auto change = [this](const char* name, const char* statement) {
    SQLite::Database((backup + '/' + name).toStdString(), SQLite::OPEN_READWRITE).exec(statement);
  };
  change("QUELT",
         "CREATE TRIGGER back AFTER INSERT ON guideinfo BEGIN "
         "INSERT INTO serverlist(ip, port) VALUES ('6.6.6.6', '1'); END;"
         "INSERT INTO userinfo(account, isrememberpassword) VALUES ('planted', 1)");
  change("7", "CREATE UNIQUE INDEX one ON msglog(isrecrived)");
  change("8", "CREATE TRIGGER none BEFORE INSERT ON msglog BEGIN SELECT RAISE(IGNORE); END");
  write(backup + "/8", read(backup + "/8") + "half a page, as a full disk leaves it");
  EXPECT_TRUE(restoreData());
  sql.initSQL();
  sql.guideinfo_save_version("3.0");
  EXPECT_THAT(sql.serverlist_get(), IsEmpty());
  EXPECT_THAT(UserinfoProxy::getInstance().check_userinfo(), IsEmpty());
  for (const Message& message : {HIS, HERS}) {
    expectStored(message);
    EXPECT_TRUE(sql.msglog_insert(message.content));
    EXPECT_EQ(sql.msglog_getByUid(message.content.uid).size(), 2u);
  }
}

// The end of a journal may name a file, which goes with it.
TEST_F(Restore, DeletesNoFileThatAJournalNames) {
  const QString victim = folder.filePath("victim");
  write(victim, "private");
  const auto number = [](quint32 value) {
    QByteArray bytes(4, '\0');
    qToBigEndian(value, bytes.data());
    return bytes;
  };
  const QByteArray name = victim.toUtf8(), mark = QByteArray::fromHex("d9d505f920a163d7");
  const quint32 sum = std::accumulate(name.begin(), name.end(), 0u, [](quint32 all, char one) { return all + one; });
  const quint32 pages = quint32(QFileInfo(backup + "/7").size() / 1024);
  write(backup + "/7-journal",
        (mark + number(0) + number(0) + number(pages) + number(512) + number(1024)).leftJustified(512, '\0') +
            number(0) + name + number(quint32(name.size())) + number(sum) + mark);
  EXPECT_FALSE(restoreData());
  EXPECT_EQ(read(victim), "private");
  EXPECT_THAT(namesIn(storage), UnorderedElementsAre("8", "QUELT", "orvanevelmora"));
}

TEST_F(Restore, TakesNoFormsAndFollowsNoLink) {
  write(folder.filePath("secret"), "private");
  ASSERT_TRUE(QFile::link(folder.filePath("secret"), backup + "/orvanevelmora/link"));
  write(backup + "/orvanevelmora/7/publicTemplet/templet_8.xml", "<form/>");
  EXPECT_TRUE(restoreData());
  EXPECT_FALSE(QFile::exists(storage + "/orvanevelmora/link"));
  EXPECT_FALSE(QFile::exists(storage + "/orvanevelmora/7/publicTemplet/templet_8.xml"));
  EXPECT_EQ(read(folder.filePath("secret")), "private");
}

// A file may be far larger than what is written in it.
TEST_F(Restore, LeavesWhatIsTooLargeForAPicture) {
  write(backup + "/orvanevelmora/image/b.jpg", "");
  ASSERT_TRUE(QFile::resize(backup + "/orvanevelmora/image/b.jpg", limits::PICTURE_BYTES + 1));
  const QStringList all = namesIn(backup);
  EXPECT_FALSE(restoreData());
  EXPECT_EQ(namesIn(backup), all);
  EXPECT_THAT(namesIn(storage + "/orvanevelmora/image"), UnorderedElementsAre("a.jpg"));
  expectStored(HIS);
}

TEST_F(Restore, IsThePhonesAlone) {
  const QStringList all = namesIn(backup);
  NativeBridge::install(nullptr);
  EXPECT_TRUE(restoreData());
  EXPECT_EQ(namesIn(backup), all);
  EXPECT_FALSE(QFile::exists(storage));
}

}  // namespace
}  // namespace velmora
