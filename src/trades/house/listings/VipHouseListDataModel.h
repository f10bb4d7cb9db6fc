#pragma once

#include "house/bidding/Bidding.h"
#include "house/listings/VipHouseListViewEvent.h"
#include "model/AbstractHandleModel.h"
#include "model/VipUserInfo.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Requests the listings of a broker with a paid membership, and the remaining quotas. Also refreshes several listings
// at once, or pushes them, which means that the site's lists show them for some days.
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
