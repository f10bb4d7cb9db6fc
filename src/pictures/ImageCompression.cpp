/*
 * Checks the file, runs one JpegJob in the background and reports the outcome as an event.
 * isRunning_ admits one picture at a time: it is set once both checks have passed, so an early
 * refusal leaves it unchanged.
 */
#include "pictures/ImageCompression.h"

#include "pictures/JpegFile.h"
#include "runtime/Background.h"

namespace velmora {

void ImageCompression::start(const QString& file, const QString& savePath, int maxWidth, int maxHeight) {
  if (isRunning_) return tell(ImageCompressionEvent::IS_BUSY);
  const QFileInfo info(file);
  if (!info.isFile()) return tell(ImageCompressionEvent::DATA_HAS_PROBLEM);
  isRunning_ = true;

  const JpegJob job{.source = file, .limits = {maxWidth, maxHeight}, .folder = dataFolder(savePath)};
  // `held` keeps this object alive until the answer. shared_from_this() needs an object that a
  // shared_ptr already owns.
  const auto done = [this, held = shared_from_this(), oldSize = info.size()](const JpegFile& stored) {
    // Cleared before the event goes out, so that a listener can start the next picture from its
    // handler.
    isRunning_ = false;
    if (stored.failure == JpegFile::LOAD) return tell(ImageCompressionEvent::LOADER_IOERROR);
    if (stored.failure == JpegFile::STORE) return tell(ImageCompressionEvent::FILESTREAM_IOERROR);
    tell(ImageCompressionEvent::IMAGE_COMPRESSION_COMPLETE,
         Result{stored.path, stored.data, stored.md5, stored.size.width(), stored.size.height(), oldSize,
                stored.data.size()});
  };
  inBackground<JpegFile>([job] { return job.run(); }, bound(done));
}

void ImageCompression::tell(const char* type, std::any data) {
  ImageCompressionEvent event(type);
  event.data = std::move(data);
  dispatchEvent(event);
}

}  // namespace velmora
