#pragma once

// The keys of the usage reports about visitors, recommended and selected customers.
namespace velmora::ReportLogData {

inline constexpr char RECV_RECOMMEND[] = "recommend";
inline constexpr char RECV_FOOTPRINT[] = "recv_footprint";
inline constexpr char ZHINENGTUIJIAN_TUIJIAN[] = "zhinengtuijian_tuijian";
inline constexpr char CLICK_YONGHUTUIJIAN_EDIT[] = "click_yonghutuijian_edit";
inline constexpr char CLICK_ZHINENGTUIJIAN_EDIT[] = "click_zhinengtuijian_edit";
inline constexpr char CLICK_FANGKEZUJI_EDIT[] = "click_fangkezuji_edit";
inline constexpr char CLICK_RECOMMEND_VIEW[] = "click_recommend_view";

}  // namespace velmora::ReportLogData
