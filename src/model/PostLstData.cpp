/*
 * Turns a post's status into its display text; unlisted numbers, including the default 1, give
 * "显示中".
 */
#include "model/PostLstData.h"

namespace velmora {

QString PostLstData::statusTitle() const {
  static const QHash<int, QString> titles{
      {0, "关闭中"}, {2, "已过期"}, {3, "审核中"}, {4, "已删除"}, {5, "修改中"},
  };
  return titles.value(status, "显示中");
}

}  // namespace velmora
