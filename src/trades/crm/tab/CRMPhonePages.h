#pragma once

#include "crm/tab/CRMPage.h"

namespace velmora {

// A page with the people in the phone's call log or address book. A tap on a person calls them.
class CRMPhonePage : public CRMPage {
 protected:
  struct Book {
    ReadRequest<Nothing, CRMContacts> request;
    int cardsFrom;  // a CRMCustomerFromType, stored as the origin of cards that the merchant creates from a row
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

// The page with the call log. Its data are outdated whenever the merchant returns to the app, maybe from a call.
class CRMCallHistoryView : public CRMPhonePage {
 public:
  CRMCallHistoryView();

 private:
  void addedToStage() override;
  void onActivate(EventObject&) { isNeedAgainGetContact = true; }
};

// The page with the address book. It keeps the contacts for some seconds after it began to read them. The next load()
// after that reads the address book again.
class CRMContactView : public CRMPhonePage {
 public:
  CRMContactView();

 private:
  void load() override;

  Timer ageing_;
};

}  // namespace velmora
