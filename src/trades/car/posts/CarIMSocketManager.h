#pragma once

#include "car/posts/CarListEvent.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Asks the IM server for the dealer's posts, and refreshes and pushes them. What changes of a post is broadcast, so
// that it shows also when the screen that asked has been covered.
class CarIMSocketManager : public AbstractHandleModel {
 public:
  using Counts = QHash<int /*postType*/, quint32>;

  CarIMSocketManager();

  void getInfoCount(const Reply<Counts>& reply);
  void getPushesLeft(const Reply<int>& reply);
  void getFreeRefreshCount(const QString& postID, const Reply<quint32>& reply);
  void queryJingZhunStates(const QString& postID, const Reply<ClickPromotionStatus>& reply);

  // Lists and detail let it go.
  void changeEnded(const MemberPost& post, const QString& change, bool isDone);

  void promotionTold(const QString& postID, ClickPromotionStatus) { told_.insert(postID); }

  std::shared_ptr<MemberPosts> memberPosts;

 private:
  using Query = PageQuery<const CarListKind*>;
  using Verdict = Outcome<QString> (*)(const Json&);

  void getList(const Query& query, const Reply<Page<MyPostListDataVo>>& reply);
  void getClickPromotionStates(const std::vector<OwnCar>& posts);
  void defineChanges();
  void operate(const QString& postID, int operation, int days, Verdict verdict, const Reply<QString>& reply);
  void operateBatchPush(const QList<MemberPush>& pushes, const Reply<Nothing>& reply);

  LineCalls line_, counts_;
  LineCalls states_;    // of the promoted posts that came last
  QSet<QString> told_;  // those of which something newer is known
};

}  // namespace velmora
