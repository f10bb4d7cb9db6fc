#pragma once

#include "localserver/Ids.h"
#include "localserver/chat/MsgService.h"

namespace localserver {

// Tells merchants how their payments on the pay system's page have ended.
class PayResults {
 public:
  explicit PayResults(World& world);

  // Pushes the result of a new payment, and returns the payment's number.
  QString report(quint64 merchant, const QString& orderId, double yuan, bool succeeded = true);
  // Pushes the result again, as the pay system does if it gets no receipt.
  void repeat(const QString& chargeId);
  // Notifies the merchant that a failed payment has succeeded after all, because the merchant has tried again.
  void succeedAfterAll(const QString& chargeId);
  // Whether the merchant was told the payment result that a receipt names. A receipt is XML, such as
  // "<root><result>success</result><message_id>1</message_id></root>".
  bool wasTold(quint64 merchant, const QString& receipt) const;

 private:
  struct Result {
    quint64 merchant = 0;
    QString document;
  };

  MsgService& messages_;
  quint64 lastPayment_ = ids::countFromNow();
  std::map<QString, Result> results_;  // by the payment's number
};

}  // namespace localserver
