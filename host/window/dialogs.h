#pragma once

#include <QFont>
#include <QStringList>
#include <array>
#include <functional>
#include <optional>

#include "host/style/colour.h"

namespace host {

/// Qt's dialogs for files, folders, fonts and colours. Each returns nothing when the user cancels. Tests replace them.
struct dialogs {
    struct file_question {
        QString title, folder, name;
        QStringList kinds;  ///< "文本 (*.txt)"
        int kind = 1;       ///< the one shown, from 1
        bool several = false, must_exist = false, overwrite_asks = false;
    };
    struct files {
        QStringList paths;
        int kind = 1;
    };
    std::function<std::optional<files>(const file_question&)> open_file, save_file;
    std::function<std::optional<QString>(const QString& caption)> folder;
    std::function<std::optional<QFont>(const QFont& first, bool fixed_pitch_only)> font;
    /// `own` are the 16 colours that the user has mixed; the dialog may change them.
    std::function<std::optional<colour>(colour first, std::array<colour, 16>& own)> colour_of;
};
dialogs& the_dialogs();

}  // namespace host
