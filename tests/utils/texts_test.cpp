/*
 * Checks the helpers that turn raw values into text or links: times, phone numbers, card picture
 * addresses, Hanzi, JSON and result codes. Most tests run a table of inputs through static
 * functions and compare the results. Three tests change state that the whole program shares,
 * namely the clock, the link opener and the picture site, and each lets go of its own value before
 * it ends.
 */
#include <gtest/gtest.h>

#include "mvc/ResultCode.h"
#include "runtime/Clock.h"
#include "test_support/Support.h"
#include "utils/HZSpell.h"
#include "utils/JSONUtil.h"
#include "utils/NumberDistinguish.h"
#include "utils/ResultResource.h"
#include "utils/SmsManager.h"
#include "utils/Thumbnail.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// The text has no offset, so Qt reads it as local time. The expected strings are local as well, so
// no particular time zone is assumed.
qint64 at(const char* isoLocal) {
  return QDateTime::fromString(isoLocal, Qt::ISODate).toMSecsSinceEpoch();
}

// Cases one millisecond apart pin the limits of the relative text: 59,999 ms is still now, 60,000
// is one minute, 3,600,000 is 60 minutes and 3,600,001 is one hour. Hours end at 86,000,000 ms, a
// little short of a full day of 86,400,000.
TEST(Times, AreToldAsSeenFromNow) {
  struct {
    const char* now;
    qint64 time;
    // The shown text gains a date once the calendar day differs, even after 90 minutes. The format
    // then gives the date alone, or just the year for a time 375 days back, while 31 December seen
    // from 1 January keeps month and day.
    const char *shown, *relative, *format;
  } const cases[] = {
      {"2014-03-15T09:05:30", at("2014-03-15T09:05:30"), "09:05", "现在", "09:05"},
      {"2014-03-15T09:05:30", at("2014-03-15T09:06:00"), "09:06", "现在", "09:06"},
      {"2014-03-15T12:00:00", at("2014-03-15T12:00:00") - 59'999, "11:59", "现在", "11:59"},
      {"2014-03-15T12:00:00", at("2014-03-15T12:00:00") - 60'000, "11:59", "1分钟前", "11:59"},
      {"2014-03-15T12:00:00", at("2014-03-15T12:00:00") - 3'600'000, "11:00", "60分钟前", "11:00"},
      {"2014-03-15T12:00:00", at("2014-03-15T12:00:00") - 3'600'001, "10:59", "1小时前", "10:59"},
      {"2014-03-15T01:00:00", at("2014-03-14T23:30:00"), "03-14 23:30", "1小时前", "03-14"},
      {"2014-03-15T12:00:00", at("2014-03-15T12:00:00") - 86'000'000, "03-14 12:06", "23小时前", "03-14"},
      {"2014-03-15T12:00:00", at("2014-03-15T12:00:00") - 86'000'001, "03-14 12:06", "昨天", "03-14"},
      {"2014-03-01T23:00:00", at("2014-02-28T01:00:00"), "02-28 01:00", "昨天", "02-28"},
      {"2014-03-15T12:00:00", at("2014-02-04T07:03:00"), "02-04 07:03", "2014-2-4", "02-04"},
      {"2014-03-15T12:00:00", at("2013-03-05T21:40:00"), "03-05 21:40", "2013-3-5", "2013"},
      {"2014-01-01T08:00:00", at("2013-12-31T21:40:00"), "12-31 21:40", "10小时前", "12-31"},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.now);
    Clock::instance().setManualTime(at(one.now));
    EXPECT_EQ(TimeShift::ShowTime(one.time), one.shown);
    EXPECT_EQ(DistanceTimeNow::getString(one.time), one.relative);
    EXPECT_EQ(DistanceTimeNow::getFormatTime(one.time), one.format);
  }
  // NN stands for minutes because MM is the month: here MM gives 03 and NN gives 07.
  EXPECT_EQ(TimeShift::getTimeByFormat("YYYY-MM-DD HH:NN:SS", at("2014-03-05T09:07:30")), "2014-03-05 09:07:30");
  EXPECT_EQ(TimeShift::getTimeByFormat("MM-DD", at("2014-03-05T09:07:30")), "03-05");
  // The clock is a singleton, so the last case's time must not stay set for later tests.
  Clock::instance().setManualTime();
}

// Four digits are too few and five are enough. A hyphen at the end spoils the whole match, and
// spaces split a number into runs that are too short.
TEST(PhoneNumbers, AreFoundInTexts) {
  const std::map<QString, QStringList> cases{
      {"1234", {}},
      {"12345", {"12345"}},
      {"请打13800138000", {"13800138000"}},
      {"010-8888666转5，或400-8001234。", {"010-8888666", "400-8001234"}},
      {"+86-13800138000", {"+86-13800138000"}},
      {"+86-13800138000-", {}},
      {"138 0013 8000", {}},
  };
  for (const auto& [text, numbers] : cases) {
    QStringList found;
    // endIndex lies one past the last character, so the difference is the length.
    for (const NumberLocation& one : NumberDistinguish::startDistinguish(text))
      found += text.mid(one.startIndex, one.endIndex - one.startIndex);
    EXPECT_EQ(found, numbers) << text.toStdString();
  }
}

TEST(PhoneNumbers, OpenWithNothingButTheirDigits) {
  QStringList opened;
  bool opens = true;
  // The replacement refers to local variables, so the former opener must be back in place before
  // this test returns.
  const auto before = std::exchange(SmsManager::openLink, [&](const QUrl& link) {
    opened += link.toEncoded();
    return opens;
  });
  SmsManager::call("   ");
  SmsManager::call(" 010-8888 6666 ");
  SmsManager::call("**21*13800138000#");
  // A plus sign survives only at the front. The short number after the comma stays, whereas a full
  // second number after a comma is dropped further down.
  SmsManager::call("+86 400-800+1234,56");
  SmsManager::call("０１０-８８８８６６６６ 转 801");
  EXPECT_FALSE(SmsManager::call("*#+-,微信同号"));
  // Everything from the question mark on is cut, so neither a message body nor a second recipient
  // gets into the link.
  SmsManager::sendMessage("13800138000?body=buy,10086;x");
  for (const char* two :
       {"010-65541234/13900000000", "010-65541234、010-65545678", "010-65541234 13900000000", "01065541234,13900000000",
        "010-6554 1234分机8001", "0086-138-0013-8000", "0086-138-0013-8000 0086-139-0013-9000",
        "138 0013 8000 8点后，王姐2号楼", "17000138000（转 1234）"})
    SmsManager::call(two);
  int dialled = 0;
  for (const bool does : {false, true}) {
    opens = does;
    // The result tells that a number was found, not that the link opened. The callback runs only
    // on opening, hence one run for two calls.
    EXPECT_TRUE(SmsManager::call("110", [&] { ++dialled; }));
  }
  EXPECT_EQ(dialled, 1);
  SmsManager::openLink = before;
  EXPECT_EQ(opened,
            (QStringList{"tel:010-88886666", "tel:2113800138000", "tel:+86400-8001234,56", "tel:010-88886666,801",
                         "sms:13800138000", "tel:010-65541234", "tel:010-65541234", "tel:010-65541234",
                         "tel:01065541234", "tel:010-65541234,8001", "tel:0086-138-0013-8000", "tel:0086-138-0013-8000",
                         "tel:13800138000", "tel:17000138000,1234", "tel:110", "tel:110"}));
  // Each recipient is cleaned separately and the separators stay, including the last one.
  EXPECT_EQ(SmsManager::recipients("*138#;139,10086;", ';'), "138;139;");
}

TEST(CardPictures, ComeFromThePictureSiteHoweverItIsWritten) {
  const QScopedValueRollback site(Settings::instance().pictureSite, QString("http://pics.cn"));
  // The port must be the default of the link's own scheme: 443 passes with https but not with
  // http.
  for (const char* same : {"http://pics.cn/a", "http://pics.cn:80/a", "https://pics.cn/a", "https://pics.cn:443/a"})
    EXPECT_EQ(cardPicture(same), same);
  for (const char* other : {"http://pics.cn:8080/a", "http://pics.cn:443/a", "http://pics.cn.cc/a", "file:///a"})
    EXPECT_EQ(cardPicture(other), "") << other;
}

// Blanks at the ends go, those inside stay. The vowel ü is written v after l and n, but lüe and
// nüe become lue and nue. Characters without a known spelling pass through unchanged.
TEST(Pinyin, SpellsCommonHanziAndLeavesTheRest) {
  struct {
    QString text, first, full;
  } const cases[] = {
      {"", "", ""},
      {"张三", "zs", "zhangsan"},
      {"李Tom", "lTom", "liTom"},
      {" 王五\n", "ww", "wangwu"},
      {"北京 朝阳", "bj cy", "beijing chaoyang"},
      {"吕女略虐做啊座", "lnlnzaz", "lvnvluenuezuoazuo"},
      {"亳州", "亳z", "亳zhou"},
      {"張한Ａ〇😀123,Я", "張한Ａ〇😀123,Я", "張한Ａ〇😀123,Я"},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(HZSpell::getFirstChar(one.text), one.first) << one.text.toStdString();
    EXPECT_EQ(HZSpell::getFullPinyin(one.text), one.full) << one.text.toStdString();
  }
}

TEST(Json, ReadsAnyValueAndRefusesTheRest) {
  for (const char* text : {"", "<html><body>502</body></html>", "1,2", "1],[2", "{\"a\":", "{a:1}"})
    EXPECT_FALSE(JSONUtil::decode(text)) << text;
  // A bare value is a complete text too. Decoded null is a result that holds null, unlike the
  // missing result of a refused text.
  EXPECT_EQ(JSONUtil::decode("\"中文\"")->toString(), "中文");
  EXPECT_TRUE(JSONUtil::decode("null")->isNull());
  // The first id is 2^53 + 1, which a double cannot hold, so a detour through floating point would
  // show.
  const QString text = R"([{"id":9007199254740993,"name":"李"},{"id":2,"name":""}])";
  EXPECT_EQ(JSONUtil::decode(text)->toArray().at(0)["id"].toInteger(), 9007199254740993);
  EXPECT_EQ(JSONUtil::encode(*JSONUtil::decode(text)), text);
}

TEST(ResultTexts, ExistForEveryFailure) {
  using namespace ResultCode;
  for (const int code : {int(TIMEOUT), int(FAIL_TRY_CATCH), int(FAIL_CLIENT), int(FAIL_OFFLINE), int(FAIL_RECONNECT),
                         int(FAIL_LOGIN), int(FAIL_NETWORK), int(FAIL_SERVER), int(FAIL_SERVER_DATA),
                         int(FAIL_OTHER_SERVER), int(FAIL_OTHER_SERVER_DATA)})
    EXPECT_FALSE(ResultResource::getString(code).isEmpty()) << code;
  // An unknown code gives a null string, which callers can tell from an empty one.
  EXPECT_TRUE(ResultResource::getString(12345).isNull());
}

}  // namespace
}  // namespace velmora
