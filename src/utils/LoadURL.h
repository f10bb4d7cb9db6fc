#pragma once

#include "utils/WebLoader.h"

namespace velmora {

// Fetches one text from a web address, such as a form template. Adds no data that identify the user, such as a cookie,
// but the address may contain some. Sends COMPLETE or ERROR at the end, and PROGRESS before that. Create a new object
// for each request.
class LoadURL : public WebLoader {
 public:
  static constexpr char COMPLETE[] = "complete";
  static constexpr char BINARY[] = "binary";

  void startLoad(const QString& url) { startLoadEx(url); }
  // For a request that changes something at the server: it is sent only once, even if the connection breaks.
  void startOnce(const QString& url) { send({.url = QUrl(url)}); }
  // The answer is a text unless the format is BINARY.
  void startLoadEx(const QString& url, const QString& format = {});
  // The answer. It is in getURLBytes() if the format was BINARY, else in getURLInfo(); the other function returns an
  // empty value.
  const QString& getURLInfo() const { return text_; }
  const QByteArray& getURLBytes() const { return bytes_; }
  // Returns the bytes transferred and the total number at the last PROGRESS. The total is -1 if the server has not sent
  // it.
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
