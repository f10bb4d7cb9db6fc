#include "services/membership/AccountBalance.h"

#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"

namespace velmora {
void getAccountBalance(LineCalls& line, const Reply<Money>& reply) {
  GetAccountBalanceReq question;
  question.account_type = {GetAccountType::ACCOUNT_CASH, GetAccountType::ACCOUNT_GIFT};
  line.ask<GetAccountBalanceResp>(IMSocket::vip(), &IVip::getAccountBalance, question, [reply](const auto& answer) {
    if (!answer) return reply(answer.failure());
    const std::optional<Money> balance = answer->hasBalance ? Money::fromYuan(answer->balance) : std::nullopt;
    balance >= Money() ? reply(*balance) : reply(Failure{ResultCode::FAIL_SERVER_DATA});
  });
}

}  // namespace velmora
