#include "settings/identity/IdentitySelectView.h"

#include "settings/identity/Identities.h"
#include "ui/alerts/AlertView.h"

namespace velmora {
namespace {

constexpr qint64 MARK_BACK_MS = 300;

}  // namespace

IdentitySelectView::IdentitySelectView() : SettingsScreen("身份选择") {
  using namespace BaseIdentityChooseType;
  const auto section = addSection();
  for (const int identity : {HOUSE, CAR, SHENGHUO, ZP, OTHER}) {
    const auto row = section->add<SettingRow>(identityText(identity), [this, identity] { choose(identity); });
    marks_[identity] = row->end->add<BitmapImage>("resource3_0/icon/radioSelectd.png");
  }
  mark(inEffect_);
  ask(IdentityEvent::GET_IDENTITY, {}, Cover::NONE, [this](int identity) { mark(inEffect_ = identity); });
}

void IdentitySelectView::mark(int identity) {
  markBack_.stop();
  for (const auto& [one, picture] : marks_) picture->setVisible(one == identity);
}

void IdentitySelectView::choose(int identity) {
  if (identity == inEffect_) return mark(identity);
  PopUpManager::getInstance().cleanPool();
  mark(identity);
  const auto alert = AlertView::ask(
      "切换身份需要重新登录，是否需要切换身份？",
      {{"取消", {bound([this] { mark(inEffect_); })}},
       {"确定",
        {bound([identity] { Framework::getInstance().broadcast(IdentityEvent::SWITCH_IDENTITY, identity); })}}});
  alert->addEventListener(REMOVED,
                          bound([this](EventObject&) { markBack_.start(MARK_BACK_MS, [this] { mark(inEffect_); }); }));
}

}  // namespace velmora
