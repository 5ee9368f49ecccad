/*
 * Divides a report into pages for one paper size and paints them, for a preview or into a PDF that
 * goes to the printer. The constructor works out margins and scale, fill() cuts the laid-out
 * strips into pages, and paint() replays the strips of one page. print() ties this together: it
 * finds the printer, divides the report, picks the wanted pages and hands over the finished
 * document.
 */
#include "host/datawindow/printed_pages.h"

#include <QBuffer>
#include <QPdfWriter>
#include <algorithm>
#include <limits>

#include "host/datawindow/data_window.h"

namespace host {
namespace {

/// On a roll wider than the layout, letters grow by no more than this.
constexpr double largest_type = 1.15;
constexpr double usual_margin = 12;

}  // namespace

// Blank ends are open: with 10 pages, "-3" gives 1 to 3, and "8-99" is cut to 8 to 10. Empty
// pieces between commas are skipped, but one bad piece, such as "12" or "x" (which toInt() turns
// into 0), discards the whole selection.
std::set<int> pages_in(const QString& range, int count) {
    std::set<int> pages;
    for (const auto& piece : (range.trimmed().isEmpty() ? u"-"_s : range).split(',')) {
        if (piece.trimmed().isEmpty())
            continue;
        const auto ends = piece.split('-');
        const auto end = [&](const QString& text, int open) { return text.trimmed().isEmpty() ? open : text.toInt(); };
        const int first = end(ends.front(), ends.size() == 2 ? 1 : 0), last = end(ends.back(), count);
        if (ends.size() > 2 || first < 1 || first > std::min(last, count))
            return {};
        for (int page = first; page <= std::min(last, count); ++page) pages.insert(page);
    }
    return pages;
}

printed_pages::printed_pages(data_store& report, const paper_size& paper, double dots_per_inch) : painter_{report} {
    const auto& datawindow = report.layout().datawindow;
    const double zoom = std::clamp(datawindow.number(u"zoom", 100), 1, 1000) / 100.0;
    const double millimetre = dots_per_inch / 25.4;
    drawing_scale scale;
    const double plain = dots_per_inch / 96;
    scale = {scale.x * plain, scale.y * plain, scale.point * plain, true};

    const bool roll = paper.is_roll();
    const double edge = paper.margin * millimetre;
    // A margin set in the layout is scaled like its positions; the default is in millimetres, so
    // 12 mm at 600 dots per inch are about 283 dots. The edge that the paper demands is the lower
    // limit in both cases.
    const auto margin = [&](QStringView side, double unit) {
        const QString attribute = "print.margin." + side.toString();
        if (!datawindow.find(attribute))
            return roll ? 0 : usual_margin * millimetre;
        return datawindow.number(attribute) * unit;
    };
    left_ = std::max(edge, margin(u"left", scale.x));
    const double right = std::max(edge, margin(u"right", scale.x));
    top_ = std::max(paper.top * millimetre, margin(u"top", scale.y));
    bottom_ = std::max(paper.bottom * millimetre, margin(u"bottom", scale.y));
    width_ = std::max(1.0, paper.width * millimetre - left_ - right);

    // This first scale serves to measure the natural width. The fit is derived from it, so the
    // final scale can only be set afterwards.
    painter_.set_scale(scale);
    const double natural = painter_.measured().width;
    const double fit = natural > 0 ? width_ / natural : 1;
    // The user's zoom comes on top of fitting the layout to the paper.
    const double wide = zoom * (roll ? fit : std::min(fit, 1.0)),
                 high = zoom * std::min(fit, roll ? largest_type : 1.0);
    // Before the zoom, a sheet only ever shrinks a layout. A roll also stretches it: 600 dots for
    // a layout of 400 widen it by 1.5, while heights and letters grow by 1.15.
    painter_.set_scale({scale.x * wide, scale.y * high, scale.point * high, true});
    painter_.decorated = !roll;

    size_ = {paper.width * millimetre, paper.height * millimetre};
    fill(paper.height > 0 ? size_.height() : std::numeric_limits<double>::infinity());
    // Registered after fill(), so that count() and page_of() answer from finished pages. The
    // destructor puts the previous pagination back, so objects for the same report have to go in
    // reverse order of their creation.
    before_ = report.set_pagination(this);
}

printed_pages::~printed_pages() {
    painter_.rows().set_pagination(before_);
}

void printed_pages::fill(double height) {
    std::vector<strip> strips;
    const double end = painter_.lay_out(strips, {left_, top_}, width_) + top_;
    if (std::isinf(height))
        size_.setHeight(end + bottom_);

    // A list repeats its header on every page and has its footer at the bottom.
    const bool repeats = !painter_.measured().composite;
    // The predicate below also collects header and footer here, to be copied onto each page, and
    // notes their heights, which are lost to the rows. On a roll the footer stays where the layout
    // put it.
    std::vector<strip> fixed;
    double header = 0, footer = 0;
    if (repeats)
        std::erase_if(strips, [&](const strip& strip) {
            if (strip.band != band::header && strip.band != band::footer)
                return false;
            (strip.band == band::header ? header : footer) = strip.area.height();
            fixed.push_back(strip);
            if (strip.band == band::footer && !std::isinf(height))
                fixed.back().area.moveBottom(height - bottom_);
            return true;
        });
    std::ranges::stable_sort(strips, {}, [](const strip& strip) { return strip.area.top(); });

    // On a roll `last` is infinite, so the loop never starts a second page.
    const double first = top_ + header, last = height - bottom_ - footer;
    double moved = 0;
    pages_.push_back({fixed, 1});
    for (auto& strip : strips) {
        // A row is kept in one piece if it fits on an empty page; otherwise its strips are moved
        // one by one.
        const bool fits = strip.row_area.isValid() && strip.row_area.height() <= last - first;
        const QRectF& together = fits ? strip.row_area : strip.area;
        // The second condition keeps a strip that is already at the top from being pushed on
        // again, which would leave an empty page. With room from 100 to 1000, a strip from 950 to
        // 1050 starts a new page, `moved` becomes 850 and it lands at 100.
        if (together.bottom() - moved > last && together.top() - moved > first) {
            const bool begins = strip.painter == &painter_ && strip.band == band::detail;
            // When no row of this report begins the page, as with a summary alone, a list notes a
            // number past its last row, which keeps the pages in order for the search in
            // page_of().
            pages_.push_back({fixed, begins ? strip.row : repeats ? painter_.rows().row_count() + 1 : 1});
            moved = together.top() - first;
        }
        strip.area.translate(0, -moved);
        pages_.back().strips.push_back(strip);
    }
}

void printed_pages::paint(QPainter& painter, int page) {
    // While painting, page_of() returns this page for whatever row is asked, so a repeated header
    // or footer gets the right number.
    painting_ = page;
    for (const auto& strip : pages_[static_cast<std::size_t>(page)].strips) painter_.paint(painter, strip);
    painting_ = -1;
}

int printed_pages::page_of(long row) const {
    if (painting_ >= 0)
        return painting_;
    // With pages that begin at rows 1, 21 and 41, row 25 finds the third page and steps back to
    // the second, while row 21 matches the second exactly.
    const auto found = std::ranges::lower_bound(pages_, row, {}, &page::first);
    const bool begins = found != pages_.end() && found->first == row;
    return std::max(0, static_cast<int>(found - pages_.begin()) - (begins ? 0 : 1));
}

std::pair<long, long> printed_pages::rows_on(int page) const {
    const long rows = painter_.rows().row_count(), first = std::min(pages_[static_cast<std::size_t>(page)].first, rows);
    const auto next = static_cast<std::size_t>(page) + 1;
    return {first, std::max(first, next < pages_.size() ? pages_[next].first - 1 : rows)};
}

QString printer_of(const data_store& report) {
    const auto* named = report.layout().datawindow.find(u"printer");
    return named ? *named : QString{};
}

std::optional<paper_size> paper_for(const data_store& report) {
    const auto printer = printer_for_job(printer_of(report));
    return printer ? std::optional{paper_in(*printer)} : std::nullopt;
}

print_result print(data_store& report) {
    const auto wanted = printer_of(report);
    const auto printer = printer_for_job(wanted);
    if (!printer)
        return {wanted.isEmpty() ? u"没有可用的默认打印机"_s : u"找不到打印机“%1”"_s.arg(wanted)};
    const auto& datawindow = report.layout().datawindow;
    const auto text = [&](QStringView attribute) {
        const auto* found = datawindow.find(attribute);
        return found ? *found : QString{};
    };
    constexpr int dots_per_inch = 600;
    printed_pages pages{report, paper_in(*printer), dots_per_inch};
    const auto chosen = pages_in(text(u"print.page.range"), pages.count());
    print_job job{.title = text(u"print.documentname"), .copies = datawindow.number(u"print.copies", 1)};
    const auto size = pages.size() * 25.4 / dots_per_inch;
    if (paper_in(*printer).height == 0)
        job.length = size.height();
    QBuffer pdf{&job.document};
    pdf.open(QIODevice::WriteOnly);
    QPdfWriter paper{&pdf};
    paper.setTitle(job.title);
    paper.setResolution(dots_per_inch);
    paper.setPageSize(QPageSize{size, QPageSize::Millimeter, {}, QPageSize::ExactMatch});
    // The strips already contain the margins in their positions.
    paper.setPageMargins({});
    QPainter painter;
    if (chosen.empty() || size.isEmpty() || !painter.begin(&paper))
        return {u"没有可打印的页面"_s};
    // Chosen pages count from 1, those of paint() from 0. begin() has opened the first page, so
    // newPage() is due only before the later ones.
    for (const int page : chosen) {
        if (page != *chosen.begin())
            paper.newPage();
        pages.paint(painter, page - 1);
    }
    // The PDF is complete in job.document only after this, so it must come before the job is sent.
    painter.end();
    return print(*printer, job);
}

}  // namespace host
