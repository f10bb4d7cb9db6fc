/*
 * Turns a picture file or a QImage into a JpegJob, runs it in the background and translates the
 * resulting JpegFile into a code, a picture and an error text. The two compress methods differ in
 * the job's input: one fills source, the other picture. The singleton has no fields, so a request
 * travels entirely in its job and callback.
 */
#include "pictures/CompressImage.h"

#include "pictures/JpegFile.h"
#include "runtime/Background.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

void start(const JpegJob& job, CompressImage::Callback callback) {
  // The job is captured by value: both callers pass a temporary, which is gone when the background
  // work runs.
  inBackground<JpegFile>([job] { return job.run(); },
                         [callback = std::move(callback)](const JpegFile& file) {
                           if (file.failure == JpegFile::STORE) DLogger::log("Error : " + file.errorText);
                           if (file.failure != JpegFile::NONE) {
                             // LOAD_FAILED also covers a picture that cannot be encoded, since
                             // run() leaves failure at LOAD until it tries to store.
                             const int code = file.failure == JpegFile::LOAD ? CompressImage::LOAD_FAILED
                                                                             : CompressImage::STORE_FAILED;
                             return callback(code, nullptr, file.errorText);
                           }
                           const auto picture = std::make_shared<ImgAssistantData>();
                           picture->md5 = file.md5;
                           picture->data = file.data;
                           picture->img = file.path;
                           callback(CompressImage::STORED, picture, {});
                         });
}

}  // namespace

CompressImage& CompressImage::getInstance() {
  static CompressImage only;
  return only;
}

void CompressImage::compress(const QString& file, int maxW, int maxH, const QString& folder, Callback callback) {
  start({.source = file, .limits = {maxW, maxH}, .folder = dataFolder(folder)}, std::move(callback));
}

void CompressImage::compressForBitmapdata(const QImage& picture, int maxW, int maxH, const QString& folder,
                                          Callback callback) {
  // A null picture makes run() fall back to the empty source, which cannot be opened: the answer
  // is LOAD_FAILED.
  start({.picture = picture, .limits = {maxW, maxH}, .folder = dataFolder(folder)}, std::move(callback));
}

}  // namespace velmora
