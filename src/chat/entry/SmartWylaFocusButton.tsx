/*
 * Draws a button that asks for the chat, and only while focusTouch holds, which SmartWylaEntry
 * sets through setFocusSurface.
 */
import type { StyleProp, ViewStyle } from "react-native";
import { IconButton } from "react-native-paper";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { appStrings } from "@/core/texts/appStrings";

/** Opens the chat from the quiet scene. */
export function SmartWylaFocusButton({ color, style }: { color: string; style?: StyleProp<ViewStyle> }) {
  const isShown = useSmartWyla((wyla) => wyla.focusTouch);
  // Can be pressed before the engine's code is there: the late chat's share loads it first and
  // then passes the wish on.
  const request = useSmartWyla((wyla) => wyla.request);
  if (!isShown) return null;
  return (
    <IconButton
      accessibilityLabel={appStrings.smartWyla.open}
      icon="message-text-outline"
      iconColor={color}
      onPress={() => {
        selectionFeedback();
        request("open");
      }}
      size={20}
      style={style}
    />
  );
}
