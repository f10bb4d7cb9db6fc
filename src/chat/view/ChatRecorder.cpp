/*
 * Turns the events of the input bar into recordings. READY starts the device, amplitude events
 * change the picture in the pop-up, STOP and QUIT hand the file to onRecorded, and SHORT deletes
 * it. file_ is the shared state: it is set only while a recording runs, and the functions that end
 * one do nothing without it.
 */
#include "chat/view/ChatRecorder.h"

#include "chat/view/input/ChatViewOperate.h"
#include "chat/view/input/VoicePopTipTool.h"
#include "model/Config.h"
#include "model/Pictures.h"
#include "model/ResourceDirectory.h"
#include "pictures/JpegFile.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/AlertView.h"

namespace velmora {
namespace {

struct Level {
  int upTo;
  const char* picture;
};
// The limits must ascend, since onAmplitude() takes the first level that is high enough. An
// amplitude of 5000 exceeds 3640 but not 7281, so it shows VOICE_RECORD02.
constexpr Level LEVELS[] = {{3640, Resource::VOICE_RECORD01},  {7281, Resource::VOICE_RECORD02},
                            {10922, Resource::VOICE_RECORD03}, {14562, Resource::VOICE_RECORD04},
                            {18203, Resource::VOICE_RECORD05}, {21844, Resource::VOICE_RECORD06}};

}  // namespace

ChatRecorder::ChatRecorder(ChatViewOperate& bar, VoicePopTipTool& tip) : bar_(bar), tip_(tip) {
  bar.addEventListener(IMVoiceEvent::READY, listener(this, &ChatRecorder::onReady));
  bar.addEventListener(IMVoiceEvent::SHORT, listener(this, &ChatRecorder::onShort));
  bar.addEventListener(IMVoiceEvent::STOP, listener(this, &ChatRecorder::onEnd));
  bar.addEventListener(IMVoiceEvent::QUIT, listener(this, &ChatRecorder::onEnd));
}

void ChatRecorder::showError(const QString& text) {
  tip_.show(VoicePopTipTool::SHOW_ERROR, Resource::VOICE_RECORD_WARNING, text);
}

void ChatRecorder::onReady(EventObject&) {
  tip_.hide();
  tip_.show(VoicePopTipTool::SHOW_BUSY);
  if (!PlatformManager::instance().fileManager().hasSDCard()) {
    tip_.hide();
    bar_.voiceCloseHandler();
    return AlertView::say(Config::DEVICE_NO_SDCARD_CANNOT_SEND_VOICE);
  }
  const QString folder = ResourceDirectory::getUserDictoryByType(uid, ResourceType::VOICE);
  const QString name = QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString("yyyyMMddhhmmss") + uid +
                       ResourceType::VOICE_POSTFIX();
  IRecordManager& device = PlatformManager::instance().recordManager();
  // Without a folder, the device is not started and the case is handled like its own file error.
  const int result = folder.isEmpty() ? int(IRecordManager::FILE_ERROR) : device.startRecord(dataFolder(folder), name);
  if (result != IRecordManager::STARTED) {
    bar_.voiceCloseHandler();
    return showError(result == IRecordManager::NOT_READY    ? "初始化错误"
                     : result == IRecordManager::FILE_ERROR ? "文件操作错误"
                                                            : "录音异常错误");
  }
  // Set only after a successful start, because recording() depends on it. It holds the relative
  // path, as onRecorded expects, while the device was given the full folder.
  file_ = folder + name;
  device.addEventListener(PlatformConstant::RECORD_AMPLITUDE, listener(this, &ChatRecorder::onAmplitude));
  bar_.voiceIsReady();
  tip_.show(VoicePopTipTool::SHOW_IMG, Resource::VOICE_RECORD_START);
}

void ChatRecorder::onAmplitude(RecordEvent& event) {
  // Stays in use for an amplitude above the last limit, 21844.
  const char* picture = Resource::VOICE_RECORD07;
  for (const Level& level : LEVELS)
    if (event.data <= level.upTo) {
      picture = level.picture;
      break;
    }
  tip_.show(VoicePopTipTool::SHOW_IMG, picture);
}

QString ChatRecorder::endRecording() {
  IRecordManager& device = PlatformManager::instance().recordManager();
  device.removeEventListener(PlatformConstant::RECORD_AMPLITUDE, listener(this, &ChatRecorder::onAmplitude));
  device.stopRecord();
  // Returns the path and clears file_ in one step, so a second end event finds no recording.
  return std::exchange(file_, {});
}

void ChatRecorder::onShort(EventObject&) {
  stop();
  showError("录音时间太短");
}

void ChatRecorder::onEnd(IMVoiceEvent& event) {
  // An end event can follow a failed start or drop(). There is then nothing to send.
  if (!recording()) return;
  tip_.hide();
  onRecorded(endRecording(), event.data->voiceDuration);
}

void ChatRecorder::drop() {
  if (!recording()) return;
  bar_.voiceCloseHandler();
  tip_.hide();
  stop();
}

void ChatRecorder::stop() {
  if (!recording()) return;
  const QString file = endRecording();
  // Splits the path at its last slash: "a/b/c" gives the folder "a/b/" and the file "c". An empty
  // data folder must be skipped, because QDir would take it for the working directory.
  if (const QString folder = dataFolder(file.section('/', 0, -2) + '/'); !folder.isEmpty())
    QFile::remove(QDir(folder).filePath(file.section('/', -1)));
}

}  // namespace velmora
