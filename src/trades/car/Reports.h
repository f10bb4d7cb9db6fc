/*
 * Holds the strings that name the module's usage reports, as constants for ReportLog::report. The
 * value is what identifies a report, not the constant's name: renaming a constant changes no
 * report, while editing a value makes it a different key. The values follow no single pattern,
 * since some are camelCase, others use underscores and a few mix both, so they have to be kept
 * letter for letter. Several keys of the urgent board come in pairs, one for each UrgentKind,
 * which stores pointers to them.
 */
#pragma once

#include "utils/ReportLog.h"

// The keys of the usage reports that only the car dealer's module sends. Further ones are in events/Reports.h.
namespace velmora::CarReportLogData {

// --- The click promotion

inline constexpr char CAR_JING_ZHUN_CITY_CLICK[] = "carJingZhunCityClick";
inline constexpr char CAR_START_JING_ZHUN_CLICK[] = "carStartJingZhunClick";
inline constexpr char CAR_DEL_JING_ZHUN_CLICK[] = "carDelJingZhunClick";
inline constexpr char CAR_STOP_JING_ZHUN_CLICK[] = "carStopJingZhunClick";
inline constexpr char CAR_CHANGE_JING_ZHUN_CLICK[] = "carChangeJingZhunClick";
inline constexpr char CAR_CREAT_JING_ZHUN_SUCCESS[] = "carCreatJingZhunSuccess";
inline constexpr char CAR_CREATE_JING_ZHUN_CLICK[] = "carCreateJingZhunClick";
inline constexpr char CAR_JING_ZHUN_OTHER_CITY_CLICK[] = "carJingZhunOtherCityClick";

// --- The urgent board

inline constexpr char CAR_QUICK_BUSINESS_MANAGER_CLICK[] = "car_quick_business_manager_click";
inline constexpr char CAR_QUICK_BUSINESS_PHONE_CLICK[] = "car_quick_business_phone_click";
inline constexpr char CAR_QUICK_BUSINESS_CHAT_CLICK[] = "car_quick_business_chat_click";
inline constexpr char CAR_QUICK_BUSINESS_DELETE_CLICK[] = "car_quick_business_delete_click";
// UrgentKind::at puts this key into the shareReport of the wanted cars and the next one into that
// of the cars for sale. Code that holds a kind can thus report without a branch. The constexpr
// kinds may point to these arrays because the arrays have static storage duration.
inline constexpr char SHARE_JIQIU_INFO[] = "share_jiqiu_info";
inline constexpr char SHARE_JISHOU_INFO[] = "share_jishou_info";
inline constexpr char PUBLISH_JIQIU_CLICK[] = "publish_jiqiu_click";
inline constexpr char PUBLISH_JISHOU_CLICK[] = "publish_jishou_click";
inline constexpr char PUBLISH_BTN_CLICK[] = "publish_btn_click";
inline constexpr char UPLAOD_IMAGE_JJ_SUCCESS[] = "upload_image_jj_success";
inline constexpr char CAR_JIQIU_UPDATE_CLICK[] = "car_jiqiu_update_click";
inline constexpr char CAR_JISHOU_UPDATE_CLICK[] = "car_jishou_update_click";
// Kept as updatedReport, apart from the click's updateReport, so that a tap and a successful
// update are counted separately.
inline constexpr char CAR_JIQIU_UPDATE_SUCCESS[] = "car_jiqiu_update_success";
inline constexpr char CAR_JISHOU_UPDATE_SUCCESS[] = "car_jishou_update_success";
// Reported whenever the board is opened through its event, which includes opening it from a push
// message.
inline constexpr char CAR_CHESHANGQUAN_CLICK[] = "car_cheshangquan_click";

// --- The post form

inline constexpr char UPLOAD_XINGSHI[] = "upload_xingshi";
inline constexpr char CAR_POST_XIANGQING_CLICK[] = "car_post_xiangqing_click";
inline constexpr char CAR_POST_XINGSHIZHENG_CLICK[] = "car_post_xingshizheng_click";

// --- Cars to buy

inline constexpr char CAR_SHOUCHE_CLICK[] = "car_shouche_click";
inline constexpr char CAR_SHOUCHE_CITY_CLICK[] = "car_shouche_city_click";
inline constexpr char CAR_SHOUCHE_PINPAI_CLICK[] = "car_shouche_pinpai_click";
inline constexpr char CAR_SHOUCHE_CHELING_CLICK[] = "car_shouche_cheling_click";
inline constexpr char CAR_SHOUCHE_MORE_CLICK[] = "car_shouche_more_click";
inline constexpr char CAR_SHOUCHE_FENXIANG_CLICK[] = "car_shouche_fenxiang_click";
// Sent with the fields "brand" and "series", each only if it was selected.
inline constexpr char COLLECT_CAR_BRAND_CLICK[] = "collect_car_brand_click";
inline constexpr char COLLECT_CAR_SORT_POSTITEM_CLICK[] = "collect_car_sort_postitem_click";
// The capital letter inside this value and the ones below is part of the key, unlike in the
// "postitem" key above.
inline constexpr char COLLECT_CAR_SORT_CHANGEITEM_CLICK[] = "collect_car_sort_changeItem_click";
inline constexpr char COLLECT_CAR_SORT_REFRESHITEM_CLICK[] = "collect_car_sort_refreshItem_click";
inline constexpr char COLLECT_CAR_ABILITY_ALLITEM_CLICK[] = "collect_car_ability_allItem_click";
inline constexpr char COLLECT_CAR_ABILITY_INDIVIDUALITEM_CLICK[] = "collect_car_ability_individualItem_click";
inline constexpr char COLLECT_CAR_ABILITY_SELLERITEM_CLICK[] = "collect_car_ability_sellerItem_click";

}  // namespace velmora::CarReportLogData
