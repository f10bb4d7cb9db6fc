/*
 * Shows the waiting notices one at a time, in order of arrival. Confirming removes the front
 * entry; closing the alert otherwise leaves it there to be shown again.
 */
#include "shell/notices/RescueNotice.h"

#include "ui/alerts/AlertView.h"

namespace velmora {

void RescueNotice::tell(const QString& keptAs) {
  untold_ += keptAs;
  if (untold_.size() == 1) next_.start(0, [this] { showNext(); });
}

void RescueNotice::showNext() {
  if (untold_.empty()) return;
  const auto alert = AlertView::ask(
      "本机保存的数据有损坏，能读出的内容已经恢复。部分聊天记录、客户名片、联系人或设置可能缺失。\n损坏的文件保留在：" +
          untold_.front(),
      {{"确定", {bound([this] { untold_.removeFirst(); })}}});
  alert->addEventListener(Element::REMOVED, bound([this](EventObject&) { next_.start(0, [this] { showNext(); }); }));
}

}  // namespace velmora
