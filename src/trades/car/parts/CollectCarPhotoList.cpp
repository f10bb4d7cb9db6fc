/*
 * Keeps one element per photo shown so far and places them side by side, shifted by `position_`. A
 * swipe goes from onSwipe() to show(), which makes the photo current and adds its element if
 * needed, and then to a tween that moves `position_`. Each step of the tween asks for a new
 * layout, and layoutContents() moves the photos and redraws the dots.
 */
#include "car/parts/CollectCarPhotoList.h"

#include "runtime/EasySwipe.h"

namespace velmora {
namespace {

constexpr double DOT_RADIUS = 5, DOT_STEP = 16, DOT_TOP = 10;  // in pixels of the screen; drawDots() converts them
constexpr QRgb CURRENT_DOT = 0x666666, OTHER_DOT = 0xAAAAAA;

}  // namespace

CollectCarPhotoList::CollectCarPhotoList() {
  setClipped(true);
  setBackgroundAlpha(0);
  mouseChildren = false;
  addEventListener(SwipeGesture::SWIPE, listener(this, &CollectCarPhotoList::onSwipe));
}

void CollectCarPhotoList::createChildren() {
  Group::createChildren();
  swipe_ = std::make_unique<EasySwipe>(this);
}

void CollectCarPhotoList::setPhotoUrls(const QStringList& addresses) {
  if (addresses.isEmpty()) return;
  photoUrls_ = addresses;
  while (photoList_->numChildren() > 0) photoList_->childAt(0)->removeFromParent();
  // A slide that is still running would overwrite the position that is reset below.
  slide_.stop();
  position_ = 0;
  show(0);
}

void CollectCarPhotoList::onSwipe(GestureEvent& event) {
  if (event.offsetX == 0 || pause_.running()) return;
  // The timer has no work to do at its end; running() is what locks out further swipes. A swipe
  // past the first or last photo starts it too.
  pause_.start(MOVE_MS, [] {});
  const int next = index_ + (event.offsetX < 0 ? 1 : -1);
  if (next < 0 || next >= photoUrls_.size()) return;
  show(next);
  slide_.run(position_, next, {MOVE_MS / 1000.0}, [this](double position) {
    position_ = position;
    invalidateDisplayList();
  });
}

// Shows the photo with this index. If it has no element yet, adds one at the end: a swipe moves by one photo, so the
// photos before it were shown already.
void CollectCarPhotoList::show(int index) {
  index_ = index;
  if (index == photoList_->numChildren()) {
    const auto photo = photoList_->add<CarPhoto>(Picture::LETTERBOX);
    photo->addEventListener(EventObject::COMPLETE, [this](EventObject&) { invalidateDisplayList(); });
    photo->setSource(photoUrls_[index]);
  }
  invalidateDisplayList();
}

void CollectCarPhotoList::layoutContents(double width, double height) {
  for (int i = 0; i < photoList_->numChildren(); ++i) {
    Element& photo = *photoList_->childAt(i);
    setElementSize(photo, width, height);
    // At position 0.5 and width 400, photo 0 lies at -200 and photo 1 at 200, so half of each is
    // visible.
    photo.setX((i - position_) * width);
  }
  if (!photoUrls_.isEmpty()) drawDots(width);
}

void CollectCarPhotoList::drawDots(double width) {
  // Centres the row: with a step of 16, a width of 400 and three photos, the dots are at 184, 200
  // and 216.
  const double step = fromPixels(DOT_STEP), first = (width - step * double(photoUrls_.size() - 1)) / 2;
  // Depends on the size of the loaded picture, which is why COMPLETE asks for a new layout.
  circleBox_->setY(static_cast<const CarPhoto&>(*photoList_->childAt(index_)).pictureTop());
  Graphics& dots = circleBox_->graphics();
  dots.clear();
  for (int i = 0; i < photoUrls_.size(); ++i) {
    dots.beginFill(i == index_ ? CURRENT_DOT : OTHER_DOT);
    dots.drawCircle(first + i * step, fromPixels(DOT_TOP + DOT_RADIUS), fromPixels(DOT_RADIUS));
  }
}

}  // namespace velmora
