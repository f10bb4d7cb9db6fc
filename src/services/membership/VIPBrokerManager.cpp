#include "services/membership/VIPBrokerManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/vip/IVip.h"

namespace velmora {
namespace {

SocketCallback answerTo(const VIPBrokerManager::Callback& callback, int failure) {
  if (!callback) return nullptr;
  return [callback, failure](const SocketDataAgent& agent) {
    callback(agent.code == SocketErrorCode::SUCCESS ? int(APIErrorCode::SUCCESS) : failure, agent);
  };
}

}  // namespace

void VIPBrokerManager::checkIsVip(const Callback& callback) {
  IMSocket::vip().getInfo({}, answerTo(callback, APIErrorCode::GETVIPBROKERINFO_FAIL));
}

void VIPBrokerManager::getIssueInfo(const Callback& callback) {
  IMSocket::vip().getIssueInfo({}, answerTo(callback, APIErrorCode::GETISSUEINFO_FAIL));
}

}  // namespace velmora
