/*
 * Shows a comment at the top and its conversation below, and sends the merchant's answer. The
 * panel asks for the conversation and passes each entry to append(), which draws it and decides
 * whether the reply bar is visible. answer() only sends the text; the new entry appears when the
 * stored answer comes back through showAnswer(). All these steps depend on talk_: its last entry
 * decides who may write, and its size decides which part of the conversation an answer belongs to.
 */
#include "shenghuo/comments/CommentManagementDetailView.h"

#include "runtime/Scroller.h"
#include "runtime/Stage.h"
#include "screens/Columns.h"
#include "shenghuo/Reports.h"
#include "shenghuo/ShopStyles.h"
#include "shenghuo/comments/CommentLevel.h"
#include "shenghuo/comments/CommentWindows.h"
#include "ui/alerts/Hints.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

constexpr double ITEM_GAP = 14, TALK_GAP = 20, REPLY_PADDING = 18, HAIR_LINE = 2;
constexpr QSizeF SUBMIT_SIZE{132, 72};
constexpr int LONGEST_ANSWER = 300;
constexpr Style ANSWER_FIELD{
    .fontFamily = fonts::LIGHT, .fontSize = 30, .fontColor = 0x40352D, .backgroundColor = 0xF5F2F0};

// The conversation about a comment, and the bar to answer what the customer has written last.
class CommentTalkPanel : public Panel {
 public:
  explicit CommentTalkPanel(const CommentPtr& comment) : comment_(comment) {
    fillParent();
    const auto column = addColumn(*body, HAIR_LINE);
    column->setPercentHeight(100);
    commentContainer_ = addScrollingColumn(*column, TALK_GAP, TALK_GAP);
    addReplyBar(*column);
    ask(CommentEvent::GET_COMMENT_DETAIL_INFO, comment->commentid, Cover::BUSY, [=, this](const CommentTalk& talk) {
      for (const CommentDetailInfoVO& block : talk) append(block);
    });
    hear(CommentEvent::REPLY_COMMENT_DETAIL_INFO,
         [this](const CommentAnswer& given, const QString& time) { showAnswer(given, time); });
  }

  // Stores the text under a key made from the comment's id. addReplyBar() reads it with the same
  // key, so an unfinished answer is back in the field when this comment is opened again.
  bool keepAnswer() const { return CommentAnswer::toComment(comment_->commentid).keep(replyInput_->text()); }
  bool isOnReplyBar(const Element* element) const { return replyGroup_->contains(element); }

 private:
  void addReplyBar(VGroup& column) {
    replyGroup_ = addLine(column);
    replyGroup_->setBackgroundColor(ShopStyles::PAPER);
    replyGroup_->setPadding(REPLY_PADDING, REPLY_PADDING);
    replyInput_ = replyGroup_->add<TextInput>(ANSWER_FIELD, "回复这位顾客");
    replyInput_->fillWidth(SUBMIT_SIZE.height());
    replyInput_->setPaddingLeft(REPLY_PADDING);
    replyInput_->setMaxChars(LONGEST_ANSWER);
    replyInput_->setText(CommentAnswer::toComment(comment_->commentid).kept());
    const auto submit = replyGroup_->add<Button>(ShopStyles::CommentCommitButton, "提交");
    submit->setSize(SUBMIT_SIZE.width(), SUBMIT_SIZE.height());
    submit->addEventListener(TouchEvent::CLICK, [this](EventObject&) { answer(); });
    // The bar stays hidden until append() finds an entry by the customer at the end. If the
    // conversation arrives empty, it is never shown.
    replyGroup_->setShown(false);
  }

  // The entry must be in talk_ before the checks below, since they look at its end. For a comment,
  // an answer and a follow-up, the sizes are 1, 2 and 3: the first gets the heading for a comment,
  // the third the one for a follow-up, and the bar is shown, hidden and shown again.
  void append(const CommentDetailInfoVO& block) {
    talk_.push_back(block);
    if (hasCustomersLastWord())
      commentContainer_->add<CommentWindow>(talk_.size() == 1 ? "顾客评价" : "顾客追评", block);
    else
      commentContainer_->add<ReplyCommentWindow>(block);
    replyGroup_->setShown(hasCustomersLastWord());
  }

  // Leaves the text in the field, so that it is not lost if sending fails. showAnswer() clears the
  // field once the answer has been stored.
  void answer() {
    const QString text = replyInput_->text();
    if (text.isEmpty()) return showWarning("回复信息不能为空～");
    ReportLog::report(ReportLogKey::SH_BUTTON_REPLY_COMMENT);
    stage()->setFocus(nullptr);
    ask(CommentEvent::REPLY_COMMENT_DETAIL_INFO, {comment_->commentid, comment_->commenttitle, text, subject()})
        .withoutSuccessHint();
  }

  bool hasCustomersLastWord() const {
    return !talk_.empty() && talk_.back().commentType == CommentDetailInfoVO::COMMENTTYPE_COMMENT;
  }
  // Tells which entry an answer sent now refers to. With the comment alone it is FIRST_COMMENT
  // (1); with a comment, an answer and a follow-up it is FOLLOW_UP (2). It must be read before the
  // answer itself is appended, as that changes the size.
  CommentAnswer::Subject subject() const {
    return talk_.size() == 1 ? CommentAnswer::FIRST_COMMENT : CommentAnswer::FOLLOW_UP;
  }

  void showAnswer(const CommentAnswer& given, const QString& time) {
    if (given.commentid != comment_->commentid) return;
    // Clears the field only if it still holds what was sent. Words that the merchant has changed
    // in the meantime remain.
    if (replyInput_->text() == given.replycontext) replyInput_->setText({});
    // If the reply bar is hidden or belongs to a later comment, do not add the answer: this screen gets it from the
    // server, as a part of the conversation.
    if (given.replayType != subject() || !replyGroup_->visible()) return;
    // Takes the focus from the input before append() hides the bar around it. The panel may be off
    // the stage when the answer arrives, hence the test of stage().
    if (stage() && isOnReplyBar(stage()->focus())) stage()->setFocus(nullptr);
    append({CommentDetailInfoVO::COMMENTTYOE_REPLY, given.replycontext, time});
    showLastBlock();
  }

  // The new block has no size until the layout has run. Without validateNow(), the end of the
  // scroll range would be the one from before the block was added. The cast requires that the
  // column is a direct child of its Scroller.
  void showLastBlock() {
    validateNow();
    auto& scroller = static_cast<Scroller&>(*commentContainer_->parent());
    scroller.setVerticalScrollPosition(scroller.maxScrollPosition());
    scroller.ensureVisible(*commentContainer_->childAt(commentContainer_->numChildren() - 1));
  }

  const CommentPtr comment_;
  std::shared_ptr<VGroup> commentContainer_;
  std::shared_ptr<HGroup> replyGroup_;
  std::shared_ptr<TextInput> replyInput_;
  CommentTalk talk_;  // the entries that are shown
};

}  // namespace

CommentManagementDetailView::CommentManagementDetailView(const CommentPtr& commentItem) : Screen("评价详情") {
  setBackgroundColor(ShopStyles::GROUND);
  commentGroup_ = addColumn(*body, HAIR_LINE);
  commentGroup_->setTop(0);
  commentGroup_->setBottom(0);

  const auto item = addColumn(*commentGroup_, ITEM_GAP, ShopStyles::MARGIN);
  item->setBackgroundColor(ShopStyles::PAPER);
  item->add<Label>(ShopStyles::WrappedTitle, commentItem->commenttitle)->setPercentWidth(100);
  const auto customer = addLine(*item);
  customer->add<Label>(ShopStyles::Remark, commentItem->commentuser)->setPercentWidth(100);
  customer->add<CommentLevel>()->initLevel(commentItem->commentlevel);

  const auto talk = commentGroup_->add<CommentTalkPanel>(commentItem);
  // Both lambdas hold a plain reference to the panel, which stays valid as long as the panel
  // remains in commentGroup_. keepUnsaved() calls this function without a test, so it has to be
  // set in the constructor.
  keepAnswer_ = [&talk = *talk] { return talk.keepAnswer(); };
  // A tap outside the reply bar ends the input. Taps on the bar are excepted, so that the focus is
  // not lost by touching the field.
  body->addEventListener(TouchEvent::CLICK, [this, &talk = *talk](EventObject& tap) {
    if (stage() && !talk.isOnReplyBar(dynamic_cast<Element*>(tap.target()))) stage()->setFocus(nullptr);
  });
  for (const char* type : {Stage::SOFT_KEYBOARD_ACTIVATE, Stage::SOFT_KEYBOARD_DEACTIVATE})
    addEventListener(type, listener(this, &CommentManagementDetailView::onKeyboard));
  ReportLog::report(ReportLogKey::SH_SHOW_VIEW_COMMENT_DETAIL);
}

// Serves both keyboard events. A keyboard that covers the lower 480 units has a top above 0, so
// the column ends 480 above the bottom and the reply bar stays in view; otherwise the column gets
// its full height back.
void CommentManagementDetailView::onKeyboard(EventObject&) {
  const QRectF& keyboard = stage()->softKeyboardRect();
  commentGroup_->setBottom(keyboard.top() > 0 ? keyboard.height() : 0);
}

}  // namespace velmora
