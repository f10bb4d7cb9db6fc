#include "localserver/zp/HireService.h"

#include <QtCore/QJsonDocument>

#include "hire/Hire.pb.h"
#include "localserver/line/MerchantOperations.h"

namespace localserver {

using namespace velmora::proto;
using namespace velmora::proto::hire;

HireService::HireService(IMServer& server, People& people) {
  MerchantOperations hire(server, people, "hire");
  hire.on<CHireHttpRequestReq, CHireHttpRequestResp>(
      "http_request", [this](Person& merchant, const auto& request, auto& reply) {
        const auto command = commands_.find(QString::fromStdString(request.cmd()));
        if (command == commands_.end()) return PB_RESP_CLIENT_ERROR;
        Values values;
        for (const std::string& parameter : request.postparam()) {
          const QString text = QString::fromStdString(parameter);
          values[text.section('=', 0, 0)] = text.section('=', 1);
        }
        const QJsonValue result = command->second(merchant, values);
        QJsonObject page{{"resultcode", result.isUndefined() ? -1 : 0}, {"resultmsg", ""}};
        if (!result.isUndefined()) page["result"] = result;
        reply.set_data(QJsonDocument(page).toJson(QJsonDocument::Compact).toStdString());
        return PB_RESP_SUCCESS;
      });
  hire.on<CHireGetResumeFreeCountReq, CHireGetResumeFreeCountResp>("getresumefreecount",
                                                                   [](auto&, auto&, auto&) { return PB_RESP_SUCCESS; });
  // The offer is for recruiters, who have come on its first two days.
  hire.on<CHireGetResumeFreeReq, CHireGetResumeFreeResp>("getresumefree", [](Person& merchant, auto&, auto& reply) {
    if (merchant.recruiter.isEmpty()) return PB_RESP_SUCCESS;
    for (const quint32 mark : {1, 1, 0, 0, 0}) reply.add_logindays(mark);
    for (const quint32 yuan : {5, 7, 10, 13, 15}) reply.add_moneyarr(yuan);
    reply.set_currentday(3);
    reply.set_valid(1);
    return PB_RESP_SUCCESS;
  });

  onCommand("getuserinfo2", [](Person& merchant, const Values&) {
    return merchant.recruiter.isEmpty() ? QJsonValue(QJsonValue::Undefined) : QJsonValue(merchant.recruiter);
  });
}

}  // namespace localserver
