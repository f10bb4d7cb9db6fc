#pragma once

#include "house/detail/EstateDetail.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Reads and changes one listing at a time. Each answer goes into the listing that was asked about, and each change is
// told to the lists, whatever screen is open by then.
class EstateDetailModel : public AbstractHandleModel {
 public:
  EstateDetailModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<EstateAuctionService> estateAuctionService;

 private:
  struct Change {
    const char* type;  // PostLstStatusType
    const char* reportKey;
    std::function<void(HousePostLstData&)> apply;
  };

  void getMarks(const Estate& estate, const Reply<Nothing>& reply);
  void getPushState(const Estate& estate, const Reply<Nothing>& reply);
  void getPostOtherStateInfo(const Estate& estate, const Reply<std::optional<EstatePromotions>>& reply);
  void getBids(const Estate& estate, const Reply<Nothing>& reply);

  void refresh(const Estate& estate, const Reply<QString>& reply);
  void push(const EstatePush& push, const Reply<QString>& reply);
  void cancelPush(const Estate& estate, const Reply<QString>& reply);
  void mark(const EstateMarking& marking, const Reply<QString>& reply);
  void remove(const Estate& estate, const Reply<QString>& reply);
  void applyForBid(const BidApplication& application, const Reply<Nothing>& reply);

  Call askPromotions(const char* path, Parameters form);
  // The way to the reply that carries out the change if the server has.
  Reply<QString> carryOut(const Estate& estate, const Change& change, const Reply<QString>& reply);

  RelayCalls relay_;
  WebCalls web_;
  quint64 changes_ = 0;  // a state that was asked for before the last one is out of date
};

}  // namespace velmora
