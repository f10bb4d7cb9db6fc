#pragma once

#include "utils/WebLoader.h"

namespace velmora {

// Fetches one text without the user's identity: templates, the map's answers, suggestions. COMPLETE or ERROR follows,
// and PROGRESS on the way. Use a new one for each request.
class LoadURL : public WebLoader {
 public:
  static constexpr char COMPLETE[] = "complete";
  static constexpr char BINARY[] = "binary";

  void startLoad(const QString& url) { startLoadEx(url); }
  // For what changes something there: it goes out once, whatever becomes of the line.
  void startOnce(const QString& url) { send({.url = QUrl(url)}); }
  // The answer is a text unless the format is BINARY.
  void startLoadEx(const QString& url, const QString& format = {});
  // The answer, in the format that was asked for; the other one is empty.
  const QString& getURLInfo() const { return text_; }
  const QByteArray& getURLBytes() const { return bytes_; }
  // Bytes so far, and in all: -1 while the server has not told.
  std::pair<qint64, qint64> getProgress() const { return progress_; }

 private:
  void answered(const HttpReply& reply) override;
  void progressed(qint64 done, qint64 total) override;

  bool isBinary_ = false;
  QString text_;
  QByteArray bytes_;
  std::pair<qint64, qint64> progress_;
};

}  // namespace velmora
