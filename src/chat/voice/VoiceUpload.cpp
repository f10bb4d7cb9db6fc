/*
 * Reads a recording into memory, computes its MD5 and posts the bytes to the voice server.
 * startUpload() and againUpload() share upload() and differ in `fresh`: only a new recording is
 * renamed and announced by READY_UPLOAD. Each attempt ends in finish(), which sends COMPLETE or
 * VOICE_TRANSFER_ERROR. Errors found before the request are sent during the call, so listeners
 * must be added first.
 */
#include "chat/voice/VoiceUpload.h"

#include <QtCore/QCryptographicHash>
#include <QtCore/QUrlQuery>

#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "runtime/Clock.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

// QFile::rename() does not overwrite, so an existing target is removed first. Equal paths must
// return early, or the recording itself would be removed.
bool rename(const QString& from, const QString& to) {
  return from == to || ((!QFile::exists(to) || QFile::remove(to)) && QFile::rename(from, to));
}

}  // namespace

void VoiceUpload::startUpload(const QString& filePath, const QString& selfUid, const QString& toUid, qint64 voiceLen,
                              const std::shared_ptr<MsgVoiceData>& voiceItem) {
  DLogger::log("startUpload : " + filePath + " " + selfUid + " " + toUid);
  upload(filePath, selfUid, toUid, voiceLen, voiceItem, true);
}

void VoiceUpload::againUpload(const QString& filePath, const QString& selfUid, const QString& toUid, qint64 voiceLen,
                              const std::shared_ptr<MsgVoiceData>& voiceItem) {
  upload(filePath, selfUid, toUid, voiceLen, voiceItem, false);
}

void VoiceUpload::upload(const QString& filePath, const QString& selfUid, const QString& toUid, qint64 voiceLen,
                         const std::shared_ptr<MsgVoiceData>& voiceItem, bool fresh) {
  QFile file(QDir::cleanPath(Settings::instance().dataPath() + "/" + filePath));
  if (!file.exists()) {
    DLogger::log("no exist File : " + filePath);
    return finish(VOICE_TRANSFER_ERROR);
  }
  const QByteArray sound = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
  // Close the file before it is renamed, because Windows can refuse to rename an open file.
  file.close();
  myVoiceMd5 = QCryptographicHash::hash(sound, QCryptographicHash::Md5).toHex();
  myMsgVoiceLen = voiceLen;
  if (voiceItem) {
    myVoiceItem = voiceItem;
    voiceItem->voiceMd5 = myVoiceMd5;
    voiceItem->voiceDuration = voiceLen;
  }
  const QString name = myVoiceMd5 + ResourceType::VOICE_POSTFIX();
  // A file that cannot be opened also ends here, since `sound` is then empty.
  if (sound.isEmpty() || (fresh && !rename(file.fileName(), QFileInfo(file).path() + "/" + name))) {
    DLogger::log("upload error : " + file.errorString());
    return finish(VOICE_TRANSFER_ERROR);
  }
  // During this event the listener can store the message and add its listeners for the outcome,
  // before the request can end.
  if (fresh) dispatchEvent(IMVoiceEvent(IMVoiceEvent::READY_UPLOAD));

  QUrl url(Config::VOIDE_UPLOAD_URL());
  QUrlQuery query;
  // `len` is the size in bytes. The duration, voiceLen, is not part of the request.
  query.setQueryItems({{"sid", selfUid},
                       {"did", toUid},
                       {"dtp", "1"},
                       {"tm", QString::number(Clock::instance().now())},
                       {"md5", myVoiceMd5},
                       {"name", name},
                       {"len", QString::number(sound.size())},
                       {"vtp", Config::platformType == "ios" ? "3" : "1"}});
  url.setQuery(query);
  const HttpRequest request{
      .url = url, .method = "POST", .headers = {{"Content-Type", "application/octet-stream"}}, .body = sound};
  call_ = sendHttp(
      request, [this](const HttpReply& reply) { finish(reply.ok() ? EventObject::COMPLETE : VOICE_TRANSFER_ERROR); },
      [](qint64 done, qint64 total) { DLogger::log(QString("上传 :%1/%2").arg(done).arg(total)); });
}

void VoiceUpload::finish(const QString& outcome) {
  // A listener may release the last reference to this object, as ChatVoice does when it erases the
  // transfer. `held` keeps it alive until dispatchEvent() has returned.
  const auto held = weak_from_this().lock();
  dispatchEvent(EventObject(outcome));
}

}  // namespace velmora
