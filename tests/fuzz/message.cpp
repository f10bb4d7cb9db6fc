// Fuzz test: whatever a customer's message contains, the message list must show a short preview of it, and the chat a
// bubble that fits into the window.
//
// "fuzz_message SECONDS" runs the test. If clang++ has built the program, libFuzzer runs it.
#include "Drive.h"
#include "chat/hub/MessagePreview.h"
#include "chat/hub/NewTimeLst.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/view/list/MessageList.h"
#include "chat/view/list/MessageListItemRenderer.h"
#include "contacts/KeptMessage.h"
#include "model/Settings.h"
#include "runtime/Assets.h"
#include "runtime/DLogger.h"
#include "runtime/Device.h"
#include "runtime/Stage.h"

namespace velmora {
namespace {

constexpr int WIDTH = 360, HEIGHT = 320;

void require(bool holds) {
  if (!holds) std::abort();
}

// Shows the tested message in two places: at the top as the newest one in a row of the message list, and below it in an
// open chat.
class Screen {
 public:
  Screen() {
    Settings::instance().dataFolder = folder_.path();
    Assets::setRoot(ASSETS_FOLDER);
    Clock::instance().setManualTime();
    // An exception of an event handler is logged as an error, and must end the program, too.
    DLogger::setTarget([](const QString&, DLogger::Level level) { require(level < DLogger::ERROR); });
    Device::instance().screenDPI = 160;
    ApplicationInfo::initialization();
    ApplicationInfo::setStage(stage_.get());
    row_ = stage_->add<NewTimeLst>();
    row_->setPercentWidth(100);
    list_ = stage_->add<MessageList>();
    list_->setPercentWidth(100);
    list_->setTop(NewTimeLst::HEIGHT);
    list_->setBottom(0);
    list_->setMessages(messages_);
  }

  void show(const QString& body) {
    const auto message = MsgXMLAnalysis::getMsgItem({"2", "1", body, false, Clock::instance().now()}, "1", false);
    require(message->type != ChatTypeDatas::BELL_TYPE_TIP);
    const int voice = message->msgVoiceData ? message->msgVoiceData->voiceStatus.value() : MsgVoiceData::READY;
    require(voice == MsgVoiceData::READY || voice == MsgVoiceData::LOAD_FAILED);
    message->djjCountDownTimerObject = {Clock::instance().now() + body.size() * 60'000};
    const auto recent = std::make_shared<RecentMessageListVo>();
    recent->newMessageDis = MessagePreview::kept(*message, body);
    row_->setData(recent);
    messages_->setItems({message});
    Clock::instance().advance(3 * Clock::FRAME_MS);
    std::ignore = stage_->picture();

    require(row_->disInfoTextView->text().size() <= 2 * KeptMessage::LONGEST);
    const auto shown = std::dynamic_pointer_cast<MessageListItemRenderer>(list_->rowAt(0));
    require(shown && shown->box()->width() <= WIDTH && std::isfinite(shown->height()));
  }

 private:
  QTemporaryDir folder_;
  const std::shared_ptr<Stage> stage_ = std::make_shared<Stage>(WIDTH, HEIGHT);
  const std::shared_ptr<ListOf<MsgItem>> messages_ = std::make_shared<ListOf<MsgItem>>();
  std::shared_ptr<NewTimeLst> row_;
  std::shared_ptr<MessageList> list_;
};

}  // namespace
}  // namespace velmora

extern "C" int LLVMFuzzerInitialize(int* argc, char*** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  new QApplication(*argc, *argv);  // lives as long as the process
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static auto& screen = *new velmora::Screen;
  screen.show(QString::fromUtf8(reinterpret_cast<const char*>(data), qsizetype(size)));
  return 0;
}

#ifndef VELMORA_LIBFUZZER
int main(int argc, char** argv) {
  LLVMFuzzerInitialize(&argc, &argv);
  const QByteArray md5(32, 'a');
  const QByteArrayList bodies = {
      "<msg n='李'><text c='您好，这套房子还在吗？请打13800000000&#xA;谢谢'/><face n='face5'/><url "
      "href='http://a.cn/1'/></msg>",
      "<msg><text c='此房享受中介费&lt;font color=\"#FF0000\" size=\"30\">8&lt;/font>折优惠'/></msg>",
      "<msg><capimg s='" + md5 + "' w='640' h='480'/><extend title='两居室' url='http://a.cn/1'/></msg>",
      "<msg><voice s='" + md5 + "' t='4213' status='-4'/><bell type='100'><content/></bell></msg>",
      "<msg><bell type='1'><content c='望京两居' id='7' l='http://a.cn/1' r='0'/></bell></msg>",
      "<msg><bell type='1'><content c='两居' u='/1.jpg' n='望京' p='6800元' co='7' k='2'/></bell></msg>",
      "<msg><bell type='2'><content c='店长' j='全职' d='今天' k='1' m='http://a.cn/1'/></bell></msg>",
      "<msg><bell type='3'><content c='途观' i='自动/2012' p='9万' k='4' r='1'/></bell><bell type='4'/></msg>",
      "<msg><text c='两居'/><bell type='20'><content c='两居' id='7' s='1' a='0'/></bell></msg>",
      "<msg><bell type='21'><content c='想租两居'/></bell></msg>",
      "<msg><bell type='22'><content c='望京 6000元' t='2'/></bell><bell type='23'/></msg>",
      "<msg><text c='求租'/><bell type='23'><content rest='-1' distance='2500'/></bell><oid>12</oid></msg>",
      "<msg><isDjj>true</isDjj><djjtype>1</djjtype><oid>12</oid><text c='想租两居/wx'/></msg>",
      "在吗 /hh <b>010-88886666</b>",
  };
  const QByteArrayList words = {"/yu", "&lt;", "&amp;", "&#xA;", "&#0;", "<a>",    "</a>",   "'",      "9",
                                "-",   "1e99", "nan",   "%1",    "😀",    "\u0301", "\u202e", "\u05d0", "\u200d"};
  velmora::drive(bodies, words, argc > 1 ? atoi(argv[1]) : 60, 1000);
  std::fflush(stdout);
  std::_Exit(0);  // a normal exit would destroy parts of Qt that the screen still uses
}
#endif
