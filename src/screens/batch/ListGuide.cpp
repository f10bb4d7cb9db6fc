/*
 * Adds the guide picture only while no mark is stored under HOUSECAR_LIST. The picture's callback
 * stores that mark, which later calls look for.
 */
#include "screens/batch/ListGuide.h"

#include "model/RepliesAndGuides.h"
#include "screens/GuidePicture.h"
#include "sql/proxy/MarkProxy.h"

namespace velmora {

void showListGuideIfDue(Group& screen) {
  if (!MarkProxy::getInstance().selectMarkByKey(ProductManager::HOUSECAR_LIST).empty()) return;
  screen.add<GuidePicture>("resource3_0/guide/guideList.png",
                           [] { MarkProxy::getInstance().updataMark(ProductManager::HOUSECAR_LIST, true); });
}

}  // namespace velmora
