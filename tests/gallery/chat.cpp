/*
 * Saves pictures of one chat window in several states. Its pages fill a fresh ChatDesk with
 * messages first, then let show() build a window from that desk and push it. After that a page may
 * reach into the view, to change the state of messages already loaded or to switch the input bar.
 * The order matters, because the message data and the input widgets are reached through the view
 * that show() returns.
 */
#include "../chat/view/Window.h"
#include "Gallery.h"
#include "Photo.h"
#include "pictures/ImgDownload.h"

using namespace velmora;

namespace {

constexpr qint64 MINUTE = 60 * 1000, HOUR = 60 * MINUTE;

// Pushes without a transition and advances the clock by 300, so callers get a view that has had
// time to settle before they change it.
std::shared_ptr<ChatView> show(const ChatDesk& desk) {
  const auto view = desk.makeWindow();
  ViewNavigator::instance().pushView(view, MotionType::NONE);
  Clock::instance().advance(300);
  return view;
}

// An empty text makes a picture message without a caption. The width and height travel inside the
// message, apart from the picture's address, which the pages set later.
QString picture(const QString& text, int width, int height) {
  const ImageUploadData data{"1", "2", QString(32, '0'), {}, width, height};
  return MsgXMLAnalysis::createMsgXml(text, "某人", &data);
}

// Passing {} for the status differs from leaving it out: {} is an empty optional, while the
// default is the value 0.
QString voice(int milliseconds, std::optional<int> status = 0) {
  return MsgXMLAnalysis::createVoiceMsgXml(QString(32, 'a'), "某人", milliseconds, status);
}

// Ages count back from now, so the calls run from the oldest message, 26 hours ago, to the newest
// with age 0.
ChatDesk& workday() {
  ChatDesk& desk = ChatDesk::fresh();
  desk.write(false, "你好，请问望京西园三区那套两居室还在吗？", 26 * HOUR);
  desk.write(true, "在的，随时可以看房/hh", 26 * HOUR);
  desk.write(false, "太好了/kl/kl 我和我爱人周末都有空，想先看看小区环境，再看看房子的采光。最好是朝南的，孩子怕潮。",
             9 * MINUTE);
  desk.write(true, "没问题。这套就是南北通透，客厅带大阳台，冬天上午十点到下午三点都有太阳。周六上午十点您看行吗？",
             7 * MINUTE);
  desk.write(false, "行", 7 * MINUTE);
  desk.write(false, "到了怎么联系您？我的电话是13810012345，微信也是这个号", 2 * MINUTE);
  desk.write(true, "我在小区南门等您，门口有一家便利店/wx", 0);
  return desk;
}

const GalleryPage day("chat", [](Stage&) {
  ChatDesk& desk = workday();
  const auto view = show(desk);
});

const GalleryPage media("chat-media", [](Stage&) {
  ChatDesk& desk = ChatDesk::fresh();
  desk.partner->status = 0;
  desk.store(false, picture("", 480, 360), HOUR);
  desk.store(false, picture("客厅是这样的吗？", 300, 200), HOUR);
  desk.store(true, picture("", 260, 200), HOUR);
  desk.store(false, voice(3200), 3 * MINUTE);
  desk.store(false, voice(24000), 3 * MINUTE);
  desk.store(false, voice(7000, {}), 3 * MINUTE);
  desk.store(true, voice(8600), 2 * MINUTE);
  desk.store(true, voice(5000, MsgVoiceData::SEND_FAILED), 2 * MINUTE);
  const auto view = show(desk);
  const auto at = [&](int index) { return view->messageData->at(index); };
  // Indexes follow the order of the store() calls above: 0 to 2 are pictures, 3 to 7 are voices.
  // Voices 5 and 7 keep the state that their message text gave them.
  at(0)->picUrl[0]->url = photo("wide", {480, 360}, 0xE9DFD0);
  at(1)->picUrl[0]->url = ImgDownload::LOADING_IMG;
  at(2)->picUrl[0]->url = photo("own", {260, 200}, 0xDCE4E8);
  at(3)->msgVoiceData->voiceStatus = MsgVoiceData::PLAYING;
  at(4)->msgVoiceData->voiceStatus = MsgVoiceData::LOADING;
  at(6)->msgVoiceData->voiceStatus = MsgVoiceData::SENDING;
});

const GalleryPage pictures("chat-pictures", [](Stage&) {
  ChatDesk& desk = ChatDesk::fresh();
  desk.store(false, picture("", 400, 900), HOUR);
  desk.store(true, picture("户型图和客厅都发给您了，您先看看", 640, 400), HOUR);
  desk.store(false, picture("", 100, 80), HOUR);
  desk.store(false, picture("", 90, 60), MINUTE);
  const auto view = show(desk);
  view->messageData->at(0)->picUrl[0]->url = photo("tall", {400, 900}, 0xE9DFD0);
  view->messageData->at(1)->picUrl[0]->url = photo("big", {640, 400}, 0xDCE4E8);
  // The picture at index 3, the 90 by 60 one, is left as the message created it.
  view->messageData->at(2)->picUrl[0]->url = ImgDownload::FAIL_IMG;
});

const GalleryPage writing("chat-writing", [](Stage&) {
  ChatDesk& desk = workday();
  const auto view = show(desk);
  view->changeInputState(desk.partner->uid);
  view->chatViewOperate->msgInputTxt->insertText(
      "好的，那我们周六上午十点见。另外您可以先把预算和入住时间告诉我，我再准备两套备选，一次看完省得您多跑一趟");
});

const GalleryPage first("chat-first", [](Stage&) {
  // No message is stored, so the window opens on an empty conversation.
  ChatDesk& desk = ChatDesk::fresh();
  desk.partner->status = 6;
  show(desk);
});

const GalleryPage faces("chat-faces", [](Stage&) {
  const auto view = show(workday());
  view->chatViewOperate->myChatTab->setState(ChatTab::FACE);
  view->chatViewOperate->showChatTab();
});

const GalleryPage talking("chat-talking", [](Stage&) {
  const auto view = show(workday());
  view->chatViewOperate->setCurrentState(ChatViewOperate::VOICE);
  view->myVoiceTipTool->show(VoicePopTipTool::SHOW_IMG, Resource::VOICE_RECORD04);
});

const GalleryPage tooShort("chat-talking-error", [](Stage&) {
  const auto view = show(workday());
  view->chatViewOperate->setCurrentState(ChatViewOperate::VOICE);
  view->myVoiceTipTool->show(VoicePopTipTool::SHOW_ERROR, Resource::VOICE_RECORD_WARNING, "初始化错误");
});

}  // namespace
