#pragma once

#include "imsocket/vip/PostItems.h"
#include "imsocket/vip/VipItems.h"
#include "mvc/BeanBase.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// For classes that do not know the IM protocol: reads the merchant's posts and memberships. Categories are ids joined
// by bars: "8|10".
class VIPBrokerManager : public AbstractModel {
 public:
  void checkIsVip(const Reply<GetVipInfoResp>& reply);
  // Reads yesterday's numbers of new posts and of visits.
  void getIssueInfo(const Reply<VipGetIssueInfoResp>& reply);
  // getVipPostList() reads an agent's house listings under one paid product, such as the house membership. `type` tells
  // whether to read all or only the pushed ones (EConstGetFangChanPostListTypes). getQrnVipPostList() reads the
  // listings with a certain mark (a QRNType).
  void getVipPostList(const QString& cateIds, qint64 productId, int type, int pageNum, int pageSize,
                      const Reply<VipFangChanGetPostListResp>& reply);
  void getQrnVipPostList(const QString& cateIds, int qrnType, int pageNum, int pageSize,
                         const Reply<VipFangChanGetPostListResp>& reply);
  // Reads the posts, of any trade, that are shown on the site or under review. If `cateIds` is empty, reads those of
  // all categories.
  void getPostList(const QString& cateIds, int pageNum, int pageSize, const Reply<GetPostListResp>& reply);

 private:
  void askForListings(VipFangChanGetPostListReq request, const QString& cateIds, int pageNum, int pageSize,
                      const Reply<VipFangChanGetPostListResp>& reply);

  LineCalls line_;
};

}  // namespace velmora
