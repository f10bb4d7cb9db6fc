// Measures storing a message and opening a long conversation. For comparison, runs the same statements on SQLite
// itself.
#include <benchmark/benchmark.h>
#include <sqlite3.h>

#include <QtCore/QTemporaryDir>

#include "model/Settings.h"
#include "runtime/Assets.h"
#include "runtime/DLogger.h"
#include "sql/SQLConnect.h"
#include "sql/SQLManager.h"
#include "sql/SqlSentence.h"
#include "sql/StringToPinYin.h"

using namespace velmora;

namespace {

// With these numbers fill() gives each conversation 100,000 / 50 = 2,000 messages. CONVERSATIONS
// must stay above 7, or no message goes to uid "1007", which the benchmarks open.
constexpr int STORED = 100'000;
constexpr int CONVERSATIONS = 50;

// The placeholder occurs three times after repeated(), and a single arg() call replaces all three.
const QString CONTENT =
    QString("<msg type=\"text\"><content>您好，请问这套房子还在吗？ %1</content></msg>").repeated(3);

// For example, index 57 gives uid "1007", msgid "57", an incoming message and the time
// 1,700,000,000,057. Times rise with the index, and even indexes are outgoing.
MsglogRow message(int index) {
  return {QString::number(1000 + index % CONVERSATIONS), QString::number(index), CONTENT.arg(index), index % 2 == 0,
          1'700'000'000'000 + index};
}

// A user's database as the app opens it, and a bare one with the same settings and tables, used without the app's code.
struct Databases {
  Databases() {
    DLogger::setTarget([](const QString&, DLogger::Level) {});
    Settings::instance().dataFolder = folder.path();
    sql.initSQLDB("1");
    sqlite3_open(qPrintable(folder.filePath("bare")), &bare);
    // The page size has to come first: SQLite cannot change it any more once the database is in
    // WAL mode.
    run("PRAGMA page_size = 1024");
    run("PRAGMA journal_mode = WAL");
    for (const char* table : SqlSentence::PRIVATE_TABLES) run(table);
  }
  ~Databases() {
    sqlite3_close(bare);
    SQLConnect::getInstance().closeSQLConnect();
  }
  void run(const char* statement) { sqlite3_exec(bare, statement, nullptr, nullptr, nullptr); }

  // Prepares the statement anew for each message, so parsing the SQL is part of the measured time.
  // Outside a BEGIN, each call is a transaction of its own.
  void storeBare(const MsglogRow& message) {
    // SQLITE_STATIC makes SQLite use these bytes without copying them, so the arrays must live
    // until the statement has run.
    const QByteArray uid = message.uid.toUtf8(), id = message.msgid.toUtf8(), content = message.content.toUtf8();
    sqlite3_stmt* statement;
    sqlite3_prepare_v2(
        bare, "INSERT INTO msglog(uid, msgid, content, isrecrived, time_msg, reserve1) VALUES (?, ?, ?, ?, ?, ?)", -1,
        &statement, nullptr);
    sqlite3_bind_text(statement, 1, uid.constData(), int(uid.size()), SQLITE_STATIC);
    sqlite3_bind_text(statement, 2, id.constData(), int(id.size()), SQLITE_STATIC);
    sqlite3_bind_text(statement, 3, content.constData(), int(content.size()), SQLITE_STATIC);
    sqlite3_bind_int(statement, 4, message.isOutgoing);
    sqlite3_bind_int64(statement, 5, message.time);
    sqlite3_bind_text(statement, 6, id.constData(), int(id.size()), SQLITE_STATIC);
    // A successful INSERT returns SQLITE_DONE at once. Anything else ends the program, so that a
    // failed insert cannot pass for a fast one.
    if (sqlite3_step(statement) != SQLITE_DONE) std::abort();
    sqlite3_finalize(statement);
  }

  std::vector<std::vector<std::string>> openBare(const char* uid) {
    sqlite3_stmt* statement;
    sqlite3_prepare_v2(bare,
                       "SELECT id, uid, msgid, content, isrecrived, time_msg, reserve1 FROM msglog "
                       "WHERE uid = ? ORDER BY id DESC LIMIT 30",
                       -1, &statement, nullptr);
    sqlite3_bind_text(statement, 1, uid, -1, SQLITE_STATIC);
    std::vector<std::vector<std::string>> rows;
    // SQLite's text pointers are valid only until the next step, so each column is copied into a
    // string. The current size of the row serves as the number of the next column, from 0 to 6.
    while (sqlite3_step(statement) == SQLITE_ROW)
      for (auto& row = rows.emplace_back(); row.size() < 7;)
        row.emplace_back(reinterpret_cast<const char*>(sqlite3_column_text(statement, int(row.size()))));
    sqlite3_finalize(statement);
    return rows;
  }

  // Stores a long history in both databases. Only the first call does so.
  void fill() {
    if (isFilled) return;
    isFilled = true;
    run("BEGIN");
    // One transaction for all messages in each database. Otherwise each of the 100,000 inserts
    // would be committed separately.
    SqlTransaction transaction(SQLConnect::getInstance().sqlConnect_private());
    for (int index = 0; index < STORED; ++index) {
      sql.msglog_insert(message(index));
      storeBare(message(index));
    }
    transaction.commit();
    run("COMMIT");
  }

  // Declared first, so the folder exists before the databases are opened, and is removed only
  // after the destructor has closed them.
  QTemporaryDir folder;
  SQLManager sql;
  sqlite3* bare = nullptr;
  bool isFilled = false;
};
// Created on first use, which is after main() has set the root of the assets. All benchmarks share
// it, so rows that one stores are still there for the next.
Databases& databases() {
  static Databases databases;
  return databases;
}

void storeMessage(benchmark::State& state) {
  auto& sql = databases().sql;
  // The library can call this function several times to find a suitable number of iterations. Each
  // call starts again at message 1, so the same ids are stored again.
  int index = 0;
  for (auto _ : state)
    if (!sql.msglog_insert(message(++index))) state.SkipWithError("not stored");
  state.SetItemsProcessed(state.iterations());
}

void storeMessageBare(benchmark::State& state) {
  int index = 0;
  for (auto _ : state) databases().storeBare(message(++index));
  state.SetItemsProcessed(state.iterations());
}

void openChat(benchmark::State& state) {
  // Outside the loop, so filling is not timed.
  databases().fill();
  for (auto _ : state)
    if (databases().sql.msglog_getByUid("1007").size() != 30) state.SkipWithError("messages are missing");
}

void openChatBare(benchmark::State& state) {
  databases().fill();
  for (auto _ : state)
    if (databases().openBare("1007").size() != 30) state.SkipWithError("messages are missing");
}

// Stores visits that all have the same time, as from a site that rounds the times of visits to the hour.
void storeVisitsOfOneTime(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    // Opens the databases while the clock is paused, in case no earlier benchmark has done so.
    databases();
    SQLConnect::getInstance().sqlConnect_private().write("DELETE FROM clientfootprint");
    state.ResumeTiming();
    SqlTransaction transaction(SQLConnect::getInstance().sqlConnect_private());
    for (int visit = 0; visit < state.range(0); ++visit) {
      RemindData data{QString::number(visit), "1700000000000", "<a/>", "张三", -1};
      if (!databases().sql.footprint_insert(data)) state.SkipWithError("not stored");
    }
    // Committing belongs to the timed part.
    transaction.commit();
  }
  state.SetComplexityN(state.range(0));
}

// Stores the friends of a first login, all at once. The app itself stores them in portions, so that the window is not
// blocked.
void storeFriendsOfTheFirstLogin(benchmark::State& state) {
  SQLManager::Friends friends;
  for (int uid = 0; uid < 5000; ++uid) {
    friends.push_back(std::make_shared<Friend>());
    friends.back()->uid = QString::number(27'000'000'000 + uid);
    friends.back()->setNickName(QString("北京房产小王%1").arg(uid));
  }
  for (auto _ : state) {
    state.PauseTiming();
    databases();
    SQLConnect::getInstance().sqlConnect_private().write("DELETE FROM friend");
    state.ResumeTiming();
    if (!databases().sql.friend_save(friends)) state.SkipWithError("not stored");
  }
}

void readPinyin(benchmark::State& state) {
  // Builds a new converter in each iteration, so the time covers its construction as well as
  // converting one name.
  for (auto _ : state) benchmark::DoNotOptimize(StringToPinYin(Assets::file("res/zhcndb/zhcn")).StringToPY("小明"));
}

}  // namespace

BENCHMARK(readPinyin)->Unit(benchmark::kMillisecond);
BENCHMARK(storeFriendsOfTheFirstLogin)->Unit(benchmark::kMillisecond);
// Runs with 500, 512, 1024, 2048 and 4000 visits: both limits and the powers of two between them.
// Complexity() then estimates from these how the time grows with the number.
BENCHMARK(storeVisitsOfOneTime)->RangeMultiplier(2)->Range(500, 4000)->Complexity()->Unit(benchmark::kMillisecond);
// Uses elapsed time, because processor time would leave out waiting for the disk.
BENCHMARK(storeMessage)->UseRealTime();
BENCHMARK(storeMessageBare)->UseRealTime();
BENCHMARK(openChat);
BENCHMARK(openChatBare);

int main(int argc, char** argv) {
  const QCoreApplication app(argc, argv);
  Assets::setRoot(QDir(app.applicationDirPath()).filePath("../assets"));
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
