#include "screens/batch/ListGuide.h"

#include "model/UserSettings.h"
#include "sql/proxy/MarkProxy.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

void showListGuideIfDue(Group& screen) {
  if (!MarkProxy::getInstance().selectMarkByKey(ProductManager::HOUSECAR_LIST).empty()) return;
  const auto guide = screen.add<BitmapImage>();
  guide->setIsCache(false);
  guide->setSource("resource3_0/guide/guideList.png");
  guide->setPercentWidth(100);
  guide->setPercentHeight(100);
  guide->addEventListener(TouchEvent::CLICK, [&guide = *guide](EventObject&) {
    MarkProxy::getInstance().updataMark(ProductManager::HOUSECAR_LIST, true);
    guide.removeFromParent();
  });
}

}  // namespace velmora
