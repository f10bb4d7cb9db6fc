/*
 * Builds the login reward card from a FreeResumeVo: the day and its fee at the top, a strip with
 * one tile for each day, and a button. Everything is created once in the constructor, so a changed
 * reward needs a new component. Only the scale of the card is adjusted later, at each layout. Days
 * are counted from 1 in the reward, but its lists are indexed from 0.
 */
#include "zp/stream/ZPFreeResumeComponent.h"

#include "ui/component/Button.h"
#include "zp/Reports.h"
#include "zp/ZPStyles.h"

namespace velmora {
namespace {

constexpr Style REWARD_DAY{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT};
constexpr Style REWARD_FEE{.color = 0xFF5A00, .size = 44, .fontName = fonts::MEDIUM};
constexpr Style REWARD_BADGE{.color = 0xFFFFFF, .size = 24, .fontName = fonts::MEDIUM};
constexpr Style ZPFreeResumeLabelStyle{.color = 0xFFFFFF, .size = 32, .fontName = fonts::LIGHT};
constexpr Style ZPFreeResumeMsgStyle{.color = 0x838385, .size = 25, .fontName = fonts::LIGHT};

// The positions (TOP) of the day, the fee, the strip and the button are measured from the top of the card, those of the
// tiles and the notes from the top of the strip, and those of the picture and the capsule from the top of a tile.
constexpr QSizeF REWARD_CARD{515, 740}, REWARD_STRIP{515, 500}, REWARD_BUTTON{420, 72};
constexpr QSizeF REWARD_TILE{160, 196}, REWARD_CAPSULE{104, 38};
constexpr double REWARD_DAY_TOP = 20, REWARD_FEE_TOP = 60, REWARD_STRIP_TOP = 132, REWARD_BUTTON_TOP = 650;
constexpr double REWARD_TILES_TOP = 10, REWARD_ROW_GAP = 10, REWARD_NOTES_TOP = 420, REWARD_NOTE_HEIGHT = 36;
constexpr double REWARD_PICTURE_TOP = 44, REWARD_CAPSULE_TOP = 146, REWARD_CORNER = 30;
constexpr double REWARD_SHADE_ALPHA = 0.5, PAST_DAY_ALPHA = 0.6;

// The column is the offset of the tile's centre, so halves centre a row with an even number of
// tiles: -0.5 and 0.5 put the two tiles of the second row at -80 and 80.
constexpr struct RewardDay {
  const char *caption, *picture;
  double column;  // distance from the middle, in tiles
  int row;
} REWARD_DAYS[] = {
    {"第一天", "resource3_0/zp/freeResume5.png", -1, 0},   {"第二天", "resource3_0/zp/freeResume7.png", 0, 0},
    {"第三天", "resource3_0/zp/freeResume10.png", 1, 0},   {"第四天", "resource3_0/zp/freeResume13.png", -0.5, 1},
    {"第五天", "resource3_0/zp/freeResume15.png", 0.5, 1},
};

// A plate with rounded corners. It overrides drawBackground to pass its corner radius along with
// the colour and alpha of the group; a radius of 0 is used for the strip.
class RewardPlate : public Group {
 public:
  RewardPlate(const QSizeF& size, QRgb color, double alpha, double corner) : corner_(corner) {
    setSize(size.width(), size.height());
    setBackgroundColor(color);
    setBackgroundAlpha(alpha);
  }

 private:
  void drawBackground(double width, double height) override {
    graphics().drawRoundGround(width, height, corner_, backgroundColor(), backgroundAlpha());
  }

  const double corner_;
};

// Creates a child from the given arguments, centres it horizontally and sets its distance from the
// parent's top. Callers can still move it sideways with setHorizontalCenter.
template <class Part, class... Given>
std::shared_ptr<Part> addCentred(Group& parent, double top, const Given&... given) {
  const auto part = parent.add<Part>(given...);
  part->setHorizontalCenter(0);
  part->setTop(top);
  return part;
}

// One day of the login reward.
class ZPFreeResumeRenderer : public Group {
 public:
  enum State { TAKEN, MISSED, TODAY, TO_COME };

  ZPFreeResumeRenderer(const RewardDay& day, State state) {
    setSize(REWARD_TILE.width(), REWARD_TILE.height());
    addCentred<Label>(*this, 0, ZPFreeResumeLabelStyle, day.caption);
    const auto picture = addCentred<BitmapImage>(*this, REWARD_PICTURE_TOP, day.picture);
    // A coming day keeps the plain picture, and today gets only the marker in the corner. Past
    // days alone go on to the faded picture and the capsule that says whether the reward was
    // taken.
    if (state == TO_COME) return;
    if (state == TODAY) {
      const auto marker = add<BitmapImage>("resource3_0/zp/freeResumeSelect.png");
      marker->setRight(0);
      marker->setBottom(0);
      return;
    }
    picture->setAlpha(PAST_DAY_ALPHA);
    state == TAKEN ? addRound("已领取", 0xFFFFFF, 0.5) : addRound("已错过", 0x000000, 0.4);
  }

 private:
  void addRound(const QString& text, QRgb color, double alpha) {
    const auto capsule =
        addCentred<RewardPlate>(*this, REWARD_CAPSULE_TOP, REWARD_CAPSULE, color, alpha, REWARD_CAPSULE.height());
    addCentred<Label>(*capsule, 0, REWARD_BADGE, text);
  }
};

// The five days of the login reward. If today is none of them, all are shown as still to come.
class ZPFreeResumeGroup : public RewardPlate {
 public:
  explicit ZPFreeResumeGroup(const FreeResumeVo& reward) : RewardPlate(REWARD_STRIP, 0x1E1E22, 0.95, 0) {
    // The index is raised before use, so the first tile asks for day 1, in line with currentDay.
    for (int index = 0; const RewardDay& day : REWARD_DAYS) {
      const auto tile = add<ZPFreeResumeRenderer>(day, stateOf(reward, ++index));
      tile->setHorizontalCenter(day.column * REWARD_TILE.width());
      // Rows are 196 + 10 = 206 apart, so the tiles start at 10 and 216. The second row ends at
      // 412, just above the notes at 420; a taller tile or a third row would need the notes moved.
      tile->setTop(REWARD_TILES_TOP + day.row * (REWARD_TILE.height() + REWARD_ROW_GAP));
    }
    addCentred<Label>(*this, REWARD_NOTES_TOP, ZPFreeResumeMsgStyle, "招聘费将在7天内到帐，请关注账户余额");
    addCentred<Label>(*this, REWARD_NOTES_TOP + REWARD_NOTE_HEIGHT, ZPFreeResumeMsgStyle,
                      "您可用此招聘费下载更多简历哦~");
  }

 private:
  static ZPFreeResumeRenderer::State stateOf(const FreeResumeVo& reward, int day) {
    // With currentDay 3, days 1 and 2 are past, day 3 is today, and days 4 and 5 are to come. The
    // second condition catches a currentDay of 6 or more, which would otherwise turn all tiles
    // into past days; at 0 or less, the first condition already holds for each day.
    if (day > reward.currentDay || reward.currentDay > std::ssize(REWARD_DAYS)) return ZPFreeResumeRenderer::TO_COME;
    if (day == reward.currentDay) return ZPFreeResumeRenderer::TODAY;
    // A list that is too short yields 0 here, so a past day without an entry counts as missed.
    return reward.loginDays.value(day - 1) == 1 ? ZPFreeResumeRenderer::TAKEN : ZPFreeResumeRenderer::MISSED;
  }
};

}  // namespace

ZPFreeResumeComponent::ZPFreeResumeComponent(const FreeResumeVo& reward) {
  fillParent();
  setBackgroundColor(0x000000);
  setBackgroundAlpha(REWARD_SHADE_ALPHA);

  card_ = add<RewardPlate>(REWARD_CARD, 0xFFFFFF, 1, REWARD_CORNER);
  card_->centerInParent();
  addCentred<Label>(*card_, REWARD_DAY_TOP, REWARD_DAY, QString("第%1天登录").arg(reward.currentDay));
  // Guards the index into moneyArr. For a day outside the list the fee line is left out, and the
  // rest of the card is still shown.
  if (reward.currentDay >= 1 && reward.currentDay <= reward.moneyArr.size())
    addCentred<Label>(*card_, REWARD_FEE_TOP, REWARD_FEE,
                      QString("获得%1元招聘费").arg(reward.moneyArr[reward.currentDay - 1]));
  addCentred<ZPFreeResumeGroup>(*card_, REWARD_STRIP_TOP, reward);
  const auto sendInvitastionBtn =
      addCentred<Button>(*card_, REWARD_BUTTON_TOP, styles::InvitastionButtonStyle, "收下了");
  sendInvitastionBtn->setSize(REWARD_BUTTON.width(), REWARD_BUTTON.height());

  // The listener sits on the whole layer, and the button has none of its own, so a tap beside the
  // card is reported as a click on the button, too. destroy() comes last because the component is
  // finished after it.
  addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    ZPReport::withKind(ZPReportLogData::CLICK_FREE_RESUME_BUTTON);
    destroy();
  });
}

// Shrinks the card to fit into a low window.
void ZPFreeResumeComponent::layoutContents(double width, double height) {
  // The card needs 740 + 30 = 770 in height. A window 616 high gives a scale of 0.8, while higher
  // windows stay at 1, so the card is not enlarged.
  card_->setScale(std::min(1.0, height / (REWARD_CARD.height() + REWARD_CORNER)));
  Group::layoutContents(width, height);
}

}  // namespace velmora
