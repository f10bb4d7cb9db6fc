#include <sys/wait.h>
#include <unistd.h>

#include <QtCore/QFile>
#include <csignal>

#include "Databases.h"
#include "PowerCut.h"
#include "sql/SqlSentence.h"
#include "sql/proxy/FriendrequestProxy.h"
#include "test_support/FullDisk.h"

using namespace velmora;
using testing::Each;
using testing::SizeIs;

namespace {

// How often a message repeats its text. With 200 times, it takes several pages of the database.
int length = 200;
QString contentOf(int index) {
  return QString("message %1 内容 ").arg(index).repeated(length);
}

class Survival : public Databases {
 protected:
  Survival() { length = 200; }
  bool store(const QString& uid, int index) {
    return sql.msglog_insert({uid, QString::number(index), contentOf(index), true, index});
  }
  // Returns how many messages of this conversation are stored; -1 if one of them is not whole.
  int stored(const QString& uid) {
    const auto rows = MsglogProxy::getInstance().check_msglog_from_uid(uid);
    for (int index = 0; index < int(rows.size()); ++index)
      if (rows[size_t(index)].content != contentOf(index)) return -1;
    return int(rows.size());
  }
  QStringList kept() const { return QDir(folder.path()).entryList({"*.damaged-*"}); }
  [[nodiscard]] bool storeTogether(const QString& uid, int count) {
    return userTable().together([&] {
      for (int index = 0; index < count; ++index) store(uid, index);
    });
  }
  // Two messages that differ in every column.
  const MsglogRow his{"7", "501", "<msg>在吗？</msg>", false, 1'700'000'000'123},
      own{"8", "502", "<msg>您好</msg>", true, 1'700'000'000'456, Unsent::PICTURE};
  static auto columnsOf(const MsglogRow& one) {
    return std::tuple(one.uid, one.msgid, one.content, one.isOutgoing, one.time, int(one.unsent));
  }
  void storeBoth() {
    EXPECT_TRUE(sql.msglog_insert(his));
    EXPECT_TRUE(sql.msglog_insert(own));
  }
  void expectBoth() {
    for (const MsglogRow& sent : {his, own}) {
      const auto found = sql.msglog_getByUid(sent.uid);
      ASSERT_EQ(found.size(), 1u) << sent.uid.toStdString();
      EXPECT_EQ(columnsOf(found[0]), columnsOf(sent));
    }
  }
  QByteArray closedFile() {
    SQLConnect::getInstance().closeSQLConnect();
    QFile file(SQLConnect::getInstance().file_PrivateDB());
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
  }
  // Logs another user in, whose database file has this content.
  void openWith(const QByteArray& content, int uid) {
    QFile file(path(QString::number(uid)));
    ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(content) == content.size());
    file.close();
    sql.initSQLDB(QString::number(uid));
  }
  // Closes the user's file, finds the last occurrence of this text in it, and overwrites the page that contains it.
  static void spoilPageOf(const QByteArray& text) {
    constexpr int PAGE = 1024;
    SQLConnect::getInstance().closeSQLConnect();
    QFile file(SQLConnect::getInstance().file_PrivateDB());
    ASSERT_TRUE(file.open(QFile::ReadWrite));
    ASSERT_TRUE(file.seek(file.readAll().lastIndexOf(text) / PAGE * PAGE));
    file.write(QByteArray(PAGE, '\xee'));
  }
};

struct Writers : Survival {
  void SetUp() override {}
};

}  // namespace

// Runs in a process of its own, since only a process without other threads can fork safely. Opening a database starts a
// thread, so this process opens one only after its last fork.
TEST_F(Writers, LoseNothingWhenTheyAreKilled) {
  const auto killFifty = [this] {
    constexpr int MESSAGES = 1000;
    // The messages are so long that SQLite writes its log back into the database after about twenty of them.
    length = 2000;
    std::srand(7);
    int reported = 0;
    const auto openAfter = [&](int round) {
      Survival::SetUp();
      const int found = stored(QString::number(round));
      // The process may have been killed after it had stored a message, and before it could report it.
      if (found != reported && found != reported + 1) qFatal("round %d: %d of %d", round, found, reported);
    };
    for (int round = 0; round < 50; ++round) {
      if (QDir("/proc/self/task").entryList(QDir::Dirs | QDir::NoDotAndDotDot).size() != 1) qFatal("there are threads");
      int ends[2];
      if (pipe(ends) != 0) qFatal("there is no pipe");
      const pid_t child = fork();
      if (child == 0) {
        close(ends[0]);
        openAfter(round - 1);
        for (int index = 0; index < MESSAGES; ++index)
          if (!store(QString::number(round), index) || write(ends[1], "+", 1) != 1) _exit(1);
        _exit(0);
      }
      close(ends[1]);
      char mark;
      reported = 0;
      for (const int enough = 1 + std::rand() % 40; reported < enough && read(ends[0], &mark, 1) == 1;) ++reported;
      usleep(useconds_t(std::rand() % 400));
      kill(child, SIGKILL);
      int status = 0;
      waitpid(child, &status, 0);
      while (read(ends[0], &mark, 1) == 1) ++reported;
      close(ends[0]);
      if (!WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL) qFatal("it ended before it was killed");
    }
    openAfter(49);
    if (userTable().number("SELECT count(*) FROM pragma_integrity_check WHERE integrity_check = 'ok'") != 1)
      qFatal("the database is damaged");
    if (!kept().isEmpty()) qFatal("a damaged database was kept");
    std::_Exit(0);
  };
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  EXPECT_EXIT(killFifty(), testing::ExitedWithCode(0), "");
}

TEST_F(Survival, OfAFullDisk) {
  storeBoth();
  int written = 0;
  {
    const FullDisk disk(1'000'000);
    while (written < 1000 && store("9", written)) ++written;
    ASSERT_GT(written, 10);
    ASSERT_LT(written, 1000);
    EXPECT_THAT(log.lines.filter("SQLError: "), SizeIs(1));
    EXPECT_EQ(stored("9"), written);
    auto friends = SQLManager::Friends();
    for (int i = 0; i < 20; ++i) {
      friends.push_back(std::make_shared<Friend>());
      friends.back()->uid = QString::number(i);
      friends.back()->monicker = contentOf(i);
    }
    EXPECT_FALSE(sql.friend_save(friends));
  }
  expectBoth();
  EXPECT_EQ(stored("9"), written);
  EXPECT_TRUE(store("9", written));
  SQLConnect::getInstance().closeSQLConnect();
  {
    // The disk has no room even for what the app writes when it starts.
    const FullDisk disk(0);
    sql.initSQLDB("1001");
    EXPECT_EQ(stored("9"), written + 1);
    EXPECT_FALSE(store("9", written + 1));
  }
  sql.initSQLDB("1001");
  EXPECT_TRUE(store("9", written + 1));
  EXPECT_EQ(stored("9"), written + 2);
}

TEST_F(Survival, OfDamagedFiles) {
  constexpr int MESSAGES = 200;
  struct Damage {
    const char* name;
    qint64 from, length;
    // At least `atLeast` messages must be rescued. `settings` tells whether the settings are rescued, too.
    int atLeast;
    bool settings;
  };
  const Damage CASES[] = {
      {"no database at all", 0, 1 << 30, 0, false},
      {"no head", 0, 100, MESSAGES, true},
      {"a hole in the messages", 600'000, 3000, MESSAGES / 2, true},
  };
  for (const Damage& damage : CASES) {
    SCOPED_TRACE(damage.name);
    const QString uid = QString::number(2000 + (&damage - CASES));
    sql.initSQLDB(uid);
    LocaluserRow profile;
    profile.uid = uid;
    sql.localuser_insert(profile);
    sql.localuser_updata("isopensound", -1);
    for (int index = 0; index < MESSAGES; ++index) store("7", index);
    SQLConnect::getInstance().closeSQLConnect();

    QFile file(path(uid));
    ASSERT_TRUE(file.open(QFile::ReadWrite));
    ASSERT_TRUE(file.seek(damage.from));
    file.write(QByteArray(int(std::min(damage.length, file.size() - damage.from)), '\xee'));
    file.seek(0);
    const QByteArray damaged = file.readAll();
    file.close();

    sql.initSQLDB(uid);
    const auto rows = MsglogProxy::getInstance().check_msglog_from_uid("7");
    EXPECT_GE(int(rows.size()), damage.atLeast);
    for (const auto& row : rows) EXPECT_TRUE(row.content == contentOf(row.msgid.toInt()));
    const auto settings = sql.localuser_settingGet(uid);
    EXPECT_EQ(settings && settings->isopensound == -1, damage.settings);
    EXPECT_TRUE(store("8", 0));
    EXPECT_EQ(stored("8"), 1);
    const QStringList aside = kept().filter(uid + ".");
    ASSERT_EQ(aside.size(), 1);
    QFile original(path(aside[0]));
    ASSERT_TRUE(original.open(QFile::ReadOnly));
    EXPECT_TRUE(original.readAll() == damaged);
    EXPECT_EQ(userTable().number("SELECT count(*) FROM pragma_integrity_check WHERE integrity_check = 'ok'"), 1);
  }
}

// An inner page of a table only leads to the pages with the rows. If an inner page is overwritten, even with a valid
// page of another table, the app must still rescue all messages.
TEST_F(Survival, OfAllMessagesOnSoundPages) {
  constexpr int MESSAGES = 2000, PAGE = 1024;
  constexpr char INNER_PAGE_OF_A_TABLE = 5;
  length = 8;
  storeBoth();
  ASSERT_TRUE(storeTogether("9", MESSAGES));
  const QByteArray whole = closedFile();
  const auto pageAt = [&](qsizetype at) { return whole.mid(at / PAGE * PAGE, PAGE); };
  const qsizetype empty = whole.indexOf(QByteArray("\x0d\0\0\0\0\x04\0\0", 8), PAGE);
  ASSERT_TRUE(empty > 0 && empty % PAGE == 0);
  const QByteArray others[] = {QByteArray(PAGE, '\0'), pageAt(empty), pageAt(whole.indexOf("货真价实")),
                               pageAt(whole.indexOf("message 700 ")), pageAt(whole.indexOf(INNER_PAGE_OF_A_TABLE))};
  int inner = 0;
  for (int at = PAGE; at < whole.size(); at += PAGE) {
    if (whole[at] != INNER_PAGE_OF_A_TABLE) continue;
    for (const QByteArray& other : others) {
      SCOPED_TRACE(testing::Message() << "page " << at / PAGE + 1 << ", other " << &other - others);
      openWith(QByteArray(whole).replace(at, PAGE, other), 3000 + ++inner);
      EXPECT_EQ(stored("9"), MESSAGES);
      expectBoth();
    }
  }
  EXPECT_GT(inner, 10);
}

// The app remembers the highest row number that the merchant has seen. So each new row must get a higher number, even
// if the last rows were deleted.
TEST_F(Survival, OfTheNumbersOfDeletedRows) {
  storeBoth();
  auto& requests = FriendrequestProxy::getInstance();
  qint64 last = 0;
  for (int i = 0; i < 3; ++i) last = requests.insert_friendrequest({{"fromuid", "7"}});
  requests.delete_friendrequest({last - 2, last - 1, last});
  // Simulate the high row ids of an old database. The app leaves up to a million ids free before a live message, so
  // that older messages can be inserted there.
  run("UPDATE msglog SET id = id + 5000000000");
  openWith(closedFile().replace(0, 100, QByteArray(100, '\xee')), 1002);
  expectBoth();
  EXPECT_EQ(requests.insert_friendrequest({{"fromuid", "7"}}), last + 1);
}

// With one changed letter in the description of a table, SQLite still opens most files, but fails at each statement
// that uses the damaged table or column. The app must still find all messages.
TEST_F(Survival, OfAFlippedLetterInTheDescriptionOfItsTables) {
  storeBoth();
  EXPECT_TRUE(KeyValueProxy::getInstance().insertData("setting", "on"));
  const QByteArray whole = closedFile();
  for (const char* names : {"tablemsglogmsglog", "tablekeyValuekeyValue"})
    for (qsizetype at = whole.indexOf(names), end = whole.indexOf(')', at); at < end; at += 7) {
      QByteArray flipped = whole;
      flipped[at] = char(flipped[at] ^ 1);
      SCOPED_TRACE(flipped.mid(at - 20, 40).toStdString());
      openWith(flipped, int(10'000 + at));
      expectBoth();
      EXPECT_TRUE(store("9", 0));
      EXPECT_EQ(stored("9"), 1);
      EXPECT_EQ(KeyValueProxy::getInstance().selectValueByKey("setting").size(), 1u);
      if (HasFailure()) return;
    }
}

// One changed bit in the header of the file may tell SQLite that writing is not allowed, or that the file is much
// shorter. The app must still find all messages, and store new ones.
TEST_F(Survival, OfAFlippedLetterInTheHeadOfTheFile) {
  constexpr int MESSAGES = 100, HEAD = 60;
  storeBoth();
  ASSERT_TRUE(storeTogether("9", MESSAGES));
  const QByteArray whole = closedFile();
  for (int at = 0; at < HEAD; ++at) {
    SCOPED_TRACE(at);
    QByteArray flipped = whole;
    flipped[at] = char(flipped[at] ^ 1);
    openWith(flipped, 4000 + at);
    EXPECT_TRUE(store("9", MESSAGES));
    EXPECT_EQ(stored("9"), MESSAGES + 1);
    expectBoth();
  }
}

TEST_F(Survival, OfASoundFileOfAnotherVersionAsItIs) {
  storeBoth();
  for (const char* change :
       {"ALTER TABLE msglog ADD COLUMN later TEXT", "CREATE TABLE later(id INTEGER PRIMARY KEY, uid TEXT)",
        "DROP TABLE keyValue", "DROP INDEX msglog_uid", "DROP TABLE village",
        "CREATE TABLE \"Village\" ( name  TEXT primary key, time NUMBER, reserve1, reserve2, reserve3 )"})
    run(change);
  sql.initSQLDB("1001");
  expectBoth();
  EXPECT_THAT(kept(), SizeIs(0));
  // Fill the column `later`, which this version of the app does not know, and damage the file. All messages must still
  // be rescued from it.
  run("UPDATE msglog SET later = 'x'");
  openWith(closedFile().replace(0, 100, QByteArray(100, '\xee')), 1002);
  expectBoth();
}

// Another program may plant SQL code that would run at each start, or whenever a message is stored.
TEST_F(Survival, OfWhatAnotherProgramHasPutIntoAFile) {
  std::string rules = "CREATE TABLE rules(a, b";
  for (int i = 0; i < 1000; ++i) rules += ", UNIQUE(a, b)";
  int uid = 2300;
  for (const std::string& planted :
       {rules + ")", std::string("CREATE TRIGGER planted AFTER INSERT ON msglog BEGIN DELETE FROM msglog; END"),
        std::string("DROP TABLE keyValue; CREATE VIEW keyValue AS SELECT 'setting' AS key, 'planted' AS value")}) {
    SCOPED_TRACE(planted.substr(0, 50));
    sql.initSQLDB(QString::number(++uid));
    storeBoth();
    SQLConnect::getInstance().closeSQLConnect();
    SQLite::Database(path(QString::number(uid)).toStdString(), SQLite::OPEN_READWRITE).exec(planted);
    sql.initSQLDB(QString::number(uid));
    EXPECT_TRUE(store("9", 0));
    expectBoth();
    EXPECT_EQ(KeyValueProxy::getInstance().selectValueByKey("setting").size(), 0u);
    EXPECT_THAT(kept().filter(QString::number(uid)), SizeIs(1));
  }
}

TEST_F(Survival, OfAPowerCut) {
  const PowerCut::Watch watch;
  sql.initSQLDB("2200");
  storeBoth();
  SQLConnect::getInstance().closeSQLConnect();
  sql.initSQLDB("2201");
  storeBoth();
  PowerCut::now();
  SQLConnect::getInstance().closeSQLConnect();
  for (const char* uid : {"2200", "2201"}) {
    PowerCut::restore(path(uid));
    sql.initSQLDB(uid);
    expectBoth();
  }
  EXPECT_THAT(kept(), SizeIs(0));
}

TEST_F(Survival, OfAnEndJustBeforeTheRescueTakesItsPlace) {
  sql.initSQLDB("2100");
  ASSERT_TRUE(store("7", 0));
  // The app has copied all messages into a rescued file, but ended before it gave that file the final name. The damaged
  // file's write-ahead log is still there, and ends before the second message. If SQLite applied this log to the
  // rescued file, the second message could be lost.
  ASSERT_TRUE(QFile::copy(path("2100-wal"), path("log")));
  ASSERT_TRUE(store("7", 1));
  SQLConnect::getInstance().closeSQLConnect();
  ASSERT_TRUE(QFile::rename(path("2100"), path("2100.rescued")));
  ASSERT_TRUE(QFile::rename(path("log"), path("2100-wal")));
  sql.initSQLDB("2100");
  EXPECT_EQ(stored("7"), 2);
}

TEST_F(Survival, OfABatchIsAllOrNothing) {
  {
    // The first batch fails at the commit. The second one is too large for the memory and fails on the way, where
    // SQLite undoes it automatically.
    const FullDisk disk(1'000'000);
    EXPECT_FALSE(storeTogether("7", 300));
    EXPECT_FALSE(storeTogether("7", 2000));
  }
  EXPECT_FALSE(userTable().together([&] {
    store("7", 0);
    userTable().write("INSERT INTO nosuch VALUES (1)");
  }));
  EXPECT_EQ(count("msglog"), 0);
  EXPECT_TRUE(storeTogether("7", 3));
  EXPECT_EQ(stored("7"), 3);
}

TEST_F(Survival, OfABatchThatMeetsADamagedPage) {
  length = 1;
  ASSERT_TRUE(storeTogether("7", 200));
  spoilPageOf("message 199 ");
  EXPECT_TRUE(storeTogether("8", 5));
  EXPECT_EQ(stored("8"), 5);
  EXPECT_GT(stored("7"), 150);
  EXPECT_THAT(kept(), SizeIs(1));
}

TEST_F(Survival, OfEveryRowThatCanStillBeRead) {
  constexpr int MESSAGES = 2000, ON_A_PAGE = 6;
  length = 8;
  ASSERT_TRUE(storeTogether("7", MESSAGES));
  for (const char* text : {"message 20 ", "message 1000 ", "message 1980 "}) spoilPageOf(text);
  EXPECT_GE(std::ssize(MsglogProxy::getInstance().check_msglog()), MESSAGES - 3 * ON_A_PAGE);

  sql.initSQLDB("1002");
  ASSERT_TRUE(storeTogether("7", MESSAGES));
  SQLConnect::getInstance().closeSQLConnect();
  ASSERT_TRUE(QFile::resize(path("1002"), QFileInfo(path("1002")).size() - 1024));
  sql.initSQLDB("1002");
  EXPECT_GE(stored("7"), MESSAGES - ON_A_PAGE);

  // A file that is cut off within its head.
  SQLConnect::getInstance().closeSQLConnect();
  ASSERT_TRUE(QFile::copy(path("1002"), path("1003")) && QFile::resize(path("1003"), 50));
  sql.initSQLDB("1003");
  EXPECT_EQ(stored("7"), 0);
  EXPECT_THAT(kept(), SizeIs(3));
}

// The app restores only a limited number of rows from a backup, since other apps may have written millions into it. A
// table with very many rows must leave room for the rows of other tables.
TEST_F(Survival, OfTheOtherTablesWhenOneHasMoreRowsThanAreTaken) {
  ASSERT_TRUE(storeTogether("7", 20));
  run("INSERT INTO publish(msgid) VALUES ('draft')");
  SqlDatabase fresh(SqlSentence::PRIVATE_TABLES);
  EXPECT_FALSE(fresh.takeRowsOf(SQLConnect::getInstance().file_PrivateDB(), 16));
  EXPECT_LT(fresh.number("SELECT count(*) FROM msglog"), 16);
  EXPECT_EQ(fresh.number("SELECT count(*) FROM publish"), 1);
}

TEST_F(Survival, OfADamagedFileOnAFullDisk) {
  length = 8;
  ASSERT_TRUE(storeTogether("7", 2000));
  spoilPageOf("message 1000 ");
  {
    const FullDisk disk(200'000);
    MsglogProxy::getInstance().check_msglog();
  }
  EXPECT_GT(MsglogProxy::getInstance().check_msglog().size(), 1990u);
}

TEST_F(Survival, OfAFirstLoginWithoutRoomForItsTables) {
  {
    const FullDisk disk(20'000);
    sql.initSQLDB("1002");
    EXPECT_FALSE(store("7", 0));
  }
  EXPECT_TRUE(store("7", 0));
  EXPECT_EQ(stored("7"), 1);
}

// A new version of the app adds an index to the message log. If the disk has no room for the index, the app must try
// again only when it next opens the database, since each try reads the whole log.
TEST_F(Survival, OfAnIndexThatFindsNoRoom) {
  const auto indexes = [this] { return count("sqlite_master WHERE name = 'msglog_answer'"); };
  length = 1;
  ASSERT_TRUE(storeTogether(QString(200, '7'), 2000));
  userTable().write("DROP INDEX msglog_answer");
  SQLConnect::getInstance().closeSQLConnect();
  {
    const FullDisk disk(200'000);
    sql.initSQLDB("1001");
    EXPECT_EQ(indexes(), 0);
  }
  EXPECT_EQ(indexes(), 0);
  SQLConnect::getInstance().closeSQLConnect();
  sql.initSQLDB("1001");
  EXPECT_EQ(indexes(), 1);
}

TEST_F(Survival, OfAFolderThatCannotBeUsed) {
  Settings::instance().dataFolder = "/proc/nosuch";
  sql.initSQL();
  sql.initSQLDB("1001");
  EXPECT_FALSE(store("7", 0));
  EXPECT_EQ(stored("7"), 0);
  EXPECT_EQ(sql.guideinfo_get_version(), "");
}
