/*
 * Names the texts under which the customer book reports the use of its screens and buttons, for
 * passing to ReportLog::report.
 */
#pragma once

#include "utils/ReportLog.h"

// Keys of the customer book's usage reports.
namespace velmora::ReportLogData {

inline constexpr char USE_CLIENTVIEW[] = "use_clientview";
inline constexpr char USE_CRM_CUSTOMER_VIEW[] = "use_crm_customer_view";
inline constexpr char USE_CRM_CALLHISTORY_VIEW[] = "use_crm_callhistory_view";
inline constexpr char USE_CRM_CONTACT_VIEW[] = "use_crm_contact_view";
inline constexpr char IMPORT_CRM_CUSTOMERCARD_COUNT[] = "import_crm_customercard_count";
inline constexpr char ADD_CRM_CUSTOMERCARD[] = "add_crm_customercard";
// CRMCustomerEvents has a request with this same name and text, so qualify the name where both
// namespaces are in use.
inline constexpr char CALL_CRM_TELPHONE[] = "call_crm_telphone";
inline constexpr char SMS_CRM_TELPHONE[] = "sms_crm_telphone";
inline constexpr char USE_CRM_CUSTOMERCARDINFO_VIEW[] = "use_crm_customercardinfo_view";
// The text contains "crm" but the constant's name does not, so a search for one misses the other.
inline constexpr char ADD_CUSTOMERCARD_DIARY[] = "add_crm_customercard_diary";
inline constexpr char DEL_CUSTOMERCARD_DIARY[] = "del_crm_customercard_diary";
inline constexpr char SEARCH_CRM_BTN_CLICK[] = "search_crm_btn_click";
// The card's screen reports this whenever it starts editing, also for a new card.
inline constexpr char CRM_CUSTOMERCARD_EDIT_BTN_CLICK[] = "crm_customercard_edit_btn_click";
inline constexpr char CRM_CUSTOMERCARD_EDIT_OVER_BTN_CLICK[] = "crm_customercard_edit_over_btn_click";
inline constexpr char CRM_CUSTOMERCARD_DEL_BTN_CLICK[] = "crm_customercard_del_btn_click";
inline constexpr char CRM_CUSTOMERCARD_CANCEL_BTN_CLICK[] = "crm_customercard_cancel_btn_click";

}  // namespace velmora::ReportLogData
