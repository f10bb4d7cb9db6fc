#include "car/board/QuickItemPicLook.h"

#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr QRgb BACKDROP = 0x000000;
constexpr double PAGER_PERCENT = 60, PHOTO_HEIGHT = 3.0 / 4, RETURN_BOTTOM = 60;
constexpr QSizeF RETURN_SIZE{240, 80};

}  // namespace

QuickItemPicLook::QuickItemPicLook(const QStringList& photoUrls) : pager_(std::make_shared<CollectCarPhotoList>()) {
  fillParent();
  const auto backdrop = add<Group>();
  backdrop->setBackgroundColor(BACKDROP);
  backdrop->fillParent();

  pager_->setPercentWidth(100);
  pager_->setPercentHeight(PAGER_PERCENT);
  pager_->setVerticalCenter(0);
  pager_->setPhotoUrls(photoUrls);
  addElement(pager_);

  const auto returnBtn = add<Button>(styles::WhiteButton_30, "返回");
  returnBtn->setSize(RETURN_SIZE.width(), RETURN_SIZE.height());
  returnBtn->setHorizontalCenter(0);
  returnBtn->setBottom(RETURN_BOTTOM);
  for (Element* const way : std::initializer_list<Element*>{backdrop.get(), returnBtn.get()})
    way->addEventListener(TouchEvent::CLICK, [this](EventObject&) { destroy(); });
}

// Makes the photo area only as high as most photos are. A tap on this area does nothing, but a tap above or below it
// closes the view.
void QuickItemPicLook::layoutContents(double width, double height) {
  pager_->setMaxSize(width, width * PHOTO_HEIGHT);
  Group::layoutContents(width, height);
}

}  // namespace velmora
