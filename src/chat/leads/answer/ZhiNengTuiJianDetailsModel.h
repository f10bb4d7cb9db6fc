#pragma once

#include "chat/leads/answer/AnswerRequests.h"
#include "chat/leads/intake/WebMsgManager.h"
#include "chat/leads/list/LeadsModel.h"
#include "model/VipUserInfo.h"
#include "services/membership/VIPBrokerManager.h"

namespace velmora {

// Finds the broker's listings that fit a recommended customer, and offers one to the customer. Its requests fail while
// the app is offline.
class ZhiNengTuiJianDetailsModel : public LeadsModel {
 public:
  std::shared_ptr<VIPBrokerManager> brokerManager;
  std::shared_ptr<VipUserInfo> vipInfo;
  std::shared_ptr<WebMsgManager> webMsgManager;

  ZhiNengTuiJianDetailsModel();

 protected:
  int reqFilter(const HandleTokenPtr&) override;

 private:
  void askForListings(const PageQuery<ListingWish>& page, const Answer<Page<ZNTJHouseListData>>& answer);
  Outcome<Nothing> offerInChat(const ListingOffer& offer);
  void sendRecommend(const ListingOffer& offer, const Answer<Nothing>& answer);
  void markAnswered(qint64 time);
};

}  // namespace velmora
