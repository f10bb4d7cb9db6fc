/*
 * Turns a recording's status into a row of icon, text and warning sign. The status is observable:
 * a change calls the notifier set in the constructor, which requests commitProperties() to choose
 * the visible parts, the colours and the text. layoutContents() then places the row, mirrored for
 * the merchant's own messages.
 */
#include "chat/view/box/MsgVoiceDisplayer.h"

namespace velmora {
namespace {

constexpr double ICON = 36, GAP = 10;

constexpr Style OWN{.color = 0x66584E, .size = 34, .fontName = fonts::LIGHT};
constexpr Style RECEIVED{.color = 0xFFFFFF, .size = 34, .fontName = fonts::LIGHT};
constexpr Style WARNING{.color = 0xE0301E, .size = 34, .fontName = fonts::LIGHT};
constexpr Style WARNING_ON_GREY{.color = 0xFFE0DA, .size = 34, .fontName = fonts::LIGHT};

QString tipOf(const MsgVoiceData& voice) {
  switch (const int status = voice.voiceStatus) {
    case MsgVoiceData::READY:
    case MsgVoiceData::PLAYING:
    case MsgVoiceData::SENDING:
    case MsgVoiceData::LOADING:
      // Adding 500 rounds to the nearest second: 2499 gives 2 and 2500 gives 3.
      return QString::number((voice.voiceDuration + 500) / 1000) + "''";
    case MsgVoiceData::NO_STORAGE:
      return "无SD卡";
    case MsgVoiceData::CANNOT_PLAY:
      return "语音损坏";
    case MsgVoiceData::SEND_FAILED:
      return "上传失败";
    case MsgVoiceData::LOAD_FAILED:
      return "下载失败";
    default:
      // An unknown status shows its number, so the text is not left empty.
      return "错误" + QString::number(status);
  }
}

}  // namespace

MsgVoiceDisplayer::MsgVoiceDisplayer(const std::shared_ptr<MsgVoiceData>& voice)
    : myMsgVoiceItem(voice),
      busy(add<BusyIndicator>(ICON, isOwn() ? 0x66584E : 0xFFFFFF)),
      animation(add<DynamicImage>()),
      warning(add<Label>(WARNING, "!")),
      tip(add<Label>(OWN)) {
  // The parts take no taps of their own, so a tap counts for the whole row.
  mouseChildren = false;
  busy->setVisible(false);
  warning->setVisible(false);
  // The notifier must be kept in a member: destroying it ends the subscription.
  follow_ = myMsgVoiceItem->voiceStatus.addNotifier([this] { invalidateProperties(); });
}

void MsgVoiceDisplayer::commitProperties() {
  Component::commitProperties();
  const int status = myMsgVoiceItem->voiceStatus;
  // Relies on the order of the status values: whatever lies outside READY to LOADING counts as
  // failed, even an unknown status.
  const bool failed = status < MsgVoiceData::READY || status > MsgVoiceData::LOADING;
  const bool moves = status == MsgVoiceData::SENDING || status == MsgVoiceData::LOADING;
  QStringList frames;
  // Gives the frames 3, 1, 2, 3, so file 3 is both the first and the last.
  for (int i = 0; i < 4; ++i)
    frames << QString("resource3_0/chat/voice%1%2.png").arg(isOwn() ? "Send" : "Get").arg(i == 0 ? 3 : i);
  animation->setDataArrC(frames);
  status == MsgVoiceData::PLAYING ? animation->start() : animation->ready();
  // The waves and the busy indicator share one place, so exactly one of them is visible.
  animation->setVisible(!moves);
  busy->setVisible(moves);
  warning->setVisible(failed);
  warning->setStyle(isOwn() ? WARNING : WARNING_ON_GREY);
  tip->setStyle(!failed ? (isOwn() ? OWN : RECEIVED) : isOwn() ? WARNING : WARNING_ON_GREY);
  tip->setText(tipOf(*myMsgVoiceItem));
  invalidateLayout();
}

void MsgVoiceDisplayer::measure() {
  // A tip 50 wide and a sign 10 wide give 10 + 50 + 36 + 30 = 126. The third gap stays free at the
  // row's end.
  setMeasuredSize(std::round(getElementPreferredWidth(*warning) + getElementPreferredWidth(*tip) + ICON + 3 * GAP),
                  std::max(ICON, getElementPreferredHeight(*tip)));
}

// Places the parts in a row: the waves, the duration or the error, and the warning sign. The row begins at the right
// edge for the merchant's own messages, else at the left edge.
void MsgVoiceDisplayer::layoutContents(double width, double height) {
  double at = 0;
  const auto place = [&](Element& part, double wide, double high) {
    setElementSize(part, wide, high);
    // Mirrors the offset for own messages: in a row 126 wide, the icon at offset 0 goes to 126 - 0
    // - 36 = 90.
    setElementPosition(part, std::round(isOwn() ? width - at - wide : at), std::round((height - high) / 2));
  };
  place(*animation, ICON, ICON);
  place(*busy, ICON, ICON);
  at += ICON + GAP;
  place(*tip, getElementPreferredWidth(*tip), getElementPreferredHeight(*tip));
  // Uses the width that place() has just set, so the tip must be placed before the sign.
  at += tip->width() + GAP;
  place(*warning, getElementPreferredWidth(*warning), getElementPreferredHeight(*warning));
}

}  // namespace velmora
