#pragma once

#include "crm/CRMCustomerEvents.h"
#include "mvc/BeanBase.h"
#include "runtime/Clock.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// Asks the device for its address book and its call log. If the device does not answer, the request times out.
class CRMContactDataModel : public AbstractLogicModel {
 public:
  CRMContactDataModel();

 private:
  struct Read {
    Timer start;
    std::vector<Reply<CRMContacts>> waiting;
  };

  static void begin(Read& read, const Reply<CRMContacts>& answer, std::function<void()> askDevice);
  void end(Read& read, const QString& text, CRMContacts (*reader)(const QString&));
  void onAddressBook(EventObject&);
  void onCallLog(EventObject&);

  Read addressBook_, callLog_;
};

}  // namespace velmora
