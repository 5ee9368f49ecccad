/*
 * Turns a colour code into a QColor. The top byte chooses the kind: 0 and 1 carry the colour
 * itself, 8 carries a number that `system_colour` looks up, and the other known kinds stand for
 * one fixed colour each. Unknown kinds and numbers come out white.
 */
#include "host/window/colour.h"

namespace host {
namespace {

// QRgb has blue in the lowest byte while colour codes have red there, so these values can't be
// used as codes.
constexpr QRgb face = 0xffeef1f5, ink = 0xff1f2a37, accent = 0xff2f6fde;

QColor system_colour(int number) {
    switch (number) {
        case 0:  // scroll bar
        case 4:  // menu
        case 15:
            return face;
        case 1:  // desktop
            return QColor{0x3a, 0x6e, 0xa5};
        case 2:   // title bar
        case 13:  // selection
            return accent;
        case 3:
            return QColor{0xc3, 0xcc, 0xd9};
        case 6:   // frames
        case 16:  // shadow
            return QColor{0xa3, 0xae, 0xbd};
        case 7:
        case 8:
        case 18:
        case 19:
        case 23:
            return ink;
        case 10:
        case 11:
        case 22:
            return QColor{0xd5, 0xdb, 0xe4};
        case 12:  // behind sheets
            return QColor{0xe4, 0xe9, 0xf0};
        case 17:  // disabled text
            return QColor{0x9a, 0xa5, 0xb4};
        case 21:
            return QColor{0x5b, 0x67, 0x78};
        case 24:  // tips
            return QColor{0xff, 0xff, 0xe7};
        case 128:  // links: plain, under the pointer, pressed, visited
            return accent;
        case 129:
            return QColor{0x1b, 0x55, 0xbd};
        case 130:
            return QColor{0x14, 0x45, 0x9c};
        case 131:
            return QColor{0x6b, 0x4f, 0xa8};
        default:
            return Qt::white;
    }
}

}  // namespace

QColor resolve(colour code) {
    // The shift binds before the mask. The default line colour 134217750 is 0x08000016: its top
    // byte is 8, its low byte 22, so it becomes `system_colour(22)`.
    switch (code >> 24 & 0xff) {
        case 0x00:
        case 0x01:
            return QColor{static_cast<int>(code & 0xff), static_cast<int>(code >> 8 & 0xff),
                          static_cast<int>(code >> 16 & 0xff)};
        case 0x02:
            return ink;
        case 0x04:
            return face;
        case 0x08:
            return system_colour(static_cast<int>(code & 0xff));
        case 0x10:
            return system_colour(12);
        case 0x20:
            return Qt::transparent;
        default:
            return Qt::white;
    }
}

}  // namespace host
