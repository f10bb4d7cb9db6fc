#pragma once

#include "driver/Driver.h"

namespace velmora {

// A road is the taps from a merchant's main screen to a button, in one line:
//
//   "租房管理 > guideList.png > 国贸建外SOHO > 优先推送 > 3天"
//
// A step is a text, or the end of a picture's path. "确认 # 1" is the second of several from the top, "删除 @ 两居室"
// the one nearest to another text, and "售价: = 637" types. What is not in sight is scrolled to. A step that cannot be
// taken throws Driver::Stuck.
void followRoad(Driver& app, const QString& road);
void takeStep(Driver& app, const QString& step);
// What explains a screen or offers him something over it, and would be in the way of each step.
void dismissGuides(Driver& app);
// Its last step, and those before.
QString lastOf(const QString& road);
QString withoutLastStep(const QString& road);

}  // namespace velmora
