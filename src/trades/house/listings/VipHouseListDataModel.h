#pragma once

#include "house/bidding/Bidding.h"
#include "house/listings/VipHouseListViewEvent.h"
#include "model/AbstractHandleModel.h"
#include "model/VipUserInfo.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Fetches a member's listings and quotas, and pushes or refreshes listings in batches. Lists and counts belong to the
// screen that asked for them, and go with it.
class VipHouseListDataModel : public AbstractHandleModel {
 public:
  VipHouseListDataModel();

  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<EstateAuctionService> estateAuctionService;
  std::shared_ptr<MemberPosts> memberPosts;

 private:
  using Query = PageQuery<ListingSource>;
  using PageReply = Reply<Page<HousePostLstData>>;

  void getVipPostList(const Query& query, const PageReply& reply);
  void getVipPostListByPromotion(const Query& query, const PageReply& reply);
  void getBiddingList(const Query& query, const PageReply& reply);
  void getRemain(const char* path, const QString& vid, const Reply<int>& reply);

  void runBatch(const ListingOrder& order, const Reply<Nothing>& reply);

  RelayCalls relay_;
  WebCalls web_;
};

}  // namespace velmora
