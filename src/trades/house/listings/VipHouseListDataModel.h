#pragma once

#include <set>

#include "house/bidding/Bidding.h"
#include "house/listings/VipHouseListViewEvent.h"
#include "model/AbstractHandleModel.h"
#include "model/VipUserInfo.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Fetches a member's listings and quotas, and pushes or refreshes listings in batches. Lists and
// counts belong to the screen that asked for them, and go with it.
class VipHouseListDataModel : public AbstractHandleModel {
 public:
  VipHouseListDataModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<EstateAuctionService> estateAuctionService;

 private:
  using Query = PageQuery<ListingSource>;
  using PageReply = Reply<Page<HousePostLstData>>;

  void getVipPostList(const Query& query, const PageReply& reply);
  void getVipPostListByPromotion(const Query& query, const PageReply& reply);
  void getBiddingList(const Query& query, const PageReply& reply);
  void getRemain(const char* path, const QString& vid, const Reply<int>& reply);

  void runBatch(const ListingOrder& order, const Reply<int>& reply);
  void operate(const ListingOrder& order, const QString& tid, const Reply<Nothing>& reply);
  void refreshUnderMark(int mark, const QString& tid, const Reply<Nothing>& reply);
  void announce(const ListingKind& kind, const Listing& listing);
  Call promotionService(const char* path, Parameters form);

  RelayCalls relay_;
  WebCalls web_;
  std::set<std::pair<const ListingKind*, QString>> unanswered_;  // by list and listing
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { unanswered_.clear(); });
};

}  // namespace velmora
