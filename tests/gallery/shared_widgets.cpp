/*
 * Pictures of widgets that several screens share: search bars, editable lists, photo strips and
 * pickers. The pages build them from sample data without a login or a server. Widgets for the
 * stage go into a column from addSampleColumn(), while the pickers open themselves or are pushed
 * as views.
 */
#include "Gallery.h"
#include "forms/photos/PostTakePhoto.h"
#include "model/RepliesAndGuides.h"
#include "screens/pickers/ListPicker.h"
#include "screens/pickers/PopListComponent.h"
#include "screens/pickers/TriDateSpinnerComponent.h"
#include "screens/pickers/WheelPickers.h"
#include "ui/lists/EditableList.h"
#include "ui/lists/SlidingRow.h"
#include "ui/styles/LabelStyles.h"
#include "ui/styles/views/ButtonStyles.h"
#include "ui/widgets/EffectGroup.h"
#include "ui/widgets/SlidingSearchBar.h"

using namespace velmora;

namespace {

// A row with one line of text. The base class is built before text_, so content can already take
// the label when the member is initialized, and the constructor body then places it.
class QuickReplyRow : public SlidingRow {
 public:
  QuickReplyRow() : SlidingRow({.height = 87}) {
    text_->setLeft(30);
    text_->setVerticalCenter(0);
  }

 protected:
  void showRecord() override { text_->setText(record<FastReplyListData>().info); }

 private:
  const std::shared_ptr<Label> text_ = content->add<Label>(styles::BlackLabel_30);
};

std::shared_ptr<VGroup> addSampleColumn(Stage& stage) {
  const auto column = stage.add<VGroup>();
  column->setPercentWidth(100);
  column->setPercentHeight(100);
  column->setBackgroundColor(0xF5F2F0);
  column->setGap(24);
  return column;
}

// Each text is passed for both arguments of Choice, so a caller can name the selected choice by
// the text it shows, as choicesPage does with 送餐员.
Choices choicesOf(const QStringList& texts) {
  Choices choices;
  for (const QString& text : texts) choices.push_back(std::make_shared<Choice>(text, text));
  return choices;
}

const GalleryPage slidingPage("sliding", [](Stage& stage) {
  const auto column = addSampleColumn(stage);
  const auto tools = column->add<SlidingSearchBar>();
  for (const char* caption : {"添加客户", "群发短信"})
    tools->toolGroup->add<Button>(views::SearchBtnStyle, caption)->setPercentWidth(100);
  column->add<SlidingSearchBar>()->open();
  column->add<SlidingSearchBar>()->setSearchOnly(true);

  std::shared_ptr<EditableList> list;
  // The editing list comes first and the plain one second, so after the loop the variable list
  // holds the plain one. Its third row is the one that flies below.
  for (const bool editing : {true, false}) {
    const auto replies = std::make_shared<ListOf<FastReplyListData>>();
    for (const char* text : {"您好，房子还在，欢迎看房。", "我正在带看，稍后给您回电。", "方便留个电话吗？"}) {
      replies->append(std::make_shared<FastReplyListData>());
      replies->at(replies->count() - 1)->info = text;
    }
    list = column->add<EditableList>();
    list->setPercentWidth(100);
    // Room for the three replies at the row height of 87 set in QuickReplyRow, 261 in all. Change
    // both numbers together.
    list->setHeight(3 * 87);
    list->setRenderer<QuickReplyRow>();
    list->setItems(replies);
    list->setEditing(editing);
    // Marks the middle reply for deletion in the editing list only, since editing is false in the
    // second round.
    replies->at(1)->toDel = editing;
  }
  // The effect lets a small picture of the row fly across the screen. It takes so long here that the row is still
  // flying when the gallery takes its picture.
  const auto layer = stage.add<EffectGroup>(80);
  // Lets the clock move on first, so that the list has its rows when rowAt(2) asks for the third.
  Clock::instance().advance(100);
  layer->setEffectTarget(list->rowAt(2));
  layer->play({640, 600});
});

const GalleryPage photosPage("photos", [](Stage& stage) {
  const auto column = addSampleColumn(stage);
  // Adds a strip for at most "most" photos and puts "photos" of them in. It returns the strip's
  // images, so that the caller can change their upload states afterwards.
  const auto addStrip = [&](int most, int photos) {
    const auto strip = column->add<PostTakePhoto>(most);
    strip->setBackgroundColor(0xFFFFFF);
    for (int i = 0; i < photos; ++i) {
      // The name depends only on i, so the strips write the same files again. That does no harm to
      // the pictures, because the same i also gives the same colours.
      const QString file = QDir::temp().filePath(QString("velmora-gallery-photo-%1.png").arg(i));
      QImage photo(320, 240, QImage::Format_RGB32);
      // The hue falls by 35 with each photo: 200, 165, 130, 95, 60 for five of them. The seventh
      // would get -10, which is not a valid hue, so a strip can have six at most.
      photo.fill(QColor::fromHsv(200 - i * 35, 70, 235));
      QPainter(&photo).fillRect(110, 90, 100, 150, QColor::fromHsv(25 + i * 8, 110, 180));
      photo.save(file);
      strip->addStoredPhoto("/p1/big/n.jpg", file);
    }
    return strip->images;
  };
  addStrip(8, 0);
  const auto photos = addStrip(8, 5);
  photos->at(1)->upload = ImageCubeVO::UPLOADING;
  photos->at(2)->upload = ImageCubeVO::UPLOAD_FAILED;
  addStrip(4, 4);
});

const GalleryPage oneWheelPage("picker-wheel", [](Stage&) {
  std::make_shared<SpinnerListSetComponent>("装修情况", QStringList{"毛坯", "简单装修", "精装修", "豪华装修"}, nullptr)
      ->show();
});

const GalleryPage twoWheelsPage("picker-year-month", [](Stage&) {
  std::make_shared<DoubleSpinnerListComponent>("年检到期", QStringList{"2024", "2025", "2026", "未检"}, nullptr)
      ->show();
});

const GalleryPage dateRangePage("picker-date-range", [](Stage&) {
  const auto sheet = std::make_shared<TriDateSpinnerComponent>();
  // The first two dates are 29 days apart, and the third lies between them, one day after the
  // first.
  sheet->setTitle("开始日期");
  sheet->open({2024, 5, 21}, {2024, 6, 19}, {2024, 5, 22});
});

const GalleryPage choicesPage("picker-list", [](Stage&) {
  const Choices kinds =
      choicesOf({"销售", "餐饮", "服务员", "送餐员", "厨师 / 厨师长 / 后厨主管 / 中央厨房生产负责人"});
  // Only the first two kinds are flagged, and the last text is far longer than the others, so one
  // picture shows rows of different sorts.
  kinds[0]->isChildren = kinds[1]->isChildren = true;
  const auto picker = std::make_shared<ListPicker>("职位类别", nullptr);
  picker->list->setChoices(kinds, "送餐员");
  ViewNavigator::instance().pushView(picker);
});

const GalleryPage brandsPage("picker-alphabet", [](Stage&) {
  // The names are in the order of their pinyin. The first two share the letter B, and each of the
  // others has a letter of its own.
  const Choices brands =
      choicesOf({"白鹭", "碧涛", "苍松", "丹枫", "峰岚", "谷雨", "寒星", "金穗", "空山", "青禾", "银河"});
  std::make_shared<PopListComponent>("品牌选择", brands, nullptr)->show();
});

}  // namespace
