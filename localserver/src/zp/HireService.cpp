#include "localserver/zp/HireService.h"

#include <QtCore/QJsonDocument>

#include "hire/Hire.pb.h"
#include "localserver/line/MerchantOperations.h"
#include "localserver/web/WebSessions.h"

namespace localserver {

using namespace velmora::proto;
using namespace velmora::proto::hire;

namespace {

constexpr char COMMAND_PREFIX[] = "hire.";

Call commandCall(const CHireHttpRequestReq& request) {
  Call call{COMMAND_PREFIX + QString::fromStdString(request.cmd())};
  addParameters(call, request.postparam());
  return call;
}

QByteArray commandRefusal(const Fault& fault) {
  const QJsonObject page{{"resultcode", fault.code ? fault.code : -1}, {"resultmsg", QString::fromUtf8(fault.text)}};
  return QJsonDocument(page).toJson(QJsonDocument::Compact);
}

// Runs the command, and returns the page that answers it. An undefined result is left out of the page.
QJsonObject pageOfCommand(const HireService::Command& command, Person& merchant, const HireService::Values& values) {
  try {
    const QJsonValue result = command(merchant, values);
    return {{"resultcode", result.isUndefined() ? -1 : 0}, {"resultmsg", ""}, {"result", result}};
  } catch (const HireService::Refusal& refusal) {
    return {{"resultcode", refusal.code}, {"resultmsg", refusal.text}, {"result", refusal.result}};
  }
}

}  // namespace

HireService::HireService(World& world) : calls_(world.calls) {
  MerchantOperations hire(world, "hire");
  hire.on<CHireHttpRequestReq, CHireHttpRequestResp>(
      "http_request", [this, &sessions = world.get<WebSessions>()](Person& merchant, const auto& request, auto& reply) {
        const QByteArray cookie = QByteArray::fromStdString(request.cookie());
        if (!cookie.isEmpty() && !sessions.hasCookie(QByteArray::number(merchant.uid), cookie))
          return PB_RESP_CLIENT_OP_NOT_PERMIT;
        const QString command = QString::fromStdString(request.cmd());
        if (!commands_.contains(command)) return PB_RESP_CLIENT_ERROR;
        const QJsonObject page = pageOf(command, merchant, commandCall(request).values);
        reply.set_data(QJsonDocument(page).toJson(QJsonDocument::Compact).toStdString());
        return PB_RESP_SUCCESS;
      });
  world.get<IMServer>().carries("hire", "http_request", commandCall, commandRefusal);
  hire.on<CHireGetResumeFreeCountReq, CHireGetResumeFreeCountResp>("getresumefreecount",
                                                                   [](auto&, auto&, auto&) { return PB_RESP_SUCCESS; });
  // Offers each recruiter the reward for daily logins only once. For this reward, a recruiter without posts is on the
  // first day of logins, any other on the third.
  hire.on<CHireGetResumeFreeReq, CHireGetResumeFreeResp>("getresumefree", [this](Person& merchant, auto&, auto& reply) {
    if (merchant.recruiter.isEmpty()) return PB_RESP_SUCCESS;
    const quint32 today = merchant.posts.isEmpty() ? 1 : 3;
    for (const quint32 day : {1, 2, 3, 4, 5}) reply.add_logindays(day < today);
    for (const quint32 yuan : {5, 7, 10, 13, 15}) reply.add_moneyarr(yuan);
    reply.set_currentday(today);
    reply.set_valid(rewarded_.insert(merchant.uid).second);
    return PB_RESP_SUCCESS;
  });

  onCommand("getuserinfo2", [](Person& merchant, const Values&) {
    return merchant.recruiter.isEmpty() ? QJsonObject{{"isvip", kindOf(merchant)}} : merchant.recruiter;
  });
}

int HireService::kindOf(const Person& merchant) {
  return merchant.recruiter.isEmpty() ? NO_RECRUITER : merchant.recruiter["isvip"].toInt();
}

QJsonObject HireService::pageOf(const QString& command, Person& merchant, const Values& values) {
  const QJsonObject page = pageOfCommand(commands_[command], merchant, values);
  QList<Told>& told = told_[{merchant.uid, command}];
  told.removeIf([&](const Told& one) { return one.question == values; });
  told.append({values, page["result"]});
  return page;
}

void HireService::onCommand(const QString& name, Command command) {
  commands_[name] = std::move(command);
  calls_.serve(COMMAND_PREFIX + name);
}

const World::Member<HireService> hireService;

}  // namespace localserver
