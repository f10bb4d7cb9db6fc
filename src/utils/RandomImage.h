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
  // Changes the colours of a drawing. The first five numbers give the new red of a pixel, the others its green, blue
  // and alpha:
  //
  //   red = m[0] * red + m[1] * green + m[2] * blue + m[3] * alpha + m[4]
  using Matrix = std::array<double, 20>;

  QString url;
  int urlIndex = 0;
  Matrix matrix = {};
  int matrixIndex = 0;

  // Returns the drawing in the colours of this look.
  QImage colored(const QImage& drawing) const;
};

// Chooses a drawing and its colours for each contact without a photo. There are 100 such looks. The choice is stored,
// so that a contact keeps the same look.
class RandomImage {
 public:
  using Look = std::shared_ptr<const HeadImage>;
  struct Choice {
    QString uid;
    int urlIndex;
    int matrixIndex;
  };

  // Load and store which look each contact has, that is, which drawing in which colours. `newestChoices` returns the
  // newest choice first. Set both functions before the first call of getInstance().
  inline static std::function<std::vector<Choice>(int count)> newestChoices = [](int) { return std::vector<Choice>(); };
  inline static std::function<void(const std::vector<Choice>&)> store = [](const std::vector<Choice>&) {};

  static RandomImage& getInstance();
  RandomImage();
  // Loads again which contact has which look. Call it when the database of another merchant has been opened, since the
  // choices are stored there.
  void restore();

  // Returns the contact's look, never null. It stays the same as long as the 100 looks are enough. After that, a new
  // contact takes over the look of another one.
  Look getImage(const QString& uid);

 private:
  void give(const QString& uid, const Look& look);
  void storeChoices();

  std::vector<Look> dataVector_;  // the looks that no contact has
  QHash<QString, Look> uidDict_;
  std::deque<QString> uidOrder_;  // uids in uidDict_; if all looks are taken, a new contact gets that of the first uid
  std::vector<Choice> unstored_;
  Timer storing_;
  Subscription sessionEnd_;
};

}  // namespace velmora
