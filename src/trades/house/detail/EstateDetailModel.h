#pragma once

#include "house/detail/EstateDetail.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Reads one listing at a time, into the listing that was asked about. What has been done to a listing it writes there
// too, and tells the lists, whatever screen is open by then.
class EstateDetailModel : public AbstractHandleModel {
 public:
  EstateDetailModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<EstateAuctionService> estateAuctionService;
  std::shared_ptr<MemberPosts> memberPosts;

  void changeEnded(const MemberPost& post, const QString& change, bool isDone);

 private:
  void getMarks(const Estate& estate, const Reply<Nothing>& reply);
  void getPushState(const Estate& estate, const Reply<Nothing>& reply);
  void getPostOtherStateInfo(const Estate& estate, const Reply<std::optional<EstatePromotions>>& reply);
  void getBids(const Estate& estate, const Reply<Nothing>& reply);

  RelayCalls relay_;
  WebCalls web_;
  quint64 changes_ = 0;  // a state that was asked for before the last one is out of date
};

}  // namespace velmora
