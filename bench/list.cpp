// Measures how long a list takes to scroll, with 100 and with 100,000 contacts. For comparison, draws such rows with
// plain QPainter calls. There is no window: frames.cpp measures the whole app.
#include <benchmark/benchmark.h>

#include <QApplication>

#include "runtime/Device.h"
#include "text/TextFont.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"
#include "ui/component/List.h"

namespace velmora {

// Scrolls through contacts in steps of 7 pixels and measures each frame. scrollingList() gives the
// app's List a simulated clock and draws rows with ContactRow, while plainTextCalls() paints the
// visible rows straight into an image. Both get their data from contacts(), their text layout from
// PLACES and their scroll positions from position(), which keeps them comparable. ROW must stay
// the real height of a row, since position() computes the end of the list from it.
constexpr double WIDTH = 720, HEIGHT = 1280, ROW = 128, STEP = 7;

struct Contact : Item {
  QString name, message, time;
  QImage face;
};

// The place and the style of one of the texts in each row.
struct Place {
  double x, y, width;
  Style style;
  QString Contact::*text;
};
// ContactRow finds its labels, and plainTextCalls() its fonts, by the index in this table. Each
// entry needs a color and a size, because plainTextCalls() dereferences both.
constexpr Place PLACES[] = {
    {136, 20, 420, {.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT}, &Contact::name},
    {136, 70, 560, {.color = 0x99928D, .size = 28, .fontName = fonts::LIGHT}, &Contact::message},
    {590, 24, 110, {.color = 0xB2ACA8, .size = 24, .fontName = fonts::LIGHT}, &Contact::time}};

static std::shared_ptr<ListOf<Contact>> contacts(int count) {
  std::vector<QImage> faces;
  // The hues are 30 degrees apart. Copies of a QImage share their pixels, so even 100,000 contacts
  // use only these 12 pictures.
  for (int i = 0; i < 12; ++i) {
    faces.emplace_back(96, 96, QImage::Format_RGB32);
    faces.back().fill(QColor::fromHsv(i * 30, 120, 220));
  }
  const QString hanzi =
      "王李张刘陈杨赵黄周吴徐孙胡朱高林何郭马罗您好请问这套房子还在吗今天下午可以看房价格能谈谢谢稍后联系";
  const auto text = [&hanzi](int seed, int length) {
    QString made;
    for (int i = 0; i < length; ++i) made += hanzi[(seed * 31 + i * 7) % hanzi.size()];
    return made;
  };
  std::vector<std::shared_ptr<Contact>> all;
  // Everything follows from i, so each run draws the same texts. Contact 13 gets a name of 2 + 1
  // characters, a message of 8 + 2 and the date 2月14日.
  for (int i = 0; i < count; ++i) {
    all.push_back(std::make_shared<Contact>());
    all.back()->name = text(i, 2 + i % 6);
    all.back()->message = text(i + 7, 8 + i % 11);
    all.back()->time = QString("%1月%2日").arg(1 + i % 12).arg(1 + i % 28);
    all.back()->face = faces[size_t(i) % faces.size()];
  }
  const auto list = std::make_shared<ListOf<Contact>>();
  list->setItems(all);
  return list;
}

struct ContactRow : Component, ItemRenderer {
  // Only stores the contact and requests an update; commitProperties() fills the children. The
  // cast is unchecked, so the list must hold nothing but Contact items.
  void setData(const std::shared_ptr<Item>& data) override {
    contact = std::static_pointer_cast<Contact>(data);
    invalidateProperties();
  }
  void createChildren() override {
    face = add<BitmapImage>();
    // Half of the side of 96, which makes the face a circle. It is centred in the row: 16 + 96 +
    // 16 = 128.
    face->setCornerRadius(48);
    face->move(20, 16);
    for (const Place& place : PLACES) texts.push_back(add<Label>(place.style));
  }
  void commitProperties() override {
    face->setImage(contact->face);
    for (size_t i = 0; i < texts.size(); ++i) texts[i]->setText((*contact).*PLACES[i].text);
  }
  void measure() override { setMeasuredSize(WIDTH, ROW); }
  void layoutContents(double, double) override {
    setElementSize(*face, 96, 96);
    for (size_t i = 0; i < texts.size(); ++i) {
      setElementSize(*texts[i], PLACES[i].width, getElementPreferredHeight(*texts[i]));
      setElementPosition(*texts[i], PLACES[i].x, PLACES[i].y);
    }
  }
  void drawBackground(double width, double height) override {
    graphics().clear();
    graphics().beginFill(0xFFFFFF);
    graphics().drawRect(0, 0, width, height);
    graphics().beginFill(0xE0DBD7);
    graphics().drawRect(0, height - 1, width, 1);
  }
  std::shared_ptr<Contact> contact;
  std::shared_ptr<BitmapImage> face;
  std::vector<std::shared_ptr<Label>> texts;
};

// Returns the scroll position for a frame: down the whole list, and up again.
static double position(int frame, qint64 rows = 100) {
  // `way` is the number of steps to the end. For 100 rows it is (12800 - 1280) / 7 = 1645, so
  // frame 1645 is at 11515, frame 1646 back at 11508 and frame 3290 at 0. The rows must be higher
  // than the screen, at least 11 of them, or the remainder would divide by zero.
  const int way = int((double(rows) * ROW - HEIGHT) / STEP), at = frame % (2 * way);
  return STEP * std::min(at, 2 * way - at);
}

static void scrollingList(benchmark::State& state) {
  Stage stage(WIDTH, HEIGHT);
  ApplicationInfo::setStage(&stage);
  const auto list = stage.add<List>();
  list->setRenderer<ContactRow>();
  list->setItems(contacts(int(state.range(0))));
  list->setPercentWidth(100);
  list->setPercentHeight(100);
  QImage screen(int(WIDTH), int(HEIGHT), QImage::Format_RGB32);
  int painted = 0;
  stage.setOnPaint([&] {
    QPainter painter(&screen);
    stage.render(painter);
    ++painted;
  });
  // Lets the first frames pass untimed, then starts both counters at 0.
  Clock::instance().advance(2 * Clock::FRAME_MS);
  int frame = painted = 0;
  for (auto _ : state) {
    list->scrollTo(position(++frame, state.range(0)));
    Clock::instance().advance(Clock::FRAME_MS);
  }
  // Consecutive positions always differ, so each step has something to paint. A skipped or doubled
  // picture would distort the time per frame.
  if (painted != frame) state.SkipWithError("not one picture per frame");
  ApplicationInfo::setStage(nullptr);
}
BENCHMARK(scrollingList)->ArgName("contacts")->Arg(100)->Arg(100'000)->Unit(benchmark::kMicrosecond);

// For comparison with scrollingList(), draws such rows with plain QPainter calls. The contacts' pictures do not get
// round corners, because only the texts are to be compared.
static void plainTextCalls(benchmark::State& state) {
  const auto all = contacts(100);
  std::vector<QFont> fonts;
  for (const Place& place : PLACES)
    fonts.push_back(textFont({.fontName = place.style.fontName, .sizePx = double(*place.style.size)}));
  QImage screen(int(WIDTH), int(HEIGHT), QImage::Format_RGB32);
  int frame = 0;
  for (auto _ : state) {
    const double top = position(++frame);
    QPainter painter(&screen);
    // Visits only rows that touch the screen. At top = 301 these are row 2, at y = -45, to row 12,
    // since 12 * 128 = 1536 is below 1581.
    for (int row = int(top / ROW); row < 100 && row * ROW < top + HEIGHT; ++row) {
      const Contact& contact = *all->at(row);
      const double y = row * ROW - top;
      painter.fillRect(QRectF(0, y, WIDTH, ROW), Qt::white);
      painter.fillRect(QRectF(0, y + ROW - 1, WIDTH, 1), QColor(0xE0DBD7));
      painter.drawImage(QPointF(20, y + 16), contact.face);
      for (size_t i = 0; i < std::size(PLACES); ++i) {
        painter.setFont(fonts[i]);
        painter.setPen(QColor(*PLACES[i].style.color));
        // drawText() expects the baseline, but PLACES holds the top of the text. Adding the font
        // size roughly bridges the two.
        painter.drawText(QPointF(PLACES[i].x, y + PLACES[i].y + *PLACES[i].style.size), contact.*PLACES[i].text);
      }
    }
  }
}
BENCHMARK(plainTextCalls)->Unit(benchmark::kMicrosecond);

}  // namespace velmora

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  velmora::Clock::instance().setManualTime();
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
