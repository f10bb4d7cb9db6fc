#pragma once

#include "chat/picker/ChatPostDataVO.h"
#include "model/AbstractHandleModel.h"
#include "screens/Page.h"
#include "screens/ScreenController.h"
#include "services/calls/LineCalls.h"

namespace velmora {

namespace ChatPostListEvent {
inline constexpr PageRequest<ChatPostDataVO> LOAD_POST_LIST_VIEW{"load_post_list_view"};
}

// Loads the merchant's posts that are shown or under review, page by page.
class ChatPostListModel : public AbstractHandleModel {
 public:
  static constexpr int PAGE_NUM = 35;  // posts on a page

  ChatPostListModel();

 private:
  LineCalls line_;
};

class ChatPostListController : public ScreenController {
 public:
  void showPostListView();
};

}  // namespace velmora
