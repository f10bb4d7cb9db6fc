#include "services/membership/VIPBrokerManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/vip/IVip.h"
#include "model/Config.h"
#include "model/UserSession.h"

namespace velmora {
namespace {

using Callback = VIPBrokerManager::Callback;
using KeyedCallback = VIPBrokerManager::KeyedCallback;

SocketCallback answerTo(const Callback& callback, int failure = APIErrorCode::FAIL) {
  if (!callback) return nullptr;
  return UserSession::instance().bound([callback, failure](const SocketDataAgent& agent) {
    callback(agent.code == SocketErrorCode::SUCCESS ? int(APIErrorCode::SUCCESS) : failure, agent);
  });
}

Callback withKey(const KeyedCallback& callback, const QString& key) {
  if (!callback) return nullptr;
  return [callback, key](int code, const SocketDataAgent& agent) { callback(code, agent, key); };
}

QList<quint32> categoriesOf(const QString& cateIds) {
  QList<quint32> ids;
  for (const QString& id : cateIds.split('|', Qt::SkipEmptyParts)) ids.append(id.toUInt());
  return ids;
}

void askForListings(VipFangChanGetPostListReq request, const QString& cateIds, int pageNum, int pageSize,
                    const KeyedCallback& callback) {
  request.cateID = categoriesOf(cateIds);
  request.pageNum = pageNum;
  request.pageSize = pageSize;
  IMSocket::vip().getFangchanPostlist(request, answerTo(withKey(callback, cateIds), APIErrorCode::GETVIPPOSTLIST_FAIL));
}

}  // namespace

void VIPBrokerManager::checkIsVip(const Callback& callback) {
  // The step of the login ends sooner, and decides what follows.
  IMSocket::vip().getInfo({{.timeOut = 2 * Config::LOGIN_TIME_OUT * 1000}},
                          answerTo(callback, APIErrorCode::GETVIPBROKERINFO_FAIL));
}

void VIPBrokerManager::getIssueInfo(const Callback& callback) {
  IMSocket::vip().getIssueInfo({}, answerTo(callback, APIErrorCode::GETISSUEINFO_FAIL));
}

void VIPBrokerManager::getVipPostList(const QString& cateIds, qint64 productId, int type, int pageNum, int pageSize,
                                      const KeyedCallback& callback) {
  VipFangChanGetPostListReq request;
  request.productid = QString::number(productId);
  request.type = type;
  askForListings(request, cateIds, pageNum, pageSize, callback);
}

void VIPBrokerManager::getQrnVipPostList(const QString& cateIds, int qrnType, int pageNum, int pageSize,
                                         const KeyedCallback& callback) {
  VipFangChanGetPostListReq request;
  request.qrn_type = qrnType;
  askForListings(request, cateIds, pageNum, pageSize, callback);
}

void VIPBrokerManager::getPostList(const QString& cateIds, int pageNum, int pageSize, const KeyedCallback& callback) {
  GetPostListReq request;
  request.cateID = categoriesOf(cateIds);
  request.pageNum = pageNum;
  request.pageSize = pageSize;
  request.state = {1, 3, 11, 12};  // showing, or under review
  IMSocket::vip().getPostlist(request, answerTo(withKey(callback, cateIds), APIErrorCode::GETPOSTLIST_FAIL));
}

}  // namespace velmora
