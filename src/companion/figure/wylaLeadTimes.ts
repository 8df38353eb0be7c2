/** How long a move of the figure takes before what it announces may follow. */
export const WYLA_GLANCE_LEAD_MS = 3000;
export const WYLA_SMILE_LEAD_MS = 300;
