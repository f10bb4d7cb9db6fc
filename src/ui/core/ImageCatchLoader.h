#pragma once

#include <QtCore/QHash>
#include <list>

#include "runtime/CallbackOwner.h"
#include "runtime/PictureLoad.h"

namespace velmora {

// Loads pictures, and keeps the most recently used ones in memory, so that they need not be loaded again. If
// enableQueueing is set, loads wait in a queue. Pictures of the group that prioritize() has chosen are loaded first.
class ImageCatchLoader : public PictureSource, public CallbackOwner {
 public:
  static ImageCatchLoader& getInstance();
  // Throws an error if there is a loader already.
  ImageCatchLoader();
  ~ImageCatchLoader() override;

  bool enableCaching = true;
  bool enableQueueing = false;
  int maxActiveRequests = 2;  // loads that run at the same time if enableQueueing is set
  int maxCacheEntries() const { return maxCacheEntries_; }
  void setMaxCacheEntries(int most);  // 0: any number, but the size of all pictures together is still limited
  int numCacheEntries() const { return int(entries_.size()); }

  std::shared_ptr<PictureLoad> load(const QString& source) override { return load(source, {}); }
  std::shared_ptr<PictureLoad> load(const QString& source, const QString& group);

  std::shared_ptr<PictureLoad> getCacheEntry(const QString& source) const;
  void addCacheEntry(const QString& source, const std::shared_ptr<PictureLoad>& load);
  void removeCacheEntry(const QString& source);
  // Does not stop running loads.
  void removeAllCacheEntries();

  // From now on, loads of this group start before all others. Running loads of other groups are stopped and wait again.
  void prioritize(const QString& group);
  // Cancels all running and waiting loads. Nobody who waits for them is notified.
  void removeAllQueueEntries();

 protected:
  QString priorityGroup = "_DEFAULT_";

 private:
  struct Entry {
    QString source;
    std::shared_ptr<PictureLoad> load;
  };
  struct Queued {
    std::shared_ptr<PictureLoad> load;
    QString queueGroup;
    Subscription ended;
  };

  void trim();
  void startLoad(Queued queued);
  void loadEnded(const PictureLoad* load);
  void processQueue();
  void putBack(const std::function<bool(const Queued&)>& which);

  std::list<Entry> entries_;  // most recently used first
  QHash<QString, std::list<Entry>::iterator> places_;
  std::list<Queued> queue_, active_;
  int maxCacheEntries_ = 100;
};

}  // namespace velmora
