#include "host/datawindow/saved_rows.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>
#include <algorithm>
#include <limits>

#include "host/datawindow/printed_pages.h"
#include "host/value/text.h"

namespace host {
namespace {

using u8 = std::uint8_t;
using u16 = std::uint16_t;
using u32 = std::uint32_t;
using file = std::optional<QByteArray>;

constexpr auto byte_order_mark = "\xef\xbb\xbf";

sheet cells(const data_store& rows, bool headings) {
    sheet result{.headings = headings};
    const auto& layout = rows.layout();
    for (const auto& column : layout.columns) {
        const auto* caption = layout.object(column.name + "_t");
        const auto* text = caption ? caption->find(u"text") : nullptr;
        result.columns.push_back({text ? *text : column.name, is_number(column.kind()), column.size()});
    }
    for (long row = 1; row <= rows.row_count(); ++row) {
        auto& line = result.rows.emplace_back();
        for (int column = 1; column <= static_cast<int>(layout.columns.size()); ++column)
            line.push_back(rows.item(row, column));
    }
    return result;
}

/// Puts a text in quotes, and doubles those within it.
QString in_quotes(QString text) {
    return '"' + text.replace('"', u"\"\""_s) + '"';
}

/// Lines of values with a separator between them. A value that contains the separator, a quote or a line end is put in
/// quotes.
QByteArray separated(const sheet& sheet, QChar separator) {
    QString text;
    const auto add = [&](qsizetype column, const QString& cell) {
        const bool plain =
            std::ranges::none_of(cell, [&](QChar c) { return c == separator || c == '"' || c == '\n' || c == '\r'; });
        text += (column ? QString{separator} : QString{}) + (plain ? cell : in_quotes(cell));
    };
    for (std::size_t i = 0; sheet.headings && i < sheet.columns.size(); ++i)
        add(static_cast<qsizetype>(i), sheet.columns[i].heading);
    if (sheet.headings)
        text += u"\r\n";
    for (const auto& row : sheet.rows) {
        for (std::size_t i = 0; i < row.size(); ++i) add(static_cast<qsizetype>(i), row[i].to_text());
        text += u"\r\n";
    }
    return text.toUtf8();
}

/// The rows as the list shows them: the visible columns from left to right, formatted and with names for codes.
QByteArray html_table(const data_store& rows, bool headings) {
    const auto& layout = rows.layout();
    std::vector<const definition::clause*> shown;
    for (const auto& object : layout.objects)
        if ((object.keyword == u"column" || object.keyword == u"compute") &&
            (!object.find(u"band") || *object.find(u"band") == u"detail") &&
            rows.property(layout.name_of(object) + ".visible") != u"0")
            shown.push_back(&object);
    std::ranges::stable_sort(shown, {}, [](const auto* object) { return object->number(u"x"); });

    QString text = u"<!DOCTYPE html>\n<html><head><meta charset=\"utf-8\"></head><body>\n<table border=\"1\">\n"_s;
    const auto line = [&](QStringView tag, const auto& cell) {
        text += u"<tr>";
        for (const auto* object : shown) text += u"<%1>%2</%1>"_s.arg(tag, cell(*object).toHtmlEscaped());
        text += u"</tr>\n";
    };
    if (headings)
        line(u"th", [&](const auto& object) {
            const auto caption = rows.property(layout.name_of(object) + "_t.text");
            return caption == u"!" ? layout.name_of(object) : caption;
        });
    for (long row = 1; row <= rows.row_count(); ++row)
        line(u"td", [&](const auto& object) { return rows.display_text(object, row); });
    return (text + u"</table>\n</body></html>\n"_s).toUtf8();
}

QByteArray sql_insert(const data_store& rows) {
    const auto& layout = rows.layout();
    const auto* table = layout.table.find(u"update");
    QStringList names;
    for (const auto& column : layout.columns) names += '`' + column.field() + '`';
    const auto head = u"INSERT INTO %1 (%2) VALUES ("_s.arg(table ? *table : rows.dataobject(), names.join(u", "));
    QString text;
    for (const auto& row : cells(rows, false).rows) {
        QStringList values;
        for (const auto& cell : row)
            values += cell.is_null()     ? u"NULL"_s
                      : cell.is_number() ? cell.to_text()
                                         : '\'' + cell.to_text().replace('\\', u"\\\\"_s).replace('\'', u"''"_s) + '\'';
        text += head + values.join(u", ") + u");\n"_s;
    }
    return text.toUtf8();
}

/// Puts a text in quotes, on one line: programs read these files line by line.
QString in_one_line(QString text) {
    return in_quotes(text.replace(u"\r\n"_s, u" "_s).replace('\n', ' ').replace('\r', ' '));
}

QByteArray data_interchange(const sheet& sheet) {
    const auto rows = sheet.rows.size() + (sheet.headings ? 1 : 0);
    QString text =
        u"TABLE\r\n0,1\r\n\"\"\r\nVECTORS\r\n0,%1\r\n\"\"\r\nTUPLES\r\n0,%2\r\n\"\"\r\nDATA\r\n0,0\r\n\"\"\r\n"_s
            .arg(sheet.columns.size())
            .arg(rows);
    const auto row = [&](const auto& cell) {
        text += u"-1,0\r\nBOT\r\n";
        for (std::size_t i = 0; i < sheet.columns.size(); ++i) text += cell(i);
    };
    const auto quoted = [](const QString& cell) { return u"1,0\r\n"_s + in_one_line(cell) + u"\r\n"_s; };
    if (sheet.headings)
        row([&](std::size_t i) { return quoted(sheet.columns[i].heading); });
    for (const auto& line : sheet.rows)
        row([&](std::size_t i) {
            return sheet.columns[i].is_number && !line[i].is_null() ? u"0,"_s + line[i].to_text() + u"\r\nV\r\n"_s
                                                                    : quoted(line[i].to_text());
        });
    return to_code_page(text + u"-1,0\r\nEOD\r\n"_s);
}

QByteArray symbolic_link(const sheet& sheet) {
    QString text = u"ID;PSHOP;N;E\r\n"_s;
    const auto cell = [&](std::size_t row, std::size_t column, const QString& content) {
        text += u"C;Y%1;X%2;K%3\r\n"_s.arg(row).arg(column + 1).arg(content);
    };
    const auto quoted = [](QString plain) { return in_one_line(plain.replace(';', u";;"_s)); };
    const std::size_t first = sheet.headings ? 2 : 1;
    for (std::size_t i = 0; sheet.headings && i < sheet.columns.size(); ++i)
        cell(1, i, quoted(sheet.columns[i].heading));
    for (std::size_t row = 0; row < sheet.rows.size(); ++row)
        for (std::size_t i = 0; i < sheet.columns.size(); ++i)
            if (const auto& held = sheet.rows[row][i]; !held.is_null())
                cell(row + first, i, sheet.columns[i].is_number ? held.to_text() : quoted(held.to_text()));
    return to_code_page(text + u"E\r\n"_s);
}

/// A file of dBASE III, also for dBASE II, whose own files no program reads any more.
file dbase(const data_store& rows) {
    constexpr qsizetype widest = 254;
    const auto table = cells(rows, false);
    struct column {
        QByteArray name;
        qsizetype width = 1;
        std::vector<QByteArray> cells;
    };
    std::vector<column> columns;
    for (std::size_t i = 0; i < table.columns.size(); ++i) {
        auto& column = columns.emplace_back();
        column.name = rows.layout().columns[i].field().toUpper().toLatin1().left(10);
        for (int more = 2; std::ranges::count(columns, column.name, &column::name) > 1; ++more)
            column.name = column.name.left(8) + QByteArray::number(more);
        for (const auto& row : table.rows) {
            const auto& bytes = column.cells.emplace_back(to_code_page(row[i].to_text()));
            if (bytes.size() > widest)
                return {};
            column.width = std::max(column.width, bytes.size());
        }
    }
    qsizetype length = 1;
    for (const auto& column : columns) length += column.width;

    QByteArray result;
    byte_writer out{result};
    const auto date = today();
    out.put(u8{3}, static_cast<u8>(date.year() - 1900), static_cast<u8>(date.month()), static_cast<u8>(date.day()),
            static_cast<u32>(table.rows.size()), static_cast<u16>(33 + 32 * columns.size()), static_cast<u16>(length));
    result.append(17, 0).append('\x4d').append(2, 0);  // code page 936
    for (std::size_t i = 0; i < columns.size(); ++i) {
        const auto& shown = table.columns[i];
        result += columns[i].name.leftJustified(11, 0);
        result.append(shown.is_number ? 'N' : 'C').append(4, 0);
        out.put(static_cast<u8>(columns[i].width), static_cast<u8>(shown.is_number ? shown.scale : 0));
        result.append(14, 0);
    }
    result += '\r';
    for (std::size_t row = 0; row < table.rows.size(); ++row) {
        result += ' ';
        for (std::size_t i = 0; i < columns.size(); ++i)
            result += table.columns[i].is_number ? columns[i].cells[row].rightJustified(columns[i].width)
                                                 : columns[i].cells[row].leftJustified(columns[i].width);
    }
    return result + '\x1a';
}

/// A sheet of 1-2-3, with texts in code page 936.
file lotus(const sheet& sheet, u16 version) {
    constexpr std::size_t most_rows = 8'191;
    constexpr qsizetype longest = 240;
    if (sheet.rows.size() > most_rows || sheet.columns.size() > 256)
        return {};
    QByteArray result;
    byte_writer out{result};
    out.put(u16{0}, u16{2}, version);
    bool sound = true;
    const auto text = [&](std::size_t row, std::size_t column, const QString& shown) {
        const auto bytes = to_code_page(shown);
        sound = sound && bytes.size() <= longest;
        if (!sound)
            return;
        out.put(u16{15}, static_cast<u16>(bytes.size() + 7), u8{0xff}, static_cast<u16>(column), static_cast<u16>(row),
                '\'');
        result += bytes + '\0';
    };
    const std::size_t first = sheet.headings ? 1 : 0;
    for (std::size_t i = 0; i < first * sheet.columns.size(); ++i) text(0, i, sheet.columns[i].heading);
    for (std::size_t row = 0; row < sheet.rows.size(); ++row)
        for (std::size_t i = 0; i < sheet.columns.size(); ++i) {
            const auto& cell = sheet.rows[row][i];
            const auto& shown = sheet.columns[i];
            if (cell.is_null())
                continue;
            if (!shown.is_number)
                text(row + first, i, cell.to_text());
            else
                out.put(u16{14}, u16{13}, static_cast<u8>(0x80 | (shown.scale ? shown.scale : 0x71)),
                        static_cast<u16>(i), static_cast<u16>(row + first), cell.to_decimal().to_double());
        }
    out.put(u16{1}, u16{0});
    return sound ? file{result} : std::nullopt;
}

/// A metafile with a picture of the first page; nothing when the page is too long, as a list on a roll may be.
file metafile(data_store& rows) {
    constexpr int dots_per_inch = 144;
    printed_pages pages{rows, paper_for(rows).value_or(usual_paper), dots_per_inch};
    const auto size = pages.size().toSize();
    if (size.isEmpty() || std::max(size.width(), size.height()) > std::numeric_limits<u16>::max())
        return {};
    QImage picture{size, QImage::Format_RGB888};
    picture.fill(Qt::white);
    QPainter painter{&picture};
    pages.paint(painter, 0);
    painter.end();
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    picture.save(&buffer, "BMP");
    constexpr qsizetype file_header = 14;
    const auto bitmap = buffer.data().sliced(file_header);

    const auto width = static_cast<u16>(picture.width()), height = static_cast<u16>(picture.height());
    QByteArray result;
    byte_writer out{result};
    // The first header ends with a check sum of all words before it.
    const u16 sum = 0xcdd7 ^ 0x9ac6 ^ width ^ height ^ dots_per_inch;
    out.put(u32{0x9ac6cdd7}, u16{0}, u16{0}, u16{0}, width, height, u16{dots_per_inch}, u32{0}, sum);
    const auto drawn = static_cast<u32>(14 + bitmap.size() / 2);
    out.put(u16{1}, u16{9}, u16{0x300}, u32{9 + 5 + 5 + drawn + 3}, u16{0}, drawn, u16{0});
    out.put(u32{5}, u16{0x20b}, u16{0}, u16{0}, u32{5}, u16{0x20c}, height, width);
    out.put(drawn, u16{0xf43}, u32{0xcc0020}, u16{0}, height, width, u16{0}, u16{0}, height, width, u16{0}, u16{0});
    result += bitmap;
    out.put(u32{3}, u16{0});
    return result;
}

/// A block that names the kind of file, then the definition with the rows in it.
QByteArray report(const data_store& rows) {
    constexpr qsizetype begin = 1536;
    auto layout = rows.layout();
    layout.data.clear();
    for (const auto& row : cells(rows, false).rows) {
        auto& line = layout.data.emplace_back();
        for (const auto& cell : row) line.push_back(cell.to_text());
    }
    // The file is opened without the rows of the drop-downs: their names are saved as code tables.
    for (std::size_t i = 0; i < layout.columns.size(); ++i) {
        auto* object = layout.object('#' + QString::number(i + 1));
        if (!object || !object->find(u"dddw.name"))
            continue;
        layout.columns[i].attributes.set(u"values", code_values(rows.code_table(static_cast<int>(i + 1))));
        object->set(u"edit.style", u"ddlb"_s);
    }
    return QByteArray{"PSReport"}.leftJustified(begin, 0) + layout.write().toUtf8();
}

}  // namespace

std::optional<QByteArray> saved_rows(data_store& rows, file_kind kind, bool headings) {
    switch (kind) {
        case file_kind::csv:
            return byte_order_mark + separated(cells(rows, headings), ',');
        case file_kind::text:
            return byte_order_mark + separated(cells(rows, headings), '\t');
        case file_kind::dbase2:
        case file_kind::dbase3:
            return dbase(rows);
        case file_kind::dif:
            return data_interchange(cells(rows, headings));
        case file_kind::excel:
        case file_kind::excel5:
            return excel_file(cells(rows, headings));
        case file_kind::html_table:
            return html_table(rows, headings);
        case file_kind::ps_report:
            return report(rows);
        case file_kind::sql_insert:
            return sql_insert(rows);
        case file_kind::sylk:
            return symbolic_link(cells(rows, headings));
        case file_kind::wks:
            return lotus(cells(rows, headings), 0x404);
        case file_kind::wk1:
            return lotus(cells(rows, headings), 0x406);
        case file_kind::wmf:
            return metafile(rows);
    }
    return {};
}

}  // namespace host
