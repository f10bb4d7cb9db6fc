#pragma once

#include "imsocket/vip/PostItems.h"
#include "imsocket/vip/VipItems.h"
#include "mvc/BeanBase.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// The merchant's posts and memberships, for whoever does not want to speak the protocol. Categories are ids joined by
// bars: "8|10".
class VIPBrokerManager : public AbstractModel {
 public:
  void checkIsVip(const Reply<GetVipInfoResp>& reply);
  // Yesterday's figures.
  void getIssueInfo(const Reply<VipGetIssueInfoResp>& reply);
  // Listings.
  void getVipPostList(const QString& cateIds, qint64 productId, int type, int pageNum, int pageSize,
                      const Reply<VipFangChanGetPostListResp>& reply);
  void getQrnVipPostList(const QString& cateIds, int qrnType, int pageNum, int pageSize,
                         const Reply<VipFangChanGetPostListResp>& reply);
  // Posts of any trade; without categories, all of them.
  void getPostList(const QString& cateIds, int pageNum, int pageSize, const Reply<GetPostListResp>& reply);

 private:
  void askForListings(VipFangChanGetPostListReq request, const QString& cateIds, int pageNum, int pageSize,
                      const Reply<VipFangChanGetPostListResp>& reply);

  LineCalls line_;
};

}  // namespace velmora
