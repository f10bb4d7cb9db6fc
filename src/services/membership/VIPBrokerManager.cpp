#include "services/membership/VIPBrokerManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/user/IUser.h"
#include "imsocket/vip/IVip.h"
#include "model/Settings.h"
#include "model/UserSession.h"
#include "services/membership/MemberPosts.h"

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

// Ids come from servers. Digits and their separators pass as they are; nothing else may change the path or add a field.
// Two dots lead a folder up even when they are escaped.
QString escapedIds(QString ids) {
  return QString::fromLatin1(QUrl::toPercentEncoding(ids.replace('.', '_'), ",|"));
}

QString field(const char* name, const QString& id) {
  return name + ('=' + escapedIds(id));
}

QString field(const char* name, qint64 number) {
  return field(name, QString::number(number));
}

void relay(int method, const QString& url, const QStringList& fields, const QString& cookie, const Callback& callback) {
  UserHttpRequestReq request;
  request.timeOut = POST_CHANGE_PATIENCE_MS;
  request.method = method;
  request.url = url;
  request.postparam = fields;
  request.cookie = cookie;
  IMSocket::user().httpRequest(request, answerTo(callback));
}

void relayGet(const QString& url, const QString& cookie, const Callback& callback) {
  relay(UserHttpRequestReq::HTTP_REQUEST_GET, url, {}, cookie, callback);
}

void relayPost(const QString& url, const QStringList& fields, const QString& cookie, const Callback& callback) {
  relay(UserHttpRequestReq::HTTP_REQUEST_POST, url, fields, cookie, callback);
}

QString promotion(const char* path) {
  return Settings::instance().promotionServer + path;
}

}  // namespace

void VIPBrokerManager::checkIsVip(const Callback& callback) {
  IMSocket::vip().getInfo({}, answerTo(callback, APIErrorCode::GETVIPBROKERINFO_FAIL));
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

void VIPBrokerManager::postRefresh(const QString& infoId, const QString& cookie, const KeyedCallback& callback) {
  relayGet(Settings::instance().refreshServer + "/external/velmorarefresh/" + escapedIds(infoId), cookie,
           withKey(callback, infoId));
}

void VIPBrokerManager::postDelete(const QString& infoId, const QString& cookie, const KeyedCallback& callback) {
  relayGet(Settings::instance().accountServer + "/myapi/infodeletep/" + escapedIds(infoId), cookie,
           withKey(callback, infoId));
}

void VIPBrokerManager::vipPostCancelPush(const QString& infoId, qint64 productId, const QString& cookie,
                                         const KeyedCallback& callback) {
  relayPost(promotion("/cancelpromote"), {field("infoId", infoId), field("productId", productId)}, cookie,
            withKey(callback, infoId));
}

void VIPBrokerManager::vipPostPush(const QString& infoId, qint64 productId, int days, const QString& cookie,
                                   const KeyedCallback& callback) {
  relayPost(promotion("/promote"),
            {field("infoId", infoId), field("promotionDays", days), field("productId", productId)}, cookie,
            withKey(callback, infoId));
}

}  // namespace velmora
