/*
 * Draws the round button from the state it is given: caption, colour, spinning ring and whether it
 * takes taps all follow from the status. It has no tap handler of its own.
 */
#include "zp/optimize/ZPOptimizeButton.h"

namespace velmora {
namespace {

constexpr double DIAMETER = 260;
constexpr qint64 TURN_MS = 800;
constexpr Style BUTTON_CAPTION{.color = 0xFFFFFF, .size = 34, .fontName = fonts::MEDIUM};

const char* captionOf(ZPStatusType status) {
  switch (status) {
    case ZPStatusType::STATUS1:
      return "一键优化";
    case ZPStatusType::STATUS6:
      return "检测中…";
    case ZPStatusType::STATUS9:
      return "优化中…";
    // Covers the states in which no jobs wait and nothing is under way, such as after a failed
    // check or a finished run.
    default:
      return "再次检测";
  }
}

}  // namespace

ZPOptimizeButton::ZPOptimizeButton()
    : face_(add<RichBitmapImage>()),
      ring_(add<RichBitmapImage>("resource3_0/zp/desk_optimize_blue_loading.png")),
      caption_(add<Label>(BUTTON_CAPTION)) {
  setSize(DIAMETER, DIAMETER);
  mouseChildren = false;
  caption_->centerInParent();
}

void ZPOptimizeButton::show(const ZPOptimizeInfo& info) {
  caption_->setText(captionOf(info.optimizeStatus));
  face_->setSource(info.isAtWork() ? "resource3_0/zp/desk_optimize_blue_normal.png"
                                   : "resource3_0/zp/desk_optimize_green_normal.png");
  mouseEnabled = !info.isAtWork();
  spin(info.isAtWork());
}

void ZPOptimizeButton::spin(bool on) {
  ring_->setVisible(on);
  if (!on) return turning_.stop();
  // Takes the angle from the clock instead of adding steps, so late frames do not slow the turn,
  // and a repeated show() does not make it jump. 200 ms into a turn gives 90 degrees.
  turning_.repeat(Clock::FRAME_MS,
                  [this] { ring_->setRotation(360.0 * double(Clock::instance().ticks() % TURN_MS) / TURN_MS); });
}

}  // namespace velmora
