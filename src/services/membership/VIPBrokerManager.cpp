/*
 * Translates plain arguments into requests to IVip and hands each answer to the caller's reply
 * unchanged. The two methods for house listings fill in the field by which they differ and share
 * askForListings() for the rest. No results are stored here, so the methods can be called in any
 * order.
 */
#include "services/membership/VIPBrokerManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Config.h"

namespace velmora {
namespace {

// Turns "8|10" into {8, 10}, and an empty text into an empty list. Empty parts are skipped, since
// toUInt() would turn them into the category 0, as it does with a part that is no number.
QList<quint32> categoriesOf(const QString& cateIds) {
  QList<quint32> ids;
  for (const QString& id : cateIds.split('|', Qt::SkipEmptyParts)) ids.append(id.toUInt());
  return ids;
}

}  // namespace

// LOGIN_TIME_OUT is in seconds and timeOut in milliseconds: a value of 15, say, would give 30,000.
void VIPBrokerManager::checkIsVip(const Reply<GetVipInfoResp>& reply) {
  // Wait for the answer twice as long as the login does. The login repeats this request after LOGIN_TIME_OUT, but a
  // late answer to the first request still counts.
  const GetVipInfoReq request{{.timeOut = 2 * Config::LOGIN_TIME_OUT * 1000}};
  line_.ask(IMSocket::vip(), &IVip::getInfo, request, reply);
}

void VIPBrokerManager::getIssueInfo(const Reply<VipGetIssueInfoResp>& reply) {
  line_.ask(IMSocket::vip(), &IVip::getIssueInfo, VipGetIssueInfoReq(), reply);
}

void VIPBrokerManager::getVipPostList(const QString& cateIds, qint64 productId, int type, int pageNum, int pageSize,
                                      const Reply<VipFangChanGetPostListResp>& reply) {
  VipFangChanGetPostListReq request;
  request.productid = QString::number(productId);
  request.type = type;
  askForListings(request, cateIds, pageNum, pageSize, reply);
}

// Leaves productid and type at their defaults: here, the mark selects the listings.
void VIPBrokerManager::getQrnVipPostList(const QString& cateIds, int qrnType, int pageNum, int pageSize,
                                         const Reply<VipFangChanGetPostListResp>& reply) {
  VipFangChanGetPostListReq request;
  request.qrn_type = qrnType;
  askForListings(request, cateIds, pageNum, pageSize, reply);
}

// Takes the request by value, so that it can complete the copy that the caller has begun.
void VIPBrokerManager::askForListings(VipFangChanGetPostListReq request, const QString& cateIds, int pageNum,
                                      int pageSize, const Reply<VipFangChanGetPostListResp>& reply) {
  request.cateID = categoriesOf(cateIds);
  request.pageNum = pageNum;
  request.pageSize = pageSize;
  line_.ask(IMSocket::vip(), &IVip::getFangchanPostlist, request, reply);
}

void VIPBrokerManager::getPostList(const QString& cateIds, int pageNum, int pageSize,
                                   const Reply<GetPostListResp>& reply) {
  GetPostListReq request;
  request.cateID = categoriesOf(cateIds);
  request.pageNum = pageNum;
  request.pageSize = pageSize;
  request.state = {1, 3, 11, 12};  // 3 is under review, the others are shown on the site
  line_.ask(IMSocket::vip(), &IVip::getPostlist, request, reply);
}

}  // namespace velmora
