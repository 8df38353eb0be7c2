import type { ViewStyle } from "react-native";

/** For a picture that is only moved or scaled. A phone does that without painting it again. */
export const ownLayer: ViewStyle = {};
