#pragma once

#include "car/posts/CarListEvent.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Reads the dealer's posts. Also refreshes posts on the site, and pushes them, which means that the site's lists show
// them for some days. Each change is sent as an event, so that all open screens show it.
class CarIMSocketManager : public AbstractHandleModel {
 public:
  using Counts = QHash<int /*postType*/, quint32>;

  CarIMSocketManager();

  void getInfoCount(const Reply<Counts>& reply);
  void getPushesLeft(const Reply<int>& reply);
  void getFreeRefreshCount(const QString& postID, const Reply<quint32>& reply);
  void queryJingZhunStates(const QString& postID, const Reply<ClickPromotionStatus>& reply);

  // Called when one of the changes in MemberPostChange has ended. Broadcasts POST_DELETED if the post was deleted.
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
  // Reads the promotion statuses for the list of promoted posts. Its requests are cancelled when that list is read
  // anew.
  LineCalls states_;
  // Posts whose promotion status was broadcast while `states_` was reading the statuses. For these posts, the answers
  // to `states_` may be out of date, and are ignored.
  QSet<QString> told_;
};

}  // namespace velmora
