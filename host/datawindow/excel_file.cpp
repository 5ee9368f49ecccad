/*
 * Turns saved rows into the bytes of an Excel workbook with one sheet. workbook::write builds the
 * cell records first, because that collects the distinct texts and counts their uses; then it
 * writes the general records and the text table, appends the cells and has compound_document wrap
 * the stream. Positions within the file follow from the sizes of what comes before, so the order
 * of the parts matters. A sheet beyond the limits gives no bytes at all.
 */
#include <algorithm>
#include <unordered_map>

#include "host/datawindow/saved_rows.h"

namespace host {
namespace {

using u8 = std::uint8_t;
using u16 = std::uint16_t;
using u32 = std::uint32_t;

constexpr qsizetype sector = 512;
constexpr u32 end_of_chain = 0xfffffffe, unused = 0xffffffff, table_sector = 0xfffffffd, list_sector = 0xfffffffc;

void fill_sector(QByteArray& bytes, char with = 0) {
    // A full sector gets nothing more: 1024 bytes need (512 - 0) % 512 = 0, while 700 bytes get
    // 324.
    bytes.append((sector - bytes.size() % sector) % sector, with);
}

/// Returns the bytes of a compound document that contains only this stream.
QByteArray compound_document(QByteArray stream, QStringView name) {
    // Streams below 4096 bytes would have to be stored in another way.
    stream.append(std::max<qsizetype>(0, 4096 - stream.size()), 0);
    // Taken before the padding to whole sectors: a stream of 5000 bytes fills 10 sectors but is
    // entered as 5000.
    const auto size = static_cast<u32>(stream.size());
    fill_sector(stream);
    const auto streamed = static_cast<u32>(stream.size() / sector);

    // The table of sectors has an entry for every sector of the file: also for those that hold the table, and those
    // that list where it lies.
    constexpr u32 entries = sector / 4, listed = 109;
    u32 tables = 0, lists = 0;
    // Tables also need entries for themselves and for the lists, so the count grows until
    // everything fits. With 200 sectors of stream and one for the directory, the 128 entries of
    // one table are too few, and two tables hold the 203 needed. The header lists 109 tables;
    // beyond that, a list sector holds 127 numbers and the link to the next, so 110 tables need
    // one list.
    while (tables * entries < streamed + 1 + tables + lists) {
        ++tables;
        lists = tables > listed ? (tables - listed + entries - 2) / (entries - 1) : 0;
    }
    const u32 first_table = streamed + 1, first_list = first_table + tables;

    QByteArray directory;
    byte_writer entry{directory};
    // An entry takes 128 bytes: 64 for the name, then 16, 36 and 12. The length of the name counts
    // its closing zero, so "Root Entry" gives 22. Four entries fill the one sector of the
    // directory, hence the two empty ones.
    const auto add = [&](QStringView entry_name, u8 kind, u32 child, u32 start, u32 length) {
        QByteArray text{reinterpret_cast<const char*>(entry_name.utf16()), entry_name.size() * 2};
        text.append(64 - text.size(), 0);
        directory += text;
        entry.put(static_cast<u16>(entry_name.isEmpty() ? 0 : entry_name.size() * 2 + 2), kind, u8{1}, unused, unused,
                  child);
        directory.append(36, 0);
        entry.put(start, length, u32{0});
    };
    add(u"Root Entry", 5, 1, end_of_chain, 0);
    add(name, 2, unused, 0, size);
    add({}, 0, unused, 0, 0);
    add({}, 0, unused, 0, 0);

    QByteArray file = QByteArray::fromHex("d0cf11e0a1b11ae1");
    file.append(16, 0);
    byte_writer header{file};
    header.put(u16{0x3e}, u16{3}, u16{0xfffe}, u16{9}, u16{6}, u16{0}, u32{0}, u32{0}, tables, streamed, u32{0},
               u32{4096}, end_of_chain, u32{0}, lists ? first_list : end_of_chain, lists);
    // With the 76 bytes before them, these 109 numbers of 4 bytes make the header exactly 512
    // bytes long.
    for (u32 i = 0; i < listed; ++i) header.put(i < tables ? first_table + i : unused);
    file += stream + directory;

    // Entry i - 1 holds the number of the sector that follows, i. The two ends close the chains of
    // the stream and of the directory, and the 0xff bytes that fill up the table read as unused.
    for (u32 i = 1; i < streamed; ++i) header.put(i);
    header.put(end_of_chain, end_of_chain);
    for (u32 i = 0; i < tables; ++i) header.put(table_sector);
    for (u32 i = 0; i < lists; ++i) header.put(list_sector);
    fill_sector(file, '\xff');
    for (u32 list = 0, next = listed; list < lists; ++list) {
        for (u32 i = 0; i < entries - 1; ++i, ++next) header.put(next < tables ? first_table + next : unused);
        header.put(list + 1 < lists ? first_list + list + 1 : end_of_chain);
    }
    return file;
}

class workbook {
public:
    std::optional<QByteArray> write(const sheet& sheet) {
        // 65,535 rows leave space for the heading row, as row numbers are written in 16 bits.
        constexpr std::size_t most_rows = 65'535, most_columns = 256;
        if (sheet.rows.size() > most_rows || sheet.columns.size() > most_columns)
            return {};
        QByteArray cells;
        write_cells(sheet, cells);
        // A text that is too long makes the whole export fail; it is not cut.
        if (std::ranges::any_of(texts_, [](const QString& text) { return text.size() > longest_text; }))
            return {};

        record(0x809, bytes(u16{0x600}, u16{5}, u16{0xdbb}, u16{0x7cc}, u32{0}, u32{6}));
        record(0x42, bytes(u16{1200}));
        record(0x3d, bytes(u16{0}, u16{0}, u16{0x3e00}, u16{0x1ef0}, u16{0x38}, u16{0}, u16{0}, u16{1}, u16{0x258}));
        for (const u16 weight : {400, 700, 400, 400}) {
            const QString face = u"宋体"_s;
            record(0x31, bytes(u16{220}, u16{0}, u16{0x7fff}, weight, u16{0}, u8{0}, u8{0}, u8{134}, u8{0},
                               static_cast<u8>(face.size()), u8{1}) +
                             utf16(face));
        }
        // Fifteen styles that no cell uses have to come first.
        for (int i = 0; i < 15; ++i) format(0, 0, 0xfff5);
        for (const u16 number : {u16{0}, u16{2}}) format(0, number, 1);  // plain, 0.00
        format(1, 0, 1);
        record(0x293, bytes(u16{0x8000}, u8{0}, u8{0xff}));

        const QString name = "Sheet1";
        const auto shared = write_texts();
        constexpr qsizetype head = 4;
        // Position of the cells in the stream: what is written so far, the next record with its
        // head, 8 bytes and the name, the text table, and the head of the empty closing record. A
        // record added in between must be counted here.
        const auto end = out_.size() + head + 8 + name.size() + shared.size() + head;
        record(0x85, bytes(static_cast<u32>(end), u16{0}, static_cast<u8>(name.size()), u8{0}) + name.toLatin1());
        out_ += shared;
        record(0xa, {});
        out_ += cells;
        return compound_document(std::move(out_), u"Workbook");
    }

private:
    static constexpr qsizetype longest_text = 32'767;
    // Numbers of the formats in the order in which write() records them: the fifteen unused ones
    // are 0 to 14.
    enum : u16 { plain = 15, two_places = 16, bold = 17 };

    template <class... Numbers>
    static QByteArray bytes(Numbers... numbers) {
        QByteArray result;
        byte_writer{result}.put(numbers...);
        return result;
    }
    static QByteArray utf16(QStringView text) { return {reinterpret_cast<const char*>(text.utf16()), text.size() * 2}; }
    static void record(QByteArray& to, u16 kind, const QByteArray& content) {
        byte_writer{to}.put(kind, static_cast<u16>(content.size()));
        to += content;
    }
    void record(u16 kind, const QByteArray& content) { record(out_, kind, content); }
    void format(u16 font, u16 number, u16 parent) {
        record(0xe0, bytes(font, number, parent, u8{0x20}, u8{0}, u8{0}, u8{0xf8}, u32{0}, u32{0}, u16{0x20c0}));
    }

    void write_cells(const sheet& sheet, QByteArray& to) {
        const auto columns = static_cast<u16>(sheet.columns.size());
        record(to, 0x809, bytes(u16{0x600}, u16{0x10}, u16{0xdbb}, u16{0x7cc}, u32{0}, u32{6}));
        for (u16 column = 0; column < columns; ++column) {
            qsizetype longest = width(sheet.columns[column].heading);
            for (const auto& row : sheet.rows) longest = std::max(longest, width(row[column].to_text()));
            // Two digits of space are added, with 60 as the limit: a longest text of 10 gives 12 *
            // 256 = 3072.
            record(to, 0x7d,
                   bytes(column, column, static_cast<u16>(std::min<qsizetype>(longest + 2, 60) * 256), u16{plain},
                         u16{0}, u16{0}));
        }
        const u16 first = sheet.headings ? 1 : 0;
        record(to, 0x200, bytes(u32{0}, static_cast<u32>(sheet.rows.size() + first), u16{0}, columns, u16{0}));
        for (u16 column = 0; sheet.headings && column < columns; ++column)
            text(to, 0, column, bold, sheet.columns[column].heading);
        for (size_t row = 0; row < sheet.rows.size(); ++row)
            for (u16 column = 0; column < columns; ++column) {
                const auto& cell = sheet.rows[row][column];
                const auto& shown = sheet.columns[column];
                const auto line = static_cast<u16>(row + first);
                if (cell.is_null())
                    continue;
                if (shown.is_number)
                    record(to, 0x203,
                           bytes(line, column, shown.scale == 2 ? u16{two_places} : u16{plain},
                                 cell.to_decimal().to_double()));
                else
                    text(to, line, column, plain, cell.to_text());
            }
        record(to, 0x23e, bytes(u16{0x6b6}, u16{0}, u16{0}, u32{0x40}, u16{0}, u16{0}, u32{0}));
        record(to, 0xa, {});
    }
    /// Returns the width of a text as a number of digits.
    static qsizetype width(QStringView text) {
        // Characters from 0x2e80 on count twice: "中文ab" is 6 digits wide.
        return text.size() + std::ranges::count_if(text, [](QChar c) { return c.unicode() >= 0x2e80; });
    }
    void text(QByteArray& to, u16 row, u16 column, u16 format, const QString& shown) {
        // Equal texts share one number: "A", "B", "A" get 0, 1, 0, with 2 texts held and used_ at
        // 3.
        const auto [found, added] = numbers_.try_emplace(shown, static_cast<u32>(texts_.size()));
        if (added)
            texts_.push_back(shown);
        ++used_;
        record(to, 0xfd, bytes(row, column, format, found->second));
    }

    /// Returns the table of all texts that cells refer to. It is divided into records, which may begin within a text.
    QByteArray write_texts() const {
        constexpr qsizetype most = 8224;
        QByteArray result, part = bytes(used_, static_cast<u32>(texts_.size()));
        u16 kind = 0xfc;
        const auto next = [&] {
            record(result, std::exchange(kind, 0x3c), part);
            part.clear();
        };
        for (const auto& text : texts_) {
            // The 3 bytes before a text stay together with its first character of 2 bytes.
            if (part.size() + 5 > most)
                next();
            part += bytes(static_cast<u16>(text.size()), u8{1});
            for (qsizetype at = 0; at < text.size();) {
                // Characters are not split between records, and the rest of a text starts with the
                // byte 1 again. In a part of 8200 bytes, (8224 - 8200) / 2 = 12 more characters
                // fit.
                if (part.size() + 2 > most) {
                    next();
                    part += '\1';
                }
                const auto fits = std::min(text.size() - at, (most - part.size()) / 2);
                part += utf16(QStringView{text}.sliced(at, fits));
                at += fits;
            }
        }
        next();
        return result;
    }

    QByteArray out_;
    std::vector<QString> texts_;
    std::unordered_map<QString, u32> numbers_;
    u32 used_ = 0;
};

}  // namespace

std::optional<QByteArray> excel_file(const sheet& sheet) {
    return workbook{}.write(sheet);
}

}  // namespace host
