#include "../Talk.h"
#include "chat/ChatEvents.h"
#include "chat/cards/ChatCards.h"
#include "chat/message/ChatTypeDatas.h"
#include "model/ResourceDirectory.h"
#include "model/UserSession.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/PassingHint.h"

namespace velmora {
namespace {

// Records the messages that the open chat window is told to show.
class Window : public AbstractLogicModel {
 public:
  // Static, so tests can read it without access to the bean. It therefore outlives a test and must
  // be cleared before the next.
  inline static std::vector<std::shared_ptr<MsgItem>> shown;
  void show(const std::shared_ptr<Friend>&, const std::shared_ptr<MsgItem>& item, const QString&) {
    shown.push_back(item);
  }
};

class Sending : public Talk {
 protected:
  Sending() { Window::shown.clear(); }
  void SetUp() override {
    window.bean<Window>("windowForTest").on(ChatEvent::SHOW_MESSAGE, &Window::show);
    window.init();
    Talk::SetUp();
    li = contact(LI);
    li->isUse = true;
    // Drops the requests made during setup, so that the tests count only their own.
    im.requests.clear();
  }
  // Reads the newest row, so at least one message must be stored.
  static Unsent unsent() { return log(LI).back().unsent; }

  Configuration window;
  std::shared_ptr<Friend> li;
};

TEST_F(Sending, AMessageIsStoredShownAndSentOnce) {
  EXPECT_TRUE(send(LI, "明天见/hi"));
  EXPECT_EQ(texts(LI), QStringList{">明天见/hi"});
  ASSERT_EQ(Window::shown.size(), 1u);
  EXPECT_TRUE(Window::shown[0]->isOutgoing);
  // The window can fetch the message only once.
  const QString id = Window::shown[0]->msgid;
  const auto fetch = [&] { return *ask(ChatEvent::GET_MESSAGE_TO_SHOW, id); };
  EXPECT_TRUE(fetch());
  EXPECT_FALSE(fetch());
  // The customer has received the message, so the app does not send it again.
  ASSERT_TRUE(waitFor([&] { return asked("send") == 1; }));
  // The condition never holds, so this simply gives the answer and the receipt time to come in.
  // Only then does the clock move past the times at which a lost message would be repeated.
  waitFor([] { return false; }, 50);
  seconds(130);
  EXPECT_EQ(asked("send"), 1);
  EXPECT_EQ(unsent(), Unsent::NOTHING);

  // Without a receiver, the request is turned down.
  EXPECT_FALSE(ask(ChatEvent::SEND_MESSAGE, std::make_shared<SendMessageVo>(SendMessageVo{"common", "谁？", nullptr})));
}

TEST_F(Sending, ALostMessageGoesOutAgainUnderItsId) {
  std::set<std::string> ids;
  int copies = 0;
  im.on<proto::msg::CMsgPBContent, proto::msg::CMsgSendResp>("msg", "send", [&](auto&, const auto& request, auto&) {
    ids.insert(std::to_string(request.msgid()));
    ++copies;
    return 200000u;  // accepted, but the customer never receives it
  });
  send(LI, "收到请回复");
  seconds(200);
  // The first try and three repeats. They share one id, so that copies can be recognized as the
  // same message.
  EXPECT_EQ(copies, 4);
  EXPECT_EQ(ids.size(), 1u);
  // The message does not count as unsent, since the server has it.
  EXPECT_EQ(unsent(), Unsent::NOTHING);
}

TEST_F(Sending, IdsNeverComeTwice) {
  // Message ids are made from the time, and the clock stands still here. The app must not use an id twice, even after a
  // new session has begun.
  QSet<QString> ids;
  // Five ids come from the first session and five from the time after it ended, all at the same
  // clock time.
  for (int i = 0; i < 10; ++i) {
    if (i == 5) UserSession::instance().end();
    send(LI, "一");
    ids += log(LI).back().msgid;
  }
  EXPECT_EQ(ids.size(), 10);
}

TEST_F(Sending, OnlyItsReceiverMarksACardAsRead) {
  const auto card = std::make_shared<PostsOtherChatVo>();
  // The characters that have a meaning in XML must survive being stored and being changed.
  card->title = "沙发 & <茶几>";
  ASSERT_TRUE(ask(ChatEvent::SEND_MESSAGE, std::make_shared<SendMessageVo>(SendMessageVo{
                                               ChatTypeDatas::CHAT_TYPE_POSTS_OTHER, "沙发/wx", li, card})));
  const MsglogRow before = log(LI).back();
  tell(ChatEvent::YIDU_MESSAGE, before.msgid, QString::number(WANG));
  EXPECT_EQ(log(LI).back().content, before.content);
  tell(ChatEvent::YIDU_MESSAGE, before.msgid, QString::number(LI));
  // The mark changes from 0 to 1 and the rest of the content stays as it was, including the
  // escaped title.
  EXPECT_EQ(log(LI).back().content, QString(before.content).replace("r=\"0\"", "r=\"1\""));
}

// --- Voice messages

class Voice : public Sending {
 protected:
  void SetUp() override {
    Sending::SetUp();
    // Chooses the receiver, since the request to upload a voice names only the file and a number.
    ask(ChatEvent::SET_FRINED, li);
    sound = "#!AMR\n" + QByteArray(320, 'x');
    voiceFolder = ResourceDirectory::getUserDictoryByType(user->selfUid, ResourceType::VOICE);
    // QFile does not create missing folders, so record depends on this.
    QDir().mkpath(folder.path() + voiceFolder);
  }
  bool record() {
    QFile file(folder.path() + voiceFolder + "recording.amr");
    EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(sound) == sound.size());
    file.close();
    return ask(ChatEvent::START_UPLOAD_VOICE, UploadVoiceVo{voiceFolder + "recording.amr", 2000});
  }
  int storedStatus() const {
    const MsglogRow row = log(LI).back();
    // Parses the stored row anew, so the result shows what a later run would find and not the
    // state of the item in memory.
    return MsgXMLAnalysis::getMsgItem({row.uid, row.msgid, row.content, true, 0}, "1", true)->msgVoiceData->voiceStatus;
  }

  QByteArray sound;
  QString voiceFolder;
};

TEST_F(Voice, IsDoneOnceTheServerTookIt) {
  EXPECT_TRUE(record());
  ASSERT_EQ(Window::shown.size(), 1u);
  const auto voice = Window::shown[0]->msgVoiceData;
  EXPECT_EQ(voice->voiceStatus, MsgVoiceData::SENDING);
  // If another chat opens meanwhile, the voice still goes to its own receiver.
  ask(ChatEvent::SET_FRINED, contact(WANG));
  ASSERT_TRUE(waitFor([&] { return voice->voiceStatus == MsgVoiceData::READY; }));
  EXPECT_EQ(storedStatus(), MsgVoiceData::READY);
  // The server files the voice under the same hash that the message carries, with its bytes
  // unchanged.
  EXPECT_EQ(chatServer.voices.find(voice->voiceMd5), sound);
  EXPECT_EQ(asked("send"), 1);
  EXPECT_TRUE(log(WANG).empty());
  // The recording has taken the name of its hash, and no copy is left under the old name.
  EXPECT_EQ(QDir(folder.path() + voiceFolder).entryList(QDir::Files), QStringList{voice->voiceMd5 + ".amr"});
}

TEST_F(Voice, CanBeSentAgainAfterAFailure) {
  im.onRaw("msg", "send", [](auto&, const auto&, auto&) { return 500000u; });
  record();
  const auto voice = Window::shown[0]->msgVoiceData;
  ASSERT_TRUE(waitFor([&] { return voice->voiceStatus == MsgVoiceData::SEND_FAILED; }));
  EXPECT_EQ(storedStatus(), MsgVoiceData::SEND_FAILED);
  im.onRaw("msg", "send", [](auto&, const auto&, auto&) { return 200000u; });
  ask(ChatEvent::VOICE_PLAYSOUND, PlayVoiceVo{true, voice});
  ASSERT_TRUE(waitFor([&] { return voice->voiceStatus == MsgVoiceData::READY; }));
  // The second try uses the stored message and adds no other.
  EXPECT_EQ(log(LI).size(), 1u);
}

TEST_F(Voice, FallsSilentForAnotherAlsoWhenThatOneCannotPlayYet) {
  record();
  const auto voice = Window::shown[0]->msgVoiceData, other = std::make_shared<MsgVoiceData>();
  ASSERT_TRUE(waitFor([&] { return voice->voiceStatus == MsgVoiceData::READY; }));
  // The listener shares the counter, which thus stays valid even if the listener outlives the
  // test.
  const auto ends = std::make_shared<int>(0);
  PlatformManager::instance().soundManager().addEventListeners(PlatformConstant::PLAYER_STATE,
                                                               [ends](EventObject&) { ++*ends; });
  other->voiceStatus = MsgVoiceData::LOADING;
  // In the first round the voice plays to its end, which raises the count to 1. In the second,
  // another voice is asked for, so the first stops early and the count must stay at 1.
  for (const bool isOther : {false, true}) {
    ask(ChatEvent::VOICE_PLAYSOUND, PlayVoiceVo{true, voice});
    seconds(1);
    ASSERT_EQ(voice->voiceStatus, MsgVoiceData::PLAYING);
    if (isOther) ask(ChatEvent::VOICE_PLAYSOUND, PlayVoiceVo{true, other});
    seconds(30);
    EXPECT_EQ(*ends, 1);
  }
}

TEST_F(Voice, ThatWasOnItsWayWhenTheAppEndedIsToldAndCanBeSentAgain) {
  seconds(20);
  // Stores a voice as SENDING without starting an upload, which is the state left behind when the
  // app ends midway.
  manager->saveVoiceCookie("0123456789abcdef0123456789abcdef", li, 2000);
  ASSERT_EQ(storedStatus(), MsgVoiceData::SENDING);
  tell(IMEvent::CHANGE_USER);
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  EXPECT_TRUE(within(3, [] { return !PassingHint::instance().texts().filter("没有发送成功").isEmpty(); }));
  // The loaded message and the stored row must both have left SENDING, or the merchant could not
  // send the voice again.
  const auto rows = *ask(ChatEvent::GET_SQL_MESSAGES, contact(LI));
  ASSERT_EQ(rows.size(), 1u);
  EXPECT_EQ(MsgXMLAnalysis::getMsgItem(rows[0], "1", true)->msgVoiceData->voiceStatus, MsgVoiceData::SEND_FAILED);
  EXPECT_EQ(storedStatus(), MsgVoiceData::SEND_FAILED);
}

TEST_F(Voice, NeitherAnErrorPageNorWhatWouldFillTheMemoryIsAVoice) {
  const auto voice = std::make_shared<MsgVoiceData>();
  // The hash belongs to other bytes than the server returns, so a difference between the two must
  // not count as a failure.
  voice->voiceMd5 = QCryptographicHash::hash("as it was sent, in another format", QCryptographicHash::Md5).toHex();
  QByteArray answer = "not found";
  server.get<localserver::HttpServer>().on("/voicedownload", [&](const auto&) -> localserver::HttpResponse {
    // The status is 200 even for the error text, so the app has to judge by the content.
    return {200, answer, "text/html"};
  });
  const auto fetch = [&](bool showError) {
    ask(ChatEvent::START_DOWN_VOICE, DownVoiceVo{"5", voice, showError});
    return waitFor([&] { return voice->voiceStatus != MsgVoiceData::LOADING; });
  };
  ASSERT_TRUE(fetch(false));
  EXPECT_EQ(voice->voiceStatus, MsgVoiceData::LOAD_FAILED);
  // Starts like a proper voice but is more than 20 MiB long (20 << 20 is 20,971,520 bytes), so
  // only its size can rule it out.
  answer = sound + QByteArray(20 << 20, 'x');
  ASSERT_TRUE(fetch(true));
  EXPECT_EQ(voice->voiceStatus, MsgVoiceData::LOAD_FAILED);
  answer = sound;
  ASSERT_TRUE(fetch(false));  // a voice that has failed is fetched again only if the merchant asks
  EXPECT_EQ(voice->voiceStatus, MsgVoiceData::LOAD_FAILED);
  ASSERT_TRUE(fetch(true));
  EXPECT_EQ(voice->voiceStatus, MsgVoiceData::READY);
}

// --- Other requests of the window

TEST_F(Sending, EachGuideIsShownOnce) {
  // Asking is what marks a guide as shown: the first answer is true, the next false, and one guide
  // does not use up the other.
  for (const auto& guide : {ChatEvent::CHECK_YUTJ_GUIDE_STATE, ChatEvent::CHECK_QUICK_BUTTON_GUIDE_STATE}) {
    EXPECT_TRUE(*ask(guide));
    EXPECT_FALSE(*ask(guide));
  }
}

TEST_F(Sending, AsksWhetherAStrangerIsThereEveryTwoMinutes) {
  const auto stranger = std::make_shared<Friend>();
  stranger->uid = QString::number(STRANGER);
  stranger->tid = UserInfoManager::STRANGERS;
  bean<UserInfoManager>("userInfoManager")->addFriend(stranger);
  // Both are set to offline, so only the server's answer can make the stranger appear online.
  stranger->status = 0, stranger->mobileStatus = 0;
  ask(ChatEvent::SET_FRINED, stranger);
  ask(ChatEvent::SET_FRINED, li);  // another chat opens, but the answer still belongs to the stranger
  const int before = li->mobileStatus;
  ASSERT_TRUE(waitFor([&] { return stranger->isOnline(); }));
  EXPECT_EQ(li->mobileStatus, before);

  ask(ChatEvent::SET_FRINED, stranger);
  // Opening the chat again asks at once, which makes two queries. After 121 seconds the two-minute
  // timer has fired once more, which makes three.
  ASSERT_TRUE(waitFor([&] { return asked("query") == 2; }));
  seconds(121);
  EXPECT_EQ(asked("query"), 3);
  // With the timer removed, the same span adds no query.
  ask(ChatEvent::REMOVE_UPDATA_TIMER);
  seconds(121);
  EXPECT_EQ(asked("query"), 3);
}

}  // namespace
}  // namespace velmora
