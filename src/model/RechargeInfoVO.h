#pragma once

#include <QtCore/QString>

namespace velmora {

// The result of a payment on the pay page, pushed by the server. The order_id tells to which order it belongs.
struct RechargeInfoVO {
  QString result;
  double total_fee = 0;  // yuan
  // The payment's number in the pay system; may be empty. It does not identify this result: a payment can first fail,
  // and later succeed with the same number.
  QString pay_charge_id;
  QString order_id;  // the id that was passed to the pay page
  QString account_id;
  QString message_id;

  bool succeeded() const { return result == u"success"; }
};

}  // namespace velmora
