#include "services/membership/AccountBalance.h"

#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"

namespace velmora {
namespace {

constexpr double NOT_OPEN = -1024;  // in yuan: the server's value if paid publishing is not open to the merchant

}  // namespace

void getAccountBalance(LineCalls& line, const Reply<std::optional<Money>>& reply, quint32 timeOut) {
  GetAccountBalanceReq question{{.timeOut = timeOut}};
  question.account_type = {GetAccountType::ACCOUNT_CASH, GetAccountType::ACCOUNT_GIFT};
  line.ask<GetAccountBalanceResp>(IMSocket::vip(), &IVip::getAccountBalance, question, [reply](const auto& answer) {
    if (!answer) return reply(answer.failure());
    const std::optional<Money> balance = answer->hasBalance ? Money::fromYuan(answer->balance) : std::nullopt;
    if (!balance) return reply(Failure{ResultCode::FAIL_SERVER_DATA});
    reply(answer->balance == NOT_OPEN ? std::nullopt : balance);
  });
}

}  // namespace velmora
