#pragma once

namespace velmora {

// Where a push message comes from and what kinds there are, as the server names them.
namespace MipushTypeData {

inline constexpr char FROM_MIPUSH[] = "mipush";

inline constexpr char PUSH_TYPE_DEFAULT[] = "default";
inline constexpr char PUSH_TYPE_SET[] = "set";
inline constexpr char PUSH_TYPE_MSG[] = "msg";
inline constexpr char PUSH_TYPE_VLM[] = "vlm";

// Real estate
inline constexpr char PUSH_TYPE_DJJ[] = "fc_djj";
inline constexpr char PUSH_TYPE_QFY[] = "fc_qfy";
inline constexpr char PUSH_TYPE_SIGN[] = "fc_sign";

// Recruitment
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

// Used cars and life services
inline constexpr char CAR_JIQIU_LIST[] = "car_jiqiu_list";
inline constexpr char CAR_SHOUCHE_LIST[] = "car_shouche_list";
inline constexpr char PUSH_TYPE_NEW_APPOINTMENT[] = "sh_newappointment";

}  // namespace MipushTypeData

}  // namespace velmora
