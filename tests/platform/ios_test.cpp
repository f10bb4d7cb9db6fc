/*
 * Drives the services that the app uses on an iOS phone against a fake bridge, which records calls
 * to the phone as text and returns prepared answers. The tests clear the record, trigger an
 * action, compare the recorded text, and send status codes or tokens back to see which callbacks
 * run. Taking the calls empties the record, so calls made while a service is set up must be taken
 * before the action under test. The last test removes the extension and checks the values that the
 * services fall back to.
 */
#include <gmock/gmock.h>

#include "FakeBridge.h"
#include "model/ResourceDirectory.h"
#include "platform/PlatformManager.h"
#include "platform/ios/ExtFile.h"
#include "test_support/Support.h"

using namespace velmora;

namespace {

struct Ios : testing::Test {
  // Declared before `platform`, so the bridge exists before regMainApp() runs and outlives the
  // services that call it.
  FakeBridge::Installed phone;
  PlatformManager platform;
  Ios() { platform.regMainApp(nullptr, "ios"); }
  // Cuts off the extension's ID, so that the expectations show just method and arguments, joined
  // by spaces in the order of the calls.
  QString takeCalls() { return phone.takeCalls().replaceInStrings(QString(ExtFile::extID) + ".", "").join(' '); }
  void tell(const char* code) { phone->tell(ExtFile::extID, code); }
};

}  // namespace

TEST_F(Ios, PlaysAndRecordsFilesWithoutTheirSuffix) {
  auto& sound = platform.soundManager();
  int played = 0;
  sound.addEventListener("PLAYER_COMPLETE", Listener([&](EventObject&) { ++played; }));
  // Creates a second ExtFile, which receives the same status events as the one of `sound`.
  auto& record = platform.recordManager();
  takeCalls();
  phone->answers = {{"iosPlayering", true}, {"iosRecordRec", 1}, {"iosRecordVol", 0.5}};
  EXPECT_EQ(sound.play("/Documents/v1.2/voice/a.amr"), ISoundManager::PLAYING);
  // Only the last suffix is cut: the dot in the folder "v1.2" stays, and ".amr" is replaced by the
  // separate argument "wav". The stop comes first because the phone has answered that it is
  // playing.
  EXPECT_EQ(takeCalls(), "iosPlayering() iosPlayerStop() iosPlayerPlay(/Documents/v1.2/voice/a,,wav)");
  tell("playComplete");
  // A second completion code for the same voice must not reach the listener again, so `played`
  // stays at 1.
  tell("playComplete");
  EXPECT_EQ(played, 1);

  std::vector<int> levels;
  record.addEventListeners("RECORD_AMPLITUDE", Listener([&](EventObject& event) {
                             levels.push_back(dynamic_cast<RecordEvent&>(event).data);
                           }));
  EXPECT_EQ(record.startRecord("/v/", "2015.03.wav"), IRecordManager::STARTED);
  EXPECT_EQ(takeCalls(), "iosRecordRec(/v/,2015.03,wav)");
  Clock::instance().advance(1000);
  record.stopRecord();
  Clock::instance().advance(1000);
  // A volume of 0.5 becomes 16383, which is 0.5 * 32767 = 16383.5 without its fraction. The second
  // that passes after stopRecord() must not add further levels.
  EXPECT_THAT(levels, testing::ElementsAre(16383, 16383));
}

TEST_F(Ios, CallsBackWhenTheUserClosesAnAlertOnly) {
  auto& system = platform.systemManager();
  ExtFile other;
  takeCalls();
  QString closed;
  const auto show = [&](const char* name) {
    system.showAlert("提示", "text", "确定", true, [&closed, name] { closed += name; });
  };
  show("a");
  EXPECT_EQ(takeCalls(), "iosShowAlert(提示,\n\ntext,确定,true)");
  // Replaces the alert "a", whose callback is dropped. The first close code then runs "b", the
  // second finds no callback, and closeAlert() discards "c" without calling it, which leaves "b"
  // alone in `closed`.
  show("b");
  tell("onCloseAlert");
  tell("onCloseAlert");
  show("c");
  system.closeAlert();
  tell("onCloseAlert");
  EXPECT_EQ(closed, "b");
}

TEST_F(Ios, ShortensPathsOfPictures) {
  // What follows "Documents" is sent with the flag true. Other paths are sent with false, from a
  // known folder name onwards, or unchanged if they have no folder, such as "b.jpg".
  for (const auto& [path, sent] : {std::pair{"/var/1/Documents/a/b.jpg", "/a/b.jpg,true"},
                                   {"/var/1/orvanevelmora/b.jpg", "/orvanevelmora/b.jpg,false"},
                                   {"/var/1/tmp/b.jpg", "/tmp/b.jpg,false"},
                                   {"b.jpg", "b.jpg,false"}}) {
    // Creates the service before the record is cleared, so that calls from its setup do not mix
    // with those of openImage().
    platform.fileManager();
    takeCalls();
    EXPECT_EQ(platform.fileManager().openImage(path), 1);
    EXPECT_EQ(takeCalls(), "iosShowImage(" + QString(sent) + ")");
  }
}

TEST_F(Ios, ReadsContactsNetworkAndToken) {
  auto& system = platform.systemManager();
  int complete = 0;
  system.addEventListeners("getAddressComplete", Listener([&](EventObject&) { ++complete; }));
  phone->answers = {{"iosGetAllAddress", "a,1;"}, {"iosGetHistoryCall", 5}};
  EXPECT_EQ(system.getPhoneAddress(), "a,1;");
  EXPECT_EQ(complete, 1);
  EXPECT_TRUE(system.getHistoryContact(50).isNull());

  auto& network = platform.netWorkManager();
  // State 3 has no name, so the type is empty, but the network still counts as available: only 0
  // means that there is none.
  for (const auto& [state, type] : {std::pair{0, "networkNone"}, {1, "mobile"}, {2, "WIFI"}, {3, ""}}) {
    phone->answers["iosNetworkState"] = state;
    EXPECT_EQ(network.getType(), type);
    EXPECT_EQ(network.isAvailable(), state != 0);
  }

  QStringList tokens;
  takeCalls();
  platform.pushManager().registerPush("", [&](const QString& token) { tokens.append(token); });
  EXPECT_EQ(takeCalls(), "push(alert,badge,sound)");
  phone->pushToken("0a0b");
  // The callback takes one token per registration, so this second one must not be appended.
  phone->pushToken("0c");
  EXPECT_EQ(tokens, QStringList("0a0b"));
}

TEST(IosWithoutExtension, AnswersAllTheSame) {
  FakeBridge::Installed phone;
  phone->hasExtension = false;
  PlatformManager platform;
  platform.regMainApp(nullptr, "ios");
  EXPECT_EQ(ResourceType::VOICE_POSTFIX(), ".wav");
  EXPECT_EQ(platform.soundManager().play("a.wav"), 1);
  EXPECT_EQ(platform.recordManager().startRecord("/", "a"), IRecordManager::NOT_READY);
  EXPECT_EQ(platform.netWorkManager().getType(), "mobile");
  EXPECT_EQ(platform.systemManager().getPhoneAddress(), "");
  EXPECT_TRUE(platform.fileManager().hasSDCard());
  ExtFile file;
  // Adds three fallback values, so a failure here shows a wrong total but not which of them has
  // changed.
  EXPECT_EQ(file.getRecordVol() + file.getSystemVersion() + file.adaptSeven(), 9);
}
