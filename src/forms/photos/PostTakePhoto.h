#pragma once

#include "model/Pictures.h"
#include "ui/component/Group.h"

namespace velmora {

// The part of a form that shows its photos. It does not handle taps itself: it sends them as ImageGalleryEvent to a
// PostTakePhotoController.
class PostTakePhoto : public VGroup {
 public:
  explicit PostTakePhoto(int maxGalleryAmount = 8);

  // Adds the photo at the front; does nothing if the strip is full.
  void addGalleryItem(const std::shared_ptr<ImageCubeVO>& photo);
  void removeGalleryItem(const std::shared_ptr<ImageCubeVO>& photo);

  // getVOsByLocalUrl() returns the files of the photos, in the strip's order. For a photo of addStoredPhoto(), it
  // returns the web address instead. setVOsByLocalUrl() appends photos for these files to those that are there.
  QStringList getVOsByLocalUrl() const;
  void setVOsByLocalUrl(const QStringList& files);
  // Returns the texts of getVOsByLocalUrl() as one text, in the form that a draft stores.
  QString toDraft() const;
  void restoreDraft(const QString& imageURL);
  // Appends a photo that the server already has, such as one of an edited post; does nothing if the strip is full. The
  // photo is shown from the web address `address`.
  void addStoredPhoto(const QString& serverPath, const QString& address);

  const int max_gallery_amount;
  // The photos, followed by the plus tile while there is room for more. Empty until the first photo is added.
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
