#pragma once

#include "crm/CRMCustomerEvents.h"

namespace velmora {

// Reads the texts in which the device hands over its books. What has no number with a digit in it is left out.
struct PhoneBooks {
  // One for each record, by the initials of their names; those without a name come first.
  static CRMContacts contactsIn(const QString& addressBook);
  // One for each number, with the name and the call of its first record.
  static CRMContacts callersIn(const QString& callLog);
};

}  // namespace velmora
