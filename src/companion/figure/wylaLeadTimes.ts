/** How long a move of the figure takes before what it announces may follow. */
export const WYLA_GLANCE_LEAD_MS = 3000;
export const WYLA_SMILE_LEAD_MS = 300;
export const WYLA_GESTURE_LEAD_MS = 2800;
export const WYLA_SEATED_POT_LEAD_MS = 3350;
