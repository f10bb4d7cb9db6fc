/*
 * Checks how contacts without a photo get their look, how the choices are kept and how a drawing
 * is coloured. RandomImage reaches its storage through two static hooks, which the fixture points
 * at a list in memory. New choices are gathered and written after a delay, so tests advance the
 * Clock before they expect them in the list.
 */
#include <gtest/gtest.h>

#include "model/UserSession.h"
#include "utils/RandomImage.h"

namespace velmora {
namespace {

// Stores which look each contact has, as the database does: one record for each uid, the newest first. A look is the
// drawing, in certain colours, that stands for a contact without a photo.
struct Looks : testing::Test {
  Looks() {
    RandomImage::newestChoices = [this](int count) {
      return std::vector(stored.begin(), stored.begin() + std::min<qsizetype>(count, qsizetype(stored.size())));
    };
    RandomImage::store = [this](const std::vector<RandomImage::Choice>& choices) {
      ++writes;
      for (const RandomImage::Choice& choice : choices) {
        // Removing the old record first keeps one per uid, and inserting at the front makes the
        // last choice of a batch the newest.
        std::erase_if(stored, [&](const auto& one) { return one.uid == choice.uid; });
        stored.insert(stored.begin(), choice);
      }
    };
  }
  // The hooks are static and their lambdas hold this, so they must be replaced before the fixture
  // is gone.
  ~Looks() override {
    RandomImage::newestChoices = [](int) { return std::vector<RandomImage::Choice>(); };
    RandomImage::store = [](const auto&) {};
  }

  std::vector<RandomImage::Choice> stored;
  int writes = 0;
};

TEST_F(Looks, HundredContactsLookDifferentAndTheEarliestGivesWay) {
  RandomImage looks;
  std::set<RandomImage::Look> seen;
  for (int uid = 0; uid < 100; ++uid) seen.insert(looks.getImage(QString::number(uid)));
  EXPECT_EQ(seen.size(), 100u);
  // Asking again does not make a look newer: "new" still takes the one of "0". Having lost it, "0"
  // counts as new itself and pushes out "1", the next in age.
  const auto first = looks.getImage("0"), second = looks.getImage("1");
  EXPECT_EQ(looks.getImage("new"), first);
  EXPECT_EQ(looks.getImage("0"), second);

  // After a restart, the newest 99 contacts look as before.
  Clock::instance().advance(1000);
  // Created after the clock has moved, since the choices reach the stored list only then.
  RandomImage restarted;
  for (const char* uid : {"0", "new", "99", "3"}) {
    EXPECT_EQ(restarted.getImage(uid)->url, looks.getImage(uid)->url) << uid;
    EXPECT_EQ(restarted.getImage(uid)->matrixIndex, looks.getImage(uid)->matrixIndex) << uid;
  }
}

TEST_F(Looks, ChoicesAreStoredLaterAndTogetherButBeforeTheMerchantGoes) {
  RandomImage looks;
  for (int uid = 0; uid < 9; ++uid) looks.getImage(QString::number(uid));
  EXPECT_EQ(writes, 0);
  Clock::instance().advance(1000);
  EXPECT_EQ(writes, 1);
  EXPECT_EQ(stored.size(), 9u);

  looks.getImage("last");
  // Ending the session writes the waiting choice at once. The second that follows must not write
  // again, hence two writes in all.
  UserSession::instance().end();
  EXPECT_EQ(stored.front().uid, "last");
  Clock::instance().advance(1000);
  EXPECT_EQ(writes, 2) << "nothing goes into the next merchant's database";
}

TEST_F(Looks, StoredChoicesThatClashOrMakeNoSenseAreLeftOut) {
  // The newest record comes first, so "newer" keeps the look 9, 9 and "older" needs another.
  // Drawing numbers run from 0 to 9, which rules out 10 and -1.
  stored = {{"newer", 9, 9}, {"older", 9, 9}, {"odd", 10, 0}, {"low", -1, 5}};
  RandomImage looks;
  EXPECT_EQ(looks.getImage("newer")->url, "res/headImg/HeadImg010.png");
  EXPECT_EQ(looks.getImage("newer")->matrixIndex, 9);
  // Three contacts here and 97 below make 100, as many as there are looks, so a rejected record
  // that still occupied one would cause a repeat.
  std::set<RandomImage::Look> seen{looks.getImage("newer"), looks.getImage("older"), looks.getImage("odd")};
  for (int uid = 0; uid < 97; ++uid) seen.insert(looks.getImage(QString::number(uid)));
  EXPECT_EQ(seen.size(), 100u) << "every other look was free";
}

TEST_F(Looks, ColoursComeFromRedAndBlue) {
  stored = {{"1", 0, 3}};
  QImage drawing(3, 1, QImage::Format_ARGB32);
  drawing.setPixel(0, 0, qRgba(255, 0, 0, 255));
  drawing.setPixel(1, 0, qRgba(0, 255, 255, 128));
  drawing.setPixel(2, 0, qRgba(255, 0, 255, 255));
  const QImage colored = RandomImage().getImage("1")->colored(drawing);
  // With colours 3, red without blue becomes the first colour, blue without red the second, and
  // both together white. The alpha of 128 is carried over unchanged.
  EXPECT_EQ(colored.pixel(0, 0), qRgba(204, 124, 76, 255));
  EXPECT_EQ(colored.pixel(1, 0), qRgba(245, 229, 219, 128));
  EXPECT_EQ(colored.pixel(2, 0), qRgba(255, 255, 255, 255));
}

}  // namespace
}  // namespace velmora
