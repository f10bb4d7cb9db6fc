#pragma once

#include "model/CRMCustomerCardVO.h"
#include "mvc/Request.h"

namespace velmora {

// Several screens share a card, so it is never changed: edit a copy.
using CardPtr = std::shared_ptr<const CRMCustomerCardVO>;
using CustomerCards = std::vector<CardPtr>;

namespace CRMCallType {
enum : int { Incoming = 1, Outgoing = 2, Missed = 3 };
}

// The list or screen from which a call was started.
enum class CRMCallTelFromType { CustomerCardLstCall = 1, CustomerCardInfoCall, ContactsLstCall, CallHistoryLstCall };

struct CRMCallRecordVO {
  QDateTime callStartTime;  // invalid if the call log has no valid time
  int callType = 0;         // a CRMCallType; 0 if unknown

  bool operator==(const CRMCallRecordVO&) const = default;
};

// A person with a telephone number, from the address book, the call log or a card.
struct CRMContactVO {
  QString name;  // the number if the person has no name
  QString tel;
  std::optional<CRMCallRecordVO> lastCall = {};

  bool operator==(const CRMContactVO&) const = default;
};
using CRMContacts = QList<CRMContactVO>;

struct CRMCall {
  QString tel;
  CRMCallTelFromType type;

  bool operator==(const CRMCall&) const = default;
};

struct CRMMessage {
  QStringList tels;
  QString content = {};

  bool operator==(const CRMMessage&) const = default;
};

// Events and requests that several features of the customer book use. Those of a single feature are declared in its
// headers.
namespace CRMCustomerEvents {

inline constexpr int DEVICE_DELAY_MS = 500, DEVICE_TIMEOUT_MS = DEVICE_DELAY_MS + 20'000;

inline constexpr ReadRequest<Nothing, CustomerCards> GET_CUSTOMERS_DATA{"get_cstomers_data"};
inline constexpr ReadRequest<Nothing, CRMContacts> GET_CONTACTS_DATA{"get_contacts_data", DEVICE_TIMEOUT_MS};
inline constexpr ReadRequest<Nothing, CRMContacts> GET_CALLRECORDS_DATA{"get_callrecords_data", DEVICE_TIMEOUT_MS};

inline constexpr Request<CRMCall> CALL_CRM_TELPHONE{"call_crm_telphone"};
// Returns whether the merchant has posts to offer in a message; false also if the server cannot be asked. Always true
// for estate agents with a membership.
inline constexpr Request<Nothing, bool> SMS_CRM_TELPHONE{"sms_crm_telphone", 5000};
inline constexpr Request<CRMMessage> SEND_SMS_CRM_TELPHONE{"send_sms_crm_telphone"};

inline constexpr Event<> SHOW_BATCH_FROM_MAIL_LIST{"show_batch_from_mail_list"};
inline constexpr Event<> SHOW_BATCH_SEND_MSG_FROM_CUSTOMER_LIST{"show_batch_send_msg_from_customer_list"};
inline constexpr Event<CRMContacts> SHOW_CHOOSE_LIST_VIEW{"show_choose_list_view"};
// Opens the screen on which the merchant chooses a post to offer in a message. Carries the recipients' numbers.
inline constexpr Event<QStringList> SHOW_HOUSE_RESOURCE_LIST_VIEW{"show_house_resource_list_view"};
inline constexpr Event<> CLOSE_CRM_CUSTOMERCARD_VIEW{"close_crm_customercard_view"};

}  // namespace CRMCustomerEvents

}  // namespace velmora
