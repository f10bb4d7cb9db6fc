#include "utils/ReportLog.h"

#include <zlib.h>

#include "model/Config.h"
#include "model/UserInfo.h"
#include "model/WorkBenchData.h"
#include "runtime/Clock.h"
#include "runtime/Http.h"
#include "utils/AppConfig.h"
#include "utils/JSONUtil.h"

namespace velmora {
namespace {

constexpr qsizetype MOST_WAITING = 1000;

struct Queue {
  QStringList waitingToUploadQueue;
  QStringList uploadingVector;
  Subscription upload;
  Timer flush;
};

Queue& queue() {
  // Never destroyed: its destructor would use network code that has already shut down when the app ends.
  static Queue& only = *new Queue;
  return only;
}

QString UPLOAD_SERVER_URL() {
  return Config::APP_SERVER() + "/logreport/batup";
}

QByteArray compressFromStringVector(const QStringList& lines) {
  const QByteArray text = (lines.join('\n') + '\n').toUtf8();
  uLongf size = compressBound(uLong(text.size()));
  QByteArray packed(qsizetype(size), Qt::Uninitialized);
  compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
           uLong(text.size()));
  packed.resize(qsizetype(size));
  return packed;
}

// Reads a number, which servers sometimes write as text. Returns 0 if it is not positive or is far too high.
double number(const QJsonValue& value) {
  const double read = value.toVariant().toDouble();
  return std::isfinite(read) && read > 0 && read < 1e9 ? read : 0;
}

void takeSettings(const QByteArray& answer) {
  const QJsonObject settings = JSONUtil::decode(QString::fromUtf8(answer)).value_or(QJsonValue()).toObject();
  if (const auto count = quint32(number(settings["internum"]))) ReportLog::BatchUploadCount = count;
  if (const double seconds = number(settings["intertime"]); seconds > 0) ReportLog::AUTO_UPLOAD_TIMER_SECONDS = seconds;
}

}  // namespace

void ReportLog::report(const QString& key, const QStringList& names, const QStringList& values) {
  startReport(UserInfo::getInstance().selfUid, key, names, values);
}

void ReportLog::startReport(const QString& uid, const QString& key, const QStringList& names,
                            const QStringList& values) {
  if (key.isEmpty()) return;
  QStringList& waiting = queue().waitingToUploadQueue;
  waiting.append(extractUniqueString(uid, key, names, values));
  if (waiting.size() > MOST_WAITING) waiting.removeFirst();
  checkWaitingQueueIsEnough();
}

QString ReportLog::extractUniqueString(const QString& uid, const QString& key, const QStringList& names,
                                       const QStringList& values) {
  const int industry = industryId();
  QStringList pairs{
      "t=" + Config::platformType,
      "k=" + key,
      "v=" + AppConfig::versionNumber(),
      "uid=" + uid,
      "os=" + QSysInfo::prettyProductName(),
      QString("fpv=") + qVersion(),
      "mac=" + hardwareAddress(),
      "token=" + QString::number(Clock::instance().now()),
      "industryid=" + QString::number(industry),
      "isvip=" + QString::number(industry == -1 ? -1 : WorkBenchData::getInstance().isThisVip(industry)),
  };
  if (names.size() == values.size())
    for (qsizetype i = 0; i < names.size(); ++i) pairs.append(names[i] + '=' + values[i]);
  // Each report is sent as one line, so a line break would begin another report.
  return pairs.join('&').replace('\n', ' ').replace('\r', ' ');
}

void ReportLog::checkWaitingQueueIsEnough() {
  if (isUploading()) return;
  if (queue().waitingToUploadQueue.size() >= qsizetype(BatchUploadCount)) uploadQueue(BatchUploadCount);
  resetAutoUploadTimer();
}

void ReportLog::uploadQueue(qsizetype count) {
  Queue& all = queue();
  all.uploadingVector = all.waitingToUploadQueue.mid(0, count);
  all.waitingToUploadQueue.remove(0, all.uploadingVector.size());

  HttpRequest request{.url = QUrl(UPLOAD_SERVER_URL()), .method = "POST"};
  request.headers = {{"Content-Type", "binary/octet-stream"}, {"Cache-Control", "no-cache"}};
  request.body = compressFromStringVector(all.uploadingVector);
  all.upload = sendHttp(request, [&all](const HttpReply& reply) {
    if (reply.ok())
      takeSettings(reply.body);
    else if (reply.status < 400 || reply.status >= 500)  // not after a 4xx: the reports would be refused again
      all.waitingToUploadQueue += all.uploadingVector;
    all.uploadingVector.clear();
    all.upload.end();
  });
}

void ReportLog::resetAutoUploadTimer() {
  queue().flush.start(qint64(AUTO_UPLOAD_TIMER_SECONDS * 1000), [] {
    if (!isUploading() && queue().waitingToUploadQueue.isEmpty()) return;
    if (!isUploading()) uploadQueue(queue().waitingToUploadQueue.size());
    resetAutoUploadTimer();
  });
}

bool ReportLog::isUploading() {
  return bool(queue().upload);
}

void ReportLog::resetForTest() {
  queue().upload.end();
  queue().flush.stop();
  queue().waitingToUploadQueue.clear();
  queue().uploadingVector.clear();
  BatchUploadCount = 1;
  AUTO_UPLOAD_TIMER_SECONDS = 100;
}

}  // namespace velmora
