/*
 * Feeds a single compressor with one file at a time. add() starts the first file. Each of the four
 * events listened for, failures included, ends the front entry and starts the next one, so a bad
 * file does not hold up the queue.
 */
#include "chat/talk/PictureQueue.h"

#include "model/ResourceDirectory.h"

namespace velmora {

PictureQueue::PictureQueue() {
  for (const char* type :
       {ImageCompressionEvent::DATA_HAS_PROBLEM, ImageCompressionEvent::LOADER_IOERROR,
        ImageCompressionEvent::FILESTREAM_IOERROR, ImageCompressionEvent::IMAGE_COMPRESSION_COMPLETE})
    compression_->addEventListener(type, listener(this, &PictureQueue::onCompression));
}

void PictureQueue::add(const QString& file, int mostPixels, Done done) {
  waiting_.push_back({file, mostPixels, std::move(done)});
  // A size of 1 means that nothing was running. Otherwise onCompression() gets to the new entry
  // later.
  if (waiting_.size() == 1) compressNext();
}

void PictureQueue::compressNext() {
  const Waiting& next = waiting_.front();
  compression_->start(next.file, ResourceDirectory::getDictoryByType(ResourceType::IMAGE), next.mostPixels,
                      next.mostPixels);
}

void PictureQueue::onCompression(ImageCompressionEvent& event) {
  // The entry leaves the queue only after done() has returned: if done() calls add(), the size is
  // then at least 2, and no second compression starts beside this sequence.
  waiting_.front().done(std::any_cast<ImageCompression::Result>(&event.data));
  waiting_.pop_front();
  if (!waiting_.empty()) compressNext();
}

}  // namespace velmora
