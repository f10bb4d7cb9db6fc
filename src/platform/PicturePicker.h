#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>
#include <functional>

namespace velmora {

// What came of one pick. A picture comes as a file, or as its bytes.
struct PickedPicture {
  enum Outcome { PICTURE, CANCELLED, FAILED };

  Outcome outcome = FAILED;
  QString file;
  QByteArray data;
};

// Lets the user take or choose one still picture. Every call is answered once, later, on the event loop.
class IPicturePicker {
 public:
  using Answer = std::function<void(const PickedPicture&)>;

  virtual ~IPicturePicker() = default;
  virtual bool hasCamera() const = 0;
  virtual bool hasAlbum() const = 0;
  virtual void takePhoto(Answer answer) = 0;
  virtual void browseAlbum(Answer answer) = 0;

  // Puts a copy of a photo into the album, where the device keeps one that can be written to.
  virtual bool canAddToAlbum() const { return false; }
  virtual void addToAlbum(const QString&) {}
};

}  // namespace velmora
