/** A browser has no such driver, and warns when asked for it. */
export const useNativeDriver = false;
