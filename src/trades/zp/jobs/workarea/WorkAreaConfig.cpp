/*
 * Registers the controller that opens the work area screen with the three values of
 * SHOW_WORK_AREA_VIEW.
 */
#include "zp/ZPStartConfig.h"
#include "zp/jobs/workarea/ZPWorkAreaView.h"

namespace velmora {

void ZPStartConfig::declareWorkArea() {
  bean<ScreenController>("zpWorkAreaViewController")
      .on(ZPJobEvent::SHOW_WORK_AREA_VIEW,
          &ScreenController::open<ZPWorkAreaView, ZPWorkAreaVo, OnWorkArea, std::optional<QString>>);
}

}  // namespace velmora
