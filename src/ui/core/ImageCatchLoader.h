#pragma once

#include <QtCore/QHash>
#include <list>

#include "runtime/CallbackOwner.h"
#include "runtime/PictureLoad.h"

namespace velmora {

// The one loader and cache of pictures. It keeps the pictures used last, lets all who ask for the same one share its
// load, and can hold new loads in a queue in which one group goes first.
class ImageCatchLoader : public PictureSource, public CallbackOwner {
 public:
  static ImageCatchLoader& getInstance();
  // A second loader raises an error.
  ImageCatchLoader();
  ~ImageCatchLoader() override;

  bool enableCaching = true;
  bool enableQueueing = false;
  int maxActiveRequests = 2;  // running loads while queueing
  int maxCacheEntries() const { return maxCacheEntries_; }
  void setMaxCacheEntries(int most);  // 0: without limit
  int numCacheEntries() const { return int(entries_.size()); }

  std::shared_ptr<PictureLoad> load(const QString& source) override { return load(source, {}); }
  std::shared_ptr<PictureLoad> load(const QString& source, const QString& group);

  std::shared_ptr<PictureLoad> getCacheEntry(const QString& source) const;
  void addCacheEntry(const QString& source, const std::shared_ptr<PictureLoad>& load);
  void removeCacheEntry(const QString& source);
  // Running loads go on.
  void removeAllCacheEntries();

  // Loads of this group go before all others from here on; running ones of other groups wait again.
  void prioritize(const QString& group);
  // Breaks off what runs and what waits; nobody is told.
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

  std::list<Entry> entries_;  // used last first
  QHash<QString, std::list<Entry>::iterator> places_;
  std::list<Queued> queue_, active_;
  int maxCacheEntries_ = 100;
};

}  // namespace velmora
