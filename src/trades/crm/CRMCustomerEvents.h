#pragma once

#include "model/CRMCustomerCardVO.h"
#include "mvc/Request.h"

namespace velmora {

// A card that is handed round is never changed: whoever edits one, edits a copy.
using CardPtr = std::shared_ptr<const CRMCustomerCardVO>;
using CustomerCards = std::vector<CardPtr>;

namespace CRMCallType {
enum : int { Incoming = 1, Outgoing = 2, Missed = 3 };
}

// Where a call was started.
enum class CRMCallTelFromType { CustomerCardLstCall = 1, CustomerCardInfoCall, ContactsLstCall, CallHistoryLstCall };

struct CRMCallRecordVO {
  QDateTime callStartTime;  // invalid where the call log's text is no time
  int callType = 0;         // a CRMCallType

  bool operator==(const CRMCallRecordVO&) const = default;
};

// Somebody with a telephone: of the address book, the call log or a card.
struct CRMContactVO {
  QString name;  // his number, where he has no other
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

// What the features of the customer book have in common. What one of them asks of its own model stands with that.
namespace CRMCustomerEvents {

inline constexpr int DEVICE_DELAY_MS = 500, DEVICE_TIMEOUT_MS = DEVICE_DELAY_MS + 20'000;

inline constexpr ReadRequest<Nothing, CustomerCards> GET_CUSTOMERS_DATA{"get_cstomers_data"};
inline constexpr ReadRequest<Nothing, CRMContacts> GET_CONTACTS_DATA{"get_contacts_data", DEVICE_TIMEOUT_MS};
inline constexpr ReadRequest<Nothing, CRMContacts> GET_CALLRECORDS_DATA{"get_callrecords_data", DEVICE_TIMEOUT_MS};

inline constexpr Request<CRMCall> CALL_CRM_TELPHONE{"call_crm_telphone"};
// Answers whether the merchant has posts to offer in a message.
inline constexpr Request<Nothing, bool> SMS_CRM_TELPHONE{"sms_crm_telphone", 5000};
inline constexpr Request<CRMMessage> SEND_SMS_CRM_TELPHONE{"send_sms_crm_telphone"};

inline constexpr Event<> SHOW_BATCH_FROM_MAIL_LIST{"show_batch_from_mail_list"};
inline constexpr Event<> SHOW_BATCH_SEND_MSG_FROM_CUSTOMER_LIST{"show_batch_send_msg_from_customer_list"};
inline constexpr Event<CRMContacts> SHOW_CHOOSE_LIST_VIEW{"show_choose_list_view"};
// The numbers of the recipients.
inline constexpr Event<QStringList> SHOW_HOUSE_RESOURCE_LIST_VIEW{"show_house_resource_list_view"};
inline constexpr Event<> CLOSE_CRM_CUSTOMERCARD_VIEW{"close_crm_customercard_view"};

}  // namespace CRMCustomerEvents

}  // namespace velmora
