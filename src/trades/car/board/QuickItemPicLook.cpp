#include "car/board/QuickItemPicLook.h"

#include "car/parts/CollectCarPhotoList.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr QRgb BACKDROP = 0x000000;
constexpr double PAGER_PERCENT = 60, RETURN_BOTTOM = 60;
constexpr QSizeF RETURN_SIZE{240, 80};

}  // namespace

QuickItemPicLook::QuickItemPicLook(const QStringList& photoUrls) {
  setPercentWidth(100);
  setPercentHeight(100);
  const auto backdrop = add<Group>();
  backdrop->setBackgroundColor(BACKDROP);
  backdrop->setPercentWidth(100);
  backdrop->setPercentHeight(100);

  const auto pager = add<CollectCarPhotoList>();
  pager->setPercentWidth(100);
  pager->setPercentHeight(PAGER_PERCENT);
  pager->setVerticalCenter(0);
  pager->setPhotoUrls(photoUrls);

  const auto returnBtn = add<Button>(styles::WhiteButton_30, "返回");
  returnBtn->setWidth(RETURN_SIZE.width());
  returnBtn->setHeight(RETURN_SIZE.height());
  returnBtn->setHorizontalCenter(0);
  returnBtn->setBottom(RETURN_BOTTOM);
  for (Element* const way : std::initializer_list<Element*>{backdrop.get(), returnBtn.get()})
    way->addEventListener(TouchEvent::CLICK, [this](EventObject&) { destroy(); });
}

}  // namespace velmora
