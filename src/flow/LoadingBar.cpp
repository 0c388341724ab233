/*
 * Turns one percentage into both displays: 45.7 sets the bar to 0.457 and the text to 45.
 */
#include "flow/LoadingBar.h"

#include "engine/base/Numbers.h"
#include "engine/object/Register.h"

REGISTER(LoadingBar)

void LoadingBar::Show(float percentLoaded) {
    loaded->value = percentLoaded / 100;
    percent->text = Numbers::Text(int(percentLoaded));
}
