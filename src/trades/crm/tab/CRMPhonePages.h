#pragma once

#include "crm/tab/CRMPage.h"

namespace velmora {

// The people in one of the phone's books, each with his card if there is one of exactly his number. A tap calls him.
class CRMPhonePage : public CRMPage {
 protected:
  struct Book {
    ReadRequest<Nothing, CRMContacts> request;
    int cardsFrom;  // a CRMCustomerFromType
    CRMCallTelFromType callsFrom;
    const char *empty, *failed;
  };

  explicit CRMPhonePage(const Book& book);
  void load() override;

  bool isNeedAgainGetContact = true;

 private:
  Rows rowsFor(const CustomerCards& cards) const override;
  void onRow(const CRMCustomerContactVO& row) override { call(row.contact.tel, book_.callsFrom); }
  void match();

  const Book book_;
  CRMContacts crmContactData_;
  bool isReading_ = false;
};

// The call log. It is out of date whenever the merchant comes back to the app, maybe from a call.
class CRMCallHistoryView : public CRMPhonePage {
 public:
  CRMCallHistoryView();

 private:
  void addedToStage() override;
  void onActivate(EventObject&) { isNeedAgainGetContact = true; }
};

// The address book. It is out of date a while after it was read.
class CRMContactView : public CRMPhonePage {
 public:
  CRMContactView();

 private:
  void load() override;

  Timer ageing_;
};

}  // namespace velmora
