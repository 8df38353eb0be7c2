/**
 * Reports one fixed phone-sized window, so sizes don't depend on a device.
 */
export const getWindowSize = () => ({ width: 390, height: 844, fontScale: 1 });
