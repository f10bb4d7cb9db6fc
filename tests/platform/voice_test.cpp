/*
 * Checks the desktop's voice recorder and player without sound hardware. Samples given to a fake
 * microphone go through the recorder into a file, which the player decodes and passes to a fake
 * loudspeaker. The managers own these fakes, so the fakes write to variables of the test, which
 * must outlive the managers. Decoding happens beside the event loop, so play() returns before the
 * clip arrives, and failures found in decoding come later as events or hints. The last test gives
 * broken and oversized data straight to the decoder.
 */
#include <gmock/gmock.h>

#include "FakeBridge.h"
#include "platform/desktop/VoiceManagers.h"
#include "runtime/Background.h"
#include "test_support/Support.h"

using namespace velmora;

namespace {

struct FakeMicrophone : Microphone {
  explicit FakeMicrophone(Heard& heard) : heard(heard) {}
  // Keeps the callback even when it returns false, so only the result tells the recorder whether
  // it may go on.
  bool open(Heard to) override {
    heard = std::move(to);
    return present;
  }
  // Speaking after this would throw std::bad_function_call, so a test can pass samples only while
  // the recorder listens.
  void close() override { heard = nullptr; }
  Heard& heard;
  // Shared by the whole process, so a test that sets it to false must set it back, or later
  // recordings fail.
  inline static bool present = true;
};

struct FakeLoudspeaker : Loudspeaker {
  struct Played {
    VoiceClip clip;
    std::function<void()> ended;
  };
  explicit FakeLoudspeaker(Played& played) : played(played) {}
  bool play(const VoiceClip& clip, std::function<void()> ended) override {
    // Leaves `played` as it was, so a refused clip does not look like one that was played.
    if (!present) return false;
    played = {clip, std::move(ended)};
    return true;
  }
  // Clears only the callback. The clip stays, so a test can still see whether anything was ever
  // played.
  void stop() override { played.ended = nullptr; }
  Played& played;
  inline static bool present = true;
};

// Half a second of a tone of 400 Hz.
std::vector<qint16> tone(int loud) {
  std::vector<qint16> samples(VoiceClip::RATE / 2);
  // One wave takes 20 samples, and 400 waves a second make the rate of 8,000, so half a second has
  // 4,000 samples. The peak is reached exactly, at i = 5.
  for (size_t i = 0; i < samples.size(); ++i) samples[i] = qint16(loud * std::sin(double(i) * 2 * M_PI / 20));
  return samples;
}

// Returns the root mean square, which is about 7,071 for a sine with a peak of 10,000. The clip
// must not be empty, since the sum is divided by its size.
double loudness(const VoiceClip& clip) {
  double sum = 0;
  for (const qint16 sample : clip.samples) sum += double(sample) * sample;
  return std::sqrt(sum / double(clip.samples.size()));
}

QByteArray contentOf(const QString& path) {
  QFile file(path);
  return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

}  // namespace

TEST(Voice, WhatWasRecordedCanBePlayedInBothForms) {
  QTemporaryDir folder;
  Microphone::Heard speak;
  DesktopRecordManager recorder(std::make_unique<FakeMicrophone>(speak));
  std::vector<int> levels;
  recorder.addEventListeners("RECORD_AMPLITUDE", Listener([&](EventObject& event) {
                               levels.push_back(dynamic_cast<RecordEvent&>(event).data);
                             }));
  FakeLoudspeaker::Played played;
  DesktopSoundManager player(std::make_unique<FakeLoudspeaker>(played));
  int complete = 0;
  player.addEventListener("PLAYER_COMPLETE", Listener([&](EventObject&) { ++complete; }));

  for (const char* name : {"a.amr", "a.wav"}) {
    // The folder does not exist yet, so startRecord() has to create it.
    const QString voices = folder.filePath("1001/voice/");
    ASSERT_EQ(recorder.startRecord(voices, name), IRecordManager::STARTED);
    speak(tone(10000));
    speak(tone(10000));
    recorder.stopRecord();
    // Without this, the wait in the second pass would end at once on the callback left from the
    // first.
    played = {};
    ASSERT_EQ(player.play(voices + name), ISoundManager::PLAYING);
    ASSERT_TRUE(waitFor([&] { return played.ended != nullptr; }));
    // Two halves of 4,000 samples make 8,000. The tolerance of 160 is one frame of 20 ms.
    EXPECT_NEAR(double(played.clip.samples.size()), VoiceClip::RATE, 160) << name;
    // The tolerance of 1,000 leaves room for the loss in AMR, which does not keep the samples
    // exactly.
    EXPECT_NEAR(loudness(played.clip), 10000 / std::sqrt(2), 1000) << name;
    played.ended();
  }
  EXPECT_EQ(complete, 2);
  // The levels are peaks near 10,000 and not the mean loudness of about 7,071.
  EXPECT_THAT(levels, testing::Each(testing::AllOf(testing::Gt(9900), testing::Le(10000))));
  // 50 frames of 32 bytes, as phones send them.
  EXPECT_EQ(contentOf(folder.filePath("1001/voice/a.amr")).size(), 6 + 50 * 32);
}

TEST(Voice, TellsWhyItCannotRecordOrPlay) {
  QTemporaryDir folder;
  Hints hints;
  Microphone::Heard speak;
  DesktopRecordManager recorder(std::make_unique<FakeMicrophone>(speak));
  // A plain file where a folder is needed, so creating "blocked/voice" must fail.
  QFile blocked(folder.filePath("blocked"));
  ASSERT_TRUE(blocked.open(QIODevice::WriteOnly));
  EXPECT_EQ(recorder.startRecord(folder.filePath("blocked/voice"), "a.amr"), IRecordManager::FILE_ERROR);
  FakeMicrophone::present = false;
  EXPECT_EQ(recorder.startRecord(folder.path(), "a.amr"), IRecordManager::NOT_READY);
  FakeMicrophone::present = true;
  // A recording that could not start must not leave an empty file behind.
  EXPECT_FALSE(QFile::exists(folder.filePath("a.amr")));
  FakeLoudspeaker::Played played;
  DesktopSoundManager player(std::make_unique<FakeLoudspeaker>(played));
  EXPECT_EQ(player.play(folder.filePath("a.amr")), 0);
  // The player has shown the only hint. The recorder shows none: it returns an error code, and the chat tells the user.
  EXPECT_EQ(hints.texts.size(), 1);
  int unplayable = 0;
  player.addEventListener(DesktopSoundManager::CANNOT_PLAY, Listener([&](EventObject&) { ++unplayable; }));
  // The file exists but is empty. So play() still reports PLAYING, and the fault shows only when
  // the file is decoded.
  EXPECT_EQ(player.play(blocked.fileName()), ISoundManager::PLAYING);
  EXPECT_TRUE(waitFor([&] { return unplayable == 1; }));
  EXPECT_EQ(hints.texts.size(), 2);

  VoiceWriter writer(folder.filePath("good.amr"));
  writer.write(tone(10000));
  ASSERT_TRUE(writer.finish());
  FakeLoudspeaker::present = false;
  EXPECT_EQ(player.play(folder.filePath("good.amr")), ISoundManager::PLAYING);
  // A missing loudspeaker gives the third hint but not CANNOT_PLAY, which stands for a fault in
  // the voice itself.
  EXPECT_TRUE(waitFor([&] { return hints.texts.size() == 3; }));
  FakeLoudspeaker::present = true;
  EXPECT_EQ(unplayable, 1) << "nothing is wrong with the voice";
}

TEST(Voice, ThatWasStoppedWhileItWasReadStaysSilent) {
  QTemporaryDir folder;
  VoiceWriter writer(folder.filePath("a.amr"));
  writer.write(tone(10000));
  ASSERT_TRUE(writer.finish());
  FakeLoudspeaker::Played played;
  DesktopSoundManager player(std::make_unique<FakeLoudspeaker>(played));
  ASSERT_EQ(player.play(folder.filePath("a.amr")), ISoundManager::PLAYING);
  EXPECT_TRUE(played.clip.samples.empty()) << "it is decoded beside the event loop";
  player.stop();
  // First lets the decoding end, then delivers its result. Without both steps, the last check
  // would pass merely because the clip had not arrived yet.
  background::waitForDone();
  QCoreApplication::processEvents();
  EXPECT_TRUE(played.clip.samples.empty());
}

// Anybody can send the user a voice file, so it may have any content.
TEST(Voice, ReadsNothingBeyondABrokenFile) {
  const QByteArray wave = QByteArray::fromHex(
      "524946460000000057415645666d74201000000001000100401f0000803e0000020010006461746"
      "1ffffffff0100");
  const auto clip = readVoice(wave);
  ASSERT_TRUE(clip);
  EXPECT_EQ(clip->samples, std::vector<qint16>{1});
  // Cuts the file at each possible length, so every field is once missing or incomplete.
  for (qsizetype length = 0; length < wave.size(); ++length) EXPECT_FALSE(readVoice(wave.left(length))) << length;

  const QByteArray head = "#!AMR\n";
  EXPECT_FALSE(readVoice(head));
  EXPECT_FALSE(readVoice(head + '\x3c' + "cut off"));
  // A frame without speech, or of an unknown kind, takes one byte in the file and 320 in memory.
  EXPECT_LE(readVoice(head + QByteArray(20'000'000, '\x7c'))->samples.size(), 10'000'000u);
  // One byte gives 160 samples. Without a limit, the 20,000,000 bytes above would grow to
  // 3,200,000,000 samples.
  EXPECT_EQ(readVoice(head + "\x4c")->samples.size(), 160u);
  QByteArray longWave = wave + QByteArray(60'000'000, 0);
  // Writes the true length of the data, the part after the 44 bytes of the header. So this file is
  // consistent and just too long: about 30,000,000 samples, cut to 600 s * 8,000 = 4,800,000.
  qToLittleEndian(quint32(longWave.size() - 44), longWave.data() + 40);
  EXPECT_EQ(readVoice(longWave)->samples.size(), 4'800'000u) << "ten minutes, as of the others";
}
