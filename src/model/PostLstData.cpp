#include "model/PostLstData.h"

namespace velmora {

QString PostLstData::statusTitle() const {
  switch (status) {
    case 0:
      return "关闭中";
    case 2:
      return "已过期";
    case 3:
      return "审核中";
    case 4:
      return "已删除";
    case 5:
      return "修改中";
    default:
      return "显示中";
  }
}

}  // namespace velmora
