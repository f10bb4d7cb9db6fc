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
#include "test_support/FullDisk.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

// Base of the tests on a phone where an older package of the app has left the data of two merchants. Each has one
// message. The two messages differ in every column, so that a mix-up is noticed.
class Restore : public testing::Test {
 protected:
  Restore() {
    useFolder(backup);
    sql.initSQL();
    store(HIS);
    store(HERS);
    write(backup + PICTURE, "an old picture");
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
  void change(const char* name, const char* statement) {
    SQLite::Database((backup + '/' + name).toStdString(), SQLite::OPEN_READWRITE).exec(statement);
  }
  static std::vector<std::string> textsOf(const QString& file, const std::string& statement) {
    SQLite::Database database(file.toStdString());
    SQLite::Statement rows(database, statement);
    std::vector<std::string> texts;
    while (rows.executeStep()) texts.push_back(rows.getColumn(0).getString());
    return texts;
  }
  static QStringList namesIn(const QString& folder) {
    return QDir(folder).entryList(QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot);
  }
  void store(const Message& message) {
    sql.initSQLDB(message.merchant);
    EXPECT_TRUE(sql.msglog_insert(message.content));
  }
  // Stores a hundred messages in the backup, and replaces one page of their database.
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
  void expectAllThere() {
    EXPECT_THAT(namesIn(storage), UnorderedElementsAre("7", "8", "orvanevelmora"));
    EXPECT_EQ(read(storage + PICTURE), "an old picture");
    expectStored(HIS);
    expectStored(HERS);
  }

  // Simulates that the app is killed at each step of `work`. For each step, restores the files as they were then, and
  // calls `lookAfterTheNextStart`.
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
  static constexpr char PICTURE[] = "/orvanevelmora/image/aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa.jpg",
                        VOICE[] = "/orvanevelmora/7/voice/aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa.amr";
  // Usage reports call industryId() for the trade of the logged-in merchant. In these tests, no merchant is logged in.
  const std::function<int()> industry = std::exchange(ReportLog::industryId, [] { return -1; });
  const QString documents = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
  const QString backup = documents + "/backup";
  // Keep the files in memory, if possible. Each start of the app flushes its files to the disk, and the tests start the
  // app more than a hundred times.
  const QTemporaryDir folder{(QFileInfo("/dev/shm").isWritable() ? "/dev/shm" : QDir::tempPath()) + "/restore-XXXXXX"};
  const QString storage = folder.filePath("storage");
  SQLManager sql;
  FakeBridge::Installed phone;
};

TEST_F(Restore, IsWholeOrBeginsAnewWhereverTheAppIsKilled) {
  killAtEachStep([] { std::ignore = restoreData(); },
                 [this] {
                   EXPECT_TRUE(restoreData());
                   expectAllThere();
                 });
}

// Messages are restored first, since most pictures can be downloaded again.
TEST_F(Restore, TakesWhatHasRoomAndKeepsTheRestInTheBackup) {
  write(backup + VOICE, QByteArray(1 << 20, 'x'));
  const QStringList all = namesIn(backup);
  for (const int size : {0, 1 << 14}) {
    const FullDisk disk(size);
    EXPECT_FALSE(restoreData()) << size;
    EXPECT_EQ(namesIn(backup), all);
  }
  {
    const FullDisk disk(1 << 19);
    EXPECT_FALSE(restoreData());
  }
  for (const Message& message : {HIS, HERS}) expectStored(message);
  EXPECT_FALSE(QFile::exists(storage + PICTURE)) << "the app needs the room";
  EXPECT_EQ(read(backup + PICTURE), "an old picture");
  EXPECT_FALSE(UpdateChangePakageName::restoreData()) << "he has read so once";
}

// However little room there is, either all messages are restored, or the backup is kept.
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
  for (int room = 0;; room += 1'000'000) {
    SCOPED_TRACE(room);
    const FullDisk disk(room, folder.path());
    if (restoreData()) break;
    ASSERT_TRUE(QFile::exists(backup + "/7"));
  }
  expectAllThere();
  EXPECT_THAT(namesIn(backup), UnorderedElementsAre("holiday.jpg"));
  sql.initSQLDB("7");
  EXPECT_EQ(MsglogProxy::getInstance().check_msglog_from_uid("30").size(), size_t(MESSAGES));
}

TEST_F(Restore, LeavesWhoHasADatabaseAsHeIsAndHisBackupToo) {
  const Message newer{"7", {"21", "900", "<m>今天</m>", true, 1'800'000'000'000}};
  store(newer);
  sql.initSQL();
  useFolder(storage);
  const QByteArray old = read(backup + "/7");
  // The app has ended while it replaced a database with its repaired copy.
  write(storage + "/9.rescued", "newer messages");
  write(backup + "/9", old);
  EXPECT_TRUE(restoreData());
  expectStored(newer);
  expectStored(HERS);
  EXPECT_FALSE(QFile::exists(storage + "/9"));
  EXPECT_EQ(read(backup + "/7"), old);
  EXPECT_THAT(namesIn(backup), UnorderedElementsAre("7", "9", "holiday.jpg"));
  EXPECT_FALSE(UpdateChangePakageName::restoreData()) << "he would read of it at each start";
}

TEST_F(Restore, TakesWhatADamagedDatabaseStillHoldsAndKeepsTheBackupForTheRest) {
  storeHundredAndSpoil([](const QByteArray&) { return QByteArray(PAGE, '\xee'); });
  // The database "9" seems to have the format of a later SQLite version. The present version refuses it, but does not
  // report damage. The constant is the position of the format's number in the file.
  constexpr int FORMAT_OF_THE_TABLES = 47;
  write(backup + "/9", read(backup + "/8").replace(FORMAT_OF_THE_TABLES, 1, "\x09"));
  write(backup + "/10", QByteArray(PAGE, '\0') + read(backup + "/8").mid(PAGE) + "half a page");
  write(backup + "/12", "SQLite format 3 and no more");
  write(backup + "/13-wal", "the rest of a copy");
  EXPECT_FALSE(restoreData());
  EXPECT_THAT(namesIn(storage), UnorderedElementsAre("7", "8", "9", "10", "12", "orvanevelmora"));
  EXPECT_FALSE(UpdateChangePakageName::restoreData()) << "it would end like this each time";
  expectStored(HERS);
  expectStored({"9", HERS.content});
  expectStored({"10", HERS.content});
  EXPECT_THAT(namesIn(backup), UnorderedElementsAre("7", "9", "10", "12", "13-wal", "holiday.jpg"));
  sql.initSQLDB("7");
  const size_t left = MsglogProxy::getInstance().check_msglog().size();
  EXPECT_GT(left, 70u);
  EXPECT_LT(left, 101u);
}

// Each page of the database is sound, but a copy of one page has replaced another page, whose messages are missing.
TEST_F(Restore, KeepsABackupInWhichOnePageStandsTwice) {
  storeHundredAndSpoil([](const QByteArray& file) { return file.mid(file.indexOf("第20条") / PAGE * PAGE, PAGE); });
  const QByteArray old = read(backup + "/7");
  EXPECT_FALSE(restoreData());
  EXPECT_EQ(read(backup + "/7"), old);
}

// Every other app on the phone can write into the backup.
TEST_F(Restore, TakesRowsAndNothingElseFromADatabase) {
  change("7",
         "CREATE UNIQUE INDEX one ON msglog(isrecrived);"
         // SQLite searches sqlite_sequence for each new message. Very many rows there would slow that down.
         "INSERT INTO sqlite_sequence(name, seq) VALUES ('msglog', 1), ('msglog', 2), ('msglog', 3)");
  change("8", "CREATE TRIGGER none BEFORE INSERT ON msglog BEGIN SELECT RAISE(IGNORE); END");
  write(backup + "/8", read(backup + "/8") + "half a page, as a full disk leaves it");
  EXPECT_TRUE(restoreData());
  sql.initSQLDB("7");
  EXPECT_EQ(userTable().number("SELECT count(*) FROM sqlite_sequence WHERE name = 'msglog'"), 1);
  for (const Message& message : {HIS, HERS}) {
    expectStored(message);
    EXPECT_TRUE(sql.msglog_insert(message.content));
    EXPECT_EQ(sql.msglog_getByUid(message.content.uid).size(), 2u);
  }
}

TEST_F(Restore, TakesWhatStandsNowhereElseAndDoesNothingBeforeHeOpensIt) {
  // Generates an INSERT statement for each table. The rows stand for a stranger, somebody's friend request, a draft of
  // the draft box and so on.
  const auto rows = textsOf(
      backup + "/7",
      "SELECT 'INSERT OR REPLACE INTO ' || tables.name || '(' || group_concat(columns.name) || ') VALUES (' || "
      "group_concat(CASE WHEN columns.name = 'tid' THEN '2' WHEN type = 'TEXT' THEN '''own''' ELSE '1' END) || ')' "
      "FROM (SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%') AS tables, "
      "pragma_table_info(tables.name) AS columns GROUP BY tables.name");
  EXPECT_GT(rows.size(), 20u);
  for (const std::string& row : rows) change("7", row.c_str());
  change("7",
         "INSERT INTO friend(uid, tid) VALUES ('friend', 1); INSERT INTO friendrequest(type, title) VALUES "
         "(2, 'he has agreed'), (10, '会员账号异常'); INSERT INTO publish(msgid, type) VALUES ('urgent', 998), ('job', "
         "999)");
  EXPECT_TRUE(restoreData());
  QStringList arrived;
  for (const std::string& table :
       textsOf(storage + "/7", "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'"))
    if (!textsOf(storage + "/7", "SELECT 1 FROM " + table).empty()) arrived += QString::fromStdString(table);
  EXPECT_THAT(arrived,
              UnorderedElementsAre("msglog", "contacts", "friend", "friendrequest", "customers", "chatfastreply",
                                   "clientfootprint", "pushnotify", "userrecommend", "publish"));
  for (const char* const ids :
       {"SELECT uid FROM friend", "SELECT title FROM friendrequest", "SELECT msgid FROM publish"})
    EXPECT_THAT(textsOf(storage + "/7", ids), ElementsAre("own"));
}

// Each login loads the friends, contacts, visits and similar lists completely, so only their newest rows are restored.
TEST_F(Restore, TakesTheNewestOfEachList) {
  change("7",
         "INSERT INTO friend(uid, tid) VALUES ('21', 2);"
         "WITH RECURSIVE numbers(n) AS (VALUES (1000) UNION ALL SELECT n + 1 FROM numbers WHERE n < 12000) "
         "INSERT INTO friendrequest(fromuid, type) SELECT n, 1 FROM numbers;"
         "INSERT INTO friend(uid, tid) SELECT fromuid, 2 FROM friendrequest;"
         "INSERT INTO contacts(uid) SELECT fromuid FROM friendrequest;"
         "INSERT INTO clientfootprint(fromuid) SELECT fromuid FROM friendrequest;"
         "INSERT INTO userrecommend(fromuid) SELECT fromuid FROM friendrequest;"
         "INSERT INTO pushnotify(time) SELECT fromuid FROM friendrequest");
  EXPECT_TRUE(restoreData());
  for (const std::string list :
       {"friend", "friendrequest", "contacts", "clientfootprint", "userrecommend", "pushnotify"})
    EXPECT_THAT(textsOf(storage + "/7", "SELECT count(*) FROM " + list), ElementsAre("200")) << list;
  for (const char* const last :
       {"SELECT max(CAST(fromuid AS INTEGER)) FROM friendrequest", "SELECT 12000 FROM friend WHERE uid = '21'"})
    EXPECT_THAT(textsOf(storage + "/7", last), ElementsAre("12000")) << last;
}

// The end of a journal can name another file, which SQLite would delete along with the journal.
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
  EXPECT_TRUE(QFile::exists(backup + "/7")) << "the journal tells that it is not complete";
}

TEST_F(Restore, TakesPicturesAndVoicesAndNoOtherFiles) {
  const QStringList others{"/orvanevelmora/image/b.exe", "/orvanevelmora/7/publicTemplet/templet_8.xml",
                           QString("/orvanevelmora/image") + QString("/deeper").repeated(100) + VOICE};
  for (const QString& other : others) write(backup + other, "forged");
  write(folder.filePath("secret"), "private");
  const QString link = QString(PICTURE).replace("aaaa", "bbbb"), large = QString(PICTURE).replace("aaaa", "cccc");
  ASSERT_TRUE(QFile::link(folder.filePath("secret"), backup + link));
  // Make the file too large for a picture. resize() writes no data, so the file takes no space here, but a copy might.
  write(backup + large, "");
  ASSERT_TRUE(QFile::resize(backup + large, limits::PICTURE_BYTES + 1));
  EXPECT_TRUE(restoreData());
  for (const QString& other : others + QStringList{link, large}) {
    EXPECT_FALSE(QFile::exists(storage + other)) << other.toStdString();
    EXPECT_TRUE(QFile::exists(backup + other)) << other.toStdString();
  }
  EXPECT_EQ(read(storage + PICTURE), "an old picture");
}

TEST_F(Restore, FillsNoPhoneWithPictures) {
  for (int index = 0; index < 64; ++index) {
    const QString picture = backup + QString("/orvanevelmora/image/%1.jpg").arg(index, 32, 10, QChar('0'));
    write(picture, "");
    ASSERT_TRUE(QFile::resize(picture, limits::PICTURE_BYTES));
  }
  EXPECT_FALSE(restoreData());
  EXPECT_THAT(namesIn(storage), UnorderedElementsAre("7", "8"));
}

TEST_F(Restore, ThousandsOfForgedDatabasesHoldUpNoStart) {
  for (int uid = 100'000; uid < 101'000; ++uid) write(backup + '/' + QString::number(uid), "forged");
  std::ignore = restoreData();
  EXPECT_LE(namesIn(storage).size(), 11);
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
