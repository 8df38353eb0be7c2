import { StyleSheet, Text } from "react-native";
import type { AnnouncementProps } from "./Announcement";

/** A page cannot ask for a text to be said; it can only change one in a live region. */
export function Announcement({ text }: AnnouncementProps) {
  return (
    <Text aria-live="polite" role="status" style={styles.unseen}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  unseen: {
    height: 1,
    opacity: 0,
    overflow: "hidden",
    pointerEvents: "none",
    position: "absolute",
    width: 1,
  },
});
