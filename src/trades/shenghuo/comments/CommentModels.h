#pragma once

#include "contacts/NotificationExtentionManager.h"
#include "model/AbstractHandleModel.h"
#include "services/changes/Changes.h"
#include "shenghuo/ShopCalls.h"
#include "shenghuo/comments/Comments.h"

namespace velmora {

// Reads the comments on the shop, page by page, and the shop's rating.
class CommentsListModel : public AbstractLogicModel {
 public:
  CommentsListModel();

  std::shared_ptr<NotificationExtentionManager> notificationManager;

 private:
  Call list(const PageQuery<QString>& page);
  void fetchFirstPage(const PageQuery<QString>& page, const Answer<Page<CommentInfoVO>>& answer);
  void fetchLatest(const Answer<CommentPtr>& answer);
  void notificationMsg();

  ShopCalls site_;
};

// Reads the conversation about one comment, and sends the merchant's answer.
class CommentDetailModel : public AbstractHandleModel {
 public:
  CommentDetailModel();

 private:
  void getTalk(const QString& id, const Reply<CommentTalk>& reply);
  void defineAnswer();

  ShopCalls site_;
};

}  // namespace velmora
