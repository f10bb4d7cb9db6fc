#include "services/membership/AccountBalance.h"

#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"

namespace velmora {
namespace {

// A part of a fen cannot be spent. The spare digits keep the 16.699999999999996 of a subtraction from losing a whole
// one.
std::optional<Money> wholeFenOf(double yuan) {
  constexpr int FEN_DIGITS = 2, SPARE_DIGITS = 4;
  QString text = QString::number(yuan, 'f', FEN_DIGITS + SPARE_DIGITS);
  text.chop(SPARE_DIGITS);
  return Money::fromYuan(text);
}

}  // namespace

void getAccountBalance(LineCalls& line, const Reply<Money>& reply) {
  GetAccountBalanceReq question;
  question.account_type = {GetAccountType::ACCOUNT_CASH, GetAccountType::ACCOUNT_GIFT};
  line.ask<GetAccountBalanceResp>(IMSocket::vip(), &IVip::getAccountBalance, question, [reply](const auto& answer) {
    if (!answer) return reply(answer.failure());
    const std::optional<Money> balance = answer->hasBalance ? wholeFenOf(answer->balance) : std::nullopt;
    balance >= Money() ? reply(*balance) : reply(Failure{ResultCode::FAIL_SERVER_DATA});
  });
}

}  // namespace velmora
