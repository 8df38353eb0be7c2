import { Easing } from "react-native-reanimated";
import type { QuickMood } from "./quickMoodPlans";

/** Each picture has its one light where the ring stands. */
export const QUICK_MOOD_CARDS: Record<QuickMood, { picture: number; icon: string }> = {
  anxious: { picture: require("@assets/images/quick-mood-anxious.webp"), icon: "waves" },
  scattered: { picture: require("@assets/images/quick-mood-scattered.webp"), icon: "blur-radial" },
  lowEnergy: { picture: require("@assets/images/quick-mood-low-energy.webp"), icon: "weather-sunset-up" },
};

export const SETTLE = Easing.bezier(0.23, 1, 0.32, 1);

/** The room's dark, for what lies over a picture. */
export const shade = (opacity: number) => `rgba(6,14,11,${opacity})`;

export const overPicture = {
  textShadowColor: shade(0.85),
  textShadowOffset: { width: 0, height: 1 },
  textShadowRadius: 8,
};
