/*
 * Draws one row of the system message list. The constructor creates the elements once and gives
 * them their places, and showRecord() then fills them from the current record. It sets each
 * changing text, visibility and margin on every call, so nothing remains from an earlier record.
 */
#include "chat/system/SystemMessageRenderer.h"

#include "model/SystemMessage.h"
#include "runtime/DLogger.h"
#include "runtime/Limits.h"
#include "ui/widgets/IMMessageDigital_Big.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr Style SystemMsgContentStyle{.color = 0x99928D, .size = 30, .fontName = fonts::LIGHT};
constexpr Style SystemMsgTitleStyle{.color = 0x40352D, .size = 35, .fontName = fonts::LIGHT, .maxLines = 1};
// The title ends 56 + 170 = 226 from the right edge, which leaves 170 for the time beside it. The
// second line has no time and runs on to 20 + 20 = 40, where the arrow begins.
constexpr double TEXT_LEFT = 48, TEXT_RIGHT = 56, TIME_ROOM = 170, ARROW_RIGHT = 20, ARROW_WIDTH = 20;
constexpr SlidingRow::Sizes ROW{.height = 115, .indent = 28, .lineLeft = TEXT_LEFT};
constexpr double FIRST_LINE = -23, SECOND_LINE = 22;  // distance of each line's middle from the middle of the row
// The dot covers 18 to 34 from the left, so it ends before the text at 48.
constexpr double DOT_LEFT = 18, DOT = 16;
constexpr int LONGEST_INFO = 20;

// Returns the two texts of a row: the title, and the line below it.
std::pair<QString, QString> linesOf(const SystemMessage& message) {
  using namespace SystemMessageType;
  switch (message.type) {
    case FRIEND_ADD:
      return {message.showname, getFriendAddVal(message.addState) + "."};
    case FRIEND_ADD_ACK:
      return {message.showname, getFriendAddAckVal(message.ackVal) + "."};
    case SYS_BROADCAST:
      return {SYS_BROADCAST_STR, message.title};
    case SYS_PUSH:
      return {SYS_PUSH_STR, message.title};
    // The row stays in the list with two empty lines, and still shows its time.
    default:
      DLogger::log("未知的系统消息");
      return {};
  }
}

}  // namespace

SystemMessageRenderer::SystemMessageRenderer() : SlidingRow(ROW) {
  const auto addLine = [this](const Style& style, double line, double right) {
    const auto label = content->add<Label>(style);
    label->setVerticalCenter(line);
    label->setRight(right);
    return label;
  };
  title_ = addLine(SystemMsgTitleStyle, FIRST_LINE, TEXT_RIGHT + TIME_ROOM);
  title_->setLeft(TEXT_LEFT);
  info_ = addLine(SystemMsgContentStyle, SECOND_LINE, ARROW_RIGHT + ARROW_WIDTH);
  info_->setLeft(TEXT_LEFT);
  time_ = addLine(SystemMsgContentStyle, FIRST_LINE, TEXT_RIGHT);
  // Runs when the row object is created, not for each record, so the time does not fade in again
  // when the row is refilled.
  timeEntry_.run(0, 1, {}, [this](double alpha) { time_->setAlpha(alpha); });

  // The group carries the place and visibility of the dot, so showRecord() can hide it without
  // touching the badge inside.
  const auto dotPlace = content->add<Group>();
  const auto dot = dotPlace->add<IMMessageDigital_Big>();
  dot->hideTheInfo();
  dot->setMessageNumber(1);
  dot->setSize(DOT, DOT);
  dotPlace->setLeft(DOT_LEFT);
  dotPlace->setVerticalCenter(FIRST_LINE);
  unread_ = dotPlace;
  arrow_ = content->add<BitmapImage>("resource3_0/icon/rightArrow.png");
  arrow_->setMiddleRight(ARROW_RIGHT);
}

void SystemMessageRenderer::showRecord() {
  const auto& row = record<SystemMessageData>();
  const SystemMessage& message = *row.msg.value();
  const auto [title, info] = linesOf(message);
  title_->setText(title);
  // A text of exactly 20 characters is shown whole. One of 21 is cut to the limit and gets the
  // dots.
  info_->setText(info.size() > LONGEST_INFO ? limits::cut(info, LONGEST_INFO) + " ..." : info);
  time_->setText(TimeShift::ShowTime(message.recvTime));
  // An unread message has markread -1, and SystemMessageModel::open() sets it to 1.
  unread_->setVisible(message.markread == -1 && !row.isEditting);
  // Hiding the arrow frees 40 at the right edge. The second line takes 28 of it, the indent of the
  // row, and keeps a margin of 12.
  arrow_->setVisible(!row.isEditting);
  // While the list is edited, the row is indented. So that this text keeps its width, it then extends into the place of
  // the hidden arrow.
  info_->setRight(ARROW_RIGHT + ARROW_WIDTH - (row.isEditting ? ROW.indent : 0));
}

}  // namespace velmora
