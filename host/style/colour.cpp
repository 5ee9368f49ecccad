/*
 * Turns colour codes into colours for painting. Bits 24 to 31 tell the kind: a plain colour, a
 * fixed role, or a colour of the system whose number is in the lowest byte. The system itself
 * isn't asked: its colours are taken from the program's own tones and a few fixed values.
 */
#include "host/style/colour.h"

#include "host/style/style.h"

namespace host {
namespace {

QColor system_colour(int number) {
    switch (number) {
        case 0:  // scroll bar
        case 4:  // menu
        case 15:
            return tone::face;
        case 1:  // desktop
            return QColor{0x3a, 0x6e, 0xa5};
        case 2:  // title bar
            return tone::accent;
        case 3:
            return tone::edge;
        case 6:   // frames
        case 16:  // shadow
            return QColor{0xa3, 0xae, 0xbd};
        case 7:
        case 8:
        case 18:
        case 19:
        case 23:
            return tone::ink;
        case 10:
        case 11:
        case 22:
            return QColor{0xd5, 0xdb, 0xe4};
        case 12:  // behind sheets
            return QColor{0xe4, 0xe9, 0xf0};
        case 13:  // selection: pale, since pictures are blue
            return tone::pressed_tint;
        case 14:  // selected text
            return tone::accent_pressed;
        case 17:  // disabled text
            return tone::faint_ink;
        case 21:
            return QColor{0x5b, 0x67, 0x78};
        case 24:  // tips
            return QColor{0xff, 0xff, 0xe7};
        case 128:  // links: plain, under the pointer, pressed, visited
            return tone::accent;
        case 129:
            return QColor{0x1b, 0x55, 0xbd};
        case 130:
            return QColor{0x14, 0x45, 0x9c};
        case 131:
            return QColor{0x6b, 0x4f, 0xa8};
        // 5, 9 and 20 end here, as does any other number without a case.
        default:
            return Qt::white;
    }
}

}  // namespace

QColor resolve(colour code) {
    switch (code >> 24 & 0xff) {
        case 0x00:
        // Red is the lowest byte: 33023 is 0x0080FF and gives red 255, green 128 and blue 0.
        case 0x01:
            return QColor{static_cast<int>(code & 0xff), static_cast<int>(code >> 8 & 0xff),
                          static_cast<int>(code >> 16 & 0xff)};
        case 0x02:
            return tone::ink;
        case 0x04:
            return tone::face;
        case 0x08:
            return system_colour(static_cast<int>(code & 0xff));
        case 0x10:
            return system_colour(12);
        case 0x20:
            return Qt::transparent;
        // window_background is 0x40000000 and gets its white from this branch.
        default:
            return Qt::white;
    }
}

}  // namespace host
