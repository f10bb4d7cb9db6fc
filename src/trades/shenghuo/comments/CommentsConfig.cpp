#include "contacts/ContactEvents.h"
#include "events/ChatListEvent.h"
#include "model/Chat.h"
#include "screens/ScreenOpener.h"
#include "shenghuo/ShenghuoConfig.h"
#include "shenghuo/comments/CommentManagementDetailView.h"
#include "shenghuo/comments/CommentManagementView.h"
#include "shenghuo/comments/CommentModels.h"
#include "shenghuo/comments/CommentReaders.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

// Opens the screen of comments, also when the merchant taps the notification about a new comment. When the server
// pushes a new comment, passes it to this screen if it is in front, and lets the model show the notification.
class CommentManagementViewController : public ScreenOpener {
 public:
  void reviceCommentMsg(const QString& push) {
    const auto list = std::dynamic_pointer_cast<CommentManagementView>(ViewNavigator::instance().currentView());
    if (list) list->setLastComments(CommentReaders::pushedComment(push));
    HandleToken::make(CommentEvent::ANNOUNCE_COMMENT, {})->req(model);
    framework->broadcast(CommentEvent::LAST_COMMENT_REVICED);
  }

  void showCommentListViewByPushMsg(int subType) {
    if (subType == SkipSubType::SH_COMMENT_MSG) openAnew<CommentManagementView>();
  }
};

}  // namespace

void ShenghuoConfig::declareComments() {
  using Controller = CommentManagementViewController;
  bean<CommentsListModel>("commentListModel")
      .with(&CommentsListModel::notificationManager, "notificationExtentionManager");
  bean<CommentDetailModel>("commonDetailModel");
  bean<Controller>("shcommentManagementViewController")
      .with(&Controller::model, "commentListModel")
      .on(SHEvent::SHOW_COMMENTMANAGEMENT_VIEW, &ScreenController::open<CommentManagementView>)
      .on(ChatListEvent::LAST_COMMENT_PUSH_MSG, &Controller::reviceCommentMsg)
      .on(IMEvent::SHOW_COMMOM_TYPE, &Controller::showCommentListViewByPushMsg);
  bean<ScreenController>("shcommentManagementDetailViewController")
      .with(&ScreenController::model, "commonDetailModel")
      .on(SHEvent::SHOW_COMMENTMANAGEMENTDETAIL_VIEW, &ScreenController::open<CommentManagementDetailView, CommentPtr>);
}

}  // namespace velmora
