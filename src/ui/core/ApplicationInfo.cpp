/*
 * Splits the device's system description into name and version, and derives a density class and a
 * scale from the screen's DPI.
 */
#include "ui/core/ApplicationInfo.h"

#include "runtime/Device.h"

namespace velmora {

void ApplicationInfo::initialization(int originalDPI) {
  const QString description = Device::instance().osDescription;
  const qsizetype os = description.indexOf("OS");
  if (os < 0) {
    // Without "OS" in the text, the last blank separates the two: "Windows 10" gives "Windows" and
    // "10".
    const qsizetype blank = description.lastIndexOf(' ');
    os_ = blank < 0 ? description : description.left(blank);
    osVersion_ = blank < 0 ? QString() : description.mid(blank + 1);
  } else {
    // "Mac OS X 10.9" gives "Mac OS" and "X 10.9", but "iPhone OS 8.1 beta" keeps only "8.1" as
    // the version.
    const qsizetype blank = description.indexOf(' ', os);
    os_ = blank < 0 ? description : description.left(blank);
    const QString rest = blank < 0 ? QString() : description.mid(blank + 1);
    osVersion_ = os_.contains("Mac") ? rest : rest.section(' ', 0, 0);
  }
  isIOS_ = os_ == "iPhone OS";
  isIOS7_ = isIOS_ && (osVersion_.startsWith('7') || osVersion_.startsWith('8'));
  const double dpi = Device::instance().screenDPI;
  currentDPI_ = classifyDPI(dpi);
  uiScale_ = dpi / originalDPI;
}

uint ApplicationInfo::classifyDPI(double dpi) {
  // The upper limits are inclusive: 200 gives 160, 201 gives 240, and 401 gives 480.
  return dpi <= 200 ? 160 : dpi <= 280 ? 240 : dpi <= 400 ? 320 : 480;
}

double IMApplicationInfo::getUIScale() {
  return Device::instance().screenDPI / ORIGINAL_DPI;
}

uint IMApplicationInfo::currentDPI() {
  return ApplicationInfo::classifyDPI(Device::instance().screenDPI);
}

}  // namespace velmora
