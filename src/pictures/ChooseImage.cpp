#include "pictures/ChooseImage.h"

#include <QtCore/QTemporaryDir>

#include "pictures/JpegFile.h"
#include "platform/PlatformManager.h"
#include "runtime/Clock.h"

namespace velmora {
namespace {

// Stores the bytes of a picture in a new file and returns its path; null if the file cannot be written.
QString temporaryFile(const QByteArray& data) {
  QTemporaryDir folder;
  folder.setAutoRemove(false);
  const QDateTime now = QDateTime::fromMSecsSinceEpoch(Clock::instance().now());
  // Months and weekdays are counted from 0, as in the file names of the album.
  const int parts[] = {now.date().year(), now.date().month() - 1, now.date().dayOfWeek() % 7,
                       now.time().hour(), now.time().minute(),    now.time().second()};
  QString name = "IMG";
  for (const int part : parts) name += QString::number(part);
  const QString path = folder.filePath(name + ".jpg");
  return folder.isValid() && storeFile(path, data).isEmpty() ? path : QString();
}

IPicturePicker::Answer answer(ChooseImage::Picture onPicture, ChooseImage::Cancel onCancel, bool copyToAlbum) {
  return [=](const PickedPicture& picked) {
    if (picked.outcome == PickedPicture::CANCELLED) {
      if (onCancel) onCancel();
      return;
    }
    if (picked.outcome == PickedPicture::FAILED) return onPicture({});
    if (!picked.file.isEmpty()) return onPicture(picked.file);

    const QString file = temporaryFile(picked.data);
    if (copyToAlbum && !file.isEmpty() && ChooseImage::picker().canAddToAlbum()) ChooseImage::picker().addToAlbum(file);
    onPicture(file);
  };
}

}  // namespace

std::function<IPicturePicker&()> ChooseImage::picker = []() -> IPicturePicker& {
  return PlatformManager::instance().picturePicker();
};

void ChooseImage::camera(Picture onPicture, Cancel onCancel) {
  picker().takePhoto(answer(std::move(onPicture), std::move(onCancel), true));
}

void ChooseImage::album(Picture onPicture, Cancel onCancel) {
  picker().browseAlbum(answer(std::move(onPicture), std::move(onCancel), false));
}

}  // namespace velmora
