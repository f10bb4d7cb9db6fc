/*
 * Registers the controller that opens the quick publish screen, with the chosen job, when a tile
 * in the list of quick jobs is tapped.
 */
#include "zp/ZPStartConfig.h"
#include "zp/batch/Batch.h"
#include "zp/quick/ZPQuickJobListView.h"
#include "zp/quick/ZPQuickJobPublishView.h"

namespace velmora {

void ZPStartConfig::declareQuickJobs() {
  bean<ScreenController>("zpQuickJobPublishController")
      .with(&ScreenController::model, ZPBatchEvent::MODEL)
      .on(ZPEvent::SHOW_QUICK_PUBLISH_VIEW, &ScreenController::open<ZPQuickJobPublishView, QuickJobVo>);
}

}  // namespace velmora
