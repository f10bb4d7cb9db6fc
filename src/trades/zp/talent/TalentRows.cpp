#include "zp/talent/TalentRows.h"

#include "ui/styles/LabelStyles.h"
#include "utils/Json.h"

namespace velmora {
namespace {

constexpr double TALENT_HEIGHT = 112, TALENT_LINE_GAP = 2, NAME_GAP = 10, DISTANCE_GAP = 30, LONGEST_LEAD = 240;
constexpr double DONE_LEFT = 36, INVITED_LEFT = 108, INVITED_RIGHT = 108, CHECK_WIDTH = 94;
constexpr double TALK_WIDTH = 103, TALK_ICON_WIDTH = 48, TALK_RIGHT = 45;
constexpr double KILOMETRE = 1000;

// Returns the distance as the row shows it; empty if the text is no distance.
QString distanceText(const QString& metres) {
  const std::optional<double> number = Json(metres).number();
  if (!number || *number < 0) return {};
  if (*number < KILOMETRE) return "距您" + metres + "米";
  return "距您" + QString::number(std::round(*number / (KILOMETRE / 10)) / 10, 'f', 1) + "公里";
}

QString jobText(const QString& verb, const QString& job) {
  return job.isEmpty() ? QString() : verb + job.simplified() + "岗位";
}

QString factsOf(const ZPTalentSelectionVo& talent) {
  QStringList facts{talent.position, talent.sex, talent.age > 0 ? QString::number(talent.age) : "", talent.educational};
  facts.removeAll("");
  return facts.join(" / ");
}

}  // namespace

TalentRow::TalentRow(const OnTalent& talk)
    : Pressable(TALENT_HEIGHT),
      doneMark(content->add<BitmapImage>("resource3_0/zp/pushedComplete.png")),
      talkButton(content->add<TapArea>(withTalent(talk))),
      first_(addLine(styles::BlackLabel_34_title, NAME_GAP)),
      second_(addLine(styles::GrayLabel_30, DISTANCE_GAP)) {
  doneMark->setMiddleLeft(DONE_LEFT);
  lines_->setVerticalCenter(0);
  lines_->setGap(TALENT_LINE_GAP);

  talkButton->setRight(0);
  talkButton->setWidth(TALK_WIDTH);
  talkButton->setPercentHeight(100);
  const auto sign = talkButton->face->add<VGroup>();
  sign->setHorizontalCenter((TALK_WIDTH - TALK_ICON_WIDTH) / 2 - TALK_RIGHT);
  sign->setVerticalCenter(0);
  sign->setGap(0);
  sign->setHorizontalAlign(BoxLayout::MIDDLE);
  sign->add<BitmapImage>("resource3_0/zp/feedback_contact.png");
  sign->add<Label>(styles::GrayLabel_26, "交谈");
}

TalentRow::Line TalentRow::addLine(const Style& leadStyle, double gap) {
  const auto box = lines_->add<HGroup>();
  box->setPercentWidth(100);
  box->setGap(gap);
  box->setVerticalAlign(BoxLayout::MIDDLE);
  const Line line{box->add<Label>(leadStyle), box->add<Label>(styles::GrayLabel_30)};
  line.lead->setMaxSize(LONGEST_LEAD, TextBlock::UNBOUNDED);
  line.rest->setPercentWidth(100);
  return line;
}

std::function<void()> TalentRow::withTalent(const OnTalent& handler) {
  return [this, handler] {
    if (data()) handler(std::static_pointer_cast<ZPTalentSelectionVo>(data()));
  };
}

void TalentRow::showLines(const ZPTalentSelectionVo& talent, Form form) {
  lines_->setLeft(form == INVITED ? INVITED_LEFT : TickArea::CAPTION_LEFT);
  lines_->setRight(form == INVITED ? INVITED_RIGHT : MARGIN);
  first_.lead->setText(talent.name.simplified());
  first_.rest->setText(talent.isresume ? jobText("求职", talent.applyjob) : QString());
  const QString distance = talent.isresume ? QString() : distanceText(talent.distance);
  second_.lead->setText(distance);
  second_.lead->setIncludeInLayout(!distance.isEmpty());
  second_.rest->setText(talent.isresume ? factsOf(talent).simplified() : jobText("关注", talent.focusjob));
  invalidateDisplayList();
}

ZPTalentSelectionItemRenderer::ZPTalentSelectionItemRenderer(const OnTalent& check, const OnTalent& talk)
    : TalentRow(talk), checkBox_(content->add<TickArea>(TickArea::BOX, withTalent(check))) {
  checkBox_->setWidth(CHECK_WIDTH);
  checkBox_->setPercentHeight(100);
}

void ZPTalentSelectionItemRenderer::show(const ZPTalentSelectionVo& talent) {
  showLines(talent, talent.ispush ? INVITABLE : INVITED);
  checkBox_->setVisible(talent.ispush);
  checkBox_->setTicked(talent.selected);
  doneMark->setVisible(!talent.ispush);
  talkButton->setVisible(!talent.ispush);
}

void ZPFeedbackItemRenderer::show(const ZPTalentSelectionVo& talent) {
  showLines(talent, INVITED);
  doneMark->setVisible(!talent.ispush && (count_->timeComplete || itemIndex() < count_->currentIndex));
  talkButton->face->setVisible(count_->timeComplete);
}

}  // namespace velmora
