/*
 * Drives chat messages, voices and pictures through a server that refuses, stays silent, answers
 * late or disappears, and through restarts and changes of merchant. The fixture opens the chat
 * with an online customer, and the tests set server routes to hold, fail or mend, then write and
 * choose pictures through the chat's own widgets. Results are read from the lines on screen, the
 * stored log and the requests that the server received. Reading the lines again after a restart
 * shows whether the outcome was stored too.
 */
#include "../Talk.h"
#include "model/ResourceDirectory.h"
#include "pictures/ChooseImage.h"
#include "pictures/JpegFile.h"
#include "platform/PicturePicker.h"
#include "runtime/Background.h"
#include "shell/login/LoginView.h"
#include "ui/alerts/PassingHint.h"

namespace velmora {
namespace {

class Delivery : public Talk {
 protected:
  // In the text form of the chat, "!" marks a hint and ">" a message of the merchant.
  static inline const QString NO_PICTURE = "!图片没有发送成功，请重新发送";

  // Answers within the call itself, so a picture counts as picked as soon as the button's event
  // returns. The file must be set before that.
  struct Album : IPicturePicker {
    bool hasCamera() const override { return true; }
    bool hasAlbum() const override { return true; }
    void takePhoto(Answer answer) override { browseAlbum(std::move(answer)); }
    void browseAlbum(Answer answer) override { answer({PickedPicture::PICTURE, file, {}}); }
    QString file;
  };

  // The picker that SetUp installs captures this fixture, so it must be replaced before the album
  // is gone.
  ~Delivery() override { ChooseImage::picker = picker_; }
  void SetUp() override {
    Talk::SetUp();
    ChooseImage::picker = [this]() -> IPicturePicker& { return album; };
    quiet();
    contact(LI)->status = UserInfo::ONLINE;
    openChat();
  }

  // The handler returns the code and does nothing else, so the message is not passed on to the
  // customer, even if the code means success.
  void answerSendsWith(quint32 code) {
    im.onRaw("msg", "send", [code](auto&, const auto&, auto&) { return code; });
  }
  // Leaves the text in the field as a draft. Only the Return key in write sends it.
  void type(const QString& text) { chat()->chatViewOperate->msgInputTxt->insertText(text); }
  void write(const QString& text) {
    type(text);
    chat()->chatViewOperate->msgInputTxt->pressKey(Qt::Key_Return);
  }
  // A width of 0 gives a file that is no picture.
  void choosePicture(int width = 100) {
    // The name comes from the width, so two pictures of different widths in one test do not
    // overwrite each other, while the same width twice would.
    album.file = folder.filePath(QString::number(width) + ".png");
    QImage picture(width, width * 3 / 2, QImage::Format_RGB32);
    picture.fill(Qt::red);
    // An image of width 0 is null and cannot be saved, so plain text is stored under the picture's
    // name instead. storeFile returns an empty string on success.
    ASSERT_TRUE(width > 0 ? picture.save(album.file) : storeFile(album.file, "no picture").isEmpty());
    chat()->chatViewOperate->myChatTab->dispatchEvent(EventObject(ChatTab::EVENT_CLICK_SELECTIMAGE));
  }
  // Returns the sizes of the pictures in the stored messages, as far as the picture server has them.
  QList<QSize> uploaded() const {
    // A picture whose upload has not arrived yields no bytes and is skipped, so tests can wait for
    // the size of this list to grow.
    QList<QSize> sizes;
    for (const MsglogRow& row : log(LI)) {
      const auto item = MsgXMLAnalysis::getMsgItem({row.uid, row.msgid, row.content}, "1", true);
      for (const auto& one : item->picUrl)
        if (const QByteArray jpeg = server.get<localserver::WebServices>().chatPicture(row.uid, one->md5);
            !jpeg.isEmpty())
          sizes += QImage::fromData(jpeg).size();
    }
    return sizes;
  }
  // Always logs in as the first merchant, also when another one was logged in before. What the new
  // run shows about earlier messages has to come from storage.
  QStringList linesAfterRestart() {
    restartApp();
    EXPECT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    contact(LI)->status = UserInfo::ONLINE;
    openChat();
    return lines();
  }
  // The path handed to the app is relative to the data folder, while the file itself is written
  // below the test's folder.
  void record() {
    const QString file = ResourceDirectory::getUserDictoryByType(user->selfUid, ResourceType::VOICE) + "new.amr";
    ASSERT_EQ(storeFile(folder.path() + file, "#!AMR\nxxxx"), "");
    ASSERT_TRUE(ask(ChatEvent::START_UPLOAD_VOICE, {file, 2000}));
  }
  // The index counts hints as well as messages: after a picture and its hint, a voice is at 2.
  static int voiceStatus(int line) { return chat()->messageData->at(line)->msgVoiceData->voiceStatus; }
  // Plays the receipt for the newest stored message, so it must be called before anything else is
  // written. The sender is a parameter so that a test can also let the wrong person confirm.
  void confirmLast(quint64 from) {
    proto::msg::CMsgAckContent notice;
    notice.set_from_uid(from);
    notice.set_to_uid(BROKER);
    notice.set_ack_msgid(log(LI).back().msgid.toULongLong());
    im.notify(BROKER, "msg", "ack_notify", notice);
  }
  // Returns only when the input field has noticed the loss, so that whatever a test writes next is
  // really written offline.
  void takeServerAway() {
    im.gone();
    ASSERT_TRUE(waitFor([&] { return !chat()->chatViewOperate->isEditSendMsg(); }));
  }

  Album album;

 private:
  // Initialized while the fixture is constructed, which is before SetUp puts the album in place.
  const std::function<IPicturePicker&()> picker_ = ChooseImage::picker;
};

// Of two messages, only the one with the forbidden word is refused. The tip must stay between
// them, in the open chat, in a reopened one and after a restart.
TEST_F(Delivery, ARefusedMessageHasItsTipUnderItWheneverItIsShown) {
  im.onRaw("msg", "send", [](auto&, const auto& request, auto&) {
    return request.protocol_content().find("广告") == std::string::npos ? 200000u : 402014u;
  });
  write("广告");
  write("您好");
  quiet();
  const QStringList expected{">广告", FAILED, ">您好"};
  EXPECT_EQ(lines(), expected);
  closeChat();
  // Time passes before the chat is built anew, so a tip stamped with the moment of opening would
  // differ from its message in the check below.
  seconds(60);
  openChat();
  ASSERT_EQ(lines(), expected);
  // The tip about the failure must have the same time as its message. Otherwise the chat would needlessly show a time
  // at the next message.
  EXPECT_EQ(chat()->messageData->at(1)->timeStr(), chat()->messageData->at(0)->timeStr());
  EXPECT_EQ(linesAfterRestart(), expected);
}

// An unanswered message is still pending when the chat is reopened and gets its tip only once the
// app gives up. The second message is still pending when the app ends, and after the restart it
// counts as failed too.
TEST_F(Delivery, AMessageThatNobodyAnswersFailsWhenTheAppGivesUpOrEnds) {
  answerSendsWith(localserver::IMServer::NO_ANSWER);
  write("一");
  closeChat();
  openChat();
  EXPECT_EQ(lines(), QStringList{">一"});
  pass(150);
  write("二");
  EXPECT_EQ(lines(), (QStringList{">一", FAILED, ">二"}));
  EXPECT_EQ(linesAfterRestart(), (QStringList{">一", FAILED, ">二", FAILED}));
}

// The app does not resend a failed message by itself: the merchant may have written the text again, and the customer
// would receive it twice.
TEST_F(Delivery, WhatHasFailedDoesNotGoOutBehindHisBack) {
  server["msg.send"].silent();
  write("一");
  pass(150);
  ASSERT_EQ(lines(), (QStringList{">一", FAILED}));
  server["msg.send"].mend();
  // Forgets the tries made so far, so that the count below covers only what goes out after the
  // server works again.
  im.requests.clear();
  pass(120);
  EXPECT_EQ(asked("send"), 0);
}

TEST_F(Delivery, AVoiceThatASlowServerTakesHasNotFailed) {
  // The customer is away, so no receipt of his can settle the voice before the server's late
  // answer does.
  chatServer.customers.leave(LI);
  server["msg.send"].late(8000);
  record();
  ASSERT_TRUE(waitFor([&] { return asked("send") == 1; }));
  pass(10);
  EXPECT_EQ(voiceStatus(0), MsgVoiceData::READY);
}

TEST_F(Delivery, AMessageThatArrivesAfterAllLosesItsTip) {
  chatServer.customers.leave(LI);
  server["msg.send"].hold();
  write("一");
  pass(150);
  ASSERT_EQ(lines(), (QStringList{">一", FAILED}));
  // The answers held back so far now arrive, after the app has already given the message up. The
  // late success must remove the tip.
  server["msg.send"].release();
  quiet();
  EXPECT_EQ(lines(), QStringList{">一"});

  // The server does not confirm the next message, which has a picture. When the customer's receipt shows that the
  // message has arrived after all, the app uploads the picture.
  choosePicture();
  ASSERT_TRUE(waitFor([&] { return lines().size() == 2; }));
  pass(150);
  ASSERT_EQ(lines(), (QStringList{">一", ">", FAILED}));
  // With no answer from the server, the receipt alone has to clear the failure and start the
  // upload.
  confirmLast(LI);
  EXPECT_TRUE(waitFor([&] { return uploaded().size() == 1 && log(LI).back().unsent == Unsent::NOTHING; }));
  EXPECT_EQ(lines(), (QStringList{">一", ">"}));
  EXPECT_EQ(linesAfterRestart(), (QStringList{">一", ">"}));
}

// A receipt arrives while the voice is being uploaded for the second try. It settles the matter:
// the voice ends as READY whether that upload then succeeds or, in the second round, fails. The
// text written meanwhile must go out without waiting for the upload.
TEST_F(Delivery, AVoiceThatArrivesWhileHeSendsItAgainIsSentAndHoldsUpNothing) {
  chatServer.customers.leave(LI);
  for (const bool uploads : {true, false}) {
    SCOPED_TRACE(uploads);
    // The next voice gets the index that equals the number of lines so far, since the second round
    // adds to the chat of the first.
    const int line = int(lines().size());
    server["msg.send"].hold();
    im.requests.clear();
    record();
    ASSERT_TRUE(waitFor([&] { return asked("send") == 1; }));
    pass(150);
    ASSERT_EQ(voiceStatus(line), MsgVoiceData::SEND_FAILED);
    server["msg.send"].mend();
    server["/voiceupload"].next().hold();
    if (!uploads) server["/voiceupload"].next().fail();
    ASSERT_TRUE(ask(ChatEvent::VOICE_PLAYSOUND, {true, chat()->messageData->at(line)->msgVoiceData}));
    ASSERT_TRUE(waitFor([&] { return server["/voiceupload"].held() == 1; }));
    // The voice must still be the newest row here, so the receipt comes before the text is
    // written.
    confirmLast(LI);
    write("一");
    quiet();
    EXPECT_EQ(log(LI).back().unsent, Unsent::NOTHING);
    server["/voiceupload"].release();
    driver.settle();
    EXPECT_EQ(voiceStatus(line), MsgVoiceData::READY);
  }
}

TEST_F(Delivery, AMessageThatIsTakenWhileTheDiskIsFullHasNoTip) {
  write("一");
  {
    // The message is stored before the disk fills up, but the server's answer comes while nothing
    // can be written. The reopened chat must not take the stale row for a failure.
    const FullDisk disk;
    quiet();
    closeChat();
    openChat();
    EXPECT_EQ(lines(), QStringList{">一"});
  }
  // The disk has room again, and the app gets time to store the outcome before the restart reads
  // it.
  pass(15);
  EXPECT_EQ(linesAfterRestart(), QStringList{">一"});
}

TEST_F(Delivery, WhatWasLostWithTheLineWaitsForTheNextOne) {
  // Only the first try is lost. The second one, after the new login, is answered, which makes two
  // requests in all.
  server["msg.send"].next().silent();
  record();
  ASSERT_TRUE(waitFor([&] { return asked("send") == 1; }));
  takeServerAway();
  seconds(8);
  ASSERT_TRUE(im.listen());
  ASSERT_TRUE(within(60, [&] { return !user->isOffline(); }));
  quiet();
  EXPECT_EQ(asked("send"), 2);
  EXPECT_EQ(voiceStatus(0), MsgVoiceData::READY);
}

// Refused logins bring up the login form while a message waits. Since the same merchant logs in
// there, the message still goes out, and only once.
TEST_F(Delivery, WhatWaitedGoesOutAlsoWhenTheWayBackLeadsOverTheLoginForm) {
  server["user.login"].refuse();
  breakLine();
  ASSERT_TRUE(waitFor([&] { return user->isOffline(); }));
  send(LI, "一");
  ASSERT_TRUE(within(80, [&] { return ViewNavigator::instance().getViewByClass<LoginView>() != nullptr; }));
  server["user.login"].mend();
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(waitFor([&] { return !user->isOffline(); }));
  quiet();
  EXPECT_EQ(asked("send"), 1);
}

// The voice is stuck in its upload and no text is answered, yet all three texts must reach the
// server in the order written.
TEST_F(Delivery, WhatHeWritesWaitsNeitherForAVoiceNorForALostAnswer) {
  server["/voiceupload"].next().hold();
  record();
  server["msg.send"].silent();
  for (const char* const text : {"一", "二", "三"}) {
    write(text);
    pass(1);
  }
  ASSERT_EQ(copies().size(), 3);
  // Row 0 of the log is the voice, so text i is in row i + 1.
  for (size_t i = 0; i < 3; ++i) EXPECT_EQ(QString::number(copies()[i].msgid()), log(LI)[i + 1].msgid);
}

// The app learns only at the next login that the customer is no longer a friend.
TEST_F(Delivery, WhoHasDroppedTheFriendshipGetsEachAnswerOnce) {
  QStringList got, written;
  // Collects the id of each message that the customer receives. A repeated id stays in the list
  // twice, so the comparison below notices duplicates as well as losses.
  chatServer.messages.onCustomer = [&](const auto& message) { got += QString::number(message.msgid()); };
  chatServer.friends.removeFriend(BROKER, LI);
  chatServer.friends.removeFriend(LI, BROKER);
  write("一");
  record();
  write("二");
  // Three messages, each sent again by the route for people who are not friends.
  ASSERT_TRUE(waitFor([&] { return asked("send_tmp") == 3; }));
  pass(5);
  for (const MsglogRow& row : log(LI)) {
    written += row.msgid;
    EXPECT_EQ(row.unsent, Unsent::NOTHING) << "he would read so after a restart";
  }
  EXPECT_THAT(got, testing::UnorderedElementsAreArray(written));
  EXPECT_EQ(voiceStatus(1), MsgVoiceData::READY);
  EXPECT_EQ(lines(), (QStringList{">一", ">", ">二"}));
  // The server has complained: the app first sent each message as if the customer were still a friend.
  server.calls.complaints.clear();
}

TEST_F(Delivery, AnAnswerThatIsRefusedTwiceAsToAFriendHasNotFailed) {
  chatServer.customers.leave(LI);
  chatServer.friends.removeFriend(BROKER, LI);
  chatServer.friends.removeFriend(LI, BROKER);
  server["msg.send"].hold();
  server["msg.send_tmp"].hold();
  write("一");
  // Long enough for a second try by the friend route, as neither route answers yet.
  pass(35);
  EXPECT_EQ(asked("send"), 2);
  // Both refusals arrive together. The first moves the message to the other route, whose answer is
  // still held back. The second must not mark it as failed, as that try is still open.
  server["msg.send"].release();
  pass(2);
  EXPECT_EQ(lines(), QStringList{">一"});
  // The server has complained: the app first sent the message as if the customer were still a friend.
  server.calls.complaints.clear();
}

TEST_F(Delivery, UploadsThatAChangeOfUserCutsShortSaySo) {
  server["/upload"].hold();
  server["/voiceupload"].hold();
  choosePicture();
  ASSERT_TRUE(waitFor([&] { return server["/upload"].held() == 1; }));
  record();
  ASSERT_TRUE(waitFor([&] { return server["/voiceupload"].held() == 1; }));
  tell(IMEvent::CHANGE_USER);
  ASSERT_TRUE(logIn("ershouche", BaseIdentityChooseType::CAR));
  // The uploads end when another merchant is logged in. Nothing may be sent in his name, and the
  // first merchant must find both marked as failed when he returns.
  server["/upload"].release();
  server["/voiceupload"].release();
  driver.settle();
  EXPECT_EQ(asked("send") + asked("send_tmp"), 0);
  EXPECT_EQ(linesAfterRestart(), (QStringList{">", NO_PICTURE, ">"}));
  EXPECT_EQ(voiceStatus(2), MsgVoiceData::SEND_FAILED);
}

// Two things wait when the merchant changes: a text without an answer, which would be tried again,
// and a picture that is not yet small enough to send.
TEST_F(Delivery, WhatWaitsDoesNotGoOutInTheNextMerchantsTime) {
  answerSendsWith(localserver::IMServer::NO_ANSWER);
  write("在的");
  quiet();
  choosePicture(2000);  // the picture is still being shrunk
  tell(IMEvent::CHANGE_USER);
  ASSERT_TRUE(logIn("ershouche", BaseIdentityChooseType::CAR));
  // Lets the shrinking end under the new merchant. The time after it exceeds the wait before a
  // repeated try.
  background::waitForDone();
  pass(70);
  EXPECT_EQ(asked("send") + asked("send_tmp"), 0);
}

// A merchant's message still waits to be sent while another merchant logs in. The first merchant's session ends only
// when the server has sent the other one's profile. Until then, too, the message must not be sent.
TEST_F(Delivery, WhatWaitsDoesNotGoOutWhileTheNextMerchantLogsIn) {
  server["user.login"].refuse();
  breakLine();
  ASSERT_TRUE(waitFor([&] { return user->isOffline(); }));
  ASSERT_TRUE(send(LI, "在的"));
  ASSERT_TRUE(within(80, [&] { return ViewNavigator::instance().getViewByClass<LoginView>() != nullptr; }));
  server["user.login"].mend();
  // With the profile held back, the first merchant's session lasts on although the second one has
  // already sent his login.
  server["user.query"].hold();
  press("ershouche", BaseIdentityChooseType::CAR);
  seconds(39);
  EXPECT_EQ(asked("send"), 0);
}

TEST_F(Delivery, OnlyItsReceiverSaysThatAMessageHasArrived) {
  answerSendsWith(localserver::IMServer::NO_ANSWER);
  // The text of each message is the uid of whoever confirms it. Only the receipt from the customer
  // it was sent to counts, so the other message has failed after the restart.
  for (const quint64 from : {WANG, LI}) {
    write(QString::number(from));
    confirmLast(from);
  }
  quiet();
  EXPECT_EQ(linesAfterRestart(), (QStringList{">" + QString::number(WANG), FAILED, ">" + QString::number(LI)}));
}

// Four messages, written at different stages: two offline, one during the login and one after it.
// They must arrive in the order written, none twice.
TEST_F(Delivery, WhatWaitedForTheLineGoesOutAtOnceBeforeAnythingNew) {
  takeServerAway();
  send(LI, "一");
  send(LI, "二");
  ASSERT_TRUE(im.listen());
  // The connection is open, but the merchant is not logged in on it yet.
  when([&] { return asked("login") > 0; }, [&](auto&) { send(LI, "三"); });
  ASSERT_TRUE(within(60, [&] { return !user->isOffline(); }));
  send(LI, "四");
  quiet();
  QStringList arrived;
  for (const auto& copy : copies())
    arrived += MsgXMLAnalysis::getContentByMsgData(QString::fromStdString(copy.msg_data())).trimmed();
  EXPECT_EQ(arrived, (QStringList{"一", "二", "三", "四"}));
  EXPECT_EQ(linesAfterRestart(), (QStringList{">一", ">二", ">三", ">四"}));
}

// The larger picture takes longer to prepare but was chosen first, so it must stay first and carry
// the typed text. The second has none.
TEST_F(Delivery, PicturesGoOnWhenTheChatClosesWhileTheyAreMadeSmall) {
  type("户型图");
  choosePicture(1440);
  choosePicture(100);
  EXPECT_TRUE(chat()->promptGroup->visible());
  closeChat();
  ASSERT_TRUE(waitFor([&] { return uploaded().size() == 2; }));
  // The first picture is 1440 by 2160 and comes out at a third of that, 480 by 720. The second,
  // 100 by 150, keeps its size.
  EXPECT_EQ(uploaded(), (QList<QSize>{{480, 720}, {100, 150}}));
  EXPECT_EQ(texts(LI), (QStringList{">户型图", ">"}));
}

// The text is taken when the picture is ready, not when it is chosen, and the field is then
// emptied.
TEST_F(Delivery, APictureTakesAlongWhatHeHasTypedByTheTimeItIsReady) {
  type("户型图");
  choosePicture(1440);
  type("，朝南");
  ASSERT_TRUE(waitFor([&] { return !log(LI).empty(); }));
  EXPECT_EQ(texts(LI), QStringList{">户型图，朝南"});
  EXPECT_EQ(chat()->chatViewOperate->msgInputTxt->text(), "");
}

TEST_F(Delivery, APictureTakesNothingThatHeTypesToAnotherCustomer) {
  type("户型图");
  choosePicture(1440);
  closeChat();
  tell(IMEvent::SHOW_CHAT_VIEW, contact(WANG));
  Clock::instance().advance(ChatController::LOCK_MS);
  type("您好");
  // Proves that the picture was still unfinished when the other customer's text was typed.
  // Otherwise the test would show nothing.
  ASSERT_TRUE(log(LI).empty());
  ASSERT_TRUE(waitFor([&] { return !log(LI).empty(); }));
  EXPECT_EQ(texts(LI), QStringList{">户型图"});
  EXPECT_EQ(chat()->chatViewOperate->msgInputTxt->text(), "您好");
}

// Until the picture is ready, no message is stored, so the words must survive as the draft of this
// chat.
TEST_F(Delivery, TheWordsForAPictureThatWasNotReadyWhenTheAppEndedAreInTheField) {
  type("户型图");
  choosePicture(1440);
  closeChat();
  EXPECT_EQ(linesAfterRestart(), QStringList());
  EXPECT_EQ(chat()->chatViewOperate->msgInputTxt->text(), "户型图");
}

// The picture gets its line at once, even offline, and the prompt goes away. The upload follows
// once the line is back, under the same line.
TEST_F(Delivery, APictureChosenWhileOfflineGoesOutWhenTheLineIsBack) {
  takeServerAway();
  choosePicture();
  ASSERT_TRUE(waitFor([&] { return lines() == QStringList{">"}; }));
  EXPECT_FALSE(chat()->promptGroup->visible());
  seconds(45);
  ASSERT_TRUE(im.listen());
  EXPECT_TRUE(within(60, [&] { return uploaded().size() == 1; }));
  EXPECT_EQ(lines(), QStringList{">"});
}

TEST_F(Delivery, AnUploadThatFailsAfterTheChatWasClosedIsTold) {
  const localserver::Route upload = server["/upload"];
  // All uploads fail, but only the first is held, which gives the test time to close the chat
  // while it is under way.
  upload.fail();
  upload.next().hold();
  choosePicture();
  ASSERT_TRUE(waitFor([&] { return upload.held() == 1; }));
  closeChat();
  upload.release();
  // With no chat open, the failure is told by a passing hint. The chat shows it as well when it is
  // opened later.
  ASSERT_TRUE(waitFor([] { return PassingHint::instance().stage() != nullptr; }));
  openChat();
  EXPECT_EQ(lines(), (QStringList{">", NO_PICTURE}));
  EXPECT_EQ(linesAfterRestart(), (QStringList{">", NO_PICTURE}));
}

TEST_F(Delivery, AFileThatIsNoPictureLeavesTheTextInTheField) {
  type("户型图");
  choosePicture(0);
  ASSERT_TRUE(waitFor([&] { return lines() == QStringList{"!图片无法读取，请换一张"}; }));
  EXPECT_EQ(chat()->chatViewOperate->msgInputTxt->text(), "户型图");
  EXPECT_FALSE(chat()->promptGroup->visible());
}

TEST_F(Delivery, AVoiceShowsItsOutcomeInAChatThatWasOpenedMeanwhile) {
  // Reopens the chat while the voice is still SENDING, so the outcome has to reach the item in the
  // new window. There must be one line only, also after the second try.
  const auto endsAs = [&](int expected) {
    closeChat();
    openChat();
    EXPECT_EQ(voiceStatus(0), MsgVoiceData::SENDING);
    return waitFor([&] { return lines().size() == 1 && voiceStatus(0) == expected; });
  };
  answerSendsWith(500000);
  record();
  ASSERT_TRUE(endsAs(MsgVoiceData::SEND_FAILED));
  answerSendsWith(200000);
  ask(ChatEvent::VOICE_PLAYSOUND, {true, chat()->messageData->at(0)->msgVoiceData});
  EXPECT_TRUE(endsAs(MsgVoiceData::READY));
}

}  // namespace
}  // namespace velmora
