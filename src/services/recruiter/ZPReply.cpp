#include "services/recruiter/ZPReply.h"

#include "imsocket/SocketErrorCode.h"
#include "imsocket/hire/HireItems.h"
#include "utils/JSONUtil.h"

namespace velmora {

QJsonValue zpResult(const SocketDataAgent& agent) {
  const auto* const reply = agent.as<HireHttpRequestResp>();
  if (agent.code != SocketErrorCode::SUCCESS || !reply) return QJsonValue::Undefined;
  const QJsonObject page = JSONUtil::decode(reply->data).value_or(QJsonValue()).toObject();
  bool isNumber = false;
  const int code = page["resultcode"].toVariant().toInt(&isNumber);  // a number, or the text of one
  return isNumber && code == 0 ? page["result"] : QJsonValue::Undefined;
}

}  // namespace velmora
