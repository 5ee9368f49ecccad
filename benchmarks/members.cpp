/*
 * Provides the same 100,000 members in three shapes for the benchmarks: rows in the database, the
 * definition of a list with its drop-down of levels, and a Qt model with a filter on top. The
 * model copies the rows of a filled data store, and the filter reads that copy directly instead of
 * asking for a QVariant per cell. Select, definition and model must agree on the order of the
 * columns, since they refer to them by number.
 */
#include "benchmarks/members.h"

namespace members {

// Serves the definition of "members", the bare loop and Qt's SQL model alike, so that they read
// the same rows. The bare loop binds exactly eight columns, so another column here needs a change
// there.
const char* const select =
    "SELECT username, phone, plate_number, card_number, level_id, sex, stay_money, id FROM store.kt_member "
    "WHERE company_id = 1000";

// Each value comes from a checksum of the sequence number, so every run gets the same members; the
// letter before the number keeps the columns independent of each other. The list for the third
// character of a name has 26 entries but the position runs to 40, and past the end SUBSTR gives
// nothing: 14 names in 40 have two characters. The levels 901 to 906 must exist for 901 + checksum
// % 6.
void fill(host::transaction& connection) {
    connection.execute(
        "INSERT INTO store.kt_member_level (id, company_id, member_level) VALUES (901, 1000, '普通会员'), "
        "(902, 1000, '银卡会员'), (903, 1000, '金卡会员'), (904, 1000, '白金会员'), (905, 1000, '钻石会员'), "
        "(906, 1000, '至尊会员')");
    // Names of two and three characters, a car for one member in three, card numbers as the program makes them up.
    connection.execute(
        "INSERT INTO store.kt_member (company_id, username, phone, plate_number, card_number, level_id, sex, "
        "stay_money) SELECT 1000, CONCAT(SUBSTR('王李张刘陈杨赵黄周吴徐孙胡朱高林何郭马罗梁宋郑谢韩唐冯于董萧', "
        "1 + CRC32(seq) % 30, 1), "
        "SUBSTR('伟芳娜敏静丽强磊军洋勇艳杰娟涛明超秀霞平刚桂英华玉兰红梅建国志文斌晓东海燕婷雪', "
        "1 + CRC32(CONCAT('a', seq)) % 39, 1), SUBSTR('琴珍健玲辉峰欣怡佳慧宇轩浩然子涵梦琪思源若云飞天鸣远', "
        "1 + CRC32(CONCAT('b', seq)) % 40, 1)), CONCAT(ELT(1 + seq % 4, 135, 138, 159, 186), "
        "LPAD(CRC32(CONCAT('c', seq)) % 100000000, 8, '0')), IF(seq % 3, '', CONCAT('苏E', "
        "LPAD(CRC32(CONCAT('d', seq)) % 100000, 5, '0'))), 1600000000 + CRC32(CONCAT('e', seq)) % 100000000, "
        "901 + CRC32(CONCAT('f', seq)) % 6, seq % 3, CRC32(CONCAT('g', seq)) % 500000 / 100 "
        "FROM store.seq_1_to_100000 ORDER BY seq");
    // The bare loop and Qt's SQL model read over connections of their own, which see the rows once
    // they are committed.
    connection.commit();
}

void provide_definitions() {
    host::definition::provide("levels", R"(
table(column=(type=char(60) name=member_level) column=(type=long name=id)
  select="SELECT member_level, id FROM store.kt_member_level WHERE company_id = :company" arguments="company:number"))");
    // The select takes the place of %1. Column ids count from 1 in the order of the table's
    // columns, so id=5 is level_id, which shows its text through "levels". Columns lie 509 units
    // apart, 500 for the width and 9 for the gap: the third starts at 9 + 2 * 509 = 1027.
    host::definition::provide("members", QString{R"(
release 7; datawindow(color=16777215) header(height=96) detail(height=96)
table(column=(type=char(60) name=username) column=(type=char(60) name=phone) column=(type=char(40) name=plate_number)
  column=(type=char(60) name=card_number) column=(type=long name=level_id)
  column=(type=long name=sex values="男	1/女	2/未知	0") column=(type=decimal(2) name=stay_money)
  column=(type=long name=id key=yes) select="%1" arguments="")
text(band=header name=username_t text="姓名" x=9 y=16 width=500 height=72)
text(band=header name=phone_t text="手机号" x=518 y=16 width=500 height=72)
text(band=header name=plate_number_t text="车牌号" x=1027 y=16 width=500 height=72)
text(band=header name=card_number_t text="卡号" x=1536 y=16 width=500 height=72)
text(band=header name=level_id_t text="等级" x=2045 y=16 width=500 height=72)
text(band=header name=sex_t text="性别" x=2554 y=16 width=500 height=72)
text(band=header name=stay_money_t text="余额" x=3063 y=16 width=500 height=72)
text(band=header name=id_t text="编号" x=3572 y=16 width=500 height=72)
column(band=detail id=1 x=9 y=12 width=500 height=72)
column(band=detail id=2 x=518 y=12 width=500 height=72)
column(band=detail id=3 x=1027 y=12 width=500 height=72)
column(band=detail id=4 x=1536 y=12 width=500 height=72)
column(band=detail id=5 x=2045 y=12 width=500 height=72
  dddw.name="levels" dddw.displaycolumn="member_level" dddw.datacolumn="id")
column(band=detail id=6 x=2554 y=12 width=500 height=72)
column(band=detail id=7 x=3063 y=12 width=500 height=72 format="#,##0.00")
column(band=detail id=8 x=3572 y=12 width=500 height=72))"}
                                             .arg(select));
}

// `rows` must have been retrieved, and its child for level_id as well, or the levels show as empty
// texts. Rows of a data store count from 1, so row 1 becomes members_[0].
model::model(host::data_store& rows) {
    const auto& levels = *rows.child(u"level_id");
    for (long row = 1; row <= levels.row_count(); ++row)
        levels_.insert(static_cast<int>(levels.item(row, u"id").to_integer()), levels.item_text(row, u"member_level"));
    members_.reserve(static_cast<std::size_t>(rows.row_count()));
    for (long row = 1; row <= rows.row_count(); ++row)
        members_.push_back(
            {rows.item_text(row, u"username"), rows.item_text(row, u"phone"), rows.item_text(row, u"plate_number"),
             rows.item_text(row, u"card_number"), static_cast<int>(rows.item(row, u"level_id").to_integer()),
             static_cast<int>(rows.item(row, u"sex").to_integer()), rows.item_number(row, u"stay_money").to_double(),
             static_cast<int>(rows.item(row, u"id").to_integer())});
}

// Cells have no children, so a valid parent gives zero, as Qt expects of a flat table.
int model::rowCount(const QModelIndex& parent) const {
    return parent.isValid() ? 0 : static_cast<int>(members_.size());
}

int model::columnCount(const QModelIndex& parent) const {
    return parent.isValid() ? 0 : 8;
}

QVariant model::data(const QModelIndex& index, int role) const {
    static const QString sexes[] = {"未知", "男", "女"};
    if (role == Qt::TextAlignmentRole)
        return QVariant{(index.column() == 6 ? Qt::AlignRight : Qt::AlignLeft) | Qt::AlignVCenter};
    if (role != Qt::DisplayRole && role != sort_role)
        return {};
    const auto& one = members_[static_cast<std::size_t>(index.row())];
    switch (index.column()) {
        case 0:
            return one.username;
        case 1:
            return one.phone;
        case 2:
            return one.plate_number;
        case 3:
            return one.card_number;
        case 4:
            return levels_.value(one.level_id);
        case 5:
            // The value must lie within 0 to 2, which fill() ensures with seq % 3. The texts match
            // the values of this column in the definition.
            return sexes[one.sex];
        case 6:
            // Sorting gets the number itself: as texts, 1000.00 would come before 200.00. The
            // other columns give the same value for both roles.
            return role == sort_role ? QVariant{one.stay_money}
                                     : QVariant{QLocale::c().toString(one.stay_money, 'f', 2)};
        default:
            return one.id;
    }
}

QVariant model::headerData(int section, Qt::Orientation orientation, int role) const {
    static const QString captions[] = {"姓名", "手机号", "车牌号", "卡号", "等级", "性别", "余额", "编号"};
    return orientation == Qt::Horizontal && role == Qt::DisplayRole ? captions[section] : QVariant{};
}

// Keeps a reference of its own for filterAcceptsRow(), so the model must outlive the filter.
filter::filter(model& source) : source_{source} {
    setSourceModel(&source);
    setSortRole(model::sort_role);
}

void filter::search(const QString& text) {
    text_ = text;
    // With many rows to hide, mapping all of them again is much quicker than invalidateRowsFilter.
    invalidate();
}

// `row` counts in the source model, where it is also the position in all(). An empty text is
// contained in every text, so it lets all members through.
bool filter::filterAcceptsRow(int row, const QModelIndex&) const {
    const auto& one = source_.all()[static_cast<std::size_t>(row)];
    return one.username.contains(text_, Qt::CaseInsensitive) || one.phone.contains(text_, Qt::CaseInsensitive) ||
           one.plate_number.contains(text_, Qt::CaseInsensitive) ||
           one.card_number.contains(text_, Qt::CaseInsensitive);
}

}  // namespace members
