/*
 * Tests how the app stores and reads its local data through SQLManager and the table proxies, on
 * SQLite files in a temporary folder. Many tests prepare a table with plain SQL, call the manager,
 * and check what is returned or what is left in the table. Calling initSQLDB() again stands for a
 * new login, which also trims the tables that grow. Triggers and constraints make single
 * statements fail, to show that a change is made whole or not at all. The last tests cover the
 * search forms that are derived from names.
 */
#include <sqlite3.h>

#include <QtCore/QFile>
#include <QtNetwork/QTcpServer>

#include "Databases.h"
#include "runtime/Assets.h"
#include "sql/FileTrim.h"
#include "sql/StringToPinYin.h"
#include "sql/proxy/ContactsProxy.h"
#include "sql/proxy/LocaluserProxy.h"
#include "sql/proxy/PublishProxy.h"
#include "sql/proxy/PushNotifyProxy.h"
#include "sql/proxy/TeamProxy.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "sql/proxy/VelmoraTeamProxy.h"
#include "sql/proxy/ZPMessagesProxy.h"
#include "utils/ReportLog.h"

using namespace velmora;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Manager : public Databases {
 protected:
  static std::shared_ptr<Friend> contact(const QString& uid, int tid = 0, const QString& name = {}) {
    auto one = std::make_shared<Friend>();
    one->uid = uid;
    one->tid = tid;
    one->showName = name;
    return one;
  }
  // Turns a getter that hands its result to a callback into one that returns it. This works
  // because the callback runs before the getter returns; a callback that came later would write to
  // a variable that is gone, and one that never came would leave an empty result.
  template <class Result>
  Result got(void (SQLManager::*get)(std::function<void(Result)>)) {
    Result result;
    (sql.*get)([&](Result given) { result = std::move(given); });
    return result;
  }
};

}  // namespace

TEST_F(Manager, GivesEachUserDataOfTheirOwn) {
  sql.msglog_insert({"7", "1", "for 1001", true, 5});
  EXPECT_EQ(sql.fastreply_get().size(), 3u);
  EXPECT_EQ(sql.fastreply_get()[0].content, "您好，请问有什么可以帮助您？");
  sql.initSQLDB("1002");
  EXPECT_THAT(sql.msglog_getByUid("7"), IsEmpty());
  sql.initSQLDB("1001");
  EXPECT_EQ(sql.msglog_getByUid("7").size(), 1u);
  // Still three: a further login must not add the quick replies a second time.
  EXPECT_EQ(sql.fastreply_get().size(), 3u);

  const QStringList before = QDir(folder.path()).entryList(QDir::Files);
  // None of these may become part of a file name: a path, nothing, letters, a mixture, and
  // full-width digits, which Unicode counts as digits though they are not ASCII. Storing must work
  // all the same, but without a file.
  for (const QString uid : {"../1003", "", "QUELT", "12a", "１２"}) {
    sql.initSQLDB(uid);
    EXPECT_TRUE(sql.msglog_insert({"7", "1", "kept in memory", true, 5}));
  }
  // The filter is applied to the earlier list alone, so the test fails for a file that the odd ids
  // have added and also for an unexpected one that was there before.
  EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), before.filter(QRegularExpression("^(QUELT.*|100[12])$")));
}

// The app must store its quick replies all at once, since it adds them only to an empty table. A table with one of them
// would never get the others.
TEST_F(Manager, GivesANewUserAllQuickRepliesOrNoneYet) {
  run("DROP TABLE chatfastreply");
  // The constraint refuses a reply that begins with 您来, so the set cannot be stored completely.
  // The table must then stay empty, and the next login, with the constraint gone, stores all
  // three.
  run("CREATE TABLE chatfastreply(id INTEGER PRIMARY KEY, content TEXT CHECK (content NOT LIKE '您来%'))");
  sql.initSQLDB("1001");
  EXPECT_EQ(count("chatfastreply"), 0);
  run("DROP TABLE chatfastreply");
  sql.initSQLDB("1001");
  EXPECT_EQ(sql.fastreply_get().size(), 3u);
}

TEST_F(Manager, ReportsTheFirstStartOnly) {
  ReportLog::resetForTest();
  QTcpServer server;
  server.listen(QHostAddress::LocalHost);
  const QString before = Settings::instance().appServer;
  Settings::instance().appServer = QString("http://127.0.0.1:%1").arg(server.serverPort());
  QTemporaryDir fresh;
  // An empty data folder makes the next initSQL() a first start. The second call finds the
  // databases in place and must not report again.
  Settings::instance().dataFolder = fresh.path();
  sql.initSQL();
  ASSERT_TRUE(waitFor([&] { return server.hasPendingConnections(); }));
  // Takes the first connection off the queue; otherwise the check for a second one would find it
  // and fail.
  server.nextPendingConnection();
  ReportLog::resetForTest();
  sql.initSQL();
  EXPECT_FALSE(waitFor([&] { return server.hasPendingConnections(); }, 100));
  // The settings are shared by the whole process, so the server's address is put back for the
  // tests that follow.
  Settings::instance().appServer = before;
}

TEST_F(Manager, TrimsWhatGrowsAtEachLogin) {
  // A visit without a time must not disturb the trimming; it counts as the oldest and goes.
  run("INSERT INTO clientfootprint(time) VALUES (NULL)");
  for (int i = 1; i <= 25; ++i) run("INSERT INTO contacts(uid) VALUES (" + std::to_string(i) + ")");
  for (int i = 1; i <= 40; ++i) run("INSERT INTO clientfootprint(time) VALUES (" + std::to_string(i) + ")");
  // Ten friends are in group 1 and 240 in group 2, of which 200 may stay, so 40 must go. User 12
  // is spared because of the message stored below. The 40 oldest others are 11 and 13 to 51, so 51
  // goes and 52 is the first after 12 to stay.
  for (int i = 1; i <= 250; ++i)
    run("INSERT INTO friend(uid, tid) VALUES (" + std::to_string(i) + ", " + (i <= 10 ? "1" : "2") + ")");
  run("INSERT INTO msglog(uid) VALUES ('12')");
  EXPECT_EQ(sql.footprint_get().size(), 30u);
  EXPECT_EQ(sql.footprint_get()[0].time, "40");
  sql.initSQLDB("1001");
  EXPECT_EQ(count("contacts"), 20);
  EXPECT_EQ(count("clientfootprint"), 30);
  EXPECT_EQ(count("friend WHERE tid = 1"), 10);
  EXPECT_EQ(count("friend WHERE tid = 2"), 200);
  EXPECT_EQ(count("friend WHERE uid IN ('11', '51')"), 0);
  EXPECT_EQ(count("friend WHERE uid IN ('12', '52', '250')"), 3) << "he has spoken to the first, the others are new";
}

TEST_F(Manager, WhoComesAfterADayWithAWrongClockStaysAndStandsFirst) {
  constexpr qint64 NOW = 1'700'000'000'000, YEAR = 365 * 86'400'000LL;
  // Stores one row for each user in four tables, at the current manual time, and then moves the
  // clock on by 1 so that no two users share a time. The visit is written with plain SQL, so for
  // this table the trimming at login has to cope with the times as they are.
  const auto come = [this](int first, int last) {
    for (int uid = first; uid <= last; ++uid) {
      const qint64 now = Clock::instance().now();
      const auto one = contact(QString::number(uid));
      one->reserve1 = QString::number(now);
      sql.contacts_insert(*one);
      ClientRecommendData lead{now, 0, one->uid};
      sql.pushNotify_insert(lead);
      UserRecommendRow selected{.fromuid = one->uid, .time = now};
      UserRecommendProxy::getInstance().insert_UserRecommend(selected);
      run("INSERT INTO clientfootprint(fromuid, time) VALUES (" + std::to_string(uid) + ", " + std::to_string(now) +
          ")");
      Clock::instance().advance(1);
    }
  };
  // Forty users come while the clock is a year ahead. After it has been set right, users 41 and 42
  // have the smallest times. Sorted by these alone, they would stand last and be the first to be
  // trimmed.
  Clock::instance().setManualTime(NOW + YEAR);
  come(1, 40);
  Clock::instance().setManualTime(NOW);
  come(41, 42);
  sql.initSQLDB("1001");
  const auto recent = got(&SQLManager::contacts_get);
  ASSERT_EQ(recent.size(), 20u);
  EXPECT_EQ(recent[0]->uid, "42");
  // The times must fall, or stay equal, from the top down. It is therefore not enough to put the
  // newcomers first: their times must fit those of the rows below them as well.
  for (size_t i = 1; i < recent.size(); ++i)
    EXPECT_LE(recent[i]->reserve1.value().toLongLong(), recent[i - 1]->reserve1.value().toLongLong());
  EXPECT_EQ(sql.pushNotify_get().at(0).recommendData, "42");
  EXPECT_EQ(count("clientfootprint WHERE fromuid = '42'"), 1);
  EXPECT_EQ(UserRecommendProxy::getInstance().newest(1).at(0).fromuid, "42");
}

TEST_F(Manager, PicturesAndVoicesGoOnceTheyTakeTooMuchRoomAndNothingShowsThem) {
  // A file is named by 32 digits, and a message that contains these digits refers to the file.
  const auto digest = [](int number) { return QString::number(number).rightJustified(32, '0'); };
  const QDateTime now = QDateTime::currentDateTime();
  const auto add = [&](int number, int days, const QString& kind = "image", const char* suffix = ".jpg") {
    const QString path = folder.filePath("orvanevelmora/" + kind + "/" + digest(number) + suffix);
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    // flush() writes the bytes before the times are set. Bytes still in the buffer would be
    // written when the file is closed and would give it a new modification time.
    EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(QByteArray(1000, 'x')) == 1000 && file.flush());
    for (const auto time : {QFileDevice::FileModificationTime, QFileDevice::FileAccessTime})
      EXPECT_TRUE(file.setFileTime(now.addDays(-days), time));
    return path;
  };
  const auto name = [&](const char* uid, int number) {
    run(QString("INSERT INTO msglog(uid, content) VALUES ('%1', '<p s=\"%2\"/>')")
            .arg(uid, digest(number))
            .toStdString());
  };
  run("INSERT INTO friend(uid) VALUES ('7')");
  name("7", 1);
  // Thirty later messages show picture 2. Since a conversation is read back with its last 30
  // messages, picture 1 no longer appears in it.
  for (int i = 0; i < 30; ++i) name("7", 2);
  name("8", 3);  // a user who is neither a contact nor in the message list
  const QString scrolledAway = add(1, 300), shown = add(2, 400), lost = add(3, 200),
                voice = add(4, 100, "1/voice", ".amr"), recent = add(5, 5),
                other = add(6, 500, "publicTemplet", ".jpg");
  const auto left = [&] {
    QList<int> there;
    // Appends 1 or 0 for each file, so the lists below can be read in the order of this one.
    for (const QString& path : {scrolledAway, shown, lost, voice, recent, other}) there += QFile::exists(path);
    return there;
  };
  // Five files of 1000 bytes take exactly 5000, which is not too much. The file in publicTemplet
  // does not count; with it the sum would be 6000 and something would have to go.
  FileTrim::trim(folder.path(), now.toMSecsSinceEpoch(), 5000);
  EXPECT_EQ(left(), QList({1, 1, 1, 1, 1, 1}));
  // Now 2000 bytes must go. Picture 2 is the oldest but still shown, so the next oldest go:
  // picture 1 with 300 days and picture 3 with 200.
  FileTrim::trim(folder.path(), now.toMSecsSinceEpoch(), 3000);
  EXPECT_EQ(left(), QList({0, 1, 0, 1, 1, 1})) << "those that were used last stay";
  // Even with no room allowed, the picture that is still shown and the one of five days ago stay.
  // The voice, 100 days old and not mentioned, goes.
  FileTrim::trim(folder.path(), now.toMSecsSinceEpoch(), 0);
  EXPECT_EQ(left(), QList({0, 1, 0, 0, 1, 1}));
  // The photos of a draft are kept, even those that are mentioned only in its saved form fields.
  run(QString("INSERT INTO publish(imageURL, data) VALUES ('%1', '%2')").arg(digest(8), digest(9)).toStdString());
  // The photos of a chat with a stranger are kept, too: with a user who is in the message list (the table contacts),
  // but not among the friends.
  run("INSERT INTO contacts(uid) VALUES ('9')");
  name("9", 10);
  const QStringList photos = {add(8, 400), add(9, 400), add(10, 400)};
  FileTrim::trim(folder.path(), now.toMSecsSinceEpoch(), 0);
  for (const QString& photo : photos) EXPECT_TRUE(QFile::exists(photo));
}

TEST_F(Manager, SavesFriendsWithoutLosingWhatItIsNotTold) {
  auto known = contact("7", 1);
  known->setAccount("o'neil");
  known->monicker = "old";
  // This value is larger than a signed 32-bit number can hold (2,147,483,647), so it would come
  // back changed if it were stored or read as one.
  known->timestamp = 4'000'000'000;
  // A friend without a uid is passed over and does not make the call fail; two friends are found
  // later, 7 and 8.
  EXPECT_TRUE(sql.friend_save({known, contact("")}));
  // This contact brings a new group but no account, monicker or timestamp. The stored values of
  // those must survive, while tid changes from 1 to 2.
  EXPECT_TRUE(sql.friend_save({contact("7", 2), contact("8", 2)}));
  sql.contacts_insert(*known);

  auto stored = got(&SQLManager::friend_get);
  ASSERT_EQ(stored.size(), 2u);
  EXPECT_EQ(stored[0]->tid, 2);
  EXPECT_EQ(stored[0]->account(), "o'neil");
  EXPECT_EQ(stored[0]->monicker, "old");
  EXPECT_EQ(stored[0]->timestamp, 4'000'000'000u);
  EXPECT_EQ(got(&SQLManager::contacts_get).size(), 1u);
  // Deleting a friend must also remove the user from the message list.
  sql.friend_delete({known});
  EXPECT_EQ(got(&SQLManager::friend_get).size(), 1u);
  EXPECT_THAT(got(&SQLManager::contacts_get), IsEmpty());
}

TEST_F(Manager, ReplacesListsWholeOrNotAtAll) {
  sql.team_save({contact("", 1, "我的好友"), contact("", 2, "陌生人")});
  // Group 3 can be stored and group 4 is refused. If the list were not replaced in one
  // transaction, the old groups would be gone and 3 would stand alone.
  run("CREATE TRIGGER refuse BEFORE INSERT ON team WHEN new.tid = 4 BEGIN SELECT RAISE(ABORT, 'no'); END");
  EXPECT_FALSE(sql.team_save({contact("", 3, "黑名单"), contact("", 4, "未验证好友")}));
  const auto groups = got(&SQLManager::team_get);
  ASSERT_EQ(groups.size(), 2u);
  EXPECT_EQ(groups[1]->showName.value(), "陌生人");

  EXPECT_TRUE(sql.serverlist_save({{0, "a", "443"}, {0, "b", "444"}}));
  EXPECT_EQ(sql.serverlist_get()[1].ip, "b");
  // An empty list is a valid list: it clears the table and counts as a success.
  EXPECT_TRUE(sql.serverlist_save({}));
  EXPECT_THAT(sql.serverlist_get(), IsEmpty());
}

// Earlier versions of the app have stored data in the spare columns, such as reserve1. The meaning of these columns
// must not change, or the app would misread existing databases.
TEST_F(Manager, ReadsWhatEarlierVersionsHaveStored) {
  run("INSERT INTO msglog(uid, msgid, content, isrecrived, time_msg, reserve1) VALUES ('7', '501', 'a', 1, 5, '501')");
  run("INSERT INTO friend(uid, reserve3) VALUES ('7', 'job')");
  run("INSERT INTO contacts(uid, reserve1, reserve2, reserve3, reserve4) VALUES ('7', '5', 'preview', 'job', '3')");
  run("INSERT INTO friendrequest(reserve1, reserve2, reserve3) VALUES ('1', 'picture', 'page')");
  run("INSERT OR REPLACE INTO localuser(uid, reserve1, reserve2, reserve3, reserve4) "
      "VALUES ('1001', '-1', '1|23:00|07:00', 'name', '1')");

  const MsglogRow word = sql.msglog_getByUid("7").at(0);
  EXPECT_EQ(std::tuple(word.msgid, word.content, word.isOutgoing, word.time), std::tuple("501", "a", true, 5));
  EXPECT_EQ(got(&SQLManager::friend_get).at(0)->businessData, "job");
  const auto recent = got(&SQLManager::contacts_get).at(0);
  EXPECT_EQ(
      std::tuple(recent->reserve1.value(), recent->recentChatMessage, recent->businessData, recent->msgNum.value()),
      std::tuple("5", "preview", "job", 3));
  const auto notice = got(&SQLManager::friendrequest_get).at(0);
  EXPECT_EQ(std::tuple(notice->markread, notice->picUrl, notice->linkUrl), std::tuple(1, "picture", "page"));
  const LocaluserRow me = LocaluserProxy::getInstance().settingGet_localuser("1001").value();
  EXPECT_EQ(std::tuple(me.vibration, me.quietHours, me.realName, me.footprintTip),
            std::tuple("-1", "1|23:00|07:00", "name", "1"));
}

// Reads a row of each of these tables, and stores it again: no column may change, except for `others`. Each column has
// a different number, so that mixed-up columns are noticed. Flags can only be 0 or 1, so they are tested one by one.
TEST_F(Manager, StoresEachValueWhereItReadsIt) {
  // Reads the first row at once and returns a function that stores it later. The row is kept as a
  // copy, because the table is emptied between the two steps. at(0) throws if nothing has been
  // read.
  static const auto again = [](const auto& rows, auto store) {
    return [row = rows.at(0), store]() mutable { return store(row); };
  };
  const struct {
    // `others`: columns whose value changes when the row is read and stored again, as they are unused, derived or made
    // anew.
    const char *table, *others;
    std::function<std::function<bool()>()> read;
  } cases[] = {
      {"userinfo", "password reserve1 reserve2 reserve3 reserve4 reserve5 time",
       [&] { return again(sql.userinfo_get(), [&](auto& one) { return sql.userinfo_save(*one); }); }},
      {"friendrequest", "reserve1",
       [&] {
         return again(got(&SQLManager::friendrequest_get), [&](auto& one) { return sql.friendrequest_save(*one); });
       }},
      {"friend", "reserve1 reserve2 reserve4 reserve5 searchstring",
       [&] { return again(got(&SQLManager::friend_get), [&](auto& one) { return sql.friend_save({one}); }); }},
      {"contacts", "reserve5 time_contacts",
       [&] { return again(got(&SQLManager::contacts_get), [&](auto& one) { return sql.contacts_insert(*one); }); }},
      {"team", "reserve1 reserve2 reserve3",
       [&] { return again(got(&SQLManager::team_get), [&](auto& one) { return sql.team_save({one}); }); }},
      {"msglog", "reserve1 reserve3",
       [&] { return again(sql.msglog_getByMid("103"), [&](auto& one) { return sql.msglog_insert(one); }); }},
      {"clientfootprint", "reserve1 reserve2 reserve3",
       [&] { return again(sql.footprint_get(), [&](auto& one) { return sql.footprint_insert(one); }); }},
      {"pushnotify", "reserve1 reserve2 reserve3",
       [&] { return again(sql.pushNotify_get(), [&](auto& one) { return sql.pushNotify_insert(one); }); }},
      {"userrecommend", "reserve2 reserve3",
       [] {
         auto& table = UserRecommendProxy::getInstance();
         return again(table.check_UserRecommend(), [&](auto& one) { return table.insert_UserRecommend(one); });
       }},
      {"integrityHouse", "reserve1 reserve2 reserve3",
       [&] {
         return again(std::vector{sql.integrityHouse_get()},
                      [&](auto& one) { return sql.integrityHouse_insert(*one); });
       }},
      {"velmorateammsgs", "ext1 ext2 ext3",
       [] {
         auto& table = VelmoraTeamProxy::getInstance();
         return again(table.check_VelmoraTeamMsgs(), [&](auto& one) { return table.insert_VelmoraTeamMsgs(one); });
       }},
      {"zpmessages", "reserve1 reserve2 reserve3",
       [] {
         auto& table = ZPMessagesProxy::getInstance();
         return again(table.getData(), [&](auto& one) { return table.insertData(*one); });
       }},
      {"publish", "reserve2 reserve3 time",
       [] {
         auto& table = PublishProxy::getInstance();
         return again(table.selectPublishMsgById("101"), [&](auto& one) { return table.insertPublishData(one); });
       }},
  };
  for (const auto& [table, others, read] : cases) {
    const std::string name = table;
    SQLConnect& databases = SQLConnect::getInstance();
    // userinfo lies in the database that the users share, the other tables in the one of the user
    // who is logged in.
    SQLite::Database& database =
        (name == "userinfo" ? databases.sqlConnect_public() : databases.sqlConnect_private()).connection();
    // Gives the first row as text by column name. If there is no row, each column is empty and
    // therefore differs from its number.
    const auto row = [&] {
      SQLite::Statement all(database, "SELECT * FROM " + name);
      QMap<QString, QString> values;
      const bool isThere = all.executeStep();
      for (int i = 0; i < all.getColumnCount(); ++i)
        values[all.getColumnName(i)] = isThere ? QString::fromStdString(all.getColumn(i).getString()) : "";
      return values;
    };
    // Writes a row with the given numbers, reads it through the app, empties the table, lets the
    // app store the row again, and returns the columns that now differ. The id is left out, as a
    // stored row may get a new one.
    const auto changed = [&](const QMap<QString, QString>& values) {
      const QString columns = values.keys().join(','), numbers = values.values().join(',');
      database.exec("DELETE FROM " + name);
      database.exec(QString("INSERT INTO %1(%2) VALUES (%3)").arg(table, columns, numbers).toStdString());
      const auto store = read();
      database.exec("DELETE FROM " + name);
      EXPECT_TRUE(store()) << name;
      QStringList columnsThatDiffer;
      for (const auto after = row(); const QString& column : values.keys())
        if (column != "id" && after[column] != values[column]) columnsThatDiffer += column;
      return columnsThatDiffer;
    };
    QMap<QString, QString> values;
    const SQLite::Statement columns(database, "SELECT * FROM " + name);
    // Numbers the columns from 101 in the order of the table. The cases rely on this: msglog is
    // read by message id 103, its third column, and publish by id 101, its first.
    for (int i = 0; i < columns.getColumnCount(); ++i) values[columns.getColumnName(i)] = QString::number(101 + i);
    const QStringList noNumbers = changed(values);
    // Columns that did not keep their large number may be flags. They are set to 0, and then each
    // in turn to 1; those that do not keep the 1 either really change.
    for (const QString& column : noNumbers) values[column] = "0";
    QStringList neither;
    for (const QString& column : noNumbers) {
      values[column] = "1";
      if (changed(values).contains(column)) neither += column;
      values[column] = "0";
    }
    // The lists must be equal, so a column that begins to keep its value is noticed as well. The
    // names in `others` must be in alphabetical order, as they come from the keys of a QMap.
    EXPECT_EQ(neither.join(' '), others) << name;
  }
}

TEST_F(Manager, TellsSystemMessagesOfOneTimeApart) {
  SystemMessage messages[3];
  for (auto& message : messages) {
    message.recvTime = 1'700'000'000'000;
    message.note = "note";
    EXPECT_TRUE(sql.friendrequest_save(message));
  }
  // The three messages have the same time and text, so they can be told apart only by the id that
  // each has got on being saved. One is marked, one deleted, and the third must stay as it was.
  sql.friendrequest_update(messages[0].id, "reserve1", "1");
  sql.friendrequest_delete({std::make_shared<SystemMessage>(messages[1])});
  const auto left = got(&SQLManager::friendrequest_get);
  ASSERT_EQ(left.size(), 2u);
  EXPECT_EQ(left[0]->markread, 1);
  EXPECT_EQ(left[1]->markread, -1);
  EXPECT_EQ(left[1]->recvTime, left[0]->recvTime);
}

// Rows are deleted by their time, so rows that came in the same millisecond must get different times.
TEST_F(Manager, GivesEachRowATimeOfItsOwn) {
  ClientRecommendData recommended[2] = {{5, 9, "<a/>", 0}, {5, 9, "<b/>", 0}};
  RemindData visits[2] = {{"7", "5", "<a/>", "", -1}, {"8", "5", "<b/>", "", -1}};
  UserRecommendRow selected[2] = {{0, "7", 5, "a", "", -1}, {0, "8", 5, "b", "", -1}};
  for (int i = 0; i < 2; ++i) {
    sql.pushNotify_insert(recommended[i]);
    sql.footprint_insert(visits[i]);
    UserRecommendProxy::getInstance().insert_UserRecommend(selected[i]);
  }
  // Time 5 is taken by the first row, so the second gets 6. The new time is also written back into
  // the argument, so the caller can address the row by it.
  EXPECT_EQ(recommended[1].time, 6);
  EXPECT_EQ(visits[1].time, "6");
  EXPECT_EQ(selected[1].time, 6);
  sql.pushNotify_del(6);
  EXPECT_EQ(sql.pushNotify_get().at(0).recommendData, "<a/>");

  for (RemindData& visit : visits) {
    // This is the largest unsigned 64-bit number, beyond what a signed one can hold, so no later
    // time can be found by adding 1. Both visits must still be stored with different times, and
    // the update below must reach one alone.
    visit.time = "18446744073709551615";
    sql.footprint_insert(visit);
  }
  sql.footprint_update(visits[1].time, "showname", "张三");
  EXPECT_EQ(sql.footprint_get().at(0).showName, "张三");
  EXPECT_EQ(sql.footprint_get().at(1).showName, "");
}

// The site may report all visits of an hour with the same time.
TEST_F(Manager, FindsATimeForManyVisitsAtOnceWithoutReadingThemAll) {
  constexpr int VISITS = 500, STEP = 100;
  sqlite3* const database = SQLConnect::getInstance().sqlConnect_private().connection().getHandle();
  // Measures the work of 500 inserts by SQLite's own steps rather than by the clock, so the result
  // does not depend on the speed of the machine. The handler is called about once per 100 steps;
  // it returns 0, as any other value would interrupt the statement.
  const auto workOf = [&] {
    int steps = 0;
    sqlite3_progress_handler(
        database, STEP, [](void* count) { return ++*static_cast<int*>(count), 0; }, &steps);
    for (int i = 0; i < VISITS; ++i) {
      RemindData visit{QString::number(i), "5", "<a/>", "", -1};
      sql.footprint_insert(visit);
    }
    sqlite3_progress_handler(database, 0, nullptr, nullptr);
    return steps;
  };
  const int first = workOf();
  workOf();
  // The third round starts with 1000 visits of the same time. If each insert read all of them, it
  // would take about five times the work of the first round: some 625,000 rows against 125,000.
  // Twice the work is allowed, and 10 more for small counts.
  EXPECT_LT(workOf(), 2 * first + 10);
  EXPECT_EQ(userTable().number("SELECT count(DISTINCT time) FROM clientfootprint"), 3 * VISITS);
}

TEST_F(Manager, GivesTheContactsOfOneMomentInTheOrderInWhichTheyWereStored) {
  for (int uid = 1; uid <= 25; ++uid) sql.contacts_insert(*contact(QString::number(uid)));
  sql.contacts_insert(*contact("7"));
  // With equal times, the order in which the rows were stored decides. User 7 was stored again
  // last and leads, then come 25 down to 8, and 6 is the twentieth.
  run("UPDATE contacts SET time_contacts = 5");
  const auto recent = got(&SQLManager::contacts_get);
  ASSERT_EQ(recent.size(), 20u);
  EXPECT_EQ(recent[0]->uid, "7");
  EXPECT_EQ(recent[1]->uid, "25");
  EXPECT_EQ(recent[19]->uid, "6");
}

TEST_F(Manager, KeepsEveryContactWhoIsUnread) {
  for (int uid = 1; uid <= 50; ++uid) {
    const auto one = contact(QString::number(uid));
    // Users 1, 2, 3 and 40 have unread messages. The newest 20 are 50 down to 31 and include 40,
    // so 1 to 3 are added to them, which makes 23 with user 3 at index 20.
    one->msgNum = uid <= 3 || uid == 40 ? 11 : 0;
    sql.contacts_insert(*one);
    run("UPDATE contacts SET time_contacts = uid");
  }
  // The second pass reads the list after a login has trimmed the table: the unread users must
  // survive that, too.
  for (int login = 0; login < 2; ++login) {
    const auto recent = got(&SQLManager::contacts_get);
    ASSERT_EQ(recent.size(), 23u);
    EXPECT_EQ(recent[0]->uid, "50");
    EXPECT_EQ(recent[20]->uid, "3");
    sql.initSQLDB("1001");
    EXPECT_EQ(count("contacts"), 23);
  }
  // Once read, user 2 is an ordinary old contact and leaves the list.
  ContactsProxy::getInstance().markRead("2");
  EXPECT_EQ(got(&SQLManager::contacts_get).size(), 22u);
}

TEST_F(Manager, KeepsTheReminderSettingsThroughErrors) {
  EXPECT_THAT(sql.setnotdisturb_get(), ElementsAre("1", "22:00", "08:00"));
  LocaluserRow profile;
  profile.uid = "1001";
  profile.nickname = "张三";
  EXPECT_TRUE(sql.localuser_insert(profile));
  EXPECT_EQ(sql.localuser_settingGet("1001")->isopensound, 1);
  sql.localuser_updata("isopensound", -1);
  sql.setnotdisturb_update("-1|08:00|20:00");

  // The profile exists, so storing it again has to update its row, which the trigger refuses. The
  // call must report this and leave the settings as they were; a row that was deleted and made
  // anew would fall back to the defaults.
  run("CREATE TRIGGER refuse BEFORE UPDATE ON localuser BEGIN SELECT RAISE(ABORT, 'no'); END");
  EXPECT_FALSE(sql.localuser_insert(profile));
  run("DROP TRIGGER refuse");
  EXPECT_EQ(sql.localuser_settingGet("1001")->isopensound, -1);
  EXPECT_THAT(sql.setnotdisturb_get(), ElementsAre("-1", "08:00", "20:00"));
  run("DROP TABLE localuser");
  // If the settings cannot be read, the result is empty and not the defaults, so a caller can tell
  // an error from a user who has changed nothing.
  EXPECT_THAT(sql.setnotdisturb_get(), IsEmpty());
}

TEST_F(Manager, GivesTheLastMessagesOfAConversation) {
  for (int i = 1; i <= 45; ++i) {
    // The two conversations are interleaved, so a limit that counted the messages of both would
    // give too few of each. Of the 45 with user 7, the last 30 are 16 to 45, oldest first; with
    // user 8 they begin at 116.
    sql.msglog_insert({"7", QString::number(i), "x", i % 2 == 0, i});
    sql.msglog_insert({"8", QString::number(100 + i), "x", false, i});
  }
  const auto last = sql.msglog_getByUid("7");
  ASSERT_EQ(last.size(), 30u);
  EXPECT_EQ(last.front().msgid, "16");
  EXPECT_EQ(last.back().time, 45);
  EXPECT_FALSE(last.back().isOutgoing);
  const auto all = got(&SQLManager::msglog_getByCount);
  EXPECT_EQ(all["8"].front().msgid, "116");
}

TEST_F(Manager, ForgetsPicturesWithTheirFiles) {
  QFile picture(path("picture.jpg"));
  ASSERT_TRUE(picture.open(QFile::WriteOnly));
  ImgAssistantData data;
  data.md5 = "md5";
  data.img = picture.fileName();
  EXPECT_TRUE(sql.insetImageAssistant(data));
  data.status = ImgAssistantData::SENT;
  EXPECT_TRUE(sql.updateImageAssistant(data));
  EXPECT_EQ(sql.getImageAssistantByUid().at(0).status, 3);
  EXPECT_TRUE(sql.deleteImageAssistant(data));
  EXPECT_FALSE(picture.exists());
  // The row and the file are already gone, and deleting them again still counts as a success.
  EXPECT_TRUE(sql.deleteImageAssistant(data));
  EXPECT_THAT(SQLManager().getImageAssistantByUid(), IsEmpty());
}

TEST(PinYin, GivesEveryReadingOfTheNameAndItsInitials) {
  const QString file = QCoreApplication::applicationDirPath() + "/../assets/res/zhcndb/zhcn";
  // Without its table, a converter leaves the characters as they are, so a name can still be found
  // by its own text.
  StringToPinYin carried(file), missing("/nosuch/file");
  // The forms are the beginnings of the name, first in full, then as initials. Where a character
  // has two readings, each beginning is given with both: 长安 has zhang and chang, then zhangan and
  // changan, then z and c, then za and ca. The name of five characters gives single syllables
  // instead, and xiao appears once although 小 occurs twice.
  const std::tuple<StringToPinYin&, QString, QString> CASES[] = {
      {carried, "小明", "xiao,xiaoming,x,xm"},
      {carried, "长安", "zhang,chang,zhangan,changan,z,c,za,ca"},
      {carried, "吕", "lv,lu,l,l"},
      {carried, "Tom", "T,To,Tom,T,To,Tom"},
      {carried, "", ""},
      {carried, "北京小小明", "bei,jing,xiao,ming,b,j,x,m"},
      {missing, "小明", "小,小明,小,小明"},
  };
  for (const auto& [pinyin, name, forms] : CASES) EXPECT_EQ(pinyin.StringToPY(name), forms);
}

TEST(PinYin, OfANameWithoutEndIsThatOfItsBeginning) {
  Friend endless;
  // The name has 1,000,000 characters. Forms for each of its beginnings would add up to some
  // 500,000,000,000 characters, so the forms must be made from a short part of the name.
  endless.setNickName(QString("小明").repeated(500'000));
  EXPECT_LT(SQLManager().searchString_get(endless).join(',').size(), 10'000);
}
