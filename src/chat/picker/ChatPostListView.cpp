/*
 * Keeps the look of the send button in step with the list's selection and hands the selected post
 * over when the merchant sends it. A discount from the panel is first written into the post in the
 * list, so the broadcast post already carries it.
 */
#include "chat/picker/ChatPostListView.h"

#include "chat/ChatEvents.h"
#include "chat/picker/ChatPostList.h"
#include "chat/picker/ConcessionPanel.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr Style UnEnabledButtonLabelStyle{.color = 0xFFD894, .size = 34, .fontName = fonts::LIGHT};
constexpr Style UnEnabledButtonStyle{.normalBackgroundAlpha = 0, .textStyle = &UnEnabledButtonLabelStyle};

}  // namespace

ChatPostListView::ChatPostListView() : Screen("选择帖子") {
  closingMotion = MotionType::SLIDE_TO_DOWN;
  headerBar->setReturnInfo("取消");
  posts_ = body->add<PagedList<ChatPostListItemRenderer>>(
      ChatPostListEvent::LOAD_POST_LIST_VIEW, Paging{.pageSize = ChatPostListModel::PAGE_NUM,
                                                     .empty = "抱歉！没有找到您已发布的信息，建议您先发布信息噢~",
                                                     .failed = "信息拉取失败，请稍后再试~",
                                                     .failedHint = "网络不稳定，请稍后再试"});
  posts_->onTap = [this](const auto&) { showSendButton(); };
  // A loaded page can change the rows, so the button is checked again here, not only after taps.
  posts_->onPage = [this](const auto&) { showSendButton(); };
  posts_->addEventListener(ChatPostListItemRenderer::CLICK_CONCESSION, [this](EventObject&) { chooseConcession(); });
  send_ = addAction("发送", [this] { send(); });
  showSendButton();
}

// Returns the selected post; null if no row is selected, or if the selected row is no post but, for example, an error
// message.
std::shared_ptr<ChatPostDataVO> ChatPostListView::picked() const {
  const auto row = std::dynamic_pointer_cast<ChatPostDataVO>(posts_->list->list->selectedItem());
  return row && row->promptState == PullDropListDataItem::DATA ? row : nullptr;
}

void ChatPostListView::showSendButton() {
  // Only the style changes. A tap with no post selected still reaches send(), which has to ignore
  // it.
  send_->setStyle(picked() ? styles::YellowButton_34_icon : UnEnabledButtonStyle);
}

void ChatPostListView::chooseConcession() {
  const auto post = picked();
  if (!post) return;
  // The callback keeps the post's id, so the discount goes to the post for which the panel was
  // opened, whatever is selected by then.
  ConcessionPanel::open(*this, post->concession, bound([this, id = post->postID](int tenths) {
    posts_->choose(id, [tenths](ChatPostDataVO& one) { one.concession = tenths; });
  }));
}

void ChatPostListView::send() {
  const auto post = picked();
  if (!post || !isCurrent()) return;
  // Closing may release the last other reference to this view, so keep it alive until the method
  // ends.
  const auto held = shared_from_this();
  // Set this before close(): a view that has sent a post leaves to the right, while a cancelled
  // one slides down.
  closingMotion = MotionType::SLIDE_TO_RIGHT;
  close();
  Framework::getInstance().broadcast(ChatEvent::SEND_POSTS_MESSAGE, post);
}

}  // namespace velmora
