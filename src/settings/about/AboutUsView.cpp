#include "settings/about/AboutUsView.h"

#include "events/SettingsEvents.h"
#include "ui/alerts/AlertView.h"
#include "ui/styles/LabelStyles.h"
#include "utils/AppConfig.h"

namespace velmora {
namespace {

constexpr char MAKER[] = "Orvane信息技术有限公司";
constexpr double ABOUT_TOP = 160, PILL_WIDTH = 280, PILL_HEIGHT = 68, PILL_AIR = 40, PILL_LINE = 2;

// A link with a border around it, dimmed while it is pressed.
class TreatyButton : public Group {
 public:
  TreatyButton() {
    mouseChildren = false;
    setSize(PILL_WIDTH, PILL_HEIGHT + 2 * PILL_AIR);
    const auto treatyLink = add<Label>(styles::YellowLabel_30, "服务条款");
    treatyLink->centerInParent();
    addEventListener(TouchEvent::DOWN, [this](EventObject&) { setAlpha(0.5); });
    for (const char* type : {TouchEvent::UP, TouchEvent::OUT})
      addEventListener(type, [this](EventObject&) { setAlpha(1); });
  }

 private:
  void drawBackground(double width, double) override {
    graphics().clear();
    graphics().lineStyle(PILL_LINE, 0xFFAF24);
    graphics().beginFill(0xFFFFFF);
    graphics().drawRoundRect(0, PILL_AIR, width, PILL_HEIGHT, PILL_HEIGHT);
  }
};

QString buildText() {
  const QString version =
      ApplicationInfo::isIOS() ? "  OrvaneVelmoraIOS版 %1.140322-01 Beta" : "  OrvaneVelmoraAndroid版 %1.14032201 Beta";
  return version.arg(AppConfig::versionNumber()) + "\n  " + MAKER;
}

}  // namespace

AboutUsView::AboutUsView() : SettingsScreen("关于我们") {
  column->setPaddingTop(ABOUT_TOP);
  column->add<RichBitmapImage>("resource3_0/icon/logo.png")->addEventListener(TouchEvent::CLICK, [](EventObject&) {
    AlertView::say(buildText());
  });
  addInset<Label>(styles::BlackLabel_40_center_wrap, "OrvaneVelmora");
  addInset<Label>(styles::BlackLabel_30_cenrer_wrap, "Orvane商家专属营销平台");
  addInset<Label>(styles::GrayLabel_28_center_wrap, "V" + AppConfig::versionNumber() + ".1009-01 qd Beta");
  column->add<TreatyButton>()->addEventListener(
      TouchEvent::CLICK, [](EventObject&) { Framework::getInstance().broadcast(IMEvent::SHOW_TIAOKUAN_VIEW); });
  addInset<Label>(styles::GrayLabel_28_center_wrap, MAKER);
}

}  // namespace velmora
