/*
 * Takes voice messages through sending, fetching and playing, with voiceStatus as the state that
 * decides what may happen next. A new recording goes from startUpload() to prepared(), then
 * through follow() and uploaded() to sent(); a retry joins that path at follow(). A download runs
 * from startDownload() through its own follow() to fetched(). transfers_ keeps running transfers
 * alive until they end, and settle() saves their outcome. Playing uses one shared player, and
 * preMsgVoiceData tells which message its events belong to. The public pointers must be set before
 * a transfer or playback starts.
 */
#include "chat/voice/ChatVoice.h"

#include "chat/Reports.h"
#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "model/UserSession.h"
#include "platform/PlatformManager.h"
#include "platform/desktop/VoiceManagers.h"
#include "ui/alerts/AlertView.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

bool hasStorage() {
  return PlatformManager::instance().fileManager().hasSDCard();
}

ISoundManager& player() {
  return PlatformManager::instance().soundManager();
}

}  // namespace

ChatVoice::ChatVoice() {
  userGone_ = UserSession::instance().onEnd([this] {
    stop();
    dropCallbacks();
    preMsgVoiceData.reset();
    // Destroying the transfers cancels them, so no upload or download of this user goes on after
    // the session has ended.
    transfers_.clear();
  });
}

QString ChatVoice::file(const Voice& voice) const {
  return ResourceDirectory::userFile(userInfo->selfUid, ResourceType::VOICE, voice->voiceMd5);
}

// Changes the status in memory and in the stored message together. Code that sets voiceStatus
// directly, as for PLAYING or LOADING, leaves the stored status as it was.
void ChatVoice::settle(const Voice& voice, const Contact& partner, int status) {
  voice->voiceStatus = status;
  chatManager->saveVoiceStatus(partner->uid, *voice, status);
}

// --- Sending

void ChatVoice::startUpload(const UploadVoiceVo& recording, const Contact& partner, const Reply<Nothing>& reply) {
  if (!partner || !hasStorage()) return reply(Failure{ResultCode::FAIL_CLIENT, RECORD_ERROR});
  const auto upload = std::make_shared<VoiceUpload>();
  bool isReady = false;  // set by READY_UPLOAD, which VoiceUpload::startUpload() sends before it returns
  // Capturing by reference works only because the event comes during the startUpload() call below.
  // A copy of `upload` in its own listener would make the object keep itself alive.
  upload->addEventListener(IMVoiceEvent::READY_UPLOAD, [&](EventObject&) {
    isReady = true;
    prepared(upload, partner, reply);
  });
  upload->startUpload(recording.path, userInfo->selfUid, partner->uid, recording.len);
  // Without READY_UPLOAD, prepared() has not run and nobody has answered yet. If it has run, it
  // has already replied, so the caller gets one answer either way.
  if (!isReady) reply(Failure{ResultCode::FAIL_CLIENT, RECORD_ERROR});
}

// Called when the recording's file has its final name, before the transfer starts.
void ChatVoice::prepared(const std::shared_ptr<VoiceUpload>& upload, const Contact& partner,
                         const Reply<Nothing>& reply) {
  upload->myVoiceItem = chatManager->saveVoiceCookie(upload->myVoiceMd5, partner, upload->myMsgVoiceLen);
  // On this path follow() is not called, so transfers_ does not hold the upload. It is destroyed
  // when ChatVoice::startUpload() returns, and that cancels the transfer.
  if (!upload->myVoiceItem) return reply(Failure{ResultCode::FAIL_CLIENT, RECORD_ERROR});
  follow(upload, partner);
  reply(Nothing{});
}

void ChatVoice::uploadAgain(const Voice& voice, const Contact& partner) {
  if (!hasStorage()) {
    voice->voiceStatus = MsgVoiceData::NO_STORAGE;
    return;
  }
  const auto upload = std::make_shared<VoiceUpload>();
  upload->myVoiceItem = voice;
  // Add the listeners before againUpload(): if the file is missing or empty, the error event is
  // sent during that call, and the message would otherwise stay in the state SENDING.
  follow(upload, partner);
  const QString folder = ResourceDirectory::getUserDictoryByType(userInfo->selfUid, ResourceType::VOICE);
  upload->againUpload(folder + voice->voiceMd5 + ResourceType::VOICE_POSTFIX(), userInfo->selfUid, partner->uid,
                      voice->voiceDuration, voice);
}

void ChatVoice::follow(const std::shared_ptr<VoiceUpload>& upload, const Contact& partner) {
  const Voice voice = upload->myVoiceItem;
  sending(voice, partner);
  hold(upload, [=, this](bool complete) { uploaded(voice, partner, complete); });
}

// Keeps the upload alive until it ends, then calls `ended` once it has left transfers_. The
// listener finds the entry by its plain address, because a shared pointer held by the upload's own
// listener would be a cycle and the upload would never be destroyed.
void ChatVoice::hold(const std::shared_ptr<VoiceUpload>& upload, std::function<void(bool complete)> ended) {
  transfers_.insert(upload);
  for (const char* const outcome : {EventObject::COMPLETE, VOICE_TRANSFER_ERROR})
    upload->addEventListener(outcome, bound([=, this, key = upload.get()](EventObject& event) {
                               std::erase_if(transfers_, [&](const auto& one) { return one.get() == key; });
                               ended(event.type() == EventObject::COMPLETE);
                             }));
}

void ChatVoice::sending(const Voice& voice, const Contact& partner) {
  settle(voice, partner, MsgVoiceData::SENDING);
  chatManager->sendStarted(voice->voiceMid);
}

void ChatVoice::uploaded(const Voice& voice, const Contact& partner, bool complete) {
  // Do not send the message again if it is no longer being sent: an earlier attempt may have reached the server after
  // all.
  if (!chatManager->isSending(voice->voiceMid)) return;
  // The file did not arrive, so the message itself is not sent to the partner.
  if (!complete) return sent(voice, partner, false);
  chatManager->sendVoice(voice->voiceMid, partner, bound([=, this](bool accepted) { sent(voice, partner, accepted); }),
                         houseOrders->roadTo(partner));
}

// Both ways of failing end here: the upload of the file and the sending of the message.
// SEND_FAILED makes the next tap upload the file again, while READY makes it play.
void ChatVoice::sent(const Voice& voice, const Contact& partner, bool accepted) {
  settle(voice, partner, accepted ? MsgVoiceData::READY : MsgVoiceData::SEND_FAILED);
  chatManager->sendEnded(partner, voice->voiceMid, accepted ? Unsent::NOTHING : Unsent::MESSAGE);
}

// --- Fetching

void ChatVoice::startDownload(const DownVoiceVo& request, const Contact& partner) {
  const Voice voice = request.msgVoiceData;
  if (!voice || voice->voiceMd5.isEmpty() || !partner) return;
  voice->voiceMid = request.mid;
  if (!hasStorage()) {
    if (request.showError) AlertView::say(Config::DEVICE_NO_SDCARD_CANNOT_LOAD_VOICE);
    voice->voiceStatus = MsgVoiceData::NO_STORAGE;
    return;
  }
  const int status = voice->voiceStatus;
  // A message in the state LOADING or SENDING stops here, so a running transfer is not started
  // twice. A failed download is repeated only with showError, which playSound() sets for a tap;
  // other requests leave it failed.
  if (status != MsgVoiceData::READY && !(status == MsgVoiceData::LOAD_FAILED && request.showError)) return;
  // If the file is already in the user's folder, the download completes during the call below, and
  // the status goes from LOADING to READY at once.
  voice->voiceStatus = MsgVoiceData::LOADING;
  const auto download = std::make_shared<VoiceDownload>();
  follow(download, partner);
  if (voice->isDJJ)
    download->startDownLoadVoiceEx(userInfo->selfUid, voice, partner->uid);
  else
    download->startDownLoadVoice(userInfo->selfUid, voice);
}

void ChatVoice::follow(const std::shared_ptr<VoiceDownload>& download, const Contact& partner) {
  transfers_.insert(download);
  for (const char* const outcome : {EventObject::COMPLETE, VOICE_TRANSFER_ERROR})
    download->addEventListener(outcome, bound([=, this, key = download.get()](EventObject& event) {
                                 // Copy the voice before the entry is erased, since `key` does not
                                 // keep the download alive.
                                 const Voice voice = key->myMsgVoiceData;
                                 std::erase_if(transfers_, [&](const auto& one) { return one.get() == key; });
                                 fetched(voice, partner, event.type() == EventObject::COMPLETE);
                               }));
}

void ChatVoice::fetched(const Voice& voice, const Contact& partner, bool complete) {
  settle(voice, partner, complete ? MsgVoiceData::READY : MsgVoiceData::LOAD_FAILED);
  if (complete) ReportLog::report(ReportLogData::RECV_VOICE_MSG, {"md5"}, {voice->voiceMd5});
}

// --- Playing

void ChatVoice::playSound(const PlayVoiceVo& request, const Contact& partner) {
  const Voice voice = request.voiceData;
  if (!request.play || !voice) return stop();
  const bool playing = preMsgVoiceData && preMsgVoiceData->voiceStatus == MsgVoiceData::PLAYING;
  // Comparing voiceMid as well lets a second object for the same message count as the same one.
  const bool same = preMsgVoiceData == voice || (preMsgVoiceData && preMsgVoiceData->voiceMid == voice->voiceMid);
  if (playing) {
    // Stop the message that is playing in any case, even if the tapped one cannot be played yet.
    stop();
    // If A is playing, a tap on A only stops it, while a tap on B stops A and goes on with B.
    if (same) return;
  }
  // Set this before the switch: stop() and onPlayed() change the status of preMsgVoiceData, not of
  // a message passed to them.
  preMsgVoiceData = voice;
  switch (voice->voiceStatus) {
    case MsgVoiceData::READY:
    // NO_STORAGE and CANNOT_PLAY are not final. Each tap tries again, and play() sets the status
    // anew.
    case MsgVoiceData::NO_STORAGE:
    case MsgVoiceData::CANNOT_PLAY:
      return play(voice);
    case MsgVoiceData::PLAYING:
      return stop();
    case MsgVoiceData::SENDING:
    case MsgVoiceData::LOADING:
      return;
    case MsgVoiceData::SEND_FAILED:
      if (partner) uploadAgain(voice, partner);
      return;
    case MsgVoiceData::LOAD_FAILED:
      return startDownload({voice->voiceMid, voice, true}, partner);
    default:
      voice->voiceStatus = MsgVoiceData::CANNOT_PLAY;
  }
}

void ChatVoice::play(const Voice& voice) {
  for (const char* const end : {PlatformConstant::PLAYER_STATE, DesktopSoundManager::CANNOT_PLAY})
    player().addEventListeners(end, listener(this, &ChatVoice::onPlayed));
  const QString path = file(voice);
  if (!path.isEmpty() && player().play(path) == ISoundManager::PLAYING) {
    voice->voiceStatus = MsgVoiceData::PLAYING;
    if (voice->voiceType == MsgVoiceData::RECEIVED)
      ReportLog::report(ReportLogData::PLAY_VOICE_MSG, {"md5"}, {voice->voiceMd5});
  } else {
    // Missing storage is blamed only if there was a path to play. An empty path gives CANNOT_PLAY,
    // with or without storage.
    voice->voiceStatus = path.isEmpty() || hasStorage() ? MsgVoiceData::CANNOT_PLAY : MsgVoiceData::NO_STORAGE;
  }
}

// Ignores an event that comes when the message is no longer PLAYING, so that it cannot overwrite a
// status set in the meantime.
void ChatVoice::onPlayed(EventObject& event) {
  if (preMsgVoiceData && preMsgVoiceData->voiceStatus == MsgVoiceData::PLAYING)
    preMsgVoiceData->voiceStatus =
        event.type() == DesktopSoundManager::CANNOT_PLAY ? MsgVoiceData::CANNOT_PLAY : MsgVoiceData::READY;
}

void ChatVoice::stop() {
  // Set READY before stopping the player. If the player sends an event while it stops, onPlayed()
  // then finds nothing to change.
  if (preMsgVoiceData && preMsgVoiceData->voiceStatus == MsgVoiceData::PLAYING)
    preMsgVoiceData->voiceStatus = MsgVoiceData::READY;
  player().stop();
}

}  // namespace velmora
