/*
 * Fills a desk row by the type of its record: a comment or a message puts its own texts and icon
 * into the parts inherited from the appointment row, and other records are left to the base class.
 * measure() draws a similar line for the height.
 */
#include "shenghuo/desk/SHDeskListRenderer.h"

#include "contacts/KeptMessage.h"
#include "model/Chat.h"
#include "runtime/Limits.h"
#include "shenghuo/TimeFormatUtil.h"
#include "shenghuo/comments/Comments.h"

namespace velmora {
namespace {

constexpr double MESSAGE_HEIGHT = 150;

}  // namespace

void SHDeskListRenderer::fill() {
  if (const auto* const comment = dynamic_cast<CommentInfoVO*>(data().get())) return showComment(*comment);
  if (const auto* const row = dynamic_cast<RecentMessageListVo*>(data().get())) return showMessage(*row);
  AppointmentViewRender::fill();
}

void SHDeskListRenderer::showComment(const CommentInfoVO& comment) {
  const QString words =
      comment.commentuser + ":" + QString::number(comment.commentlevel) + "分 " + comment.commentcontext;
  showTexts(comment.commenttitle, TimeFormatUtil::formatTime(comment.commenttime),
            limits::cut(words, KeptMessage::LONGEST).simplified());
  icon_->setImgSouce("resource3_0/shenghuo/dingdanyipingjia.png");
  // Clears a count that a message shown earlier may have left on the icon.
  icon_->setCount(0);
}

void SHDeskListRenderer::showMessage(const RecentMessageListVo& row) {
  showTexts(row.title, TimeFormatUtil::formatTime(KeptMessage::timeOf(row)), KeptMessage::line(row.newMessageDis));
  icon_->show(row);
  // Must follow show(), so that this picture replaces any set there.
  if (row.type > RecentMessageType::RECENT_MESSAGE_CHATMESSAGE)
    icon_->setImgSouce("resource3_0/shenghuo/footprints.png");
}

void SHDeskListRenderer::measure() {
  AppointmentViewRender::measure();
  // Prompts and appointments keep the height that the base class measured.
  if (!isPrompt() && !dynamic_cast<OrderVO*>(data().get())) setMeasuredSize(measuredWidth(), MESSAGE_HEIGHT);
}

}  // namespace velmora
