#pragma once

#include <QtCore/QString>

#include "runtime/Stage.h"

namespace velmora {

// Facts about the device and its screen. appWidth() and appHeight() are in design units, like all sizes in the app. Do
// not multiply sizes by uiScale(): the stage scales them when it paints.
class ApplicationInfo {
 public:
  // Call it once, before the first widget is created.
  static void initialization(int originalDPI = 320);
  // Returns the density class: 160, 240, 320 or 480.
  static uint classifyDPI(double dpi);

  static const QString& os() { return os_; }
  static const QString& osVersion() { return osVersion_; }
  static bool isIOS() { return isIOS_; }
  static bool isIOS7() { return isIOS7_; }  // iOS 7 or 8, where the status bar covers the app's upper edge
  static uint currentDPI() { return currentDPI_; }
  static double uiScale() { return uiScale_; }

  // The root of the display tree. The entry point sets it.
  static Stage* stage() { return stage_; }
  static void setStage(Stage* stage) { stage_ = stage; }
  static double appWidth() { return stage_ ? stage_->width() : 0; }
  static double appHeight() { return stage_ ? stage_->height() : 0; }

 private:
  static inline QString os_, osVersion_;
  static inline bool isIOS_ = false, isIOS7_ = false;
  static inline uint currentDPI_ = 320;
  static inline double uiScale_ = 1;
  static inline Stage* stage_ = nullptr;
};

// The scale and the DPI step (160, 240, 320 or 480), mainly for the splash and for the widgets of the older kit
// (ui/imcomponents).
class IMApplicationInfo {
 public:
  static constexpr uint ORIGINAL_DPI = 320;
  static double getUIScale();
  static uint currentDPI();
};

}  // namespace velmora
