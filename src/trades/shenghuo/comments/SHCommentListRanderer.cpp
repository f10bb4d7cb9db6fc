/*
 * Draws one row in the list of comments: nickname, stars and time on the first line, then an
 * excerpt and the title. The constructor builds the labels once, and show() fills them from a
 * comment. A row that serves as a prompt keeps the inherited size and has no background.
 */
#include "shenghuo/comments/SHCommentListRanderer.h"

#include "contacts/KeptMessage.h"
#include "runtime/Limits.h"
#include "screens/Columns.h"
#include "shenghuo/ShopStyles.h"
#include "shenghuo/TimeFormatUtil.h"

namespace velmora {
namespace {

constexpr Style EXCERPT{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT, .wordWrap = true, .maxLines = 2};
constexpr Style NICKNAME{.color = 0x66452E, .size = 28, .fontName = fonts::MEDIUM, .maxLines = 1};
constexpr Style ROW_TIME{.color = 0x99928D, .size = 24, .fontName = fonts::HELVETICA, .textfieldautosize = "right"};
constexpr double EXCERPT_GAP = 10, ROW_TIME_WIDTH = 76;

}  // namespace

SHCommentListRanderer::SHCommentListRanderer() : Pressable(0) {
  const auto column = addColumn(*content, EXCERPT_GAP, MARGIN);
  const auto heading = addLine(*column);
  nickname_ = heading->add<Label>(NICKNAME);
  stars_ = heading->add<CommentLevel>();
  time_ = heading->add<Label>(ROW_TIME);
  time_->setWidth(ROW_TIME_WIDTH);
  text_ = column->add<Label>(EXCERPT);
  title_ = column->add<Label>(ShopStyles::Remark);
  for (const auto& label : {nickname_, text_, title_}) label->setPercentWidth(100);
}

// Sets each label even if its value is empty, so that nothing remains from a comment shown before.
void SHCommentListRanderer::show(const CommentInfoVO& comment) {
  nickname_->setText(comment.commentuser);
  stars_->initLevel(comment.commentlevel);
  time_->setText(TimeFormatUtil::formatTime(comment.commenttime));
  // Limits the text before it reaches the label, which shows at most two lines.
  text_->setText(limits::cut(comment.commentcontext, KeptMessage::LONGEST));
  title_->setText(comment.commenttitle);
}

// The inherited measurement must run first: its width is kept, and only the height is replaced by
// that of the content.
void SHCommentListRanderer::measure() {
  Pressable::measure();
  if (!isPrompt()) setMeasuredSize(measuredWidth(), content->measuredHeight());
}

void SHCommentListRanderer::drawBackground(double, double) {
  isPrompt() ? graphics().clear() : drawGround(PLAIN, MARGIN);
}

}  // namespace velmora
