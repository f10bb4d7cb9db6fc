#pragma once

#include "utils/WebLoader.h"

namespace velmora {

// Fetches one text, a configuration file for one. One instance serves one request.
//
//   loader->addListener(HttpLoader::COMPLETE, bound([this](const QString& text) { ... }));
//   loader->addListener(HttpLoader::ERROR, bound([this] { ... }));
//   loader->load(Config::DICT_CONFIG());
// No screen uses it yet.
class HttpLoader : public WebLoader {
 public:
  // What can be listened to, and what the listener is given.
  template <class... Given>
  struct Notice {
    const char* name;
  };
  static constexpr Notice<const QString&> COMPLETE{"complete"};
  static constexpr Notice<qint64, qint64> PROGRESS{"progress"};  // bytes in all, bytes so far
  static constexpr Notice<> ERROR{"error"};

  // One listener for each notice: a second one takes its place.
  void addListener(Notice<const QString&>, std::function<void(const QString&)> fn) { complete_ = std::move(fn); }
  void addListener(Notice<qint64, qint64>, std::function<void(qint64, qint64)> fn) { progress_ = std::move(fn); }
  void addListener(Notice<>, std::function<void()> fn) { error_ = std::move(fn); }
  void removeListener();

  // A second call, or an empty address, is a programming error and throws.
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
