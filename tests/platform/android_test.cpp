#include <gmock/gmock.h>

#include "FakeBridge.h"
#include "platform/PlatformManager.h"
#include "platform/android/AndroidManagers.h"
#include "runtime/Amf3.h"
#include "test_support/Support.h"

using namespace velmora;

namespace {

struct Android : testing::Test {
  FakeBridge::Installed phone;
  PlatformManager platform;
  Android() { platform.regMainApp(nullptr, "android"); }
};

}  // namespace

// These names, the order of the arguments and the results are fixed by the phone's native code.
TEST_F(Android, CallsThePhonesFunctionsByNameWithTheirArguments) {
  auto& files = platform.fileManager();
  auto& network = platform.netWorkManager();
  auto& system = platform.systemManager();
  auto& sound = platform.soundManager();
  auto& record = platform.recordManager();
  auto& location = platform.locationManager();
  auto& notifications = platform.notificationManager();
  PackageManager packages;
  phone.takeCalls();

  struct Case {
    std::function<QVariant()> call;
    QVariant answer;
    QVariant result;
    QString calls;
  };
  const Case cases[] = {
      {[&] { return files.hasSDCard(); }, true, true, "filecontext.hasSDCard()"},
      {[&] { return files.hasSDCard(); }, "throw", false, "filecontext.hasSDCard()"},
      {[&] { return files.openImage("/a.jpg"); }, 1, 1, "filecontext.openImage(/a.jpg)"},
      {[&] { return network.isAvailable(); }, false, false, "networkcontext.isAvailable()"},
      {[&] { return network.isAvailable(); }, "throw", true, "networkcontext.isAvailable()"},
      {[&] { return network.getType(); }, "WIFI", "WIFI", "networkcontext.getType()"},
      {[&] { return network.getType(); }, 3, QString(), "networkcontext.getType()"},
      {[&] { return system.setClipboardData("text"); }, true, true, "systemcontext.setPrimaryClip(text)"},
      {[&] { return system.getPhoneAddress(); }, "a,1;", "a,1;", "andcontactcontext.getAllContact()"},
      {[&] { return system.getHistoryContact(); }, "1,a", "1,a", "andcontactcontext.getHistoryContact(1)"},
      {[&] { return system.getHistoryContact(50); }, "1,a", "1,a", "andcontactcontext.getHistoryContact(50)"},
      {[&] { return sound.play("/v.amr"); }, 1.0, 1, "mediaplayercontext.playSound(/v.amr)"},
      {[&] { return sound.play("/v.amr"); }, 1.5, 0, "mediaplayercontext.playSound(/v.amr)"},
      {[&] { return packages.hasApplication("a.b"); }, true, true, "packagenative.hasApplication(a.b,)"},
      {[&] { return (system.sendSMS("1;2;", "text"), 0); }, {}, 0, "andcontactcontext.sendSMS(1;2;,text)"},
      {[&] { return (location.setLocation(true, 5000), 0); }, {}, 0, "andcontactcontext.setLocation(false,5000,7)"},
      {[&] { return (notifications.cancel("code"), 0); }, {}, 0, "notification.cancel(code)"},
  };
  for (const Case& one : cases) {
    const QString function = one.calls.section('.', 1).section('(', 0, 0);
    phone->answers = {{function, one.answer}};
    EXPECT_EQ(one.call(), one.result) << qPrintable(one.calls);
    QStringList calls = phone.takeCalls();
    EXPECT_EQ(calls.join(' '), one.calls);
  }

  phone->answers = {{"isRecording", true}, {"startRecord", -1}};
  EXPECT_EQ(record.startRecord("/voice/", "a.amr"), IRecordManager::FILE_ERROR);
  const QStringList steps{"isRecording()", "stopRecord()", "initRecord()", "startRecord(/voice/,a.amr)"};
  EXPECT_EQ(phone.takeCalls().replaceInStrings("recordextensioncontext.", ""), steps);
}

TEST_F(Android, TurnsWhatThePhoneTellsIntoEvents) {
  QStringList heard;
  const auto note = [&](const QString& text) { return [&heard, text](EventObject&) { heard.append(text); }; };
  auto& record = platform.recordManager();
  record.addEventListeners("RECORD_AMPLITUDE", Listener([&](EventObject& event) {
                             heard.append(QString::number(dynamic_cast<RecordEvent&>(event).data));
                           }));
  record.addEventListeners("RECORD_AMPLITUDE", note("second"));
  for (const char* level : {"1200.9", "loud"}) phone->tell("recordextensioncontext", level, "RECORD_AMPLITUDE");
  phone->tell("recordextensioncontext", "5", "other");
  EXPECT_EQ(heard, QStringList({"1200", "second", "0", "second"}));

  heard.clear();
  platform.soundManager().addEventListener("PLAYER_COMPLETE", note("played"));
  phone->tell("mediaplayercontext", "", "PLAYER_COMPLETE");
  platform.systemManager().addEventListeners("getHistoryCallComplete", note("calls"));
  phone->tell("andcontactcontext", "getHistoryCallComplete");
  EXPECT_EQ(heard, QStringList({"played", "calls"}));
}

TEST_F(Android, GivesBackTheActionDataOfATappedNotification) {
  auto& notifications = platform.notificationManager();
  std::vector<std::pair<QString, QVariant>> taps;
  notifications.addEventListener(PlatformConstant::NOTIFICATION_ACTION, Listener([&](EventObject& event) {
                                   const auto& tap = dynamic_cast<NotificationEvent&>(event);
                                   taps.emplace_back(tap.notificationCode, tap.actionData);
                                 }));
  NotificationVo vo;
  vo.title = "您有1条未读消息";
  vo.actionData = "actiondata_msg";
  phone.takeCalls();
  notifications.notifyUser("code", vo);
  EXPECT_EQ(phone.takeCalls(), QStringList()) << "he may have swiped the former one away, and this is no news";
  vo.tickerText = "小林：在吗？";
  notifications.notifyUser("code", vo);
  const QVariantMap sent = phone->arguments.at(0).at(1).toMap();
  EXPECT_EQ(sent.size(), 14);
  EXPECT_EQ(sent["title"], vo.title);
  for (const QVariant& bytes : {sent["actionData"], QVariant("broken"), QVariant()}) {
    phone->answers = {{"getSelectedNotificationData", bytes}, {"getSelectedNotificationCode", "code"}};
    phone->tell("notification", "notificationSelected");
  }
  const std::pair<QString, QVariant> known{"code", "actiondata_msg"}, unknown{"code", {}};
  EXPECT_THAT(taps, testing::ElementsAre(known, unknown, unknown));
}

TEST_F(Android, ShowsTheRecruiterWhoCalled) {
  auto& calls = platform.phoneListenerManager();
  QStringList heard;
  const auto note = Listener([&](EventObject& event) {
    const auto& told = dynamic_cast<PhoneListenerEvent&>(event);
    heard.append(told.type() + ":" + told.number + told.resume["name"].toString());
  });
  for (const char* type : {PhoneListenerEvent::PHONE_HUNG_UP_EVENT, PhoneListenerEvent::SHOW_RESUME_INFO_VIEW,
                           PhoneListenerEvent::REMOVE_PHONE_LISTENER})
    calls.addEventListeners(type, note);
  phone->answers["getIncomingNumber"] = "13800000000";
  phone->tell("phonestatcontext", "event_incoming");
  for (const char* id : {"", "no JSON", R"({"name":"王"})"}) {
    phone->answers["getInfoId"] = id;
    phone->tell("phonestatcontext", "event_more");
  }
  phone->tell("phonestatcontext", "event_off");
  EXPECT_EQ(heard,
            QStringList({"phone_hung_up_event:13800000000", "SHOW_RESUME_INFO_VIEW:王", "remove_phone_listener:"}));

  phone.takeCalls();
  calls.showResume();
  calls.showResume({{"name", "王"}, {"sex", 1}, {"age", "30"}, {"business", "司机"}, {"experience", "3年"}});
  calls.showResume({{"name", "李"}, {"sex", "0"}, {"age", 25}, {"business", "会计"}, {"experience", "无经验"}});
  calls.showResume({{"name", "赵"}, {"business", "会计"}, {"experience", "3年"}});
  ASSERT_EQ(phone->arguments.size(), 3u);
  EXPECT_EQ(phone->arguments[2].mid(1), QVariantList({"赵", "女/会计/3年经验"}));
  EXPECT_EQ(phone->arguments[0].mid(1), QVariantList({"王", "男/30岁/司机/3年经验"}));
  EXPECT_EQ(phone->arguments[1].mid(1), QVariantList({"李", "女/25岁/会计/无经验"}));
}

TEST_F(Android, AsksForTheDevicesNumberUntilThereIsOne) {
  LogLines log;
  auto& push = platform.pushManager();
  EXPECT_EQ(push.imei(), "");
  phone->answers["getIMEI"] = "86";
  QString registered;
  push.registerPush("", [&](const QString& id) {
    registered = id;
    throw std::runtime_error("broken");
  });
  phone->answers["getIMEI"] = "99";
  EXPECT_EQ(registered + push.imei(), "8686");
}

TEST(AndroidWithoutExtension, AnswersAllTheSameAndTellsTheUser) {
  FakeBridge::Installed phone;
  phone->hasExtension = false;
  PlatformManager platform;
  platform.regMainApp(nullptr, "android");
  Hints hints;
  EXPECT_FALSE(platform.fileManager().hasSDCard());
  EXPECT_FALSE(platform.fileManager().isSupported());
  EXPECT_TRUE(platform.netWorkManager().isAvailable());
  EXPECT_TRUE(platform.netWorkManager().getType().isNull());
  EXPECT_EQ(platform.recordManager().startRecord("/", "a"), IRecordManager::NOT_READY);
  EXPECT_EQ(platform.soundManager().play("a"), 0);
  EXPECT_FALSE(platform.notificationManager().isSupported());
  EXPECT_FALSE(PackageManager().hasApplication("a"));
  EXPECT_TRUE(Mipush().registerPush());
  EXPECT_EQ(hints.texts.size(), 0);
  platform.systemManager().getPhoneAddress();
  platform.systemManager().getHistoryContact(50);
  platform.systemManager().sendSMS("1", "");
  platform.netWorkManager().set();
  EXPECT_EQ(hints.texts.size(), 4);
  // The app requests positions automatically: the user sees no hint about it, and the log gets one line.
  LogLines log;
  platform.locationManager().getNowLocation();
  platform.locationManager().getNowLocation();
  EXPECT_EQ(hints.texts.size(), 4);
  EXPECT_EQ(log.lines.count("此设备不支持定位，请手动选择城市"), 1);
}
