/*
 * Holds the photos of a form in `images` and shows them as a grid of tiles, or an invitation while
 * the list is empty. Adding and removing only edit the list, and placePlus() then adds or takes
 * away the plus tile. The list's change callback marks the view as outdated, and
 * commitProperties() later brings the tiles in line with the list. The code relies on the plus
 * tile being last, so that the photos have the indices from 0 to photoCount() - 1.
 */
#include "forms/photos/PostTakePhoto.h"

#include "events/ViewEvents.h"
#include "forms/photos/ImageCubeThumbRenderer.h"
#include "screens/Columns.h"
#include "ui/component/Label.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double STRIP_MARGIN = 30, TILE_GAP = 32, CAPTION_GAP = 6;
constexpr int TILES_ACROSS = 4;
constexpr Style INVITING_WORDS = [] {
  Style style = styles::GrayLabel_26;
  style.wordWrap = true;
  return style;
}();

}  // namespace

// The plus tile is prepared but not put into the list yet, because an empty list is what makes the
// invitation show.
PostTakePhoto::PostTakePhoto(int maxGalleryAmount) : max_gallery_amount(maxGalleryAmount) {
  plus_->isPlus = true;
  plus_->localFile = Resource::ICON_GALLERY_BUTTON_DECORATE;
  setPercentWidth(100);
  setPadding(STRIP_MARGIN, STRIP_MARGIN);

  auto grid = std::make_unique<TileLayout>();
  grid->columnCount = TILES_ACROSS;
  grid->horizontalGap = grid->verticalGap = TILE_GAP;
  gallery_ = add<Group>();
  gallery_->setLayout(std::move(grid));
  gallery_->setPercentWidth(100);
  addInvitation();
  changes_ = images->onChange([this](const ListChange&) { invalidateProperties(); });
}

void PostTakePhoto::addInvitation() {
  invitation_ = addLine(*this, TILE_GAP);
  invitation_->setBackgroundAlpha(0);
  invitation_->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    // No photo belongs to this tap, so a listener must not read one from the event.
    dispatchEvent(ImageGalleryEvent(ImageGalleryEvent::EMPTY_CAM_ICON, nullptr));
  });
  invitation_->add<BitmapImage>("resource3_0/post/photo_camera.png");
  const auto captions = addColumn(*invitation_, CAPTION_GAP);
  captions->add<Label>(styles::BlackLabel_34, "添加照片");
  captions->add<Label>(INVITING_WORDS, QString("有照片的信息更受关注，最多%1张").arg(max_gallery_amount))
      ->setPercentWidth(100);
}

// The comparison counts as 1 if the plus tile is in the list: three photos and the plus tile give
// 4 - 1 = 3. That is also the index at which a new last photo goes in, just before the plus tile.
int PostTakePhoto::photoCount() const {
  return images->count() - (images->indexOf(plus_.get()) >= 0);
}

void PostTakePhoto::addGalleryItem(const std::shared_ptr<ImageCubeVO>& photo) {
  insert(0, photo);
}

void PostTakePhoto::removeGalleryItem(const std::shared_ptr<ImageCubeVO>& photo) {
  const int index = images->indexOf(photo.get());
  if (index < 0) return;
  images->removeAt(index);
  // If the strip was full, there is room again, and the plus tile comes back.
  placePlus();
}

QStringList PostTakePhoto::getVOsByLocalUrl() const {
  QStringList files;
  for (int i = 0; i < photoCount(); ++i) files += images->at(i)->localFile;
  return files;
}

void PostTakePhoto::setVOsByLocalUrl(const QStringList& files) {
  for (const QString& file : files) {
    // A draft without photos is an empty text, which split() turns into one empty piece. It must
    // not become a photo.
    if (file.isEmpty()) continue;
    const auto photo = std::make_shared<ImageCubeVO>();
    photo->localFile = file;
    insert(photoCount(), photo);
  }
}

// '$' separates the files, so it is escaped inside them. '%' has to be escaped first: "a$b%"
// becomes "a%24b%25". In the other order, the '%' of "%24" would be escaped again.
QString PostTakePhoto::toDraft() const {
  return getVOsByLocalUrl().replaceInStrings("%", "%25").replaceInStrings("$", "%24").join('$');
}

// Undoes toDraft() in reverse order. A file name containing "%24" is stored as "%2524"; decoding
// "%25" first would turn it into "$".
void PostTakePhoto::restoreDraft(const QString& imageURL) {
  setVOsByLocalUrl(imageURL.split('$').replaceInStrings("%24", "$").replaceInStrings("%25", "%"));
}

void PostTakePhoto::addStoredPhoto(const QString& serverPath, const QString& address) {
  const auto photo = std::make_shared<ImageCubeVO>();
  photo->localFile = address;
  // With a server path, PhotoUploads neither compresses nor sends the photo, but still lists it in
  // its outcome.
  photo->serverUrl = serverPath;
  photo->update = photo->isCompressed = true;
  insert(photoCount(), photo);
}

void PostTakePhoto::insert(int index, const std::shared_ptr<ImageCubeVO>& photo) {
  if (photoCount() >= max_gallery_amount) return;
  images->insertAt(index, photo);
  placePlus();
}

// With a limit of 8, the plus tile stays up to the seventh photo, goes with the eighth, and is
// appended again after a deletion.
void PostTakePhoto::placePlus() {
  const int index = images->indexOf(plus_.get());
  const bool hasRoom = photoCount() < max_gallery_amount;
  if (hasRoom && index < 0) images->append(plus_);
  if (!hasRoom && index >= 0) images->removeAt(index);
}

// Keeps the tiles of the photos that are still in the list, so that no picture is loaded twice.
void PostTakePhoto::commitProperties() {
  VGroup::commitProperties();
  const auto shownAt = [this](int i) { return static_cast<ImageCubeThumbRenderer&>(*gallery_->childAt(i)).data; };
  // Runs backwards, because removing a tile shifts the ones after it.
  for (int i = gallery_->numChildren() - 1; i >= 0; --i)
    if (images->indexOf(shownAt(i).get()) < 0) gallery_->removeElement(gallery_->childAt(i).get());
  // Puts a new tile wherever the shown one does not match. If the tiles are A, B and the list is
  // B, A, a new B goes to the front, A matches, and the loop below removes the surplus old B.
  for (int i = 0; i < images->count(); ++i)
    if (i == gallery_->numChildren() || shownAt(i) != images->at(i))
      gallery_->addElementAt(std::make_shared<ImageCubeThumbRenderer>(images->at(i)), i);
  while (gallery_->numChildren() > images->count()) gallery_->removeElement(gallery_->childAt(images->count()).get());

  gallery_->setIncludeInLayout(!images->empty());
  invitation_->setShown(images->empty());
}

}  // namespace velmora
