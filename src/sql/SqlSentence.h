#pragma once

// The statements that create the tables. Do not add, change or reorder columns: the databases on the users' devices
// have exactly these. New data go into the spare columns, such as reserve1.
namespace velmora::SqlSentence {

// Tables of the public database, which all accounts on the device share.

inline constexpr char userinfo[] =
    "CREATE TABLE IF NOT EXISTS userinfo("
    "account TEXT PRIMARY KEY, password TEXT, time NUMBER, isrememberpassword BOOLEAN, "
    "isinvisiblelogin BOOLEAN, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT, reserve4 TEXT, reserve5 TEXT)";

inline constexpr char serverlist[] =
    "CREATE TABLE IF NOT EXISTS serverlist("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, ip TEXT, port TEXT, time_serverlist NUMBER DEFAULT '0', "
    "reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char guideinfo[] =
    "CREATE TABLE IF NOT EXISTS guideinfo("
    "type TEXT PRIMARY KEY, version TEXT, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

// Tables of each user's own database.

inline constexpr char friend_[] =
    "CREATE TABLE IF NOT EXISTS friend("
    "uid TEXT PRIMARY KEY, tid INTEGER, account TEXT, nickname TEXT, validated INTEGER, monicker TEXT, "
    "searchstring TEXT, timestamp_friend INTEGER, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT, "
    "reserve4 TEXT, reserve5 TEXT)";

inline constexpr char msglog[] =
    "CREATE TABLE IF NOT EXISTS msglog("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, uid TEXT, msgid TEXT, content TEXT, isrecrived BOOLEAN, "
    "time_msg NUMBER, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char contacts[] =
    "CREATE TABLE IF NOT EXISTS contacts("
    "uid TEXT PRIMARY KEY, tid INTEGER, account TEXT, nickname TEXT, validated INTEGER, monicker TEXT, "
    "timestamp_friend INTEGER, time_contacts NUMBER, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT, "
    "reserve4 TEXT, reserve5 TEXT)";

inline constexpr char systemmsg[] =
    "CREATE TABLE IF NOT EXISTS systemmsg("
    "msgid TEXT PRIMARY KEY, type INTEGER, content TEXT, time_systemmsg NUMBER, reserve1 TEXT, "
    "reserve2 TEXT, reserve3 TEXT, reserve4 TEXT, reserve5 TEXT)";

inline constexpr char team[] =
    "CREATE TABLE IF NOT EXISTS team("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, tid INTEGER, showname TEXT, reserve1 TEXT, reserve2 TEXT, "
    "reserve3 TEXT)";

inline constexpr char timestamp[] =
    "CREATE TABLE IF NOT EXISTS timestamp("
    "type TEXT PRIMARY KEY, value INTEGER, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char localuser[] =
    "CREATE TABLE IF NOT EXISTS localuser("
    "uid TEXT PRIMARY KEY, account TEXT, nickname TEXT, signature TEXT, isopensound INTEGER DEFAULT '1', "
    "reserve1 TEXT DEFAULT '1', reserve2 TEXT DEFAULT '1|22:00|08:00', reserve3 TEXT, reserve4 TEXT, "
    "reserve5 TEXT)";

inline constexpr char friendrequest[] =
    "CREATE TABLE IF NOT EXISTS friendrequest("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, type INTEGER, fromuid TEXT, title TEXT, note TEXT, addstate TEXT, "
    "ackval TEXT, rejectreason TEXT, account TEXT, showname TEXT, time_friendrequest NUMBER, reserve1 TEXT, "
    "reserve2 TEXT, reserve3 TEXT)";

inline constexpr char clientFootprint[] =
    "CREATE TABLE IF NOT EXISTS clientfootprint("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, fromuid TEXT, time NUMBER, remindata TEXT, showname TEXT, "
    "markread NUMBER, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char chatfastreply[] =
    "CREATE TABLE IF NOT EXISTS chatfastreply("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, content TEXT)";

inline constexpr char pushnotify[] =
    "CREATE TABLE IF NOT EXISTS pushnotify("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, time NUMBER, deadtime NUMBER, recommendata TEXT, ispush INTEGER, "
    "reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char integrityHouse[] =
    "CREATE TABLE IF NOT EXISTS integrityHouse("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, time NUMBER, houselist TEXT, reserve1 TEXT, reserve2 TEXT, "
    "reserve3 TEXT)";

inline constexpr char imageAssistant[] =
    "CREATE TABLE IF NOT EXISTS imageassistant("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, time NUMBER, md5 TEXT, uid TEXT, img TEXT, status INTEGER, "
    "reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char publishTable[] =
    "CREATE TABLE IF NOT EXISTS publish("
    "msgid TEXT PRIMARY KEY, uid TEXT, type INTEGER, time NUMBER, data TEXT, isPublished BOOLEAN, "
    "cityid INTEGER, isVIP BOOLEAN, title TEXT, description TEXT, phone TEXT, contacts TEXT, imageURL TEXT, "
    "catename TEXT, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char villageTable[] =
    "CREATE TABLE IF NOT EXISTS village("
    "name TEXT PRIMARY KEY, time NUMBER, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char markTable[] =
    "CREATE TABLE IF NOT EXISTS mark("
    "markname TEXT PRIMARY KEY, bool BOOLEAN, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char dictionaryTable[] =
    "CREATE TABLE IF NOT EXISTS dictionary("
    "key1 TEXT, key2 TEXT, value TEXT, version TEXT, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char keyValueTable[] =
    "CREATE TABLE IF NOT EXISTS keyValue("
    "key TEXT, value TEXT, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char customersTable[] =
    "CREATE TABLE IF NOT EXISTS customers("
    "tel TEXT PRIMARY KEY, serverTel TEXT, name TEXT, initialName TEXT, timestamp TEXT, data TEXT, "
    "type TEXT, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char velmorateammsgtable[] =
    "CREATE TABLE IF NOT EXISTS velmorateammsgs("
    "datetime TEXT PRIMARY KEY, type TEXT, message TEXT, state TEXT, resultmsg TEXT, checkdate TEXT, "
    "ext1 TEXT, ext2 TEXT, ext3 TEXT)";

inline constexpr char headImageTable[] =
    "CREATE TABLE IF NOT EXISTS headimage("
    "uid TEXT PRIMARY KEY, urlIndex NUMBER, matrixIndex NUMBER, time NUMBER, reserve1 TEXT, reserve2 TEXT, "
    "reserve3 TEXT)";

inline constexpr char userRecommendTable[] =
    "CREATE TABLE IF NOT EXISTS userrecommend("
    "id INTEGER PRIMARY KEY AUTOINCREMENT, fromuid TEXT, time NUMBER, message TEXT, showname TEXT, "
    "markread NUMBER, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT)";

inline constexpr char zpMessagesTable[] =
    "CREATE TABLE IF NOT EXISTS zpmessages("
    "resumeid INTEGER, name TEXT, ruserid TEXT, business TEXT, sex TEXT, age INTEGER, applyposition TEXT, "
    "sortid NUMBER, phone TEXT, educational TEXT, experience TEXT, url TEXT, type INTEGER, isfree BOOLEAN, "
    "isread BOOLEAN, isdel BOOLEAN, id NUMBER, reserve1 TEXT, reserve2 TEXT, reserve3 TEXT, "
    "PRIMARY KEY(resumeid, ruserid))";

// Indexes for finding conversations and messages in the chat log, which only ever grows.
inline constexpr char msglogByUid[] = "CREATE INDEX IF NOT EXISTS msglog_uid ON msglog(uid)";
inline constexpr char msglogByMsgid[] = "CREATE INDEX IF NOT EXISTS msglog_msgid ON msglog(msgid)";
// An index of the few messages that are marked with the IM connection on which they came (see LogOrder).
inline constexpr char msglogByLine[] =
    "CREATE INDEX IF NOT EXISTS msglog_line ON msglog(uid, reserve3) WHERE reserve3 IS NOT NULL";
// An index of the merchant's own messages, for which isrecrived is true despite its name. It tells whether the merchant
// has answered a customer, without reading the long texts.
inline constexpr char msglogByAnswer[] = "CREATE INDEX IF NOT EXISTS msglog_answer ON msglog(uid) WHERE isrecrived";

// Indexes by time, which identifies the rows of these tables. Each new row is given a time that no other row has.
// Without an index, the search for such a time would be slow when very many rows come at once.
inline constexpr char clientFootprintByTime[] =
    "CREATE INDEX IF NOT EXISTS clientfootprint_time ON clientfootprint(time)";
inline constexpr char pushnotifyByTime[] = "CREATE INDEX IF NOT EXISTS pushnotify_time ON pushnotify(time)";
inline constexpr char userRecommendByTime[] = "CREATE INDEX IF NOT EXISTS userrecommend_time ON userrecommend(time)";

// Indexes for finding out whether a new notice is a copy of a stored one.
inline constexpr char clientFootprintByNotice[] =
    "CREATE INDEX IF NOT EXISTS clientfootprint_notice ON clientfootprint(fromuid, remindata)";
inline constexpr char userRecommendByMessage[] =
    "CREATE INDEX IF NOT EXISTS userrecommend_message ON userrecommend(fromuid, reserve1)";
inline constexpr char friendrequestByNote[] =
    "CREATE INDEX IF NOT EXISTS friendrequest_note ON friendrequest(fromuid, note)";

// Deletes strangers until the given number is left: those with the latest messages stay, then those who were added
// last.
inline constexpr char fewerStrangers[] =
    "DELETE FROM friend WHERE tid = 2 AND uid NOT IN (SELECT uid FROM friend WHERE tid = 2 "
    "ORDER BY (SELECT max(id) FROM msglog WHERE msglog.uid = friend.uid) DESC, rowid DESC LIMIT ?)";

// clang-format off
inline constexpr const char* PUBLIC_TABLES[] = {
    userinfo, serverlist, guideinfo,
};
inline constexpr const char* PRIVATE_TABLES[] = {
    friend_, msglog, contacts, systemmsg, team, timestamp, localuser, friendrequest, clientFootprint,
    chatfastreply, pushnotify, integrityHouse, imageAssistant, publishTable, villageTable, markTable,
    dictionaryTable, keyValueTable, customersTable, velmorateammsgtable, headImageTable, userRecommendTable,
    zpMessagesTable, msglogByUid, msglogByMsgid, msglogByLine, msglogByAnswer, clientFootprintByTime,
    pushnotifyByTime, userRecommendByTime, clientFootprintByNotice, userRecommendByMessage, friendrequestByNote,
};
// clang-format on

}  // namespace velmora::SqlSentence
