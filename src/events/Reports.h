/*
 * Gives each kind of usage report its key as a compile-time string, and builds the longer keys
 * that have numbers at the end. Most keys can go to a report as they stand. Others first pass
 * through withType(), which appends one number, or through resumeDownload(), which calls
 * withType() twice. A recruiter type that is not in the key travels under the field name
 * ZP_USER_TYPE. Nothing here keeps state, so calls need no order. A constant can be renamed freely
 * within the code, but a change to its text changes the key that the report carries.
 */
#pragma once

#include <QtCore/QString>

namespace velmora {

// Keys of usage reports, which ReportLog sends. Many reports about recruitment also carry the recruiter type: -1 not a
// recruiter, 0 ordinary, 1 VIP. The comment above each group of recruitment keys says where: in an extra field, or at
// the end of the key.
namespace ReportLogData {

// --- Tapped push notifications, installation, and what the merchant sends to customers

inline constexpr char NOTIFICATION_BAR_MIPUSH_CLICK[] = "notification_bar_mipush_click";
inline constexpr char INSTALLED[] = "installed";
inline constexpr char USEMSG_FROM_FOOTPRINT[] = "usemsg_from_footprint";
// SEND_POSTS is a key of its own, not a total of the three keys before it that name a trade. A
// report sent under one of those does not count under "send_posts" as well.
inline constexpr char SEND_FANGCHAN_POSTS[] = "send_fangchan_posts";
inline constexpr char SEND_ZHAOPIN_POSTS[] = "send_zhaopin_posts";
inline constexpr char SEND_ERSHOUCHE_POSTS[] = "send_ershouche_posts";
inline constexpr char SEND_POSTS[] = "send_posts";
inline constexpr char REPLY_YONGHUTUIJIAN[] = "reply_yonghutuijian";
// "byposts" stands in the middle of this key, so it cannot be made by appending something to
// REPLY_YONGHUTUIJIAN. Both need their full text here.
inline constexpr char REPLY_BYPOSTS_YONGHUTUIJIAN[] = "reply_byposts_yonghutuijian";

// --- Posts, members' posts, system messages, settings, the post form and location

inline constexpr char USE_POST_MANAGE[] = "use_post_manage";
// The keys for refreshing, deleting and viewing have counterparts with "vippost" further down.
// Pushing and cancelling a push have keys only in that second set.
inline constexpr char REFRESH_POST_OVER[] = "refresh_post_over";
inline constexpr char DELETE_POST_OVER[] = "delete_post_over";
inline constexpr char VIEW_POST_OVER[] = "view_post_over";
inline constexpr char USE_DESKVIEW[] = "use_deskview";
inline constexpr char RECV_SYSTEMMSG[] = "recv_systemmsg";
inline constexpr char VIEW_SYSTEMMSG[] = "view_systemmsg";
inline constexpr char USE_VIPPOST_MANAGE[] = "use_vippost_manage";
inline constexpr char PUSH_VIPPOST_OVER[] = "push_vippost_over";
inline constexpr char REFRESH_VIPPOST_OVER[] = "refresh_vippost_over";
inline constexpr char CANCELPUSH_VIPPOST_OVER[] = "cancelpush_vippost_over";
inline constexpr char DELETE_VIPPOST_OVER[] = "delete_vippost_over";
inline constexpr char VIEW_VIPPOST_OVER[] = "view_vippost_over";
inline constexpr char DESKVIEW_USERSTATUS[] = "deskview_userstatus";
inline constexpr char USE_SETTING_VIEW[] = "use_setting_view";
inline constexpr char USE_INFOPUBLISH_VIEW[] = "use_infopublish_view";
// USE_INFOPUBLISH_VIEW is the beginning of this key. Code that looks for one of the two must
// compare the whole text, since a test for the beginning would take both for the same report.
inline constexpr char USE_INFOPUBLISH_VIEW_BACK[] = "use_infopublish_view_back";
inline constexpr char PUB_UPLOAD_IMG[] = "pub_upload_img";
inline constexpr char INFOPUBLISH_SAVEDRAFT_CLICK_VIEW[] = "infopublish_savedraft_click_view";
inline constexpr char INFOPUBLISH_GOPUBLISH_CLICK_VIEW[] = "infopublish_gopublish_click_view";
inline constexpr char GEO_LOCATION_INFO[] = "geo_location_info";

// --- Real estate, and the general desk (BaseDeskView)

inline constexpr char DESKVIEW_DAYACCESS_BTN[] = "deskview_dayAccess_btn";
inline constexpr char DESKVIEW_SUGGEST_BTN[] = "deskview_suggest_btn";
inline constexpr char DESKVIEW_CHAT_BTN[] = "deskview_chat_btn";
// The five keys from here to HOUSE_DESKVIEW_SP_CLICK differ only in the short code before
// "_click". They are written out in full, not built from that code, so a further button needs a
// constant of its own.
inline constexpr char HOUSE_DESKVIEW_ZF_CLICK[] = "house_deskview_zf_click";
inline constexpr char HOUSE_DESKVIEW_ESF_CLICK[] = "house_deskview_esf_click";
inline constexpr char HOUSE_DESKVIEW_CF_CLICK[] = "house_deskview_cf_click";
inline constexpr char HOUSE_DESKVIEW_XZL_CLICK[] = "house_deskview_xzl_click";
inline constexpr char HOUSE_DESKVIEW_SP_CLICK[] = "house_deskview_sp_click";
// This key begins with "base_deskview_", while the keys from BASEDESKVIEW_PUBLISH_CLICK on begin
// with "basedeskview_". A search for one of these beginnings misses the keys with the other.
inline constexpr char BASE_DESKVIEW_XINXI_CLICK[] = "base_deskview_xinxi_click";
inline constexpr char HOUSE_DESKVIEW_DOWN_REFRESH[] = "house_deskview_down_refresh";
inline constexpr char HOUSE_DESKVIEW_COMMON_TOOLS_CLICK[] = "house_deskview_common_tools_click";
inline constexpr char HOUSE_DESKVIEW_COMMON_TOOLS_IMG_CLICK[] = "house_deskview_common_tools_img_click";
// The batch keys come in two kinds: one for the button, and one for the count of successes. They
// are separate reports, so a tap alone says nothing about how many posts were changed.
inline constexpr char HOUSEVIEW_BATCH_PUSH_SUMMIT_BTN[] = "houseview_batch_push_summit_btn";
inline constexpr char HOUSEVIEW_BATCH_PUSH_SUCCESS_COUNT[] = "houseview_batch_push_success_count";
// Refreshing in a batch has this one key for the button but three for the successes: "fresh",
// "realhousefresh" and "taxfreefresh". To compare taps with results, all three counts must be
// taken together. The batch keys say "fresh" where the keys for single posts say "refresh".
inline constexpr char HOUSEVIEW_BATCH_FRESH_SUMMIT_BTN[] = "houseview_batch_fresh_summit_btn";
inline constexpr char HOUSEVIEW_BATCH_FRESH_SUCCESS_COUNT[] = "houseview_batch_fresh_success_count";
inline constexpr char HOUSEVIEW_BATCH_REALHOUSEFRESH_SUCCESS_COUNT[] = "houseview_batch_realhousefresh_success_count";
inline constexpr char HOUSEVIEW_BATCH_TAXFREEFRESH_SUCCESS_COUNT[] = "houseview_batch_taxfreefresh_success_count";
inline constexpr char HOUSEDETAILVIEW_SHOW[] = "housedetailview_show";
inline constexpr char HOUSEDETAILVIEW_TAKE_AUCTION_BTN[] = "housedetailview_take_auction_btn";
inline constexpr char HOUSEDETAILVIEW_SUGGEST_ZONE_CLICK[] = "housedetailview_suggest_zone_click";
inline constexpr char HOUSEDETAILVIEW_MORE_ZONE_CLICK[] = "housedetailview_more_zone_click";
inline constexpr char HOUSEDETAILVIEW_SET2TOP_CLICK[] = "housedetailview_set2top_click";
inline constexpr char HOUSEDETAILVIEW_SMARTPROMOTION_CLICK[] = "housedetailview_smartpromotion_click";
inline constexpr char AUCTIONVIEW_SHOW[] = "auctionview_show";
inline constexpr char AUCTIONVIEW_SUMMIT_BTN[] = "auctionview_summit_btn";
inline constexpr char AUCTIONVIEW_FRESH_BTN[] = "auctionview_fresh_btn";
// The calculator and its result have separate keys, here and for the tax calculator below, so
// opening the form can be told apart from reaching a result.
inline constexpr char MORTGAGE_CALCULATOR_VIEW_SHOW[] = "mortgage_calculator_view_show";
inline constexpr char MORTGAGE_RESULT_VIEW_SHOW[] = "mortgage_result_view_show";
inline constexpr char TAX_CALCULATOR_VIEW_SHOW[] = "tax_calculator_view_show";
inline constexpr char TAX_RESULT_VIEW_SHOW[] = "tax_result_view_show";
inline constexpr char BASEDESKVIEW_PUBLISH_CLICK[] = "basedeskview_publish_click";
// The plain word "calculator" does not include the tax calculator, which has its own key on the
// next line.
inline constexpr char BASEDESKVIEW_CALCULATOR_CLICK[] = "basedeskview_calculator_click";
inline constexpr char BASEDESKVIEW_TAX_CALCULATOR_CLICK[] = "basedeskview_tax_calculator_click";
inline constexpr char BASEDESKVIEW_VISITOR_CLICK[] = "basedeskview_visitor_click";
inline constexpr char BASEDESKVIEW_RECOMMEND_CLICK[] = "basedeskview_recommend_click";
inline constexpr char BASEDESKVIEW_MYPOSTS_CLICK[] = "basedeskview_myposts_click";

// --- Used cars

inline constexpr char CHECK_CAR_INFO_VIP[] = "check_car_info_vip";
// The last word tells apart five keys for the same action: "workbench" here, and "mypost",
// "refresh", "push" and "jingzhun" further down. A new place to publish from needs a sixth key, or
// its taps are counted for another place.
inline constexpr char CAR_PUBLISH_CLICK_WORKBENCH[] = "car_publish_click_workbench";
inline constexpr char CAR_CURRENT_VISIT_CLICK[] = "car_current_visit_click";
inline constexpr char CAR_MYPOST_GROUP_CLICK[] = "car_mypost_group_click";
inline constexpr char CAR_REFRESH_GROUP_CLICK[] = "car_refresh_group_click";
inline constexpr char CAR_PUSH_GROUP_CLICK[] = "car_push_group_click";
inline constexpr char CAR_JINGZHUN_GROUP_CLICK[] = "car_jingzhun_group_click";
inline constexpr char CAR_IMGASSISTANT_CLICK[] = "car_imgAssistant_click";
inline constexpr char CAR_STATUS_CLICK[] = "car_status_click";
inline constexpr char CAR_PUBLISH_CLICK_MYPOST[] = "car_publish_click_mypost";
inline constexpr char CAR_PUBLISH_CLICK_REFRESH[] = "car_publish_click_refresh";
inline constexpr char CAR_PUBLISH_CLICK_PUSH[] = "car_publish_click_push";
inline constexpr char CAR_PUBLISH_CLICK_JINGZHUN[] = "car_publish_click_jingzhun";
inline constexpr char CAR_SEARCH_CLICK_MYPOST[] = "car_search_click_mypost";
inline constexpr char CAR_BATCH_CLICK_MYPOST[] = "car_batch_click_mypost";
// Taps in a list have keys for "mypost", "refresh" and "push" only, while the tabs below also have
// one for "jingzhun".
inline constexpr char CAR_LIST_CLICK_MYPOST[] = "car_list_click_mypost";
inline constexpr char CAR_LIST_CLICK_REFRESH[] = "car_list_click_refresh";
inline constexpr char CAR_LIST_CLICK_PUSH[] = "car_list_click_push";
inline constexpr char CAR_BATCH_ALL_SELECT[] = "car_batch_all_select";
inline constexpr char CAR_BATCH_CANCEL[] = "car_batch_cancel";
inline constexpr char CAR_BATCH_OPERATE[] = "car_batch_operate";
// The search keys do not share one pattern: this one and CAR_SEARCH_PUSH lack the word "click"
// that CAR_SEARCH_CLICK_MYPOST has. A key put together from the name of a tab would therefore not
// match.
inline constexpr char CAR_SEARCH_REFRESH[] = "car_search_refresh";
inline constexpr char CAR_SEARCH_PUSH[] = "car_search_push";
inline constexpr char CAR_PUSH_OPERATE[] = "car_push_operate";
inline constexpr char CAR_REFRESH_OPERATE[] = "car_refresh_operate";
inline constexpr char CAR_INFO_CLICK[] = "car_info_click";
inline constexpr char CAR_INFO_DEL[] = "car_info_del";
inline constexpr char CAR_TAB_MYPOST[] = "car_tab_mypost";
inline constexpr char CAR_TAB_REFRESH[] = "car_tab_refresh";
inline constexpr char CAR_TAB_PUSH[] = "car_tab_push";
inline constexpr char CAR_TAB_JINGZHUN[] = "car_tab_jingzhun";
// From here to CAR_UPDATE_POST_CANCEL the keys are in camel case, without underscores. Upper and
// lower case count when keys are compared, so the text cannot be derived from the constant's name
// by making it lower case.
inline constexpr char CAR_SURE_FA_BU_CLICK[] = "carSureFaBuClick";
inline constexpr char CAR_CAO_GAO_SAVE_CLICK[] = "carCaoGaoSaveClick";
inline constexpr char CAR_JING_ZHUN_CITY_SURE_CLICK[] = "carJingZhunCitySureClick";
inline constexpr char CAR_POST_SUCCESS[] = "carPostSuccess";
// The tap has one key for ordinary users and one for VIPs, but success and cancelling have a
// single key each. From "carUpdatePostSuccess" alone one cannot tell which of the two kinds of
// user it was.
inline constexpr char CAR_USER_UPDATE_POST_CLICK[] = "carUserUpdatePostClick";
inline constexpr char CAR_VIP_UPDATE_POST_CLICK[] = "carVipUpdatePostClick";
inline constexpr char CAR_UPDATE_POST_SUCCESS[] = "carUpdatePostSuccess";
inline constexpr char CAR_UPDATE_POST_CANCEL[] = "carUpdatePostCancel";
inline constexpr char CAR_COLLECT_DETAIL_CLICK_PHONE[] = "car_collect_detail_click_phone";
inline constexpr char CAR_COLLECT_DETAIL_CLICK_CHAT[] = "car_collect_detail_click_chat";
// The last part of this key and of the next is in camel case, unlike the other "car_collect_"
// keys.
inline constexpr char CAR_COLLECT_DETAIL_CLICK_CHANGEPRICE[] = "car_collect_detail_click_changePrice";
inline constexpr char CAR_COLLECT_DETAIL_CLICK_UPDATEDETAIL[] = "car_collect_detail_click_updateDetail";
inline constexpr char CAR_COLLECT_HISTORY_VIEW[] = "car_collect_history_view";
inline constexpr char CAR_COLLECT_DETAIL_VIEW[] = "car_collect_detail_view";

// --- The merchant's choice of a trade, and settings for the sound and vibration of new messages

inline constexpr char LOGINVIEW_SHENGFEN_CONFIRM_CLICK[] = "loginview_shengfen_confirm_click";
// The settings key stands for a plain click, while the keys for the login and the choosing view
// contain "confirm". Adding up all three would mix clicks with confirmed choices.
inline constexpr char SETTINGVIEW_SHENGFEN_CLICK[] = "settingview_shengfen_click";
inline constexpr char CHOOSEVIEW_SHENGFEN_CONFIRM_CLICK[] = "chooseview_shengfen_confirm_click";
inline constexpr char MESSAGEREMINDER_SOUND_CLICK[] = "messagereminder_sound_click";
inline constexpr char MESSAGEREMINDER_VIBRATION_CLICK[] = "messagereminder_vibration_click";
inline constexpr char MESSAGEREMINDER_DISTURB_CLICK[] = "messagereminder_disturb_click";

// --- Recruitment: résumés, résumé search, job list and optimisation
//
// Most of these reports carry the recruiter type in the extra field "zpusertype". The exceptions are:
// - ZP_RESUMEMANAGER_BTN_CLICK has the type at the end of its key, where withType() adds it. So has ZP_GET_PHONE, but
//   only if the screen of a résumé sends it.
// - ZP_RESUME_INFO_PHONE_BUTTON, ZP_FILTER_CITY, ZP_JOB_LIST_*, ZP_LOOK_JOB_PAGE and ZP_JOB_CANDIDATES_RESUME carry no
//   type.

inline constexpr char ZP_SHOW_TAB_VIEW[] = "zp_show_tab_view";
inline constexpr char ZP_SEARCH_RESUME_NOW[] = "zp_search_resume_now";
inline constexpr char ZP_RESUME_INFO_PHONE_BUTTON[] = "zp_resume_info_phone_button";
// The same constant leads to two forms of key. For a VIP recruiter, the screen of a résumé sends
// "zp_get_phone_1". Other places send "zp_get_phone" with the value 1 in "zpusertype". A total
// must include both forms.
inline constexpr char ZP_GET_PHONE[] = "zp_get_phone";
// The key for a résumé with no phone begins with the whole of ZP_SHOW_RESUME_INFO, so only a
// comparison of the full text keeps the two reports apart.
inline constexpr char ZP_SHOW_RESUME_INFO_NO_PHONE[] = "zp_show_resume_info_no_phone";
inline constexpr char ZP_SHOW_RESUME_INFO[] = "zp_show_resume_info";
inline constexpr char ZP_SEARCH_BUTTON_CLICK[] = "zp_search_button_click";
inline constexpr char ZP_HOT_POSITION[] = "zp_hot_position";
// Among the four "zp_filter_" keys, this is the one without a recruiter type, so its reports
// cannot be split by type like those for age, experience and category. ZP_GPS_CITY, also about a
// city, does carry the type.
inline constexpr char ZP_FILTER_CITY[] = "zp_filter_city";
inline constexpr char ZP_FILTER_AGE[] = "zp_filter_age";
inline constexpr char ZP_FILTER_EXPER[] = "zp_filter_exper";
inline constexpr char ZP_FILTER_CATE[] = "zp_filter_cate";
inline constexpr char ZP_GPS_CITY[] = "zp_gps_city";
// The three "customization_" keys have no "zp" in them, but they follow the rule of this group and
// need the field "zpusertype" too.
inline constexpr char CUSTOMIZATION_ALL_REFRESH[] = "customization_all_refresh";
inline constexpr char CUSTOMIZATION_ALL_BEST[] = "customization_all_best";
inline constexpr char CUSTOMIZATION_ALL_DELAY[] = "customization_all_delay";
// Four lists of résumés each have a key ending in "_call" and one ending in "_more".
// "zpresumelist" is also the beginning of "zpresumelistbyjobid", so the underscore after it
// matters when keys are grouped by list.
inline constexpr char ZPRESUMELIST_CALL[] = "zpresumelist_call";
inline constexpr char ZPRESUMEDOWNLOAD_CALL[] = "zpresumedownload_call";
inline constexpr char ZPRESUMEGROUP_CALL[] = "zpresumegroup_call";
inline constexpr char ZPRESUMELISTBYJOBID_CALL[] = "zpresumelistbyjobid_call";
inline constexpr char ZPRESUMELIST_MORE[] = "zpresumelist_more";
inline constexpr char ZPRESUMEDOWNLOAD_MORE[] = "zpresumedownload_more";
inline constexpr char ZPRESUMEGROUP_MORE[] = "zpresumegroup_more";
inline constexpr char ZPRESUMELISTBYJOBID_MORE[] = "zpresumelistbyjobid_more";
inline constexpr char ZPRESUMELIST_SCREENING_JOB[] = "zpresumelist_screening_job";
inline constexpr char ZPRESUMELIST_SCREENING_EXP[] = "zpresumelist_screening_exp";
inline constexpr char ZPRESUMELIST_SCREENING_EDU[] = "zpresumelist_screening_edu";
inline constexpr char ZPRESUMELIST_SCREENING_AGE[] = "zpresumelist_screening_age";
// The grouped list has this single screening key, while the four before it belong to
// "zpresumelist".
inline constexpr char ZPRESUMEGROUP_SCREENING_GROUP[] = "zpresumegroup_screening_group";
inline constexpr char ZP_JOB_LIST_LOAD_MORE[] = "zpJobListLoadMore";
inline constexpr char ZP_LOOK_JOB_PAGE[] = "zpLookJobPage";
inline constexpr char ZP_JOB_CANDIDATES_RESUME[] = "zpJobCandidatesResume";
// Of the camel-case job keys around it, this one alone needs the recruiter type in "zpusertype". A
// sender copied from its neighbours would leave the type out.
inline constexpr char ZP_JOB_OPEN_MENU[] = "zpJobOpenMenu";
inline constexpr char ZP_JOB_LIST_TAB_JOB_TYPE[] = "zpJobListTabJobType";
inline constexpr char ZP_JOB_LIST_TAB_JOB_STATE[] = "zpJobListTabJobState";
inline constexpr char ZP_JOB_LIST_TAB_JOB_CLASS[] = "zpJobListTabJobClass";
inline constexpr char ZP_WINOPTIMIZE_BTN_CLICK[] = "zp_winoptimize_btn_click";
inline constexpr char ZP_CHECKOPTIMIZE[] = "zp_checkoptimize";
inline constexpr char ZP_CHECKOPTIMIZE_BTN_CLICK[] = "zp_checkoptimize_btn_click";
inline constexpr char ZP_MANUALOPTIMIZE_BTN_CLICK[] = "zp_manualoptimize_btn_click";
inline constexpr char ZP_FREERESUMENEWS_BTN_CLICK[] = "zp_freeresumenews_btn_click";
inline constexpr char ZP_APPLYRESUMENEWS_BTN_CLICK[] = "zp_applyresumenews_btn_click";
inline constexpr char ZP_BROWSEJOBSNEWS_BTN_CLICK[] = "zp_browsejobsnews_btn_click";
// This key goes through withType() although its neighbours do not: for an ordinary recruiter, type
// 0, the report's key is "zp_resumemanager_btn_click_0".
inline constexpr char ZP_RESUMEMANAGER_BTN_CLICK[] = "zp_resumemanager_btn_click";
inline constexpr char ZP_JOBMANAGER_BTN_CLICK[] = "zp_jobmanager_btn_click";

// --- Side menu, invitations, and others

inline constexpr char SETTING_INVITATION_DATA[] = "setting_invitation_data";
inline constexpr char SETTING_INVITED_DATA[] = "setting_invited_data";
inline constexpr char SEND_MSG_BY_CLICK_BUTTON[] = "send_msg_by_click_button";
inline constexpr char HOUSE_DESK_VIEW_POST_BUTTON_CLICK[] = "house_desk_view_post_button_click";
// The name says BTN but the key says "button", so a search for the constant's name in lower case
// does not find the reports.
inline constexpr char MAINVERTICALTAB_BTN_CLICK[] = "mainverticaltab_button_click";
inline constexpr char MAINVERTICALTAB_MESSAGE_CLICK[] = "mainverticaltab_message_click";
inline constexpr char MAINVERTICALTAB_CLIENT_CLICK[] = "mainverticaltab_client_click";
inline constexpr char MAINVERTICALTAB_SYSTEMSETTING_CLICK[] = "mainverticaltab_systemsetting_click";
inline constexpr char MAINVERTICALTAB_WORKBENCH_CLICK[] = "mainverticaltab_workbench_click";
inline constexpr char LOGIN_INDUSTRY_ID[] = "login_industry_id";

// --- Recruitment: desk guide, job publishing, résumé purchase and download, talents and messages
//
// To send one of these keys, add the recruiter type to its end with withType(). The exceptions are:
// - CLICK_FEEDBACK_MESSAGE, SHOW_APPLYRESUME_MESSAGE, SHOW_ENTRUST_MESSAGE, SHOW_JOBSEEKER*_MESSAGE and zpclick_*_tab
//   belong to reports without the type. No code sends them yet.
// - ZP_RESUME_DOWNLOAD_* need resumeDownload() instead.

inline constexpr char WORKBENCH_JOBPUBLISH_CLICK[] = "zpworkbench_jobpublish_click";
inline constexpr char SHOW_ZPDESKVIEW_GUIDE[] = "zpshow_zpdeskview_guide";
inline constexpr char ZPDESKGUIDE_PUBLISH_CLICK[] = "zpdeskguide_publish_click";
inline constexpr char ZPDESKGUIDE_LEAVE_CLICK[] = "zpdeskguide_leave_click";
inline constexpr char JOBMANAGER_JOBPUBLISH_EDITVIEW_CLICK[] = "zpjobmanager_jobpublish_editview_click";
inline constexpr char JOBMANAGER_JOBPUBLISH_CLICK[] = "zpjobmanager_jobpublish_click";
inline constexpr char SHOW_JOBPUBLISH_SUCESS_VIEW[] = "zpshow_jobpublish_sucess_view";
inline constexpr char SHOW_RESUME_SEARCH_VIEW_CLICK[] = "zpshow_resume_search_view_click";
inline constexpr char SHOW_JOBMANAGER_CLICK[] = "zpshow_jobmanager_click";
// The keys from here to ZP_HAVE_NO_JOB_SHOW begin with "zp_", the others of this group with "zp"
// and the next word directly. withType() changes only the end of a key, so the beginning must be
// complete in the constant.
inline constexpr char ZP_LIST_DOWNLOAD_BUTTON_CLICK[] = "zp_list_download_button_click";
inline constexpr char ZP_SEARCH_LIST_ITEM_CLICK[] = "zp_search_list_item_click";
inline constexpr char ZP_SHOW_PAY_LIST_VIEW[] = "zp_show_pay_list_view";
inline constexpr char ZP_PAY_LIST_OK_BUTTON_CLICK[] = "zp_pay_list_ok_button_click";
inline constexpr char ZP_PAY_RESUME_PACKAGE_SUCCESS[] = "zp_pay_resume_package_success";
inline constexpr char ZP_PAY_RESUME_PACKAGE_FAULT[] = "zp_pay_resume_package_fault";
// This key and the next need two numbers, the one for the download first. A VIP recruiter's click
// on a download that costs a bought point gives "zp_resume_download_click_1_1". With withType()
// alone, the first number would be missing, and the type would stand in its place.
inline constexpr char ZP_RESUME_DOWNLOAD_CLICK[] = "zp_resume_download_click";
inline constexpr char ZP_RESUME_DOWNLOAD_SHOW[] = "zp_resume_download_show";
inline constexpr char ZP_HAVE_NO_JOB_BUTTON_CLICK[] = "zp_have_no_job_button_click";
inline constexpr char ZP_HAVE_NO_JOB_SHOW[] = "zp_have_no_job_show";
inline constexpr char JOBPUBLISH_PUBLISHBTN_CLICK[] = "zpjobpublish_publishbtn_click";
inline constexpr char SHOW_JOBPUBLISHVIEW_WITH_COMPANYNAME[] = "zpshow_jobpublishview_with_companyname";
inline constexpr char SHOW_JOBPUBLISHVIEW_WITHOUT_COMPANYNAME[] = "zpshow_jobpublishview_without_companyame";
// The name does not mention recruitment, but the key does with its "zp", so it does not suit error
// messages of other trades. SHOW_REVISE_ERRORMESSAGE is the separate key for the form that changes
// a published job.
inline constexpr char SHOW_ERRORMESSAGE[] = "zpshow_errormessage";
inline constexpr char SHOW_DRAFTS_TIPS[] = "zpshow_drafts_tips";
inline constexpr char SAVE_ASDRAFTS_CLICK[] = "zpsave_asdrafts_click";
inline constexpr char SHOW_REVISE_JOBPUBLISHVIEW[] = "zpshow_revise_jobpublishview";
inline constexpr char REVISE_JOBPUBLISH_PUBLISHBTN_CLICK[] = "zprevise_jobpublish_publishbtn_click";
inline constexpr char SHOW_REVISE_ERRORMESSAGE[] = "zpshow_revise_errormessage";
inline constexpr char SHOW_TALENTSELECTION_WORKBENCH[] = "zpshow_talentselection_workbench";
inline constexpr char SHOW_TALENTSELECTION_JOBPUBLISH[] = "zpshow_talentselection_jobpublish";
inline constexpr char CLICK_SENDINVITATION_BUTTON[] = "zpclick_sendinvitation_button";
inline constexpr char CLICK_TALK_BUTTON[] = "zpclick_talk_button";
inline constexpr char CLICK_TALENTSELECTION_MESSAGE[] = "zpclick_talentselection_message";
inline constexpr char SHOW_TALENTSELECTION_MESSAGE[] = "zpshow_talentselection_message";
// Here the click goes without the type, while showing the same message needs withType(). For the
// messages about applications, entrusting and job seekers further down it is the other way round:
// the click takes the type and the showing does not. Check each key by itself, not by its pair.
inline constexpr char CLICK_FEEDBACK_MESSAGE[] = "zpclick_feedback_message";
inline constexpr char SHOW_FEEDBACK_MESSAGE[] = "zpshow_feedback_message";
inline constexpr char CLICK_FREERESUME_MESSAGE[] = "zpclick_freeresume_message";
inline constexpr char SHOW_FREERESUME_MESSAGE[] = "zpshow_freeresume_message";
// "freeresumeget" is a different message from "freeresume" above. Both pairs take the recruiter
// type at the end.
inline constexpr char CLICK_FREERESUMEGET_MESSAGE[] = "zpclick_freeresumeget_message";
inline constexpr char SHOW_FREERESUMEGET_MESSAGE[] = "zpshow_freeresumeget_message";
inline constexpr char CLICK_APPLYRESUME_MESSAGE[] = "zpclick_applyresume_message";
inline constexpr char SHOW_APPLYRESUME_MESSAGE[] = "zpshow_applyresume_message";
inline constexpr char CLICK_ENTRUST_MESSAGE[] = "zpclick_entrust_message";
inline constexpr char SHOW_ENTRUST_MESSAGE[] = "zpshow_entrust_message";
inline constexpr char CLICK_JOBSEEKERWITHRESUME_MESSAGE[] = "zpclick_jobseekerwithresume_message";
inline constexpr char SHOW_JOBSEEKERWITHRESUME_MESSAGE[] = "zpshow_jobseekerwithresume_message";
inline constexpr char CLICK_JOBSEEKERWITHOUTRESUME_MESSAGE[] = "zpclick_jobseekerwithoutresume_message";
inline constexpr char SHOW_JOBSEEKERWITHOUTRESUME_MESSAGE[] = "zpshow_jobseekerwithoutresume_message";
// The capital V is part of the key and must stay, because keys that differ in case are different
// keys.
inline constexpr char SHOW_MESSAGEVIEW[] = "zpshow_messageView";
// The names of these three constants are spelled exactly like their keys, in lower case, unlike
// the others in this namespace.
inline constexpr char zpclick_message_tab[] = "zpclick_message_tab";
inline constexpr char zpclick_manager_tab[] = "zpclick_manager_tab";
inline constexpr char zpclick_settingview_tab[] = "zpclick_settingview_tab";

// --- Others: homeowners' listings that estate agents can take over (QFY_*), and the time that a login takes
// (COAST_TIME_LOGIN_SECUSS)

inline constexpr char QFY_ITEM_CLICK[] = "qfyItemClick";
inline constexpr char QFY_BUTTON_CLICK[] = "qfyButtonClick";
inline constexpr char QFY_CONTACTS_BUTTON_CLICK[] = "qfyContactsButtonClick";
// The key is shorter than the name and has no underscores, so look for "coasttimelogin" when
// searching the reports.
inline constexpr char COAST_TIME_LOGIN_SECUSS[] = "coasttimelogin";

// The name of the extra field that carries the recruiter type in a usage report.
inline constexpr char ZP_USER_TYPE[] = "zpusertype";

// Appends an underscore and the number to the key and returns a new string; the key passed in
// stays as it is. A char array from above can be passed directly, since QString converts it. The
// number is not checked: -1 gives a key such as "zpclick_talk_button_-1". Each call appends again,
// so a key that already has its type must not be passed a second time, except on purpose as in
// resumeDownload().
inline QString withType(const QString& key, int type) {
  // QString::number() writes plain decimal digits whatever the device's language, so the same type
  // gives the same key everywhere.
  return key + "_" + QString::number(type);
}

// Adds two numbers to the key of a report about a résumé download. The first is 1 if the download costs a résumé point
// that the recruiter has bought (`downloadType` 2), else 0. The second is the recruiter type.
inline QString resumeDownload(const QString& key, int downloadType, int userType) {
  // The inner call runs first and so fixes the order of the two numbers. The comparison yields a
  // bool, which becomes 1 or 0 as the int parameter, so the raw `downloadType` never appears in
  // the key. For example, "zp_resume_download_show" with `downloadType` 2 and `userType` 0 first
  // becomes "zp_resume_download_show_1", then "zp_resume_download_show_1_0". With `downloadType` 3
  // and `userType` -1 it ends in "_0_-1".
  return withType(withType(key, downloadType == 2), userType);
}

}  // namespace ReportLogData

}  // namespace velmora
