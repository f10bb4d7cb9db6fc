/*
 * Builds the catalogue from two small tables: a maker gives a brand with three series, and a
 * series gets one model for each trim. makeBrands() runs once, at the first call of brands(), and
 * passes one Numbering through all levels, so brands, series and models share one sequence of ids.
 * Callers get references to static lists, so pointers to the entries stay valid.
 */
#include "localserver/car/CarCatalogue.h"

#include "localserver/World.h"

namespace localserver {
namespace {

// A car maker. Its series are ordered from the smallest car to the largest.
constexpr struct Maker {
  const char* name;
  double basePrice;
  bool isImported;
  std::array<const char*, 3> series;
} MAKERS[] = {
    {"傲雪", 11, false, {"初晴", "疏影", "寒山"}},  {"白鹭", 7, false, {"浅滩", "烟汀", "长汀"}},
    {"碧涛", 16, false, {"涟漪", "潮生", "沧浪"}},  {"苍松", 9, false, {"松果", "松风", "松岭"}},
    {"丹枫", 24, true, {"秋语", "流丹", "层林"}},   {"峰岚", 13, false, {"小径", "栈道", "云栈"}},
    {"谷雨", 5, false, {"新芽", "青苗", "丰年"}},   {"寒星", 42, true, {"微芒", "夜航", "极夜"}},
    {"金穗", 4.5, false, {"麦芒", "稻香", "满仓"}}, {"空山", 30, true, {"鸟语", "新雨", "幽谷"}},
    {"流萤", 6, false, {"点点", "夏夜", "林间"}},   {"墨石", 55, true, {"砚池", "丹青", "泼墨"}},
    {"南乔", 12, false, {"枝头", "乔木", "南岭"}},  {"青禾", 8, false, {"田埂", "阡陌", "沃野"}},
    {"若川", 18, false, {"溪-1", "江-3", "海-7"}},  {"听澜", 21, true, {"晚潮", "涛声", "远礁"}},
    {"晚舟", 10, false, {"渔火", "归帆", "渡口"}},  {"溪云", 14, false, {"薄雾", "舒卷", "云海"}},
    {"竹里", 8.5, false, {"春笋", "竹影", "万竿"}},
};

// Each series has one model with each of these trims.
constexpr struct Trim {
  int age;
  const char *gearbox, *name;
  double price;  // as a factor of the series' price
} TRIMS[] = {
    {1, "自动", "尊贵型", 1.3}, {3, "自动", "舒适型", 1.1}, {6, "自动", "精英型", 1.15}, {10, "手动", "标准型", 0.9}};

constexpr int FIRST_ID = 410'000, FIRST_VALUE = 520'000, COLOURS_OF_A_MODEL = 4;

class Numbering {
 public:
  // The counter rises before its use: the first brand gets 410001 and 520001, its first series
  // 410002, and the models of that series 410003 to 410006. The returned reference holds until the
  // same list grows again.
  template <class Entry>
  Entry& next(QList<Entry>& entries, const QString& name) {
    Entry& entry = entries.emplaceBack();
    entry.id = FIRST_ID + ++count_;
    entry.value = FIRST_VALUE + count_;
    entry.name = name;
    return entry;
  }

 private:
  int count_ = 0;
};

void addModels(CarCatalogue::Series& series, double price, Numbering& numbering) {
  // Depends on the price of the series before the factor of a trim, so all models of a series
  // share it.
  const QString displacement = price < 8 ? "1.3L" : price < 14 ? "1.5L" : price < 30 ? "2.0L" : "3.0L";
  const QStringList& colours = CarCatalogue::colours();
  for (const Trim& trim : TRIMS) {
    const int year = World::now().date().year() - trim.age;
    auto& model =
        numbering.next(series.models, QString("%1款 %2 %3 %4").arg(year).arg(displacement, trim.gearbox, trim.name));
    model.year = year;
    model.displacement = displacement;
    model.gearbox = trim.gearbox;
    model.guidePrice = std::round(price * trim.price * 10) / 10;
    // Model 410003 starts at index 6 and wraps round to 0, 1 and 2. Four neighbours out of seven
    // colours cannot repeat.
    for (int i = 0; i < COLOURS_OF_A_MODEL; ++i) model.colours += colours[(model.id + i) % colours.size()];
  }
}

QList<CarCatalogue::Brand> makeBrands() {
  QList<CarCatalogue::Brand> brands;
  Numbering numbering;
  for (const Maker& maker : MAKERS) {
    auto& brand = numbering.next(brands, maker.name);
    brand.isImported = maker.isImported;
    const auto largest = maker.basePrice < 9 ? CarCatalogue::VAN : CarCatalogue::OFF_ROADER;
    const std::array bodies{CarCatalogue::HATCHBACK, CarCatalogue::SALOON, largest};
    for (size_t size = 0; size < bodies.size(); ++size) {
      auto& series = numbering.next(brand.series, maker.series[size]);
      series.body = bodies[size];
      // The price rises with the size: a base price of 11 gives 11, 15.4 and 19.8.
      addModels(series, maker.basePrice * (1 + 0.4 * double(size)), numbering);
    }
  }
  return brands;
}

}  // namespace

const QList<CarCatalogue::Brand>& CarCatalogue::brands() {
  static const QList<Brand> all = makeBrands();
  return all;
}

const QStringList& CarCatalogue::colours() {
  // The order matters: CarFields numbers the colours by their index in this list.
  static const QStringList all{"白色", "黑色", "银色", "红色", "蓝色", "灰色", "棕色"};
  return all;
}

}  // namespace localserver
