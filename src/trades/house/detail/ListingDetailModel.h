#pragma once

#include "house/detail/ListingDetail.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Requests the state of a listing, and writes it into the listing's record. When the broker has changed a listing, for
// example marked it as tax-free, updates the record and sends POST_STATUS_CHANGE_SUCCESS, by which the screens update
// themselves.
class ListingDetailModel : public AbstractHandleModel {
 public:
  ListingDetailModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<EstateAuctionService> estateAuctionService;
  std::shared_ptr<MemberPosts> memberPosts;

  void changeEnded(const MemberPost& post, const QString& change, bool isDone);

 private:
  void getMarks(const ListingSubject& subject, const Reply<Nothing>& reply);
  void getVipNoteStateInfo(const ListingSubject& subject, const Reply<Nothing>& reply);
  void getPostOtherStateInfo(const ListingSubject& subject, const Reply<std::optional<ListingPromotions>>& reply);
  void getBids(const ListingSubject& subject, const Reply<Nothing>& reply);

  RelayCalls relay_;
  WebCalls web_;
  // Counts the changes of listings. If it has increased while the answer about a listing's marks or its push was
  // awaited, that answer may be outdated, and the request is sent again.
  quint64 changes_ = 0;
};

}  // namespace velmora
