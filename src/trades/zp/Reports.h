#pragma once

#include <QtCore/QStringList>

namespace velmora {

// Keys of the recruiter's usage reports. Most are sent by ZPReport::withKind(), which appends the type of recruiter.
namespace ZPReportLogData {

// The résumé inbox: its tabs and rows
inline constexpr char ZP_SHOW_APPLY_TAB[] = "zpshow_apply_tab";
inline constexpr char ZPCLICK_APPLY_TAB[] = "zpclick_apply_tab";
inline constexpr char ZPCLICK_APPLY_DETAIL[] = "zpclick_apply_detail";
inline constexpr char ZPSHOW_DOWNLOAD_TAB[] = "zpshow_download_tab";
inline constexpr char ZPCLICK_DOWNLOAD_TAB[] = "zpclick_download_tab";
inline constexpr char ZPCLICK_DOWNLOAD_DETAIL[] = "zpclick_download_detail";
inline constexpr char ZP_SHOW_GROUP_TAB[] = "zpshow_group_tab";
inline constexpr char ZPCLICK_GROUP_TAB[] = "zpclick_group_tab";
inline constexpr char ZPCLICK_GROUP_DETAIL[] = "zpclick_group_detail";
inline constexpr char ZP_SHOW_PHONE_TAB[] = "zpshow_phone_tab";
inline constexpr char ZPCLICK_PHONE_TAB[] = "zpclick_phone_tab";
inline constexpr char ZPCLICK_PHONE_DETAIL[] = "zpclick_phone_detail";
inline constexpr char ZP_SHOW_TALK_TAB[] = "zpshow_talk_tab";
inline constexpr char ZPCLICK_TALK_TAB[] = "zpclick_talk_tab";
inline constexpr char ZPCLICK_TALK_DETAIL[] = "zpclick_talk_detail";
inline constexpr char ZPCLICK_APPLY_PHONEICON[] = "zpclick_apply_phoneicon";  // no screen sends it yet

// The résumé search, and the screen of a single résumé
inline constexpr char ZP_SEARCH_RESULT_VIEW_SHOW[] = "zp_search_result_view_show";
inline constexpr char ZP_REY_BUY_BUTTON_CLICK[] = "zp_rey_buy_button_click";
inline constexpr char RESUMEINFO_BUYBTN_CLICK[] = "resumeinfo_buybtn_click";
inline constexpr char RESUMEINFO_BUYBTNCANCEL_CLICK[] = "resumeinfo_buybtncancel_click";
inline constexpr char RESUMEINFO_DOWNLOADBTN_CLICK[] = "resumeinfo_downloadbtn_click";
inline constexpr char CLICK_RESUME_INVITATION_BUTTON[] = "zpclick_resume_invitation_button";
inline constexpr char RESUMEINVADITE_BUTTON_CLICK[] = "resumeinvadite_button_click";
inline constexpr char RESUMEINVADITE_SUCESS_SHOW[] = "resumeinvadite_sucess_show";
inline constexpr char RESUMEINVADITE_FAIL_SHOW[] = "resumeinvadite_fail_show";
inline constexpr char RESUMEINVADITE_CHAT_CLICK[] = "resumeinvadite_chat_click";
inline constexpr char RESUMEINVADITE_PUBLISH_CLICK[] = "resumeinvadite_publish_click";
inline constexpr char RESUMEINVADITE_CANCEL_CLICK[] = "resumeinvadite_cancel_click";
inline constexpr char RESUMEINVADITE_DETAIL_SHOW[] = "resumeinvadite_detail_show";

// The desk
inline constexpr char ZPCLICK_SEARCHVIEW[] = "zpclick_searchview";

// The job list
inline constexpr char SHARE_BTN_CLICK_ZHAOPIN[] = "shareBtn_click_zhaopin";

// The message stream
inline constexpr char ZPSHOW_MESSAGE_VIEW[] = "zpshow_message_view";
inline constexpr char ZPCLICK_CHATVIEW_MESSAGE[] = "zpclick_chatview_message";
inline constexpr char ZPCLICK_CHECKPHONE_MESSAGE[] = "zpclick_checkphone_message";
inline constexpr char ZPCLICK_JOBSEEKERMANAGER_MESSAGE[] = "zpclick_jobseekermanager_message";
inline constexpr char GET_MESSAGELIST_NUMBER[] = "zpshow_messagelist_number";
inline constexpr char SHOW_MESSAGELIST_FAIL[] = "zpshow_messagelist_fail";
inline constexpr char SHOW_FIRST_MESSAGEVIEW_TIME[] = "show_first_messageview_time";
// Not used, and listed only for completeness: the message stream sends this key by the constant of the same name in
// ReportLogData.
inline constexpr char CLICK_APPLYRESUME_MESSAGE[] = "zpclick_applyresume_message";

// The card of the free résumés
inline constexpr char CLICK_FREE_RESUME_BUTTON[] = "zpclick_free_resume_button";

// The résumé that is looked up after a job seeker has called
inline constexpr char PHONELISTENER_SUCESS_NUM[] = "phonelistener_sucess_num";
inline constexpr char PHONELISTENER_RESUME_POP[] = "phonelistener_resume_pop";
inline constexpr char PHONELISTENER_RESUME_CLICK[] = "phonelistener_resume_click";

// Recommended job seekers
inline constexpr char CLICK_SELLECTALL_BUTTON[] = "zpclick_sellectall_button";
inline constexpr char SHOW_TANLANTLIST_FAIL[] = "zpshow_tanlantlist_fail";
inline constexpr char SHOW_TANLANTLIST_SSUCESS[] = "zpshow_tanlantlist_sucess";
inline constexpr char CLICK_INVITATION_BUTTON[] = "zpclick_invitation_button";  // no screen sends it yet

// The company's profile. The keys from here to CLICK_COMPANY_TRADE_VIEW_SAVE_BUTTON are sent with ZPReport::withVip(),
// which appends "_true" for a VIP and "_false" for others. In spite of their names, the two CHANGE_COMPANYINFO keys are
// about the description of a ready-made job.
inline constexpr char CLICK_COMPANY_SETTING_ITEM[] = "click_company_setting_item";
inline constexpr char CLICK_COMPANY_SETTING_SAVE_BUTTON[] = "click_company_setting_save_button";
inline constexpr char SAVE_COMPANY_INFO_SUCCESS[] = "save_company_info_success";
inline constexpr char SHOW_COMPANY_SUMMARY_VIEW[] = "show_company_summary_view";
inline constexpr char CLICK_COMPANY_SUMMARY_VIEW_SAVE_BUTTON[] = "click_company_summary_view_save_button";
inline constexpr char SHOW_COMPANY_WELFARE_VIEW[] = "show_company_welfare_view";
inline constexpr char CLICK_COMPANY_WELFARE_VIEW_SAVE_BUTTON[] = "click_company_welfare_view_save_button";
inline constexpr char CLICK_COMPANY_WELFARE_VIEW_SYN_BUTTON[] = "click_company_welfare_view_syn_button";
inline constexpr char COMPANY_WELFARE_VIEW_SYN_BUTTON_SELECTED[] = "company_welfare_view_syn_button_selected";
inline constexpr char SHOW_COMPANY_TRADE_VIEW[] = "show_company_trade_view";
inline constexpr char CLICK_COMPANY_TRADE_VIEW_SAVE_BUTTON[] = "click_company_trade_view_save_button";
inline constexpr char COMPANYINFO_SAVEBTN_CLICK[] = "companyinfo_savebtn_click";
inline constexpr char COMPANYINFO_REGULAR_TOTAL[] = "companyinfo_regular_total";
inline constexpr char CHANGE_COMPANYINFO_SHOW[] = "change_companyinfo_show";
inline constexpr char CHANGE_COMPANYINFO_CLICK[] = "change_companyinfo_click";
inline constexpr char COMPANYINFO_REGULAR_SHOWK[] = "companyinfo_regular_showk";  // + "_" + the invalid field's name

// Choosing the kind of shop, and entering the shop's details
inline constexpr char SELECT_JOB_SHOP_VIEW[] = "select_job_shop_view";
inline constexpr char SKIP_CLICK_COUNT[] = "skip_click_count";
inline constexpr char PUBLISH_OTHER_MESSAGE_COUNT[] = "publish_other_message_count";
inline constexpr char COMPANY_INFO_VIEW[] = "company_info_view";
inline constexpr char COMPANY_BATCHPUBLISH_CLICK_COUNT[] = "company_batchpublish_click_count";
inline constexpr char COMPANYINFO_REGULAR_TOTAL_COUNT[] = "companyinfo_regular_total_count";
inline constexpr char SELECT_JOB_SHOP_CLICK[] = "select_job_shop_click";        // sent with "_" + ZPShopType::code
inline constexpr char COMPANYINFO_REGULAR_SHOW[] = "companyinfo_regular_show";  // sent with "_" + the invalid field

// Publishing several jobs
inline constexpr char BATCHPUBLISH_VIEW[] = "batchpublish_view";
inline constexpr char BATCHPUBLISH_CLICK_CHECKBOX[] = "batchpublish_click_checkbox";
inline constexpr char BATCHPUBLISH_SELECT_ALL[] = "batchpublish_select_all";
inline constexpr char BATCHPUBLISH_BUTTON_CLICK[] = "batchpublish_button_click";
inline constexpr char BATCHPUBLISH_CHANGE_SALARY[] = "batchpublish_change_salary";
inline constexpr char BATCHPUBLISH_CHANGE_INFO[] = "batchpublish_change_info";
inline constexpr char BATCHPUBLISH_PUBLISHFAIL_SHOW[] = "batchpublish_publishfail_show";
inline constexpr char BATCHPUBLISH_TALANT_VIEW[] = "batchpublish_talant_view";
inline constexpr char BATCHPUBLISH_TALANT_MOREBTN_CLICK[] = "batchpublish_talant_morebtn_click";
inline constexpr char BATCHPUBLISH_REGULAR_SHOW[] = "batchpublish_regular_show";    // no screen sends it yet
inline constexpr char BATCHPUBLISH_REGULAR_TOTAL[] = "batchpublish_regular_total";  // no screen sends it yet

// Publishing one job quickly
inline constexpr char ONEBATCHPUBLISH_JOBITEM_SHOW[] = "onebatchpublish_jobitem_show";
inline constexpr char ONEBATCHPUBLISH_JOB_SELECT[] = "onebatchpublish_job_select";
inline constexpr char ONEBATCHPUBLISH_OTHER_CLICK[] = "onebatchpublish_other_click";
inline constexpr char ONEBATCHPUBLISH_CHANGE_SALARY[] = "onebatchpublish_change_salary";
inline constexpr char ONEBATCHPUBLISH_CHANGE_INFO[] = "onebatchpublish_change_info";
inline constexpr char ONEBATCHPUBLISH_BUTTON_CLICK[] = "onebatchpublish_button_click";
inline constexpr char ONEBATCHPUBLISH_PUBLISHFAIL_SHOW[] = "onebatchpublish_publishfail_show";
inline constexpr char ONEBATCHPUBLISH_REGULAR_SHOWK[] = "onebatchpublish_regular_showk";  // no screen sends it yet
inline constexpr char ONEBATCHPUBLISH_REGULAR_TOTAL[] = "onebatchpublish_regular_total";  // no screen sends it yet

}  // namespace ZPReportLogData

// Sends usage reports with the type (ZPUserType) of the recruiter who is logged in.
namespace ZPReport {

// Appends the type to the key: "zpclick_searchview_1".
void withKind(const QString& key, const QStringList& names = {}, const QStringList& values = {});
// Adds the type as the last field, "zpusertype".
void withKindField(const QString& key, const QStringList& names = {}, const QStringList& values = {});
// Appends to the key whether the recruiter is a VIP: "show_company_trade_view_true".
void withVip(const QString& key);

}  // namespace ZPReport

}  // namespace velmora
