#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>
#include <functional>

namespace velmora {

// The result of picking a picture. The picture is given as a file or as its bytes.
struct PickedPicture {
  enum Outcome { PICTURE, CANCELLED, FAILED };

  Outcome outcome = FAILED;
  QString file;
  QByteArray data;
};

// Lets the user take a photo or choose a picture. `answer` is called exactly once, and never before takePhoto() or
// browseAlbum() has returned.
class IPicturePicker {
 public:
  using Answer = std::function<void(const PickedPicture&)>;

  virtual ~IPicturePicker() = default;
  virtual bool hasCamera() const = 0;
  virtual bool hasAlbum() const = 0;
  virtual void takePhoto(Answer answer) = 0;
  virtual void browseAlbum(Answer answer) = 0;

  // Whether the device has an album to which addToAlbum() can copy a photo.
  virtual bool canAddToAlbum() const { return false; }
  virtual void addToAlbum(const QString&) {}
};

}  // namespace velmora
