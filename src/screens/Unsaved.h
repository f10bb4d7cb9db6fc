#pragma once

#include <QtCore/QString>

namespace velmora {

// The usual leaveQuestion() of a form: whether it holds something that is stored nowhere.
inline QString questionIf(bool isEdited) {
  return isEdited ? "是否放弃已编辑的内容？" : "";
}

}  // namespace velmora
