/*
 * Answers the list's page requests by asking the vip service for the merchant's posts and turning
 * the reply into rows. A failed reply is handed on as a failure, so the list can tell it from a
 * page without posts.
 */
#include "chat/picker/ChatPostList.h"

#include "chat/picker/ChatPostListView.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr std::initializer_list<int> SHOWN_OR_UNDER_REVIEW = {1, 3, 11, 12};

Outcome<Page<ChatPostDataVO>> pickablePosts(const Outcome<GetPostListResp>& listed) {
  if (!listed) return listed.failure();
  Page<ChatPostDataVO> page;
  for (const PostInfo& info : listed->postList) {
    ChatPostDataVO& post = *page.rows.emplace_back(std::make_shared<ChatPostDataVO>());
    post.postID = info.postId;
    post.postTitle = info.title;
    // A time that cannot be converted leaves `postDate` empty; the post is still listed.
    if (const auto posted = TimeShift::fromSeconds(QString::number(info.time)))
      post.postDate = TimeShift::getTimeByFormat("MM-DD", *posted);
    post.cateID = info.cate_id;
  }
  return page;
}

}  // namespace

ChatPostListModel::ChatPostListModel() {
  serve(ChatPostListEvent::LOAD_POST_LIST_VIEW, [this](const PageQuery<>& page, auto answer) {
    GetPostListReq request;
    request.state = SHOWN_OR_UNDER_REVIEW;
    request.pageNum = page.number;
    request.pageSize = page.size;
    // The lambda holds its own copy of `answer`, so a reply goes to the page query it was asked
    // for.
    line_.ask<GetPostListResp>(IMSocket::vip(), &IVip::getPostlist, request,
                               [answer](const auto& listed) { answer(pickablePosts(listed)); });
  });
}

void ChatPostListController::showPostListView() {
  show(std::make_shared<ChatPostListView>(), MotionType::SLIDE_TO_UP);
}

}  // namespace velmora
