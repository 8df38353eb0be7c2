/** A browser's gestures need no root of their own, so the start can do without their library. */
export { View as GestureRoot } from "react-native";
