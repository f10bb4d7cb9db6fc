#pragma once

#include "imsocket/SocketDataAgent.h"
#include "mvc/BeanBase.h"

namespace velmora {

// The merchant's posts and paid services, for whoever does not want to speak the protocol. It keeps nothing.
//
// A callback hears APIErrorCode::SUCCESS or the operation's own failure (FAIL where none is named), and the answer as
// it came. Categories are ids joined by bars: "8|10".
class VIPBrokerManager : public AbstractModel {
 public:
  using Callback = std::function<void(int code, const SocketDataAgent& agent)>;
  // Also hears what the request was about: the categories of a list, the id of a post.
  using KeyedCallback = std::function<void(int code, const SocketDataAgent& agent, const QString& key)>;

  // The memberships, a GetVipInfoResp; or GETVIPBROKERINFO_FAIL.
  void checkIsVip(const Callback& callback);
  // Yesterday's figures, a VipGetIssueInfoResp; or GETISSUEINFO_FAIL.
  void getIssueInfo(const Callback& callback);
  // Listings, a VipFangChanGetPostListResp; or GETVIPPOSTLIST_FAIL.
  void getVipPostList(const QString& cateIds, qint64 productId, int type, int pageNum, int pageSize,
                      const KeyedCallback& callback);
  void getQrnVipPostList(const QString& cateIds, int qrnType, int pageNum, int pageSize, const KeyedCallback& callback);
  // Posts of any trade (without categories: all of them), a GetPostListResp; or GETPOSTLIST_FAIL.
  void getPostList(const QString& cateIds, int pageNum, int pageSize, const KeyedCallback& callback);
};

}  // namespace velmora
