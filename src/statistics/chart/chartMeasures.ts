export const PLOT_HEIGHT = 128;
export const BAR_WIDTH = 18;
/** Of a column that scrolls, and of the axis; both grow with the system's text size. */
export const COLUMN_WIDTH = 48;
export const AXIS_WIDTH = 56;
/** Up to so many columns share the width; more of them scroll. */
export const MOST_FITTED_COLUMNS = 7;
