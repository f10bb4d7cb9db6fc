/*
 * Draws a proposed job as a card of two lines: a tick box with the title beside the salary, and
 * the description below. Taps on the three parts go to one callback, which gets the part and the
 * job.
 */
#include "zp/batch/ZPRecruitJobsListItemRenderer.h"

#include "ui/styles/LabelStyles.h"
#include "zp/ZPStyles.h"
#include "zp/parts/CommonPickers.h"

namespace velmora {
namespace {

// Two lines of 86 take 172 of the 200, which leaves a gap of 28 below each card.
constexpr double CARD_HEIGHT = 200, CARD_LINE_HEIGHT = 86, SALARY_GAP = 20, DESCRIPTION_LEFT = 50, ARROW_ROOM = 70;
constexpr QRgb CARD_COLOR = 0xFFFFFF, CARD_RULE = 0xE5E1DE;

// Works on a copy, so the shared style that is passed in stays as it is.
constexpr Style flushRight(Style style) {
  style.textfieldautosize = "right";
  return style;
}

}  // namespace

ZPRecruitJobsListItemRenderer::ZPRecruitJobsListItemRenderer(OnTap tapped)
    : RecordRow(CARD_HEIGHT),
      tapped_(std::move(tapped)),
      title_(content->add<TickArea>(TickArea::BOX, tapOn(CHECK))),
      salary_(addValue(WAGE, 0, 0)),
      description_(addValue(INPUT, DESCRIPTION_LEFT, CARD_LINE_HEIGHT)) {
  // Without a left edge the label is held only at its right, so it can be as wide as its text.
  salary_->setLeft({});
  title_->setHeight(CARD_LINE_HEIGHT);
}

std::function<void()> ZPRecruitJobsListItemRenderer::tapOn(Part part) {
  return [this, part] {
    // The record is read at the time of the tap, not when the handler is made; a row without a
    // record ignores taps.
    if (data()) tapped_(part, std::static_pointer_cast<ZPBatchPublishVo>(data()));
  };
}

// Adds a value that can be changed by a tap. The whole stripe reacts, so that an empty value can be tapped, too.
std::shared_ptr<Label> ZPRecruitJobsListItemRenderer::addValue(Part part, double left, double top) {
  const auto stripe = content->add<TapArea>(tapOn(part));
  stripe->setLeft(left);
  stripe->setRight(0);
  stripe->setTop(top);
  stripe->setHeight(CARD_LINE_HEIGHT);
  const auto arrow = stripe->face->add<BitmapImage>("resource3_0/icon/rightArrow.png");
  arrow->setMiddleRight(MARGIN);
  const auto value = stripe->face->add<Label>();
  value->setLeft(0);
  value->setRight(ARROW_ROOM);
  value->setVerticalCenter(0);
  return value;
}

// Gives the title all the width that the salary leaves.
void ZPRecruitJobsListItemRenderer::layoutContents(double width, double height) {
  // With a width of 720 and a salary 150 wide, the title gets 720 - 70 - 150 - 20 = 480, and the
  // salary's stripe starts there.
  const double titleWidth = width - ARROW_ROOM - salary_->preferredWidth() - SALARY_GAP;
  title_->setWidth(titleWidth);
  // The label lies in the face of its stripe, so the stripe is two parents up.
  salary_->parent()->parent()->setLeft(titleWidth);
  RecordRow::layoutContents(width, height);
}

void ZPRecruitJobsListItemRenderer::show(const ZPBatchPublishVo& proposed) {
  using namespace styles;
  title_->setTicked(proposed.isSelect);
  // Line breaks and repeated spaces become single spaces for display; the job's own text is
  // unchanged.
  title_->caption->setText(proposed.job.jobTitle.simplified());
  salary_->setStyle(flushRight(proposed.isSelect ? ZPBlackLabel_34 : ZPGrayLabel_34));
  salary_->setText(monthlySalary(proposed.job.sal));
  description_->setStyle(flushRight(proposed.isSelect ? BlackLabel_30 : GrayLabel_30));
  description_->setText(proposed.job.jobinfo.simplified());
}

void ZPRecruitJobsListItemRenderer::drawBackground(double width, double height) {
  graphics().drawGround(width, 2 * CARD_LINE_HEIGHT, CARD_COLOR);
  graphics().beginFill(GROUND);
  graphics().drawRect(0, 2 * CARD_LINE_HEIGHT, width, height - 2 * CARD_LINE_HEIGHT);
  graphics().beginFill(CARD_RULE);
  graphics().drawRect(MARGIN, CARD_LINE_HEIGHT, width - MARGIN, 1);
}

}  // namespace velmora
