#pragma once

#include "driver/Driver.h"

namespace velmora {

// Follows a road, which lists the taps from a merchant's main screen to a button:
//
//   "租房管理 > 国贸建外SOHO 一居室 > 优先推送 > 3天"
//
// A step is a text, the end of a picture's path, or one of the widgets TextField, IMTextArea and ToggleSwitch. More
// precise steps are
//
//   "确认 # 1"       the second of several such texts from the top
//   "删除 @ 两居室"  the one nearest to another text
//   "售价: = 637"    types into a field
//
// Closes guides before each step, so a road does not contain them. Scrolls to targets that are out of sight. Throws
// Driver::Stuck if a step is impossible.
void followRoad(Driver& app, const QString& road);
void takeStep(Driver& app, const QString& step);
// Closes guides and greetings, which would be in the way of the next step.
void dismissGuides(Driver& app);
QString lastOf(const QString& road);
QString withoutLastStep(const QString& road);

}  // namespace velmora
