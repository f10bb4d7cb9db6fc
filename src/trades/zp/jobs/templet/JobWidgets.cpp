#include "zp/jobs/templet/JobWidgets.h"

#include "screens/Pressable.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"
#include "ui/component/TextInput.h"
#include "ui/imcomponents/IMSpacer.h"
#include "ui/imcomponents/IMTextArea.h"
#include "ui/styles/views/InputStyles.h"
#include "ui/widgets/TailedLabel.h"

namespace velmora {
namespace {

constexpr char COMPONENTS[] = "com.velmora.mobile.buss.zp.publish.components.";
constexpr char GRAY_LABEL_32[] = "com.velmora.mobile.buss.zp.styles.GrayLabel_32";
constexpr char RESOUCE_PATH[] = "resource3_0/icon/";

constexpr QRgb FORM_WHITE = 0xFFFFFF, FORM_LINE = 0xCCC5C0, FORM_PROMPT = 0x97928E;
constexpr Style PostLabelStyle{.color = 0x40352D, .size = 34, .fontName = fonts::MEDIUM};
constexpr Style PostLabelGrayStyle{.color = FILLED_IN, .size = 34, .fontName = fonts::LIGHT};
constexpr Style PostPromptStyle{.color = FORM_PROMPT, .size = 34, .fontName = fonts::LIGHT};
constexpr Style GrayLabel_32{.color = 0xB2ACA8, .size = 32, .fontName = fonts::LIGHT};

constexpr std::pair<const char*, void (Element::*)(Constraint)> FORM_EDGES[] = {
    {"left", &Element::setLeft},
    {"right", &Element::setRight},
    {"top", &Element::setTop},
    {"bottom", &Element::setBottom},
};

QRgb colorIn(const QString& text) {
  return text.toUInt(nullptr, 0) & RGB_MASK;
}

// Makes a widget usable in a job form. The server's template can then set the widget's position and its size in
// percent.
template <class Widget>
class JobPart : public Widget, public FormPart {
 public:
  void setProperty(const QString& key, const QString& value) override {
    if (const auto percent = sizeOf(value.section('%', 0, 0)); percent && value.endsWith('%')) {
      if (key == "width") this->setPercentWidth(*percent);
      if (key == "height") this->setPercentHeight(*percent);
    }
    if (const auto size = sizeOf(value))
      for (const auto& [edge, set] : FORM_EDGES)
        if (key == edge) (this->*set)(*size);
    FormPart::setProperty(key, value);
  }
  bool holdsItems() const override { return std::derived_from<Widget, BackgroundContainer>; }
  bool hasEvents() const override { return true; }
};

template <class Box>
class JobContainer : public JobPart<Box> {
 public:
  JobContainer() { this->setPercentWidth(100); }
};

class PVGroup : public JobContainer<VGroup> {
 public:
  PVGroup() {
    setGap(0);
    setBackgroundColor(FORM_WHITE);
  }
};

// A section of the form whose children have fixed distances to its edges. The background fills the section. But if the
// template gives the background round corners, it also sets the background's size and distances to the edges.
class PGroup : public JobContainer<Group> {
 public:
  void setProperty(const QString& key, const QString& value) override {
    if (key == "pBackgroundColor") color_ = colorIn(value);
    if (key == "pEllipseMask") corners_ = value;
    if (key == "border") border_ = !value.isEmpty();
    if (key == "borderColor") borderColor_ = colorIn(value);
    if (const auto size = sizeOf(value)) sizes_[key] = *size;
    JobPart::setProperty(key, value);
  }

 private:
  static constexpr double USUAL_BORDER = 0.5;

  // Returns the width of a background with round corners, or its height. `whole` is the section's width or height. The
  // other parameters are keys of the template: `before` and `after` for the space on both sides of the background,
  // `own` for its own size. If both spaces are set, the own size is ignored.
  double extent(double whole, const char* before, const char* after, const char* own) const {
    const double room = whole - sizes_[before];
    return sizes_[before] > 0 && sizes_[after] > 0 ? room - sizes_[after] : std::min(sizes_[own], room);
  }

  void drawBackground(double width, double height) override {
    graphics().clear();
    if (border_) graphics().lineStyle(sizes_.value("borderThickness", USUAL_BORDER), borderColor_);
    graphics().beginFill(color_);
    const double radius = sizes_.value("pEllipse");
    if (radius == 0 || !corners_.contains('1')) return graphics().drawRect(0, 0, width, height);
    const auto corner = [&](int which) { return corners_.mid(which, 1) == "1" ? radius : 0; };
    graphics().drawRoundRectComplex(
        sizes_.value("pLeft"), sizes_.value("pTop"), extent(width, "pLeft", "pRight", "pWidth"),
        extent(height, "pTop", "pBottom", "pHeight"), corner(0), corner(1), corner(2), corner(3));
  }

  QHash<QString, double> sizes_;  // sizes that the template has set, by its keys
  // Four digits, "1" for a round corner: top left, top right, bottom left, bottom right.
  QString corners_;
  QRgb color_ = FORM_WHITE, borderColor_ = FORM_LINE;
  bool border_ = false;
};

// A row in the vertical centre of its section. Its children have no gaps, whatever the template says.
class PHGroup : public JobContainer<HGroup> {
 public:
  PHGroup() {
    setGap(0);
    setVerticalCenter(0);
  }

  void setProperty(const QString& key, const QString& value) override {
    if (key == "verticalAlign" && value == "middle") setVerticalAlign(BoxLayout::MIDDLE);
    JobPart::setProperty(key, value);
  }
};

class PLabel : public JobPart<Label> {
 public:
  PLabel() {
    setStyle(PostLabelStyle);
    mouseEnabled = false;
  }

  void setProperty(const QString& key, const QString& value) override {
    if (key == "text") setText(value);
    if (key == "style" && value == GRAY_LABEL_32) setStyle(GrayLabel_32);
    JobPart::setProperty(key, value);
  }
  void setLook(const QString& key, const QString& value) override { setStyle(restyled(*style(), key, value)); }
};

class PLine : public JobPart<Group> {
 public:
  PLine() {
    setHeight(fromPixels(1));
    setSides(0);
    setBackgroundColor(FORM_LINE);
    mouseEnabled = false;
  }

  void setProperty(const QString& key, const QString& value) override {
    if (key == "color") setBackgroundColor(colorIn(value));
    JobPart::setProperty(key, value);
  }
};

// A picture. A template can only show the app's own icons, and no other pictures.
class PImage : public JobPart<RichBitmapImage> {
 public:
  void setProperty(const QString& key, const QString& value) override {
    if (key == "source" && value.startsWith(RESOUCE_PATH) && !value.contains("..")) setSource(value);
    JobPart::setProperty(key, value);
  }
};

template <class Input>
class JobInput : public JobPart<Input> {
 public:
  void setProperty(const QString& key, const QString& value) override {
    if (key == "text") this->setText(value);
    if (key == "prompt") {
      field().setPrompt(value);
      field().setPromptColor(FORM_PROMPT);
    }
    if (key == "maxChars") field().setRule(&TextRules::maxChars, std::max(0, value.toInt()));
    if (key == "softKeyboardType") field().setRule(&TextRules::softKeyboardType, value);
    if (key == "restrict") field().setRule(&TextRules::restrict, value);
    if (key == "editable") field().setRule(&TextRules::editable, value != "false");
    JobPart<Input>::setProperty(key, value);
  }
  QString property(const QString& key) const override { return key == "text" ? this->text() : QString(); }

 private:
  virtual TextField& field() = 0;
};

class PTextInput : public JobInput<TextInput> {
 public:
  PTextInput() {
    setStyle(views::PostTextInputStyle);
    setEditSkin(TextInputSkin);
  }

  void setProperty(const QString& key, const QString& value) override {
    if (key == "paddingLeft") setPaddingLeft(sizeOf(value).value_or(0));
    JobInput::setProperty(key, value);
  }

 private:
  TextField& field() override { return *textField; }
};

class PTextArea : public JobInput<IMTextArea> {
 public:
  PTextArea() {
    im_FontSize(FONT_SIZE);
    im_FontColor(FILLED_IN);
    setPercentHeight(100);
  }

 private:
  static constexpr int FONT_SIZE = 35;

  TextField& field() override { return *this; }
};

// A row with a title, the chosen value and an icon, above a line. A tap on it opens a picker.
class PComboBox : public Pressable<JobPart<Group>> {
 public:
  PComboBox() {
    mouseChildren = false;
    setPercentWidth(100);
    row_->fillParent();
    row_->setPaddingLeft(USUAL_PADDING);
    row_->setGap(USUAL_GAP);
    row_->setVerticalAlign(BoxLayout::MIDDLE);
    shown_->setPercentWidth(100);
    icon_->setSource(QString(RESOUCE_PATH) + "rightArrow.png");
    line_->setBottom(0);
  }

  void setProperty(const QString& key, const QString& value) override {
    if (key == "title") title_->setText(value);
    if (key == "text") text_ = value;
    if (key == "prompt") prompt_ = value;
    if (key == "icon") icon_->setProperty("source", RESOUCE_PATH + value);
    if (key == "iconVisible") icon_->setVisible(value != "false");
    if (key == "lineLeft") line_->setProperty("left", value);
    if (key == "lineRight") line_->setProperty("right", value);
    if (key == "lineColor") line_->setProperty("color", value);
    if (const auto size = sizeOf(value)) {
      if (key == "paddingLeft") row_->setPaddingLeft(*size);
      if (key == "paddingRight") row_->setPaddingRight(*size);
      if (key == "gap") row_->setGap(*size);
    }
    shown_->setStyle(text_.isEmpty() ? PostPromptStyle : PostLabelGrayStyle);
    shown_->setText(text_.isEmpty() ? prompt_ : text_);
    invalidateDisplayList();
    JobPart::setProperty(key, value);
  }

 private:
  static constexpr double USUAL_PADDING = 30, USUAL_GAP = 20;

  // Shrinks a long value to fit a narrow window: a salary that is cut off would look like another one.
  void layoutContents(double width, double height) override {
    Pressable::layoutContents(width, height);
    const double room = width - row_->paddingLeft() - row_->paddingRight() - 2 * row_->gap() -
                        title_->preferredWidth() - icon_->preferredWidth();
    fitInto(room, *PostLabelGrayStyle.size, {shown_});
  }

  // Paints the background without its usual line at the bottom: line_, which the template can change, is there instead.
  void drawBackground(double width, double) override { drawGround(PLAIN, width); }

  QString text_, prompt_;
  const std::shared_ptr<HGroup> row_ = add<HGroup>();
  const std::shared_ptr<PLabel> title_ = row_->add<PLabel>(), shown_ = row_->add<PLabel>();
  const std::shared_ptr<PImage> icon_ = row_->add<PImage>();
  const std::shared_ptr<PLine> line_ = add<PLine>();
};

bool areKnown(const std::vector<FormTemplate::Item>& items, const FormRegistry& widgets) {
  const auto isStrangeStyle = [](const FormTemplate::Entry& one) {
    return one.key == "style" && one.value != GRAY_LABEL_32;
  };
  return std::ranges::all_of(items, [&](const FormTemplate::Item& item) {
    if (!widgets.contains(item.type) || std::ranges::any_of(item.properties, isStrangeStyle)) return false;
    return item.items.empty() || (widgets.at(item.type)()->holdsItems() && areKnown(item.items, widgets));
  });
}

}  // namespace

FormRegistry jobWidgets() {
  const QString path = COMPONENTS;
  return {
      {path + "PVGroup", makeFormPart<PVGroup>},       {path + "PGroup", makeFormPart<PGroup>},
      {path + "PHGroup", makeFormPart<PHGroup>},       {path + "PComboBox", makeFormPart<PComboBox>},
      {path + "PTextInput", makeFormPart<PTextInput>}, {path + "PTextArea", makeFormPart<PTextArea>},
      {path + "PLabel", makeFormPart<PLabel>},         {path + "PLine", makeFormPart<PLine>},
      {path + "PImage", makeFormPart<PImage>},         {"views.imcomponents.IMSpacer", makeFormPart<JobPart<IMSpacer>>},
  };
}

bool fitsJobWidgets(const FormTemplate& templet) {
  return !templet.items.empty() && areKnown(templet.items, jobWidgets());
}

}  // namespace velmora
