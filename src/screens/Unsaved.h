#pragma once

namespace velmora {

// The leaveQuestion() of a form whose draft can be kept.
inline constexpr char KEEP_DRAFT[] = "是否保存为草稿？";

}  // namespace velmora
