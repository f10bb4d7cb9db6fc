/*
 * Lays out the lines of the optimisation screens and folds long lists of jobs. An OptimizeLine
 * keeps its text clear of what stands at its right end. FoldedJobs leaves the making of a line to
 * the caller's function, which it calls again after a tap for the jobs held back.
 */
#include "zp/optimize/OptimizeRows.h"

#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double LINE_HEIGHT = 90, LINE_MARGIN = 30, SIGN_ROOM = 60, REMARK_ROOM = 100;
constexpr QRgb SEPARATOR = 0xD6D1CD;
constexpr qsizetype SHOWN_AT_FIRST = 3;
constexpr Style SHOW_ALL{.color = 0xF0A422, .size = 30, .fontName = fonts::LIGHT, .textfieldautosize = "center"};

}  // namespace

OptimizeLine::OptimizeLine(const Style& style, const QString& text)
    : label(add<Label>(style, text)), sign_(add<RichBitmapImage>()) {
  fillWidth(LINE_HEIGHT);
  mouseChildren = false;
  label->setSides(LINE_MARGIN);
  label->setVerticalCenter(0);
  sign_->setMiddleRight(LINE_MARGIN);
}

void OptimizeLine::setSign(const QString& source) {
  sign_->setSource(source);
  // Never reduces the room: after addRemark() the text already ends 190 from the right, and the 90
  // that the icon needs must not undo that.
  label->setRight(std::max(*label->right(), LINE_MARGIN + SIGN_ROOM));
}

void OptimizeLine::addRemark(const QString& text) {
  const auto remark = add<Label>(styles::GrayLabel_30, text);
  remark->setMiddleRight(LINE_MARGIN + SIGN_ROOM);
  label->setRight(LINE_MARGIN + SIGN_ROOM + REMARK_ROOM);
}

void OptimizeLine::onTap(std::function<void()> tapped) {
  addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
}

void OptimizeLine::drawBackground(double width, double height) {
  graphics().drawGround(width, height, 0xFFFFFF);
  graphics().beginFill(SEPARATOR);
  graphics().drawRect(0, 0, width, 1);
}

FoldedJobs::FoldedJobs(qsizetype count, const AddLine& addLine) {
  setPercentWidth(100);
  setGap(0);
  for (qsizetype i = 0; i < std::min(count, SHOWN_AT_FIRST); ++i) addLine(*this, i);
  if (count <= SHOWN_AT_FIRST) return;
  // A raw pointer, because the handler is stored in this very line: a shared pointer captured
  // there would keep the line alive for ever.
  OptimizeLine* const showAll = add<OptimizeLine>(SHOW_ALL, "查看全部").get();
  showAll->onTap([=, this] {
    // Once hidden, the line takes no second tap, which would add the same jobs again. With 5 jobs,
    // indexes 3 and 4 follow here.
    showAll->setShown(false);
    for (qsizetype i = SHOWN_AT_FIRST; i < count; ++i) addLine(*this, i);
    onShowAll();
  });
}

}  // namespace velmora
