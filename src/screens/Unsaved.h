#pragma once

#include "ui/alerts/AlertView.h"

namespace velmora {

// The leaveQuestion() of a form whose draft can be kept.
inline constexpr char KEEP_DRAFT[] = "是否保存为草稿？";

// The answers to a question whether to save before he leaves: what he is likely to want is at the right, as everywhere.
// Who would rather stay taps beside it.
inline std::vector<AlertButtonVO> saveOrNot(std::function<void()> save, std::function<void()> leave) {
  return {{"不保存", {std::move(leave)}}, {"保存", {std::move(save)}}};
}

}  // namespace velmora
