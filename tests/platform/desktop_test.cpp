#include <gmock/gmock.h>
#include <sys/stat.h>

#include <QtGui/QClipboard>
#include <QtWidgets/QFileDialog>
#include <QtWidgets/QMessageBox>
#include <QtWidgets/QPushButton>
#include <csignal>

#include "FakeBridge.h"
#include "model/Settings.h"
#include "platform/DeviceLinks.h"
#include "platform/PlatformManager.h"
#include "platform/desktop/ShutdownHandler.h"
#include "test_support/Support.h"
#include "utils/SmsManager.h"

using namespace velmora;

namespace {

// The desktop's services with an empty data folder. Links are recorded instead of opened.
struct Desktop : testing::Test {
  QTemporaryDir folder;
  Settings settings = Settings::instance();
  std::function<bool(const QUrl&)> opener = DeviceLinks::opener;
  PlatformManager platform;
  Hints hints;
  QStringList links;
  bool opens = true;

  Desktop() {
    Settings::instance().dataFolder = folder.path();
    DeviceLinks::opener = [this](const QUrl& link) {
      links.append(link.toString(QUrl::FullyEncoded));
      return opens;
    };
    platform.regMainApp(nullptr, "android");
  }
  ~Desktop() override {
    Settings::instance() = settings;
    DeviceLinks::opener = opener;
  }

  QString write(const QString& name, const QByteArray& text) {
    const QString path = folder.filePath(name);
    QDir().mkpath(QFileInfo(path).path());
    QSaveFile file(path);
    EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(text) == text.size() && file.commit());
    return path;
  }
  template <class Window>
  static Window* shown() {
    for (QWidget* const window : QApplication::topLevelWidgets())
      if (auto* const found = dynamic_cast<Window*>(window); found && found->isVisible()) return found;
    return nullptr;
  }
};

}  // namespace

TEST_F(Desktop, ReadsContactsAndCallsFromFiles) {
  auto& system = platform.systemManager();
  QStringList complete;
  const Listener note([&](EventObject& event) { complete.append(event.type()); });
  system.addEventListeners("getAddressComplete", note);
  system.addEventListeners("getHistoryCallComplete", note);

  EXPECT_TRUE(system.getPhoneAddress().isEmpty());
  EXPECT_TRUE(system.getHistoryContact(50).isEmpty());
  EXPECT_TRUE(complete.isEmpty());  // the events come later
  Clock::instance().advance(1);
  // Both events come even if there are no contacts and no calls.
  EXPECT_EQ(complete, QStringList({"getAddressComplete", "getHistoryCallComplete"}));
  EXPECT_EQ(hints.texts, QStringList({"此设备没有通讯录", "此设备没有通话记录"}));

  write("device/contacts.json", R"([{"name": "王, 司机;老", "number": "138"}, {"name": "李", "number": 139}])");
  write("device/calls.json", R"([{"number": "138", "name": "王", "start": "2015-03-03 09:05:07", "duration": 60,
                                  "type": 3}, {"number": "139"}])");
  EXPECT_EQ(system.getPhoneAddress(), "王， 司机；老,138;李,139;");
  EXPECT_EQ(system.getHistoryContact(), "138,王,2015-03-03 09:05:07,60,3;");
  EXPECT_EQ(system.getHistoryContact(50), "138,王,2015-03-03 09:05:07,60,3;139,,,,;");
  EXPECT_EQ(hints.texts.size(), 2);

  ASSERT_TRUE(QFile::remove(folder.filePath("device/calls.json")));
  ASSERT_EQ(mkfifo(qUtf8Printable(folder.filePath("device/calls.json")), 0600), 0);
  EXPECT_EQ(system.getHistoryContact(50), "") << "and does not wait for whoever writes into the pipe";
}

TEST_F(Desktop, OpensCallsMessagesAndPicturesOutside) {
  auto& system = platform.systemManager();
  system.sendSMS("138 0000;+86-139;x;", "你好&subject=a");
  SmsManager::call("010-1 23");
  EXPECT_EQ(links, QStringList({"sms:1380000,+86-139?body=%E4%BD%A0%E5%A5%BD%26subject%3Da", "tel:010-123"}));
  system.sendSMS("x", "");
  EXPECT_EQ(hints.texts.size(), 2);
  EXPECT_EQ(hints.texts.first(), "正在拨打 010-123");

  links.clear();
  hints.texts.clear();
  QImage(2, 2, QImage::Format_RGB32).save(folder.filePath("a.png"));
  auto& files = platform.fileManager();
  EXPECT_EQ(files.openImage(folder.filePath("a.png")), 1);
  EXPECT_EQ(files.openImage(folder.filePath("none.png")), 0);
  EXPECT_EQ(files.openImage(write("program.png", "#!/bin/sh")), 0);
  EXPECT_EQ(QUrl::fromStringList(links), QList{QUrl::fromLocalFile(folder.filePath("a.png"))});
  EXPECT_EQ(hints.texts.size(), 2);

  opens = false;
  hints.texts.clear();
  SmsManager::call("110");
  system.sendSMS("110", "8+2&好 %");
  EXPECT_EQ(QGuiApplication::clipboard()->text(), "8+2&好 %");
  system.sendSMS("110;120", "好");
  EXPECT_EQ(QGuiApplication::clipboard()->text(), "好\n110,120");
  system.sendSMS("110", "");
  DeviceLinks::handOver(QUrl("sms:?body=text"));  // without a number: the user chooses the receiver
  DeviceLinks::handOver(QUrl("tel:"));
  EXPECT_EQ(hints.texts, QStringList({"此设备不能打电话，请拨打 110", "此设备不能发短信，内容已复制，请发送到 110",
                                      "此设备不能发短信，内容和号码已复制", "此设备不能发短信，请发送到 110",
                                      "此设备不能发短信，内容已复制", "没有电话号码"}));
  EXPECT_EQ(hints.toNote, hints.texts.filter("110"));

  const LogLines log;
  SmsManager::call("13910020000");
  EXPECT_TRUE(hints.texts.last().endsWith("13910020000"));
  EXPECT_EQ(hints.done, QStringList("正在拨打 010-123"));
  EXPECT_EQ(log.lines.filter("请拨打"), QStringList("此设备不能打电话，请拨打 ***"));
}

TEST_F(Desktop, OpensNoLinkButToTheWeb) {
  for (const char* link : {"file:///etc/passwd", "smb://host/share", "tel:**21*1%23", "javascript:x()",
                           "http:", "/bin/sh", "https://known.example@site/"})
    EXPECT_FALSE(DeviceLinks::open(QUrl(link))) << link;
  EXPECT_EQ(hints.texts.size(), 7);
  EXPECT_TRUE(DeviceLinks::open(QUrl("HTTPS://example.com/a?b=%26")));
  EXPECT_EQ(links, QStringList("https://example.com/a?b=%26"));
}

TEST_F(Desktop, KnowsStorageNetworkAndNumber) {
  EXPECT_TRUE(platform.fileManager().hasSDCard());
  Settings::instance().dataFolder = write("file", "") + "/below";
  EXPECT_FALSE(platform.fileManager().hasSDCard());
  Settings::instance().dataFolder = folder.path();
  EXPECT_TRUE(platform.netWorkManager().isAvailable());  // the server runs on this machine, so the app needs no network

  auto& push = platform.pushManager();
  QStringList numbers;
  const auto note = [&](const QString& number) { numbers.append(number); };
  {
    LogLines log;
    push.registerPush("", note);
    push.registerPush("", note);
    EXPECT_EQ(log.lines.count("此设备不支持推送，退出后收不到新消息"), 1);
  }
  write("device/push.json", R"({"imei": "86"})");
  push.registerPush("", note);
  EXPECT_EQ(numbers, QStringList({"", "", "86"}));
}

TEST_F(Desktop, TakesACallEachTimeTheFileIsWritten) {
  auto& calls = platform.phoneListenerManager();
  QStringList heard;
  const Listener note([&](EventObject& event) {
    const auto& told = dynamic_cast<PhoneListenerEvent&>(event);
    heard.append(told.type() + ":" + told.number + told.resume["name"].toString());
  });
  calls.addEventListeners(PhoneListenerEvent::PHONE_HUNG_UP_EVENT, note);
  calls.addEventListeners(PhoneListenerEvent::SHOW_RESUME_INFO_VIEW, note);
  calls.addEventListeners(PhoneListenerEvent::REMOVE_PHONE_LISTENER, note);
  EXPECT_TRUE(hints.texts.isEmpty());  // no hint, since the user has asked for nothing
  for (int call = 1; call <= 2; ++call) {
    write("device/incoming.json", QString(R"({"number": "13%1"})").arg(call).toUtf8());
    EXPECT_TRUE(waitFor([&] { return heard.size() == call; }));
    // The app recognises a new call by the file's time of change. Without a pause, two writes may get the same time.
    QThread::msleep(10);
  }
  EXPECT_EQ(heard, QStringList({"phone_hung_up_event:131", "phone_hung_up_event:132"}));

  heard.clear();
  calls.showResume();
  EXPECT_EQ(shown<QMessageBox>(), nullptr);
  for (int button : {0, 1}) {
    calls.showResume({{"name", "<b>王"}, {"sex", "1"}, {"age", "30"}});
    auto* const card = shown<QMessageBox>();
    ASSERT_NE(card, nullptr);
    EXPECT_TRUE(card->text().startsWith("<b>王\n男/30岁"));
    const auto role = button ? QMessageBox::DestructiveRole : QMessageBox::AcceptRole;
    for (auto* const one : card->buttons())
      if (card->buttonRole(one) == role) one->click();
  }
  EXPECT_EQ(heard, QStringList({"SHOW_RESUME_INFO_VIEW:<b>王", "remove_phone_listener:"}));
}

TEST_F(Desktop, KeepsThingsBeforeItIsToldToEnd) {
  int kept = 0;
  const auto keep = [&] { ++kept; };
  const auto former = std::signal(SIGHUP, SIG_IGN);  // as nohup does
  {
    const ShutdownHandler shutdown(keep);
    std::raise(SIGHUP);
    QCoreApplication::processEvents();
    EXPECT_EQ(kept, 0);
  }
  EXPECT_EQ(std::signal(SIGHUP, former), SIG_IGN);

  const ShutdownHandler shutdown(keep);
  for (const int signal : {SIGTERM, SIGTERM}) std::raise(signal);
  EXPECT_EQ(kept, 0) << "within a signal nothing can be stored";
  EXPECT_TRUE(waitFor([&] { return kept > 0; }));
  QCoreApplication::processEvents();
  EXPECT_EQ(kept, 1);
}

TEST_F(Desktop, ShowsAlertsAndFillsTheClipboard) {
  auto& system = platform.systemManager();
  int closed = 0;
  const auto show = [&] { system.showAlert("提示", "text", "确定", false, [&] { ++closed; }); };
  show();
  ASSERT_NE(shown<QMessageBox>(), nullptr);
  shown<QMessageBox>()->buttons().at(0)->click();
  EXPECT_EQ(closed, 1);
  show();
  system.closeAlert();
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(shown<QMessageBox>(), nullptr);

  EXPECT_TRUE(system.setClipboardData("copied"));
  EXPECT_EQ(QGuiApplication::clipboard()->text(), "copied");
}

TEST_F(Desktop, SharesByClipboardAndMessage) {
  auto& kit = platform.share();
  std::vector<int> ended;
  kit.addEventListener(ShareEvent::SHARE_STATUS,
                       Listener([&](EventObject& event) { ended.push_back(dynamic_cast<ShareEvent&>(event).status); }));
  ShareContent content;
  content.text = "我为大家推荐";
  for (const auto target : {IShareKit::SMS, IShareKit::QZONE}) kit.share(target, content);
  Clock::instance().advance(1);
  EXPECT_THAT(ended, testing::ElementsAre(ShareEvent::SUCCESS, ShareEvent::FAIL));
  EXPECT_EQ(QGuiApplication::clipboard()->text(), content.text);
  EXPECT_EQ(links.size(), 1);
  EXPECT_EQ(hints.texts.size(), 1);
}

TEST_F(Desktop, PicksAPictureFromAFolder) {
  QImage(2, 2, QImage::Format_RGB32).save(folder.filePath("a.png"));
  std::vector<PickedPicture> answers;
  const auto note = [&](const PickedPicture& picked) { answers.push_back(picked); };
  platform.picturePicker().takePhoto(note);
  auto* dialog = shown<QFileDialog>();
  ASSERT_NE(dialog, nullptr);
  dialog->setDirectory(folder.path());
  dialog->selectFile(folder.filePath("a.png"));
  static_cast<QDialog*>(dialog)->accept();
  platform.picturePicker().browseAlbum(note);
  dialog = shown<QFileDialog>();
  ASSERT_NE(dialog, nullptr);
  dialog->reject();
  ASSERT_EQ(answers.size(), 2u);
  EXPECT_EQ(answers[0].outcome, PickedPicture::PICTURE);
  EXPECT_EQ(answers[0].file, folder.filePath("a.png"));
  EXPECT_EQ(answers[1].outcome, PickedPicture::CANCELLED);
}
