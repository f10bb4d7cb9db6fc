#include "utils/RandomImage.h"

#include <QtCore/QRandomGenerator>
#include <algorithm>
#include <map>
#include <span>

#include "model/UserSession.h"

namespace velmora {
namespace {

constexpr int PICTURES = 10;
constexpr int RESTORED = 99;
constexpr int STORE_AFTER_MS = 500;

// The colours of the drawings that stand for contacts without a photo. The drawings are painted in red and blue. Each
// entry has two colours that replace these.
constexpr struct {
  double red[3], blue[3];
} COLORS[] = {
    {{0.2901, 0.3137, 0.5137}, {0.8588, 0.8627, 0.9058}}, {{0.5137, 0.6705, 0.1294}, {0.9019, 0.9333, 0.8274}},
    {{0.5058, 0.3529, 0.6509}, {0.8941, 0.8627, 0.9254}}, {{0.8, 0.4862, 0.298}, {0.9607, 0.898, 0.8588}},
    {{0.6666, 0.2901, 0.2274}, {0.9333, 0.8588, 0.847}},  {{0.2117, 0.6823, 0.6235}, {0.8352, 0.9372, 0.9254}},
    {{0.2745, 0.6823, 0.8705}, {0.8549, 0.9372, 0.9725}}, {{0.847, 0.3333, 0.5686}, {0.9686, 0.8666, 0.9137}},
    {{0.9215, 0.3882, 0.149}, {0.9843, 0.8784, 0.8313}},  {{0.8941, 0.2745, 0.1372}, {0.9803, 0.8549, 0.8313}},
};
constexpr int MATRICES = int(std::size(COLORS));

RandomImage::Look look(int index) {
  const auto made = std::make_shared<HeadImage>();
  made->urlIndex = index / MATRICES;
  made->matrixIndex = index % MATRICES;
  made->url = QString("res/headImg/HeadImg%1.png").arg(made->urlIndex + 1, 3, 10, QChar('0'));
  for (size_t channel = 0; channel < 3; ++channel) {
    made->matrix[channel * 5] = COLORS[made->matrixIndex].red[channel];
    made->matrix[channel * 5 + 2] = COLORS[made->matrixIndex].blue[channel];
  }
  made->matrix[18] = 1;
  return made;
}

}  // namespace

// Calculates in whole numbers to be fast, since lists colour a picture for each row that they show.
QImage HeadImage::colored(const QImage& drawing) const {
  constexpr int BITS = 16, WHOLE = 1 << BITS, HALF = WHOLE / 2;
  std::array<int, std::tuple_size_v<Matrix>> shares;
  std::ranges::transform(matrix, shares.begin(), [](double share) { return qRound(share * WHOLE); });
  const auto mixed = [shares](int row, QRgb old) {
    const int* const share = &shares[size_t(row) * 5];
    const int sum =
        share[0] * qRed(old) + share[1] * qGreen(old) + share[2] * qBlue(old) + share[3] * qAlpha(old) + share[4];
    return std::clamp((sum + HALF) >> BITS, 0, 255);
  };
  QImage result = drawing.convertToFormat(QImage::Format_ARGB32);
  for (int y = 0; y < result.height(); ++y)
    for (QRgb& pixel : std::span(reinterpret_cast<QRgb*>(result.scanLine(y)), size_t(result.width())))
      pixel = qRgba(mixed(0, pixel), mixed(1, pixel), mixed(2, pixel), mixed(3, pixel));
  return result;
}

RandomImage& RandomImage::getInstance() {
  static RandomImage& only = *new RandomImage;
  return only;
}

RandomImage::RandomImage() : sessionEnd_(UserSession::instance().onEnd([this] { storeChoices(); })) {
  restore();
}

void RandomImage::restore() {
  dataVector_.clear();
  uidDict_.clear();
  uidOrder_.clear();
  unstored_.clear();
  for (int index = 0; index < PICTURES * MATRICES; ++index) dataVector_.push_back(look(index));

  // The looks that contacts already have. If several contacts have the same look, the one who got it last keeps it. The
  // highest index comes first, so that the loop below can erase one look after the other by its index.
  std::map<int, QString, std::greater<>> held;
  for (const Choice& choice : newestChoices(RESTORED)) {
    const bool known =
        choice.urlIndex >= 0 && choice.urlIndex < PICTURES && choice.matrixIndex >= 0 && choice.matrixIndex < MATRICES;
    if (known) held.emplace(choice.urlIndex * MATRICES + choice.matrixIndex, choice.uid);
  }
  for (const auto& [index, uid] : held) {
    give(uid, dataVector_[size_t(index)]);
    dataVector_.erase(dataVector_.begin() + index);
  }
}

RandomImage::Look RandomImage::getImage(const QString& uid) {
  if (const Look held = uidDict_.value(uid)) return held;
  Look free;
  if (!dataVector_.empty()) {
    const auto place = dataVector_.begin() + QRandomGenerator::global()->bounded(int(dataVector_.size()));
    free = *place;
    dataVector_.erase(place);
  } else {
    free = uidDict_.take(uidOrder_.front());
    uidOrder_.pop_front();
  }
  give(uid, free);
  // Stores the choice later: rows call this while they are drawn, and a frame must not wait for the disk.
  unstored_.push_back({uid, free->urlIndex, free->matrixIndex});
  if (!storing_.running()) storing_.start(STORE_AFTER_MS, [this] { storeChoices(); });
  return free;
}

void RandomImage::storeChoices() {
  if (!unstored_.empty()) store(std::exchange(unstored_, {}));
}

void RandomImage::give(const QString& uid, const Look& look) {
  uidDict_[uid] = look;
  uidOrder_.push_back(uid);
}

}  // namespace velmora
