#pragma once

#include <QtCore/QHash>
#include <QtGui/QImage>
#include <array>
#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "runtime/Clock.h"
#include "runtime/Subscription.h"

namespace velmora {

// One look of a contact without a head picture: a drawing and the colours that it is shown in.
struct HeadImage {
  // Four rows, for the new red, green, blue and alpha: the shares of the old four, and a constant.
  using Matrix = std::array<double, 20>;

  QString url;
  int urlIndex = 0;
  Matrix matrix = {};
  int matrixIndex = 0;

  // The drawing in these colours.
  QImage colored(const QImage& drawing) const;
};

// Gives each contact one of 100 looks, by chance among those that are free, and keeps to it over restarts. When all are
// taken, the contact who got one earliest gives it up.
class RandomImage {
 public:
  using Look = std::shared_ptr<const HeadImage>;
  struct Choice {
    QString uid;
    int urlIndex;
    int matrixIndex;
  };

  // Where the choices are kept. Set before the first look is asked for.
  inline static std::function<std::vector<Choice>(int count)> newestChoices = [](int) { return std::vector<Choice>(); };
  inline static std::function<void(const std::vector<Choice>&)> store = [](const std::vector<Choice>&) {};

  static RandomImage& getInstance();
  RandomImage();
  // Starts over with the choices that are kept: another merchant has others.
  void restore();

  // Never null, and the same record each time, until it passes to somebody else.
  Look getImage(const QString& uid);

 private:
  void give(const QString& uid, const Look& look);
  void storeChoices();

  std::vector<Look> dataVector_;  // the free ones
  QHash<QString, Look> uidDict_;
  std::deque<QString> uidOrder_;  // who holds one, the earliest first
  std::vector<Choice> unstored_;
  Timer storing_;
  Subscription sessionEnd_;
};

}  // namespace velmora
