/*
 * Provides the parts that detail screens of posts have in common: the title row at the top, rows
 * with a refresh button, and share rows with a mark for what is new. Derived screens supply
 * openPage() and the actions. The state of the mark is kept in CustomKeyValueProxy, so it does not
 * depend on the screen object.
 */
#include "screens/detail/PostDetailScreen.h"

#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/component/BitmapImage.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr Style TITLE{.color = 0x40352D, .size = 32, .fontName = fonts::MEDIUM, .maxLines = 1};
constexpr double GAP = 20, MARGIN = 30, REFRESH_WIDTH = 130, REFRESH_HEIGHT = 64;
constexpr int TITLE_LENGTH = 18;

QString shortened(const QString& title) {
  // Counts whole code points, so a character that takes two UTF-16 units is not cut in half. A
  // title of 18 characters stays as it is; one of 19 becomes its first 18 and "...".
  const std::u32string characters = title.toStdU32String();
  if (characters.size() <= TITLE_LENGTH) return title;
  return QString::fromStdU32String(characters.substr(0, TITLE_LENGTH)) + "...";
}

}  // namespace

PostDetailScreen::PostDetailScreen(const QString& header, const QString& postTitle) : ColumnScreen(header) {
  column->setGap(GAP);
  column->setPaddingTop(0);
  column->setPaddingBottom(MARGIN);
  // openPage() is pure virtual here, so it must not be called in this constructor. The lambda
  // calls it only on a tap.
  postTitle_ = addBlock()->add<DetailEntryRow>(shortened(postTitle), [this] { openPage(); })->caption;
  postTitle_->setStyle(TITLE);
}

void PostDetailScreen::setPostTitle(const QString& title) {
  postTitle_->setText(shortened(title));
}

std::shared_ptr<DetailRow> PostDetailScreen::addRefreshRow(VGroup& block, const QString& caption, Action refresh) {
  // The row does not call takeTaps(), which would keep taps from its button.
  const auto row = block.add<DetailRow>(caption);
  const auto button = row->add<Button>(views::EstateButtonStyle, "刷新");
  button->setSize(REFRESH_WIDTH, REFRESH_HEIGHT);
  button->tapGuardMs = LOOK_MS;
  button->addEventListener(TouchEvent::CLICK, [refresh = std::move(refresh)](EventObject&) { refresh(); });
  return row;
}

// `key` is kept as a bare pointer for later taps, so it must outlive the row, as a string literal
// does.
void PostDetailScreen::addShareRow(const QString& caption, const char* key, Action share) {
  const auto mark = std::make_shared<BitmapImage>("resource3_0/icon/icon_new.png");
  mark->setRight(0);
  // Lets a tap on the mark reach the row beneath it.
  mark->mouseEnabled = false;
  mark->setVisible(CustomKeyValueProxy::getInstance().select(key).isEmpty());
  const auto block = column->add<Group>();
  block->setPercentWidth(100);
  block->add<DetailEntryRow>(caption, [key, mark, share = std::move(share)] {
    // Stored before share() runs, so the mark goes away even if the merchant then gives up
    // sharing.
    CustomKeyValueProxy::getInstance().insert(key, "userOperate");
    mark->setVisible(false);
    share();
  });
  // Added after the row, so that it lies on top of it.
  block->addElement(mark);
}

}  // namespace velmora
