#pragma once

#include "crm/CRMCustomerEvents.h"

namespace velmora {

// Reads the texts in which the device returns its address book and its call log. Skips records whose number has no
// digit.
struct PhoneBooks {
  // Returns one contact for each record, sorted by the initials of the names. Those without a name come first.
  static CRMContacts contactsIn(const QString& addressBook);
  // Returns one contact for each number, with the name and the call from the number's first record. This is the latest
  // call only if the device lists the newest calls first: the times are not compared.
  static CRMContacts callersIn(const QString& callLog);
};

}  // namespace velmora
