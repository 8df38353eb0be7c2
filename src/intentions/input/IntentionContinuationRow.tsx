/*
 * Shows two small pieces around carrying on an earlier intention: a row that offers it, and a
 * marker for when the text already continues it. Neither keeps state; presses go out through
 * callbacks, and the parent decides what is shown next.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { IntentionInputColors } from "./intentionInputColors";

const texts = appStrings.intentions.input;

/**
 * The offer without its colors, so that a parent can pass it on as one value. The intention must
 * be the full text, as it is also read aloud.
 */
export interface ContinuationOffer {
  intention: string;
  onResume: () => void;
  onDismiss: () => void;
}

/** Offers the intention that the user kept for later. */
export function IntentionContinuationRow({
  intention,
  onResume,
  onDismiss,
  colors,
}: ContinuationOffer & { colors: IntentionInputColors }) {
  // The close button stands beside the pressable, not inside it, so closing does not also resume.
  // The visible text is cut to one line, while the label for screen readers carries the whole
  // intention.
  return (
    <View style={[styles.row, { backgroundColor: colors.surface }]}>
      <IconButton
        icon="close"
        size={18}
        iconColor={colors.mutedInk}
        accessibilityLabel={texts.dismissContinuation}
        onPress={onDismiss}
        style={styles.close}
      />
      <Pressable
        role="button"
        aria-label={texts.resume(intention)}
        onPress={onResume}
        style={({ pressed }) => [styles.texts, pressed && styles.pressed]}
      >
        <AppText style={[styles.label, { color: colors.ink }]}>{texts.continuation}</AppText>
        <AppText numberOfLines={1} style={[styles.intention, { color: colors.ink }]}>
          {intention}
        </AppText>
      </Pressable>
    </View>
  );
}

/** Says that the text goes on with an earlier intention, and lets the user begin another one. */
export function ContinuationMarker({
  onClear,
  colors,
}: {
  /**
   * Pressing the button does not hide the marker by itself; it goes when the parent stops
   * rendering it.
   */
  onClear: () => void;
  colors: IntentionInputColors;
}) {
  return (
    <View style={styles.marker}>
      <AppText style={[styles.label, { color: colors.ink }]}>{texts.continuing}</AppText>
      <IconButton
        icon="close"
        size={16}
        iconColor={colors.mutedInk}
        accessibilityLabel={texts.clearContinuation}
        onPress={onClear}
        style={styles.close}
      />
    </View>
  );
}

/**
 * The zero margin takes away the one that IconButton brings along, so its full touch target fits
 * the height of the row. The texts have the same minimum height and fill the remaining width.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row",
    marginBottom: space.xs,
    minHeight: touchTarget,
  },
  close: { height: touchTarget, margin: 0, width: touchTarget },
  texts: {
    flex: 1,
    justifyContent: "center",
    minHeight: touchTarget,
    paddingRight: space.md,
    paddingVertical: 6,
  },
  pressed: { opacity: 0.65 },
  label: { fontFamily: fontFamilies.medium, fontSize: 12, lineHeight: 17 },
  intention: { fontFamily: fontFamilies.bold, fontSize: 15, lineHeight: 23 },
  marker: { alignItems: "center", flexDirection: "row-reverse", justifyContent: "center" },
});
