#include "chat/message/MsgItem.h"

#include "chat/message/ChatTypeDatas.h"
#include "model/Chat.h"
#include "runtime/Clock.h"
#include "utils/TimeShift.h"

namespace velmora {

qint64 DJJCountDown::rest() const {
  return std::max<qint64>(0, (deadline - Clock::instance().now() + 999) / 1000);
}

const QString& MsgItem::htmlText() const {
  if (!htmlText_.isNull() || text.isEmpty()) return htmlText_;
  QString html = "<p>";
  int at = 0;
  for (const NumberLocation& run : numIndex) {
    const QString number = text.mid(run.startIndex, run.endIndex - run.startIndex);
    html += text.mid(at, run.startIndex - at);
    html += QString("<a href=\"event:%1,%2\"><b><u>%2</u></b></a>").arg(MsgLinkType::NUM, number);
    at = run.endIndex;
  }
  return htmlText_ = html + text.mid(at) + "</p>";
}

QString MsgItem::timeStr() const {
  return TimeShift::ShowTime(time);
}

bool MsgItem::isNote() const {
  using namespace ChatTypeDatas;
  return type == BELL_TYPE_TIP || type == BELL_TYPE_FKZJ || type == BELL_TYPE_YHTJ || type == BELL_TYPE_ZNTJ;
}

std::shared_ptr<MsgItem> MsgItem::tip(const QString& text) {
  const auto item = std::make_shared<MsgItem>();
  item->type = ChatTypeDatas::BELL_TYPE_TIP;
  item->text = text;
  item->time = Clock::instance().now();
  return item;
}

std::shared_ptr<MsgItem> MsgItem::failureTip(Unsent unsent, const MsgItem* message) {
  const auto item = tip(unsent == Unsent::PICTURE ? "图片没有发送成功，请重新发送" : "消息发送失败，请重新发送");
  if (!message) return item;
  item->msgid = message->msgid;
  item->time = message->time;
  return item;
}

}  // namespace velmora
