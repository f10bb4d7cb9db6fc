#pragma once

#include "events/HouseEvents.h"

// Keys of the estate agent's usage reports. Keys that other modules need, too, are in events/Reports.h and
// events/HouseEvents.h.
namespace velmora::HouseReportLogData {

// --- The promotion tab of the listings, and its filter

inline constexpr char HOUSE_PROMOTIONTAB_CLICK[] = "house_promotiontab_click";
inline constexpr char HOUSE_PROMOTION_FILTER_CLICK[] = "house_promotion_filter_click";
inline constexpr char HOUSE_PROMOTION_FILTER_TOP_CLICK[] = "house_promotion_filter_top_click";
inline constexpr char HOUSE_PROMOTION_FILTER_INTELLIGENCE_CLICK[] = "house_promotion_filter_intelligence_click";
inline constexpr char HOUSE_PROMOTION_FILTER_BID_CLICK[] = "house_promotion_filter_bid_click";

// --- Check-in at a community. These carry "communityId" and "communityName"

inline constexpr char HOUSE_BROKER_REGISTRATION_COMMUNITY_CLICK[] = "house_broker_registration_community_click";
inline constexpr char HOUSE_BROKER_REGISTRATION_POST_CLICK[] = "house_broker_registration_post_click";
inline constexpr char HOUSE_BROKER_REGISTRATION_POST_RESULT[] = "house_broker_registration_post_result";

// --- The other buttons of the check-in screens

inline constexpr char HOUSE_BROKER_REGISTRATION_HISTORY_CLICK[] = "house_broker_registration_history_click";
inline constexpr char HOUSE_BROKER_REGISTRATION_SHOW_CARD_CLICK[] = "house_broker_registration_show_card_click";
inline constexpr char DATA_LOADING_FAIL_CANCEL_CLICK[] = "data_loading_fail_cancel_click";
inline constexpr char DATA_LOADING_FAIL_RESTART_CLICK[] = "data_loading_fail_retart_click";

// --- A listing's detail

inline constexpr char SHARE_BTN_CLICK_HOUSE[] = "shareBtn_click_house";

// --- Owners' listings

inline constexpr char QFY_DETAIL_CLICK[] = "qfyDetailClick";

}  // namespace velmora::HouseReportLogData
