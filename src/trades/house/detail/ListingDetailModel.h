#pragma once

#include "house/detail/ListingDetail.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Reads one listing at a time, into the listing that was asked about. What has been done to a listing it writes there
// too, and tells the lists, whatever screen is open by then.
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
  quint64 changes_ = 0;  // a state that was asked for before the last one is out of date
};

}  // namespace velmora
