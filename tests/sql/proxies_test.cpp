/*
 * Tests the proxies that write and read the rows of the app's tables, by storing values and
 * comparing what comes back. TABLES reduces proxies with very different methods to the same four
 * functions, so that one loop can send difficult texts through those tables. That loop removes
 * each text before it inserts the next, because the entries reuse fixed keys and expect to read
 * exactly one row. The remaining tests check rules of single proxies, such as refused column
 * names, literal searching, or how many rows survive an insert. They sometimes run SQL directly,
 * to prepare a state or a failure that the proxy itself would not produce.
 */
#include "Databases.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "sql/proxy/ContactsProxy.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "sql/proxy/DictionaryProxy.h"
#include "sql/proxy/FriendProxy.h"
#include "sql/proxy/FriendrequestProxy.h"
#include "sql/proxy/GuideInfoProxy.h"
#include "sql/proxy/HeadImageProxy.h"
#include "sql/proxy/IntegrityHouseProxy.h"
#include "sql/proxy/MarkProxy.h"
#include "sql/proxy/PublishProxy.h"
#include "sql/proxy/PushNotifyProxy.h"
#include "sql/proxy/TeamProxy.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "sql/proxy/UserinfoProxy.h"
#include "sql/proxy/VelmoraTeamProxy.h"
#include "sql/proxy/VillageProxy.h"
#include "sql/proxy/ZPMessagesProxy.h"

using namespace velmora;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// How to insert, update, delete and read a text in this table. `update` is empty if the app never changes that text.
struct Table {
  // Appears in the trace of a failed check, since all tables share the same lines of test code.
  const char* name;
  // Returns true on success. It may rely on the table being empty, because the test calls `remove`
  // after each text.
  std::function<bool(const QString&)> insert;
  std::function<bool(const QString&)> update;
  // Must leave nothing for `read` to find, or the next text would be read together with the old
  // one.
  std::function<bool()> remove;
  // Gives a list rather than one text, so that a missing row (an empty list) differs from a stored
  // empty text (a list with one empty string), and a duplicate row shows up as a second element.
  std::function<QStringList()> read;
};

// Collects one text from each row, in the order of the rows. std::invoke lets `field` be either a
// pointer to a member, such as &MarkRow::markname, or a lambda, which the zpmessages entry needs
// because its rows are pointers.
template <class Rows, class Field>
QStringList texts(const Rows& rows, Field field) {
  QStringList found;
  for (const auto& row : rows) found += std::invoke(field, row);
  return found;
}

// The uid is the same for each text. Inserting a second contact must therefore replace the first,
// which is why the contacts entry can use the same call for `insert` and `update`.
ContactsRow contact(const QString& account) {
  ContactsRow row;
  row.uid = "7";
  row.account = account;
  return row;
}

// To cover another table, add an entry whose `read` returns exactly the text that was given to
// `insert` or `update`. Where an entry has no proxy method that empties the table, `remove`
// deletes the rows with a direct statement.
const Table TABLES[] = {
    {"userinfo",
     [](const QString& text) {
       // The text serves as account and password alike, but only the account is compared
       // afterwards.
       return UserinfoProxy::getInstance().updata_userinfo({text, text, 1, true, false, "", ""});
     },
     {},
     [] { return publicTable().write("DELETE FROM userinfo"); },
     [] { return texts(UserinfoProxy::getInstance().check_userinfo(), &UserinfoRow::account); }},
    {"serverlist",
     [](const QString& text) {
       return ServerListProxy::getInstance().insert_serverlist({{"ip", text}});
     },
     {},
     [] { return ServerListProxy::getInstance().delete_serverlist(); },
     [] { return texts(ServerListProxy::getInstance().check_serverlist(), &ServerListRow::ip); }},
    {"keyValue", [](const QString& text) { return CustomKeyValueProxy::getInstance().insert("key", text); },
     [](const QString& text) { return CustomKeyValueProxy::getInstance().update("key", text); },
     [] { return CustomKeyValueProxy::getInstance().deleteInfo("key"); },
     [] { return texts(KeyValueProxy::getInstance().selectValueByKey("key"), &KeyValueRow::value); }},
    {"mark",
     [](const QString& text) { return MarkProxy::getInstance().updataMark(text, true); },
     {},
     [] { return userTable().write("DELETE FROM mark"); },
     [] { return texts(userTable().rows<MarkRow>("WHERE bool"), &MarkRow::markname); }},
    {"dictionary", [](const QString& text) { return DictionaryProxy::getInstance().replace("a", "", text, "1"); },
     [](const QString& text) { return DictionaryProxy::getInstance().replace("a", "", text, "2"); },
     [] { return userTable().write("DELETE FROM dictionary"); },
     [] {
       // The row can be absent, and it must not be dereferenced then. An absent row becomes an
       // empty list, as the test expects after `remove`.
       const auto row = DictionaryProxy::getInstance().select("a", "");
       return row ? QStringList{row->value} : QStringList();
     }},
    {"msglog",
     [](const QString& text) {
       // The quote in the message id "m'1" checks the condition of the update below too, not just
       // the stored content.
       return MsglogProxy::getInstance().insert_msglog({"7", "m'1", text, true, 5});
     },
     [](const QString& text) { return MsglogProxy::getInstance().msglog_updateContentByMid("m'1", text); },
     [] { return userTable().write("DELETE FROM msglog"); },
     [] { return texts(MsglogProxy::getInstance().check_msglog_from_uid("7"), &MsglogRow::content); }},
    {"contacts", [](const QString& text) { return ContactsProxy::getInstance().insert_contacts(contact(text)); },
     [](const QString& text) { return ContactsProxy::getInstance().insert_contacts(contact(text)); },
     [] { return ContactsProxy::getInstance().delete_contacts({"7"}); },
     [] { return texts(ContactsProxy::getInstance().check_contacts(9), &ContactsRow::account); }},
    {"friend",
     [](const QString& text) {
       // The uid is among the values here because the row does not exist yet. The update below
       // leaves it out and finds the row by the first argument alone.
       return FriendProxy::getInstance().updata_friend("7", {{"uid", "7"}, {"monicker", text}});
     },
     [](const QString& text) {
       return FriendProxy::getInstance().updata_friend("7", {{"monicker", text}});
     },
     [] { return FriendProxy::getInstance().delete_Friend({"7"}); },
     [] { return texts(FriendProxy::getInstance().check_FriendsList(), &FriendRow::monicker); }},
    {"team",
     [](const QString& text) { return TeamProxy::getInstance().updata_team(1, text); },
     {},
     [] { return TeamProxy::getInstance().delete_Group(); },
     [] { return texts(TeamProxy::getInstance().check_GroupList(), &TeamRow::showname); }},
    {"friendrequest",
     [](const QString& text) {
       // The result is the id of the new row rather than a bool, so it is compared with the id
       // that was passed in.
       return FriendrequestProxy::getInstance().insert_friendrequest({{"id", 5}, {"note", text}}) == 5;
     },
     [](const QString& text) { return FriendrequestProxy::getInstance().update_friendrequest(5, "note", text); },
     [] { return FriendrequestProxy::getInstance().delete_friendrequest({5}); },
     [] { return texts(FriendrequestProxy::getInstance().check_friendrequest(), &FriendrequestRow::note); }},
    {"localuser",
     [](const QString& text) {
       return LocaluserProxy::getInstance().updata_localuser("1001", {{"uid", "1001"}, {"signature", text}});
     },
     [](const QString& text) {
       return LocaluserProxy::getInstance().updata_localuser("1001", {{"signature", text}});
     },
     [] { return userTable().write("DELETE FROM localuser"); },
     [] {
       const auto row = LocaluserProxy::getInstance().settingGet_localuser("1001");
       return row ? QStringList{row->signature} : QStringList();
     }},
    {"chatfastreply",
     [](const QString& text) {
       // The text must be the only row afterwards, and `remove` deletes just one row by its id.
       // Rows that are already in the table would therefore break both checks, so they are deleted
       // first.
       return userTable().write("DELETE FROM chatfastreply") &&
              ChatFastReplyProxy::getInstance().insert_chatfastreply(text);
     },
     [](const QString& text) {
       // The insert does not tell the id of the new row, so it is looked up. at(0) needs a row to
       // exist, which holds because the test updates only after an insert.
       const qint64 id = ChatFastReplyProxy::getInstance().check_chatfastreply().at(0).id;
       return ChatFastReplyProxy::getInstance().update_chatfastreply(id, text);
     },
     [] {
       const qint64 id = ChatFastReplyProxy::getInstance().check_chatfastreply().at(0).id;
       return ChatFastReplyProxy::getInstance().delete_chatFastreply(id);
     },
     [] { return texts(ChatFastReplyProxy::getInstance().check_chatfastreply(), &ChatFastReplyRow::content); }},
    {"velmorateammsgs",
     [](const QString& text) {
       // The time is the same for each text. The proxy refuses a time that is not newer than the
       // stored one, so this insert succeeds again only after `remove` has emptied the table.
       return VelmoraTeamProxy::getInstance().insert_VelmoraTeamMsgs({"1400000000", "1", text, "1", "", ""});
     },
     {},
     [] { return userTable().write("DELETE FROM velmorateammsgs"); },
     [] { return texts(VelmoraTeamProxy::getInstance().check_VelmoraTeamMsgs(), &VelmoraTeamRow::message); }},
    {"imageassistant",
     [](const QString& text) {
       return ImageAssistantProxy::getInstance().insert({0, 5, "md5", "1001", text, 1});
     },
     {},
     [] { return ImageAssistantProxy::getInstance().del(5, "md5"); },
     [] { return texts(ImageAssistantProxy::getInstance().check(), &ImageAssistantRow::img); }},
    {"headimage",
     [](const QString& text) { return HeadImageProxy::getInstance().insert_HeadImage(text, 1, 2); },
     {},
     [] { return userTable().write("DELETE FROM headimage"); },
     [] { return texts(HeadImageProxy::getInstance().select_headImageByLen(9), &HeadImageRow::uid); }},
    {"pushnotify",
     [](const QString& text) {
       PushNotifyRow row{0, 5, 9, text, 0};
       return PushNotifyProxy::getInstance().insert_Notify(row);
     },
     [](const QString& text) { return PushNotifyProxy::getInstance().update_Notify(5, "recommendata", text); },
     [] { return PushNotifyProxy::getInstance().del_NotifyByTime(5); },
     [] { return texts(PushNotifyProxy::getInstance().check_Notify(), &PushNotifyRow::recommendata); }},
    {"userrecommend",
     [](const QString& text) {
       // The update finds this row by the uid "7", while the deletion finds it by the 5.
       UserRecommendRow row{0, "7", 5, text, "", -1};
       return UserRecommendProxy::getInstance().insert_UserRecommend(row);
     },
     [](const QString& text) {
       return UserRecommendProxy::getInstance().update_UserRecommendByUid("7", "message", text);
     },
     [] { return UserRecommendProxy::getInstance().del_UserRecommend(5); },
     [] { return texts(UserRecommendProxy::getInstance().check_UserRecommendByUid("7"), &UserRecommendRow::message); }},
    {"clientfootprint",
     [](const QString& text) {
       // "o'clock" is the key by which the update and the deletion find the row, so its quote must
       // survive in their conditions as well.
       ClientFootprintRow row{0, "7", "o'clock", text, "", -1};
       return ClientFootprintProxy::getInstance().insert_Footprint(row);
     },
     [](const QString& text) {
       return ClientFootprintProxy::getInstance().update_Footprint("o'clock", "remindata", text);
     },
     [] { return ClientFootprintProxy::getInstance().del_Footprint("o'clock"); },
     [] {
       return texts(ClientFootprintProxy::getInstance().check_FootprintByUid("7"), &ClientFootprintRow::remindata);
     }},
    {"integrityHouse",
     [](const QString& text) {
       return IntegrityHouseProxy::getInstance().insert_IntegrityHouse({0, 5, text});
     },
     {},
     [] { return userTable().write("DELETE FROM integrityHouse"); },
     [] { return texts(IntegrityHouseProxy::getInstance().check_IntegrityHouse(), &IntegrityHouseRow::houselist); }},
    {"village",
     [](const QString& text) { return VillageProxy::getInstance().insertPublishData(text); },
     {},
     [] { return userTable().write("DELETE FROM village"); },
     [] { return texts(VillageProxy::getInstance().selectVillage(9), &VillageRow::name); }},
    {"publish",
     [](const QString& text) {
       PublishData draft;
       draft.msgId = "10011220240101093000";
       draft.uid = "1001";
       draft.childDes = text;
       return PublishProxy::getInstance().insertPublishData(draft);
     },
     [](const QString& text) {
       // The new text is written to the column reserve1, but `read` looks at childDes. The test
       // thus also checks that the proxy fills childDes from that column.
       return PublishProxy::getInstance().updataPublishMsg("10011220240101093000", {{"reserve1", text}});
     },
     [] { return PublishProxy::getInstance().deletePublishInfo("10011220240101093000"); },
     [] { return texts(PublishProxy::getInstance().selectPublishMsgByUid("1001"), &PublishRow::childDes); }},
    {"zpmessages",
     [](const QString& text) {
       // deleteData needs both the resumeID and the ruserId of this card, so keep these values
       // equal to those in `remove`.
       ZPResumeVo card;
       card.resumeID = 5;
       card.ruserId = "7";
       card.experience = text;
       return ZPMessagesProxy::getInstance().insertData(card);
     },
     {},
     [] { return ZPMessagesProxy::getInstance().deleteData(5, "7"); },
     [] { return texts(ZPMessagesProxy::getInstance().getData(), [](const auto& card) { return card->experience; }); }},
};

class Proxies : public Databases {};

}  // namespace

TEST_F(Proxies, WriteReadUpdateAndDeleteAnyText) {
  // In this order: quotes and a statement that would do harm if it were pasted into SQL;
  // characters outside ASCII, joined emoji, a backslash, wildcards and control characters; a text
  // that a numeric column would turn into the number 1; an empty text, which must not become a
  // missing row; and a very long one.
  const QString TEXTS[] = {"O'Neil \"; DROP TABLE msglog; --", "张三 😀👨‍👩‍👧 \\ % _ \n\t", "1.0", "",
                           QString("长'").repeated(1'700'000)};
  // One repetition takes 4 bytes in UTF-8, 3 for the Chinese character and 1 for the quote, so the
  // text has 6,800,000 bytes. The check keeps the text this large if somebody changes it.
  ASSERT_GT(TEXTS[4].toUtf8().size(), 5'000'000);
  for (const Table& table : TABLES) {
    for (const QString& text : TEXTS) {
      // Only the first 20 characters go into the trace, because the last text has 3.4 million.
      SCOPED_TRACE(table.name + (" " + text.left(20)).toStdString());
      EXPECT_TRUE(table.insert(text));
      // Not EXPECT_EQ, which would print the long text.
      EXPECT_TRUE(table.read() == QStringList{text});
      // The long text is only inserted, not updated. The added "!" makes the new value differ from
      // the old one, so an update that changes nothing is noticed.
      if (table.update && text.size() < 1000) {
        EXPECT_TRUE(table.update(text + "!"));
        EXPECT_TRUE(table.read() == QStringList{text + "!"});
      }
      EXPECT_TRUE(table.remove());
      EXPECT_TRUE(table.read().isEmpty());
    }
  }
  // A statement that fails without affecting the results above would still leave a line in the
  // log.
  EXPECT_THAT(log.lines.filter("SQLError"), IsEmpty());
}

TEST_F(Proxies, RefuseColumnsThatTheTableDoesNotHave) {
  TeamProxy::getInstance().updata_team(1, "group");
  // A column name cannot be bound as a value, so it has to be checked before it becomes part of a
  // statement. The names are a piece of SQL, an unknown name, an empty one and two names in one
  // string.
  for (const QString column : {"note = '' WHERE 1; --", "nosuch", "", "id, type"}) {
    SCOPED_TRACE(column.toStdString());
    // Clearing the log for each name makes the count below exact: one line for the refused insert
    // and one for the refused update.
    log.lines.clear();
    EXPECT_FALSE(FriendrequestProxy::getInstance().insert_friendrequest({{column, "x"}}));
    EXPECT_FALSE(FriendrequestProxy::getInstance().update_friendrequest(0, column, "x"));
    EXPECT_EQ(log.lines.size(), 2);
  }
  EXPECT_EQ(count("friendrequest"), 0);
}

TEST_F(Proxies, KeepNumbersWhole) {
  // The id is 2^53 + 1, the first whole number that a double cannot hold: it would become
  // 9007199254740992. The time does not fit into 32 bits.
  const qint64 time = 1'700'000'000'123, id = 9'007'199'254'740'993;
  sql.msglog_insert({"7", QString::number(id), "x", true, time});
  sql.serverlist_save({{0, "10.0.0.1", "443"}});
  ZPResumeVo card;
  card.resumeID = id;
  card.sortDate = time;
  ZPMessagesProxy::getInstance().insertData(card);

  EXPECT_EQ(MsglogProxy::getInstance().check_msglog_from_mid("9007199254740993").at(0).time, time);
  EXPECT_EQ(sql.serverlist_get().at(0).port, "443");
  EXPECT_EQ(ZPMessagesProxy::getInstance().getMaxTime(), time);
  EXPECT_EQ(ZPMessagesProxy::getInstance().getDataCount(id), 1);
  // SQLite keeps a type with each value, so a time that was stored as text or as a floating-point
  // number would not be counted here.
  EXPECT_EQ(userTable().number("SELECT count(*) FROM msglog WHERE typeof(time_msg) = 'integer'"), 1);
  // The table stores both values in text columns: whether to show the login screen ("1") and the chosen trade ("4").
  UserinfoProxy::getInstance().updata_userinfo({"me", "", 1, true, false, "", ""});
  UserinfoProxy::getInstance().updateHasLoginView("me", true);
  UserinfoProxy::getInstance().updateChooseIndustry("me", 4);
  const auto me = UserinfoProxy::getInstance().check_userinfo().at(0);
  // Both fields are texts, so + joins "1" and "4" to "14". A value stored as "true" or "4.0" would
  // show.
  EXPECT_EQ(me.hasLoginView + me.industryId, "14");
}

TEST_F(Proxies, KeepOneRowForEachKey) {
  // Direct SQL creates two rows for the same key, and the later one must win.
  run("INSERT INTO keyValue(key, value) VALUES ('city', 'old'), ('city', 'new')");
  auto& settings = CustomKeyValueProxy::getInstance();
  EXPECT_EQ(settings.select("city"), "new");
  settings.insertInfos({{"city", "北京"}, {"phone", "1"}});
  // Both old rows for "city" are replaced by one, and "phone" adds another. Merely adding rows
  // would give four.
  EXPECT_EQ(count("keyValue"), 2);
  // An update of a key without a row must not create one.
  settings.update("absent", "x");
  EXPECT_TRUE(settings.select("absent").isNull());
  settings.deleteInfos({"city", "phone"});
  EXPECT_EQ(count("keyValue"), 0);
}

TEST_F(Proxies, SearchFriendsForTheVeryCharacters) {
  auto& friends = FriendProxy::getInstance();
  const std::pair<const char*, const char*> STORED[] = {
      {"1", "a_b"}, {"2", "a%b"}, {"3", "a/b/"}, {"4", "axb"}, {"5", "[^]"}};
  for (const auto& [uid, text] : STORED) friends.updata_friend(uid, {{"uid", uid}, {"searchstring", text}});
  // This friend has the same text as friend 1 but also a tid of 3, and the search for "a_b" must
  // leave it out.
  friends.updata_friend("6", {{"uid", "6"}, {"tid", 3}, {"searchstring", "a_b"}});
  // As a wildcard of LIKE, the underscore would also match "a%b", "a/b/" and "axb".
  EXPECT_THAT(friends.search_friend("a_b"), ElementsAre("1"));
  EXPECT_THAT(friends.search_friend("%"), ElementsAre("2"));
  EXPECT_THAT(friends.search_friend("b/"), ElementsAre("3"));
  EXPECT_THAT(friends.search_friend("[^]"), ElementsAre("5"));
  // Upper and lower case are treated alike, so "XB" finds "axb".
  EXPECT_THAT(friends.search_friend("XB"), ElementsAre("4"));
}

TEST_F(Proxies, TakeOnlyNewerTeamMessages) {
  auto& team = VelmoraTeamProxy::getInstance();
  EXPECT_TRUE(team.insert_VelmoraTeamMsgs({"1400000005", "1", "first", "1", "", "5"}));
  // The same time, an older one, zero and an empty time are all refused while 1400000005 is stored
  // for this type.
  for (const char* late : {"1400000005", "1400000004", "0", ""})
    EXPECT_FALSE(team.insert_VelmoraTeamMsgs({late, "1", "late", "1", "", "9"})) << late;
  // Type "2" has no row yet, but the time is already taken by the row of type "1".
  EXPECT_FALSE(team.insert_VelmoraTeamMsgs({"1400000005", "2", "of another type", "1", "", "9"}));
  EXPECT_TRUE(team.insert_VelmoraTeamMsgs({"1400000006", "1", "second", "1", "", "6"}));
  team.update_VelmoraTeamMsgs();
  const auto stored = team.check_VelmoraTeamMsgs();
  EXPECT_THAT(texts(stored, &VelmoraTeamRow::message), ElementsAre("second", "first"));
  EXPECT_THAT(texts(stored, &VelmoraTeamRow::state), ElementsAre("0", "0"));
  // Times are compared within one type. This one is older than both rows of type "1", but it is
  // the first of type "2" and nobody else uses it.
  EXPECT_TRUE(team.insert_VelmoraTeamMsgs({"1400000004", "2", "the newest of its type", "1", "", "7"}));
}

TEST_F(Proxies, KeepTheNewestResumeCards) {
  auto& stream = ZPMessagesProxy::getInstance();
  EXPECT_EQ(stream.getMaxTime(), 0);
  std::vector<std::shared_ptr<ZPResumeVo>> cards;
  for (int i = 1; i <= 80; ++i) {
    cards.push_back(std::make_shared<ZPResumeVo>());
    cards.back()->resumeID = i;
    cards.back()->sortDate = i;
  }
  // The trigger lets cards 1 and 2 pass and fails at card 3. The count of 0 below proves that the
  // whole batch is undone, including the two cards that had been inserted.
  run("CREATE TRIGGER refuse BEFORE INSERT ON zpmessages WHEN new.resumeid = 3 BEGIN SELECT RAISE(ABORT, 'no'); END");
  EXPECT_FALSE(stream.MultiInsertDatas(cards));
  EXPECT_EQ(stream.getTotalCount(), 0);
  run("DROP TRIGGER refuse");
  EXPECT_TRUE(stream.MultiInsertDatas(cards));
  // Inserting a batch does not shorten the table, whereas the single insert below cuts it to 60
  // rows.
  EXPECT_EQ(stream.getTotalCount(), 80);
  ZPResumeVo card = {};
  // The resumeID 80 exists already, so this card replaces the old one and becomes the newest with
  // the date 81.
  card.resumeID = 80;
  card.sortDate = 81;
  EXPECT_TRUE(stream.insertData(card));
  EXPECT_EQ(stream.getTotalCount(), 60);
  const auto newest = stream.getData();
  ASSERT_EQ(newest.size(), 40u);
  EXPECT_EQ(newest.front()->sortDate, 81);
  // getData returns 40 cards, the newest first: the one dated 81, then those dated 79 down to 41.
  // If the old card 80 were still there, the last would be 42.
  EXPECT_EQ(newest.back()->resumeID, 41);
  EXPECT_FALSE(stream.deleteDataRemainCount(0));
  run("DROP TABLE zpmessages");
  // A failed query gives -1, which callers can tell from the 0 of an empty table.
  EXPECT_EQ(stream.getMaxTime(), -1);
}
