#pragma once

#include "model/Pictures.h"
#include "ui/component/Group.h"

namespace velmora {

// The photo strip of a post form: tiles in rows, or an invitation while there is none. It only shows, and tells taps by
// ImageGalleryEvent; a PostTakePhotoController does the work.
class PostTakePhoto : public VGroup {
 public:
  explicit PostTakePhoto(int maxGalleryAmount = 8);

  // At the front. A full strip takes no more.
  void addGalleryItem(const std::shared_ptr<ImageCubeVO>& photo);
  void removeGalleryItem(const std::shared_ptr<ImageCubeVO>& photo);

  // The chosen files in the strip's order, and the way back.
  QStringList getVOsByLocalUrl() const;
  void setVOsByLocalUrl(const QStringList& files);
  // The same in one text, as a draft keeps them.
  QString toDraft() const;
  void restoreDraft(const QString& imageURL);
  // For a post that is edited: behind the others comes a photo that the server has, shown from this address.
  void addStoredPhoto(const QString& serverPath, const QString& address);

  const int max_gallery_amount;
  // The photos, and behind them the plus while there is room for more.
  const std::shared_ptr<ListOf<ImageCubeVO>> images = std::make_shared<ListOf<ImageCubeVO>>();

 protected:
  void commitProperties() override;

 private:
  void addInvitation();
  int photoCount() const;
  void insert(int index, const std::shared_ptr<ImageCubeVO>& photo);
  void placePlus();

  const std::shared_ptr<ImageCubeVO> plus_ = std::make_shared<ImageCubeVO>();
  std::shared_ptr<Group> gallery_;
  std::shared_ptr<HGroup> invitation_;
  Subscription changes_;
};

}  // namespace velmora
