#include "ui/core/ImageCatchLoader.h"

#include "runtime/Clock.h"
#include "runtime/Guard.h"

namespace velmora {
namespace {
ImageCatchLoader* instance = nullptr;
// The most memory that all cached pictures may take together, in bytes. Above it, the cache drops the pictures that
// were not used for the longest time.
constexpr qint64 MOST_BYTES = 24 << 20;
}  // namespace

ImageCatchLoader& ImageCatchLoader::getInstance() {
  if (!instance) new ImageCatchLoader;  // stored in `instance` by its constructor, and never deleted
  return *instance;
}

ImageCatchLoader::ImageCatchLoader() {
  if (instance) throw Error("ImageCatchLoader 是全局单利，请使用getInstance方法获取实例");
  instance = this;
}

ImageCatchLoader::~ImageCatchLoader() {
  if (instance == this) instance = nullptr;
}

void ImageCatchLoader::setMaxCacheEntries(int most) {
  maxCacheEntries_ = most;
  trim();
}

std::shared_ptr<PictureLoad> ImageCatchLoader::load(const QString& source, const QString& group) {
  if (enableCaching) {
    if (const auto place = places_.constFind(source); place != places_.constEnd()) {
      entries_.splice(entries_.begin(), entries_, *place);
      return entries_.front().load;
    }
  }
  auto made = std::make_shared<PictureLoad>(source);
  if (enableCaching) addCacheEntry(source, made);
  Queued queued{made, group, {}};
  if (!enableQueueing) {
    startLoad(std::move(queued));
    return made;
  }
  auto place = queue_.end();
  if (group == priorityGroup)
    place = std::find_if(queue_.begin(), queue_.end(), [&](const Queued& one) { return one.queueGroup != group; });
  queue_.insert(place, std::move(queued));
  processQueue();
  return made;
}

std::shared_ptr<PictureLoad> ImageCatchLoader::getCacheEntry(const QString& source) const {
  const auto place = places_.constFind(source);
  return place == places_.constEnd() ? nullptr : (*place)->load;
}

void ImageCatchLoader::addCacheEntry(const QString& source, const std::shared_ptr<PictureLoad>& load) {
  removeCacheEntry(source);
  entries_.push_front({source, load});
  places_.insert(source, entries_.begin());
  trim();
}

void ImageCatchLoader::removeCacheEntry(const QString& source) {
  const auto place = places_.constFind(source);
  if (place == places_.constEnd()) return;
  entries_.erase(*place);
  places_.erase(place);
}

void ImageCatchLoader::removeAllCacheEntries() {
  places_.clear();
  entries_.clear();
}

void ImageCatchLoader::trim() {
  qint64 bytes = 0;
  for (const Entry& one : entries_) bytes += one.load->image().sizeInBytes();
  while (bytes > MOST_BYTES || (maxCacheEntries_ > 0 && int(entries_.size()) > maxCacheEntries_)) {
    bytes -= entries_.back().load->image().sizeInBytes();
    places_.remove(entries_.back().source);
    entries_.pop_back();
  }
}

// Starts a load and keeps it alive until it ends, even if the widget that requested it is destroyed. Otherwise
// loadEnded() would not be called, and the next load would not start.
void ImageCatchLoader::startLoad(Queued queued) {
  const auto load = queued.load;
  active_.push_back(std::move(queued));
  active_.back().ended = load->onEnd(bound([this, load = load.get()] { loadEnded(load); }));
  load->start();
}

void ImageCatchLoader::loadEnded(const PictureLoad* load) {
  if (load->state() == PictureLoad::FAILED && getCacheEntry(load->source).get() == load) removeCacheEntry(load->source);
  trim();
  const auto running =
      std::find_if(active_.begin(), active_.end(), [load](const Queued& one) { return one.load.get() == load; });
  if (running == active_.end()) return;
  // Keep the load alive until the event loop runs again: the load has called this function, and runs more of its own
  // code after the return.
  const auto held = running->load;
  callLater(0, [held] {});
  active_.erase(running);
  processQueue();
}

void ImageCatchLoader::processQueue() {
  if (queue_.empty() || int(active_.size()) >= maxActiveRequests) return;
  Queued next = std::move(queue_.front());
  queue_.pop_front();
  startLoad(std::move(next));
}

void ImageCatchLoader::putBack(const std::function<bool(const Queued&)>& which) {
  for (auto at = active_.begin(); at != active_.end();) {
    const auto one = at++;
    if (!which(*one)) continue;
    one->load->close();
    one->ended.end();
    queue_.splice(queue_.begin(), active_, one);
  }
}

void ImageCatchLoader::prioritize(const QString& group) {
  priorityGroup = group;
  putBack([&](const Queued& one) { return one.queueGroup != group; });
  queue_.sort([&](const Queued& a, const Queued& b) { return a.queueGroup == group && b.queueGroup != group; });
  processQueue();
}

void ImageCatchLoader::removeAllQueueEntries() {
  putBack([](const Queued&) { return true; });
  if (enableCaching)
    for (const Queued& one : queue_) removeCacheEntry(one.load->source);
  queue_.clear();
}

}  // namespace velmora
