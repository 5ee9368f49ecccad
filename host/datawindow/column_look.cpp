/*
 * Translates between the stored values of a column and the texts shown for them. The constructor
 * picks the mask, code table or drop-down columns from the layout; shown() goes from value to
 * text, and meant() goes back from a typed text to a value that the column can hold. Both ask
 * codes() first, which reads the rows of a drop-down again when their revision has changed.
 */
#include "host/datawindow/column_look.h"

#include "host/datawindow/edit_mask.h"
#include "host/datawindow/property_tree.h"
#include "host/value/text.h"

namespace host {

column_look::column_look(const definition& layout, int column, const expression_scope* list) : list_{list} {
    const auto* object = layout.object(u"#%1"_s.arg(column));
    const auto style = object ? edit_style(*object) : u"edit"_s;
    const auto given = [&](QStringView attribute) {
        const auto* found = object ? object->find(attribute) : nullptr;
        return found ? *found : QString{};
    };
    shown_column_ = given(u"dddw.displaycolumn");
    data_column_ = given(u"dddw.datacolumn");
    if (style == u"editmask")
        mask_ = given(u"editmask.mask");
    const auto* values = layout.columns[column - 1].attributes.find(u"values");
    if (values && !list && truth_word(given(style + ".codetable")) != u"no")
        codes_ = look_up{*values};
}

const look_up& column_look::codes() const {
    // The revision of a data store starts at 1 and revision_ at 0, so the first call reads the
    // rows too. A missing column gives an empty table.
    if (list_ && revision_ != list_->data_revision()) {
        revision_ = list_->data_revision();
        const int shown = list_->layout().column_number(shown_column_);
        const int data = list_->layout().column_number(data_column_);
        codes_ = shown && data ? look_up{list_->rows(), shown, data} : look_up{};
    }
    return codes_;
}

QString column_look::shown(const value& v, const definition::clause& object) const {
    if (const auto& known = codes(); !known.entries().empty())
        return known.text_of(v);
    const auto* own = object.find(u"format");
    // An empty format of the object doesn't override the mask.
    if (mask_.isEmpty() || (own && !own->isEmpty()))
        return own ? format(v, *own) : v.to_text();
    return v.is_text() ? masked(v.to_text(), mask_) : format(v, mask_);
}

std::optional<value> column_look::meant(const QString& text, const column_data& column) const {
    // A listed text comes before the plain reading, even when it looks like a number: if the table
    // shows 1 as "10", typing 10 means 1.
    if (const auto listed = codes().data_of(text))
        return column.converted(*listed);
    if (column.type() == column_data::kind::text)
        return unmasked(trimmed(text), mask_);
    auto typed = ungrouped(text.trimmed());
    if (typed.isEmpty())
        return value{};
    if (!column.is_number()) {
        // QDateTime would take midnight for a wrong time of day.
        const auto time = column.type() == column_data::kind::time ? typed : typed.section(' ', 1);
        if (!time.isEmpty() && !is_time(time))
            return std::nullopt;
        const auto result = column.converted(typed);
        return result.is_null() ? std::nullopt : std::optional{result};
    }
    // "9." and "-" are the beginnings of numbers.
    if (!typed.back().isDigit())
        typed += '0';
    const auto number = typed_number(typed);
    return number && column.holds(*number) ? std::optional{column.converted(*number)} : std::nullopt;
}

}  // namespace host
