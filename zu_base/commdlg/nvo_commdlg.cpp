/*
 * Runs the dialogs for files, printing, fonts, folders and colours. Most of them use the members
 * of the object for both input and output: the caller sets flags, filter and starting values,
 * calls a method and reads the choice from the same members. Both file dialogs describe their
 * filters through kinds and store their result through take. A cancelled dialog gives false, or an
 * empty text for a folder, and some of them clear their members as well.
 */
#include "zu_base/commdlg/nvo_commdlg.h"

#include <QFileInfo>
#include <numeric>

#include "host/printing/print_dialogs.h"
#include "host/system/drives.h"
#include "host/value/text.h"
#include "host/window/application.h"
#include "host/window/dialogs.h"

// The filter holds pairs of name and patterns, all parted by tabs. The pair "Pictures" and
// "*.jpg;*.jpeg" becomes "Pictures (*.jpg *.jpeg)". A last part without a partner, such as the
// empty one after a closing tab, is left out.
QStringList nvo_commdlg::kinds() const {
    const auto parts = filter.split('\t');
    QStringList kinds;
    for (qsizetype i = 0; i + 1 < parts.size(); i += 2)
        kinds += parts[i] + " (" + QString{parts[i + 1]}.replace(';', ' ') + ")";
    return kinds;
}

/// The files of one folder, by their names alone.
bool nvo_commdlg::take(const QStringList& paths) {
    // A cancelled dialog arrives here as an empty list: the files and the file name are cleared,
    // while pathname keeps its old value.
    files.clear();
    for (const QString& path : paths) files.push_back(QFileInfo{path}.fileName());
    filecount = static_cast<int>(files.size());
    filename = files.empty() ? "" : files[0];
    if (files.empty())
        return false;
    pathname = host::name_of(QFileInfo{paths[0]}.absolutePath());
    // A root folder can end in a backslash where other folders don't; cutting it gives both the
    // same form.
    if (pathname.endsWith('\\'))
        pathname.chop(1);
    return true;
}

bool nvo_commdlg::opendialog() {
    const auto chosen = host::the_dialogs().open_file({.title = title,
                                                       .folder = host::path_of(initialdir),
                                                       .kinds = kinds(),
                                                       .kind = filterindex,
                                                       .several = (flags & ofn_allowmultiselect) != 0,
                                                       .must_exist = (flags & ofn_filemustexist) != 0});
    return take(chosen ? chosen->paths : QStringList{});
}

bool nvo_commdlg::savedialog() {
    const auto chosen = host::the_dialogs().save_file({.title = title,
                                                       .folder = host::path_of(initialdir),
                                                       .name = filename,
                                                       .kinds = kinds(),
                                                       .kind = filterindex,
                                                       .overwrite_asks = (flags & ofn_overwriteprompt) != 0});
    // Saving sets only the file name and the path. The list from an earlier opendialog is put
    // aside, because take overwrites it, and is then put back, even after a cancel.
    const auto kept = std::pair{files, filecount};
    const bool named = take(chosen ? chosen->paths : QStringList{});
    std::tie(files, filecount) = kept;
    // A name without an ending gets the first one of "*.jpg;*.jpeg", and none with "*.*".
    const auto ending =
        chosen ? filter.section('\t', 2 * chosen->kind - 1, 2 * chosen->kind - 1).section(';', 0, 0).mid(1) : "";
    // Kinds count from 1, so kind 2 reads part 2 * 2 - 1 = 3 of the filter, counted from 0, which
    // holds the second patterns. From "*.jpg;*.jpeg" this leaves ".jpg", and "report" becomes
    // "report.jpg". A dot anywhere in the name counts as an ending.
    if (named && !filename.contains('.') && !ending.contains('*'))
        filename += ending;
    return named;
}

bool nvo_commdlg::printdialog() {
    using job = host::print_dialogs::job;
    // When both flags are set, pd_nopagenums wins; with neither, all pages are preselected.
    const auto pages = flags & pd_nopagenums ? job::only_all : flags & pd_pagenums ? job::range : job::all;
    const auto chosen = host::the_print_dialogs().print(
        on_default_printer(job{.from = frompage, .to = topage, .lowest = minpage, .highest = maxpage, .pages = pages}));
    if (!chosen)
        return false;
    frompage = chosen->from;
    topage = chosen->to;
    copies = chosen->settings.copies;
    // An empty printer name leaves the default printer as it is.
    if (!chosen->printer.isEmpty())
        setprinter(chosen->printer, "", "");
    return true;
}

// Changes the default printer itself, not just a setting of this object. The other two arguments
// are ignored.
void nvo_commdlg::setprinter(const QString& printername, const QString&, const QString&) {
    host::set_default_printer(printername);
}

bool nvo_commdlg::fontdialog() {
    // The default set is stored in flags, so it still holds for the next call.
    if (flags == 0)
        flags = bitor_({cf_scalableonly, cf_both, cf_effects, cf_inittologfontstruct});
    QFont first{host::cut_bytes(facename, 31)};
    // The sign of the height doesn't matter here, and 0 keeps the default size of the font.
    if (height != 0)
        first.setPixelSize(static_cast<int>(std::abs(height)));
    // A weight of 0 or less keeps the default; others are held within the range that QFont
    // accepts.
    if (weight > 0)
        first.setWeight(static_cast<QFont::Weight>(std::clamp(weight, 1L, 1000L)));
    first.setItalic(italic);
    first.setUnderline(underline);
    first.setStrikeOut(strikeout);
    const bool fixed = (flags & cf_fixedpitchonly) != 0;
    auto chosen = host::the_dialogs().font(first, fixed);
    // The limits are in points, unlike height, which is in pixels, and count only with
    // cf_limitsize.
    const auto refused = [&](const QFont& font) {
        const int size = QFontInfo{font}.pointSize();
        return flags & cf_limitsize && (size < sizemin || size > sizemax);
    };
    // Asks again, starting from the refused font, until the size fits or the user cancels. With
    // limits of 8 and 72, a size of 80 brings the message and then the dialog once more.
    while (chosen && refused(*chosen)) {
        host::message_box("字体", QString{"字号必须在%1和%2之间。"}.arg(sizemin).arg(sizemax), host::icon::exclamation);
        chosen = host::the_dialogs().font(*chosen, fixed);
    }
    // After a cancel the members are emptied, so the font that the caller had set is gone.
    const QFont font = chosen.value_or(QFont{});
    facename = chosen ? font.family() : "";
    // Stored as a negative number of pixels: 16 becomes -16, which the next call turns back into
    // 16.
    height = chosen ? -QFontInfo{font}.pixelSize() : 0;
    weight = chosen ? font.weight() : 0;
    italic = chosen && font.italic();
    underline = chosen && font.underline();
    strikeout = chosen && font.strikeOut();
    // The regular type is set only when the font is neither bold nor italic; a bold one gets the
    // bold and screen types.
    fonttype = !chosen ? 0
                       : static_cast<short>((font.bold() ? bold_fonttype : 0) | (font.italic() ? italic_fonttype : 0) |
                                            (font.bold() || font.italic() ? 0 : regular_fonttype) | screen_fonttype);
    return chosen.has_value();
}

QString nvo_commdlg::browseforfolder(host::window&, const QString& as_caption) const {
    const auto chosen = host::the_dialogs().folder(as_caption);
    return chosen ? host::name_of(*chosen) : "";
}

bool nvo_commdlg::of_choosecolor(long& al_rgbresult) {
    const auto chosen = host::the_dialogs().colour_of(al_rgbresult, own_colours_);
    // A cancel leaves the caller's colour unchanged.
    al_rgbresult = chosen.value_or(al_rgbresult);
    return chosen.has_value();
}

long nvo_commdlg::bitor_(const std::vector<long>& values) const {
    // With fewer than two values the result is -1, which has all bits set and so must not be used
    // as flags. Otherwise 1, 4 and 4 give 5, since a repeated bit counts once.
    if (values.size() < 2) {
        host::message_box("错误", "这个函数需要2个值!", host::icon::stop_sign);
        return -1;
    }
    return std::accumulate(values.begin(), values.end(), 0L, std::bit_or{});
}
