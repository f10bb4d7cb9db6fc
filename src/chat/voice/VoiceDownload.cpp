#include "chat/voice/VoiceDownload.h"

#include <QtCore/QUrlQuery>

#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "pictures/JpegFile.h"
#include "runtime/DLogger.h"
#include "runtime/Limits.h"

namespace velmora {
namespace {

// Whether a file begins like a voice recording. Do not check its MD5 instead: the server may have converted the
// recording to the format that the request asks for by its parameter `vtp`. If the server does not have the recording,
// it may send a web page.
bool isVoice(const QByteArray& begin) {
  return begin.startsWith("#!AMR") || (begin.startsWith("RIFF") && begin.mid(8, 4) == "WAVE");
}

bool isStored(const QString& path) {
  QFile file(path);
  return file.open(QIODevice::ReadOnly) && isVoice(file.read(12));
}

}  // namespace

void VoiceDownload::fetch(const QString& uid, const std::shared_ptr<MsgVoiceData>& voice, const QString& did) {
  DLogger::log("start download");
  myMsgVoiceData = voice;
  const QString path = ResourceDirectory::userFile(uid, ResourceType::VOICE, voice->voiceMd5);
  if (path.isEmpty()) return finish(VOICE_TRANSFER_ERROR);
  if (isStored(path)) {
    DLogger::log("no need download");
    return finish(EventObject::COMPLETE);
  }
  DLogger::log("need download");
  QUrlQuery form;
  form.setQueryItems(
      {{"did", did}, {"dtp", "1"}, {"md5", voice->voiceMd5}, {"vtp", Config::platformType == "ios" ? "3" : "1"}});
  const HttpRequest request{.url = QUrl(Config::VOIDE_DOWNLOAD_URL()),
                            .method = "POST",
                            .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                            .body = form.toString(QUrl::FullyEncoded).toUtf8(),
                            .maxBytes = limits::VOICE_BYTES,
                            .onlyReads = true};
  call_ = sendHttp(
      request,
      [this, path](const HttpReply& reply) {
        const bool isKept = reply.ok() && isVoice(reply.body) && storeFile(path, reply.body).isEmpty();
        finish(isKept ? EventObject::COMPLETE : VOICE_TRANSFER_ERROR);
      },
      [](qint64 done, qint64 total) { DLogger::log(QString("下载 :%1/%2").arg(done).arg(total)); });
}

void VoiceDownload::finish(const QString& outcome) {
  const auto held = weak_from_this().lock();
  dispatchEvent(EventObject(outcome));
}

}  // namespace velmora
