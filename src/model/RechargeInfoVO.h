#pragma once

#include <QtCore/QString>

namespace velmora {

// How a payment on the pay page ended. The server pushes it; whoever waits for one knows his by the order_id.
struct RechargeInfoVO {
  QString result;
  double total_fee = 0;   // yuan
  QString pay_charge_id;  // the pay system's number: the same in every copy of the push
  QString order_id;       // as the pay page was given it
  QString account_id;
  QString message_id;

  bool succeeded() const { return result == u"success"; }
};

}  // namespace velmora
