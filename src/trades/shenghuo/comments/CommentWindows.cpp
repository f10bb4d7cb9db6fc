/*
 * Builds the blocks of a conversation: a heading, the text, rows of pictures and the time. The
 * merchant's answer uses the same block with another background. Pictures load on their own after
 * the block is built, and each corrects its height when loading ends.
 */
#include "shenghuo/comments/CommentWindows.h"

#include "runtime/BusyIndicator.h"
#include "screens/Columns.h"
#include "shenghuo/ShopStyles.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr Style BLOCK_TEXT{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT, .wordWrap = true};
constexpr QRgb ANSWER_GROUND = 0xFFF6E5;
// Three pictures take 90 percent of a row. The other 10 percent must hold two gaps of 10, which
// fits from a width of 200.
constexpr double BLOCK_PADDING = 24, BLOCK_GAP = 14, PICTURE_GAP = 10, PICTURE_PERCENT = 30, EMPTY_SLOT_SHAPE = 0.75;
constexpr int PICTURES_A_ROW = 3;

// One picture of a comment. Its height follows from its proportions; if it cannot be loaded, its slot stays empty.
class CommentDetailImage : public Group {
 public:
  explicit CommentDetailImage(const QString& imsource) {
    setPercentWidth(PICTURE_PERCENT);
    viewImage_->fillParent();
    busyIndicator_->centerInParent();
    busyIndicator_->setVisible(!imsource.isEmpty());
    // The listeners are added before the source is set, so that a result reported at once is not
    // missed.
    for (const char* type : {EventObject::COMPLETE, Picture::FAILED})
      viewImage_->addEventListener(type, listener(this, &CommentDetailImage::onEnd));
    viewImage_->setSource(imsource);
  }

 protected:
  // A picture of 400 by 600 in a slot 200 wide gets a height of 300. Without a picture the height
  // is 150; the test also avoids dividing by a width of 0.
  void layoutContents(double width, double /*height*/) override {
    const QImage& picture = viewImage_->image();
    setHeight(std::round(width * (picture.isNull() ? EMPTY_SLOT_SHAPE : double(picture.height()) / picture.width())));
  }

 private:
  void onEnd(EventObject&) {
    busyIndicator_->setVisible(false);
    // Requests another layout, because the proportions are known only now.
    invalidateDisplayList();
  }

  const std::shared_ptr<BitmapImage> viewImage_ = add<BitmapImage>();
  const std::shared_ptr<BusyIndicator> busyIndicator_ = add<BusyIndicator>();
};

}  // namespace

CommentWindow::CommentWindow(const QString& heading, const CommentDetailInfoVO& block) {
  setPercentWidth(100);
  setBackgroundColor(ShopStyles::PAPER);
  setGap(BLOCK_GAP);
  setPadding(BLOCK_PADDING, BLOCK_PADDING);
  add<Label>(styles::YellowLabel_26_title, heading);
  add<Label>(BLOCK_TEXT, block.commentContext)->setPercentWidth(100);
  std::shared_ptr<HGroup> row;
  for (qsizetype i = 0; i < block.commentImages.size(); ++i) {
    // Starts a new row at indexes 0, 3, 6 and so on: five pictures give a row of three and one of
    // two. Without pictures, no row is created.
    if (i % PICTURES_A_ROW == 0) row = addLine(*this, PICTURE_GAP);
    row->add<CommentDetailImage>(block.commentImages[i]);
  }
  add<Label>(ShopStyles::Time, block.commentTime)->setPercentWidth(100);
}

ReplyCommentWindow::ReplyCommentWindow(const CommentDetailInfoVO& block) : CommentWindow("我的回复", block) {
  setBackgroundColor(ANSWER_GROUND);
}

}  // namespace velmora
