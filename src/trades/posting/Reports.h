/*
 * Holds the names of posting's usage reports as constants, so that callers share one spelling, and
 * the text that stands for an outcome.
 */
#pragma once

#include "utils/ReportLog.h"

// The usage reports that only posting sends.
namespace velmora::ReportLogData {

inline constexpr char USE_POSTTYPELIST_VIEW[] = "use_posttypelist_view";
inline constexpr char CAO_GAO_CLICK[] = "caoGaoClick";
inline constexpr char USE_DRAFTS_VIEW[] = "use_drafts_view";
inline constexpr char POST_RESULT_VIEW[] = "post_result_view";
inline constexpr char POST_PUSH_VIPPOST_OVER[] = "post_push_vippost_over";
inline constexpr char POST_PUSH_VIPPOST_CANCEL[] = "post_push_vippost_cancel";
inline constexpr char POST_PUSH_SHARE_OVER[] = "post_push_share_over";
inline constexpr char SHARE_BTN_CLICK_NORMAL[] = "shareBtn_click_normal";

// A failure is "-1", not "0".
inline QString resultOf(bool succeeded) {
  return succeeded ? "1" : "-1";
}

}  // namespace velmora::ReportLogData
