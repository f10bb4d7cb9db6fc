#pragma once

namespace velmora {

// The source and the types of push messages, as the server names them.
namespace MipushTypeData {

inline constexpr char FROM_MIPUSH[] = "mipush";

inline constexpr char PUSH_TYPE_DEFAULT[] = "default";
inline constexpr char PUSH_TYPE_SET[] = "set";
inline constexpr char PUSH_TYPE_MSG[] = "msg";
inline constexpr char PUSH_TYPE_VLM[] = "vlm";

// Real estate: DJJ is a customer's request for a house, QFY the owners' listings, SIGN the check-in at communities.
inline constexpr char PUSH_TYPE_DJJ[] = "fc_djj";
inline constexpr char PUSH_TYPE_QFY[] = "fc_qfy";
inline constexpr char PUSH_TYPE_SIGN[] = "fc_sign";

// Recruitment. APPLY opens the received applications, RENCAILIST the recommended job seekers, ZW the job list, MANANGER
// the management tab, JL the résumé search, and POST the form for a new job. All others open the message tab.
inline constexpr char PUSH_TYPE_APPLY[] = "zp_apply";
inline constexpr char PUSH_TYPE_RENCAILIST[] = "zp_rencai";
inline constexpr char PUSH_TYPE_ZW[] = "zp_job";
inline constexpr char PUSH_TYPE_MANANGER[] = "zp_mgr";
inline constexpr char PUSH_TYPE_JL[] = "zp_jl";
inline constexpr char PUSH_TYPE_POST[] = "zp_post";
inline constexpr char PUSH_TYPE_ZP[] = "zp";
inline constexpr char PUSH_TYPE_ZS[] = "zp_zs";
inline constexpr char PUSH_TYPE_TEL[] = "zp_tel";
inline constexpr char PUSH_TYPE_FREE[] = "zp_freeresume";

// Used cars: JIQIU is the board of urgent offers, SHOUCHE the tab with cars to buy. Life services: a new appointment.
inline constexpr char CAR_JIQIU_LIST[] = "car_jiqiu_list";
inline constexpr char CAR_SHOUCHE_LIST[] = "car_shouche_list";
inline constexpr char PUSH_TYPE_NEW_APPOINTMENT[] = "sh_newappointment";

}  // namespace MipushTypeData

}  // namespace velmora
