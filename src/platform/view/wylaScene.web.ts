/**
 * A browser has no such native view, so callers get null.
 */
export const WylaScene = null;
