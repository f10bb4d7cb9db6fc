/*
 * Lays out a row with a rounded logo, two lines of text beside it and an arrow at the right. The
 * constructor creates the parts without content; show() replaces the content of all three, so it
 * can be called again for a new summary.
 */
#include "settings/tab/CompanyInfoGroup.h"

#include "settings/parts/SettingsStyles.h"

namespace velmora {
namespace {

constexpr double COMPANY_HEIGHT = 160, LOGO_SIZE = 112, LOGO_RADIUS = 12;
// The lines are centred 24 above and below the row's middle, so 48 apart. LINES_RIGHT keeps long
// names off the arrow.
constexpr double LINES_LEFT = 166, LINES_RIGHT = 70, HALF_LINE = 24;

}  // namespace

CompanyInfoGroup::CompanyInfoGroup(std::function<void()> tapped)
    : PressableStripe(COMPANY_HEIGHT, std::move(tapped)),
      companyLogoImage(add<BitmapImage>()),
      companyNameLabel(addLine(views::SettingClientLabelStyle, -HALF_LINE)),
      accountLabel(addLine(views::SettingClientLabelStyle, HALF_LINE)) {
  companyLogoImage->setMiddleLeft(MARGIN);
  companyLogoImage->setSize(LOGO_SIZE, LOGO_SIZE);
  companyLogoImage->setScaleMode(Picture::ZOOM);
  companyLogoImage->setCornerRadius(LOGO_RADIUS);
  const auto arrow = add<BitmapImage>("resource3_0/icon/rightArrow.png");
  arrow->setMiddleRight(MARGIN);
}

// The constructor calls this while the labels are still being initialised, so it must not use
// them.
std::shared_ptr<Label> CompanyInfoGroup::addLine(const Style& style, double offMiddle) {
  const auto line = add<Label>(style);
  line->setLeft(LINES_LEFT);
  line->setRight(LINES_RIGHT);
  line->setVerticalCenter(offMiddle);
  return line;
}

void CompanyInfoGroup::show(const SettingsSummary::Company& company) {
  companyLogoImage->setSource(company.logo);
  companyNameLabel->setText(company.name);
  accountLabel->setText(company.account);
}

}  // namespace velmora
