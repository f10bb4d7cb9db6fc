#pragma once

#include "localserver/Ids.h"
#include "localserver/chat/MsgService.h"

namespace localserver {

// The pay system's word to a merchant, of how a payment on its page has ended.
class PayResults {
 public:
  explicit PayResults(World& world);

  // Pushes the result of a new payment, and gives its number.
  QString report(quint64 merchant, const QString& orderId, double yuan, bool succeeded = true);
  // Pushes it once more, as the pay system does when it has had no receipt.
  void repeat(const QString& chargeId);
  // He has tried again, and this time it went through.
  void succeedAfterAll(const QString& chargeId);
  // Whether a receipt, the result and its number in a root element, is of one that the merchant was told.
  bool wasTold(quint64 merchant, const QString& receipt) const;

 private:
  struct Result {
    quint64 merchant = 0;
    QString document;
  };

  MsgService& messages_;
  quint64 lastPayment_ = ids::countFromNow();
  std::map<QString, Result> results_;  // by their number
};

}  // namespace localserver
