#pragma once

/// Shows the home page of the home sheet, over the items of the chosen module; its figures stay as they are.
void f_w_visible();
/// Hides the home page.
void f_w_false();
