/*
 * Registers one controller, tied to the batch model, that opens the choice of shop kinds or the
 * shop form when the matching event is broadcast. The form's event carries the shop type and an
 * optional origin.
 */
#include "events/CompanyEvents.h"
#include "zp/ZPEvents.h"
#include "zp/ZPStartConfig.h"
#include "zp/batch/Batch.h"
#include "zp/batch/shop/ZPBatchJobShopView.h"
#include "zp/batch/shop/ZPBatchShopInfoView.h"

namespace velmora {

void ZPStartConfig::declareShop() {
  bean<ScreenController>("zpBatchShopInfoController")
      .with(&ScreenController::model, ZPBatchEvent::MODEL)
      .on(ZPEvent::SHOW_BATCH_SHOP_VIEW_EVENT, &ScreenController::open<ZPBatchJobShopView>)
      .on(ZPEvent::BATCH_SHOPINFO_VIEW_EVENT, &ScreenController::open<ZPBatchShopInfoView, int, std::optional<int>>);
}

}  // namespace velmora
