#include "chat/view/box/MessageBoxZFDJJ.h"

namespace velmora {

void MessageBoxZFDJJ::commitProperties() {
  MessageBoxCommon::commitProperties();
  if (data()) countDown_->startWithTimer(data()->djjCountDownTimerObject);
}

// Places the countdown beside the bubble: level with the first line of text, or in the middle for a voice message.
void MessageBoxZFDJJ::layoutContents(double width, double height) {
  MessageBoxCommon::layoutContents(width, height);
  const double room = ownerW - width + AutoCountDownLabel::LEAST_WIDTH;
  setElementSize(*countDown_, std::min(AutoCountDownLabel::MOST_WIDTH, room), AutoCountDownLabel::HEIGHT);
  setElementPosition(*countDown_, width, voice ? (height - AutoCountDownLabel::HEIGHT) / 2 : padding);
}

}  // namespace velmora
