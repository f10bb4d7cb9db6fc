#pragma once

#include "utils/WebLoader.h"

namespace velmora {

// Fetches one text from a web address. Create a new object for each request. No screen uses it yet.
//
//   loader->addListener(HttpLoader::COMPLETE, bound([this](const QString& text) { ... }));
//   loader->addListener(HttpLoader::ERROR, bound([this] { ... }));
//   loader->load(Config::DICT_CONFIG());
class HttpLoader : public WebLoader {
 public:
  // The name of an event. `Given` are the types of the arguments that its listener gets.
  template <class... Given>
  struct Notice {
    const char* name;
  };
  static constexpr Notice<const QString&> COMPLETE{"complete"};
  // Its listener gets the total number of bytes and the number of bytes so far.
  static constexpr Notice<qint64, qint64> PROGRESS{"progress"};
  static constexpr Notice<> ERROR{"error"};

  // Each event has one listener. A second one replaces it.
  void addListener(Notice<const QString&>, std::function<void(const QString&)> fn) { complete_ = std::move(fn); }
  void addListener(Notice<qint64, qint64>, std::function<void(qint64, qint64)> fn) { progress_ = std::move(fn); }
  void addListener(Notice<>, std::function<void()> fn) { error_ = std::move(fn); }
  void removeListener();

  // Throws an error if it is called twice or with an empty address.
  void load(const QString& url);

 private:
  void answered(const HttpReply& reply) override;
  void progressed(qint64 done, qint64 total) override;

  std::function<void(const QString&)> complete_;
  std::function<void(qint64, qint64)> progress_;
  std::function<void()> error_;
  bool used_ = false;
};

}  // namespace velmora
