#include "imsocket/hire/HireUtil.h"

#include "imsocket/client/WireText.h"

namespace velmora {

using namespace proto::hire;

HireHttpRequestResp HireUtil::httpRequest(const CHireHttpRequestResp& message) {
  return {{}, textOf(message.has_data(), message.data())};
}

HireGetResumeFreeCountResp HireUtil::getResumeFreeCount(const CHireGetResumeFreeCountResp& message) {
  return {{}, message.isopen(), message.resumecount()};
}

HireGetResumeFreeResp HireUtil::getResumeFree(const CHireGetResumeFreeResp& message) {
  const auto listOf = [](const auto& numbers) { return QList<quint32>(numbers.begin(), numbers.end()); };
  return {{}, listOf(message.logindays()), message.currentday(), listOf(message.moneyarr()), message.valid()};
}

}  // namespace velmora
