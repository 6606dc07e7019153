/*
 * Holds just the COMPONENT lines; the markers' code is in the header.
 */
#include "View/GUI/Controls/AuthoringMarkers.h"

COMPONENT(UIGroup)
COMPONENT(UIAlignHelper)
COMPONENT(QvUILocalize)
