#pragma once

#include "ui/alerts/AlertView.h"

namespace velmora {

// The usual leaveQuestion() of a form: whether it holds something that is stored nowhere.
inline QString questionIf(bool isEdited) {
  return isEdited ? "是否放弃已编辑的内容？" : "";
}

// That of a form whose draft can be kept.
inline constexpr char KEEP_DRAFT[] = "是否保存为草稿？";

// The answers to a question whether to save before he leaves. Who would rather stay taps beside it.
inline std::vector<AlertButtonVO> saveOrNot(std::function<void()> save, std::function<void()> leave) {
  return {{"保存", {std::move(save)}}, {"不保存", {std::move(leave)}}};
}

}  // namespace velmora
