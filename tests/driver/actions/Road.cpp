#include "driver/actions/Road.h"

#include "driver/Sight.h"
#include "runtime/TextField.h"
#include "screens/GuidePicture.h"
#include "ui/component/ToggleSwitch.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

void followRoad(Driver& app, const QString& road) {
  for (const QString& one : road.split(" > ", Qt::SkipEmptyParts)) takeStep(app, one);
}

void dismissGuides(Driver& app) {
  for (const Target& greeting : {a<GuidePicture>(), Target("收下了"), Target("知道了")})
    while (app.shows(greeting)) app.tap(greeting.nth(0));
}

void takeStep(Driver& app, const QString& step) {
  const QString name = step.section(QRegularExpression(" [#@=] "), 0, 0);
  dismissGuides(app);
  const auto after = [&](const char* sign) { return step.section(sign, 1); };
  Target target = name.endsWith(".png")    ? icon(name)
                  : name == "ToggleSwitch" ? a<ToggleSwitch>()
                  : name == "IMTextArea"   ? a<IMTextArea>()
                  : name == "TextField"    ? a<TextField>()
                                           : Target(name);
  if (step.contains(" # ")) target = target.nth(after(" # ").toInt());
  // The tab at the bottom of the screen, and not another element with the same text above it.
  if (QStringList{"消息", "管理", "设置"}.contains(step))
    target = target.nth(std::max(int(Sight(app.stage()).reached(target).size()) - 1, 0));
  if (step.contains(" @ ")) target = target.near(after(" @ "));
  if (!app.shows(target)) app.wait(1);
  if (!app.shows(target) && app.popUp().isEmpty() && Sight(app.stage()).scrollArea()) app.scrollTo(target);
  // These buttons ignore taps for a moment if they appear where the merchant has just tapped.
  if (QStringList{"马上推广", "完成修改"}.contains(step)) app.wait(1);
  step.contains(" = ") ? app.type(target, after(" = ")) : app.tap(target);
}

QString lastOf(const QString& road) {
  return road.section(" > ", -1);
}

QString withoutLastStep(const QString& road) {
  return road.section(" > ", 0, -2);
}

}  // namespace velmora
