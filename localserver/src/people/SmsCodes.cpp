/*
 * Makes up a code for a mobile number, remembers the last one for each number, and checks what a
 * merchant types against it.
 */
#include "localserver/people/SmsCodes.h"

#include <QtCore/QRandomGenerator>

#include "code/Code.pb.h"
#include "localserver/line/MerchantOperations.h"

namespace localserver {

SmsCodes::SmsCodes(World& world) : printed_(world.options.lively) {
  namespace code = velmora::proto::code;
  MerchantOperations service(world, "code");
  service.on<code::CCodeGenSmsCodeReq, Nothing>("gen_sms_code", [this](Person&, const auto& request, auto&) {
    if (request.has_cell()) send(request.cell());
    return done(request.has_cell());
  });
  service.on<code::CCodeCheckSmsCodeReq, Nothing>("check_sms_code", [this](Person&, const auto& request, auto&) {
    return redeem(request.cell(), request.code()) ? velmora::proto::PB_RESP_SUCCESS
                                                  : velmora::proto::PB_RESP_CLIENT_VCODE_WRONG;
  });
}

void SmsCodes::send(quint64 mobile) {
  // The upper bound is excluded, so the code has six digits, 100000 to 999999. A new code replaces
  // the one before.
  sent_[mobile] = std::to_string(QRandomGenerator::global()->bounded(100'000, 1'000'000));
  if (printed_) qInfo("SMS to %llu: %s", mobile, sent_[mobile].c_str());
}

bool SmsCodes::redeem(quint64 mobile, const std::string& code) {
  // A used code is stored as an empty string, which an empty input would match without the first
  // test. The entry itself stays, so wasAsked() remains true.
  const bool isRight = !code.empty() && sentTo(mobile) == code;
  if (isRight) sent_[mobile].clear();
  return isRight;
}

const World::Member<SmsCodes> smsCodes;

}  // namespace localserver
