/*
 * Defines the texts under which usage reports are sent, as constants that senders name instead of
 * typing the text. Each text is the constant's own name in lower case, so one can be found from
 * the other. The compiler checks the names but not the texts: a changed text still builds, and its
 * reports then arrive under a different key.
 */
#pragma once

#include "utils/ReportLog.h"

// The keys of the usage reports about a shop for life services, such as cleaning or moving house.
namespace velmora::ReportLogKey {

inline constexpr char SH_SHOW_TAB_MESSAGE[] = "sh_show_tab_message";
// The spelling "managerment" is the same in name and text. Correcting the text would split the
// counts between two keys.
inline constexpr char SH_SHOW_TAB_MANAGERMENT[] = "sh_show_tab_managerment";
inline constexpr char SH_SHOW_VIEW_APPOINTMENT[] = "sh_show_view_appointment";
inline constexpr char SH_SHOW_VIEW_APPOINTMENT_DETAIL[] = "sh_show_view_appointment_detail";
inline constexpr char SH_SHOW_VIEW_COMMENT[] = "sh_show_view_comment";
inline constexpr char SH_SHOW_VIEW_COMMENT_DETAIL[] = "sh_show_view_comment_detail";
inline constexpr char SH_SHOW_VIEW_IM_DIALOGMESSAGE[] = "sh_show_view_im_dialogmessage";
inline constexpr char SH_SHOW_VIEW_IM_SYSTEMMESSAGE[] = "sh_show_view_im_systemmessage";
inline constexpr char SH_SHOW_VIEW_IM_VELMORATEAMMESSAGE[] = "sh_show_view_im_velmorateammessage";
inline constexpr char SH_SHOW_VIEW_IM_SLOT[] = "sh_show_view_im_slot";
inline constexpr char SH_SHOW_VIEW_IM_RECOMMENDATION[] = "sh_show_view_im_recommendation";
// The page where the button was tapped is part of the key, so a confirmation has three keys, one
// for each page. A sender must pick the one for its own page.
inline constexpr char SH_BUTTON_CONFIRMATION_APPOINTMENT_BY_DIALOGPAGE[] =
    "sh_button_confirmation_appointment_by_dialogpage";
inline constexpr char SH_BUTTON_CONFIRMATION_APPOINTMENT_BY_APPOINTMENTPAGE[] =
    "sh_button_confirmation_appointment_by_appointmentpage";
inline constexpr char SH_BUTTON_CONFIRMATION_APPOINTMENT_BY_APPOINTMENTDETAILPAGE[] =
    "sh_button_confirmation_appointment_by_appointmentdetailpage";
// Denial has a key for the detail page only.
inline constexpr char SH_BUTTON_DENIAL_APPOINTMENT_BY_APPOINTMENTDETAILPAGE[] =
    "sh_button_denial_appointment_by_appointmentdetailpage";
inline constexpr char SH_BUTTON_PHONE_BY_APPOINTMENTDETAILPAGE[] = "sh_button_phone_by_appointmentdetailpage";
// The four keys that begin with SH_BUTTON_COMMENT_CENT differ only in their ending: ALL, 5, 4 or
// 3.
inline constexpr char SH_BUTTON_COMMENT_CENTALL[] = "sh_button_comment_centall";
inline constexpr char SH_BUTTON_COMMENT_CENT5[] = "sh_button_comment_cent5";
inline constexpr char SH_BUTTON_COMMENT_CENT4[] = "sh_button_comment_cent4";
inline constexpr char SH_BUTTON_COMMENT_CENT3[] = "sh_button_comment_cent3";
inline constexpr char SH_BUTTON_DELETE_POST[] = "sh_button_delete_post";
inline constexpr char SH_BUTTON_REFRESH_POST[] = "sh_button_refresh_post";
inline constexpr char SH_BUTTON_DETAIL_POST[] = "sh_button_detail_post";
inline constexpr char SH_BUTTON_SHARE_POST[] = "sh_button_share_post";
inline constexpr char SH_BUTTON_REPLY_COMMENT[] = "sh_button_reply_comment";

}  // namespace velmora::ReportLogKey
