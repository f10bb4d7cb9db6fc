/*
 * Shows the types of company as a grid of tiles and reports the code of the tapped one. One list
 * feeds both the tiles and the lookup of a name by code, so the form shows the same wording as the
 * tile.
 */
#include "zp/company/ZPRecruitClientOptionTypeView.h"

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"
#include "zp/batch/Batch.h"

namespace velmora {
namespace {

// The id is the code as text, so that it compares directly with the stored type and with
// ZPShopType::OTHER.
struct ZPRecruitCompanyTypeVO {
  QString id, text, icon;
};

QList<ZPRecruitCompanyTypeVO> companyTypes() {
  QList<ZPRecruitCompanyTypeVO> types;
  // The label of beauty salons has a slash here, and none in the guide for new recruiters. Both are intended.
  for (const ZPShopType& shop : SHOP_TYPES)
    types.append({QString::number(shop.code), shop.code == ZPShopType::mr ? "美容/美发" : shop.label, shop.icon});
  // "Other" is no entry of SHOP_TYPES, so it is added by hand, as the last tile.
  types.append({ZPShopType::OTHER, "其他", "resource3_0/zp/zpSystemother.png"});
  return types;
}

class CompanyTypeGroup : public Group {
 public:
  static constexpr double WIDTH = 144, HEIGHT = 134;

  CompanyTypeGroup(const ZPRecruitCompanyTypeVO& type, bool selected) {
    // Makes a tap on the icon or the label count as a tap on the tile, which has the listener.
    mouseChildren = false;
    setSize(WIDTH, HEIGHT);
    setBackgroundColor(selected ? SELECTED : PLAIN);
    setBackgroundAlpha(OPACITY);
    const auto icon = add<BitmapImage>(type.icon);
    icon->setSize(ICON_SIZE, ICON_SIZE);
    icon->setHorizontalCenter(0);
    // Centred, the icon would leave (134 - 80) / 2 = 27 above and below. Lifted by 10 it leaves 17
    // above and 37 below, where the label goes.
    icon->setVerticalCenter(-ICON_LIFT);
    const auto label = add<Label>(NAME, type.text);
    label->setHorizontalCenter(0);
    label->setBottom(0);
  }

 private:
  static constexpr Style NAME{.color = 0x40352D, .size = 26, .fontName = fonts::LIGHT};
  static constexpr QRgb SELECTED = 0xFFFF00, PLAIN = 0xFFFFFF;
  static constexpr double OPACITY = 0.6, ICON_SIZE = 80, ICON_LIFT = 10;
};

// Places its tiles in rows of three, with the same space between them and at both sides.
class FlowGroup : public Group {
 public:
  FlowGroup() {
    auto tiles = std::make_unique<TileLayout>();
    tiles->columnCount = COLUMNS;
    tiles->verticalGap = ROW_GAP;
    setLayout(std::move(tiles));
    setPercentWidth(100);
  }

 protected:
  void layoutContents(double width, double) override {
    // Three tiles have four spaces around them. A width of 750 gives (750 - 432) / 4 = 79.5,
    // rounded to 80, so the columns start at 80, 304 and 528. Below a width of 432 the space turns
    // negative and the tiles overlap.
    const double side = std::round((width - COLUMNS * CompanyTypeGroup::WIDTH) / (COLUMNS + 1));
    for (int at = 0; at < numChildren(); ++at)
      childAt(at)->move(side + at % COLUMNS * (CompanyTypeGroup::WIDTH + side), childAt(at)->y());
  }

 private:
  static constexpr int COLUMNS = 3;
  static constexpr double ROW_GAP = 30;
};

}  // namespace

ZPRecruitClientOptionTypeView::ZPRecruitClientOptionTypeView(const QString& selectedID, const OnCompanyType& chosen)
    : ColumnScreen("公司类型") {
  setBackgroundColor(0xFFFFFF);
  const auto itemGroup = column->add<FlowGroup>();
  // Each listener copies its code, because the list of types is a temporary that ends with the
  // loop. If selectedID matches no type, no tile is highlighted.
  for (const ZPRecruitCompanyTypeVO& type : companyTypes())
    itemGroup->add<CompanyTypeGroup>(type, type.id == selectedID)
        ->addEventListener(TouchEvent::CLICK,
                           [this, chosen, code = type.id](EventObject&) { closeAfter([&] { chosen(code); }); });
}

QString ZPRecruitClientOptionTypeView::typeText(const QString& code) {
  for (const ZPRecruitCompanyTypeVO& type : companyTypes())
    if (type.id == code && code != ZPShopType::OTHER) return type.text;
  return {};
}

}  // namespace velmora
