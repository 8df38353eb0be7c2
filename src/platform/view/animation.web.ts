import { Animated } from "react-native";

/** A browser has no such driver, and warns when asked for it. */
export const useNativeDriver = false;

// The component set asks for the driver wherever it runs, and has no setting against it.
const { spring, timing } = Animated;
Object.assign(Animated, {
  spring: (value, config) => spring(value, { ...config, useNativeDriver }),
  timing: (value, config) => timing(value, { ...config, useNativeDriver }),
} satisfies Partial<typeof Animated>);
