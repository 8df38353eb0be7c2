import { Animated, Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space, touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { IntentionInputColors } from "./intentionInputColors";
import { intentionCommittedScale } from "./intentionTextScale";

const texts = appStrings.intentions.input;

interface Props {
  /** Empty for focus without an intention. */
  text: string;
  /** Stands where there is no intention. */
  emptyText?: string;
  onEdit?: () => void;
  isInline: boolean;
  /** Of the pencil, which goes with the other controls; where it is hidden, the text is only read. */
  pencil?: { opacity: Animated.Value; isHidden: boolean };
  colors: IntentionInputColors;
}

/** The intention as it stands; a touch anywhere on it edits it. */
export function CommittedIntention({ text, emptyText, onEdit, isInline, pencil, colors }: Props) {
  const line = text ? (
    <AppText style={[styles.text, intentionCommittedScale(text), { color: colors.ink }]}>{text}</AppText>
  ) : (
    <AppText style={[styles.empty, { color: colors.ink }]}>{emptyText ?? texts.freeFocus}</AppText>
  );
  if (!onEdit) return <View style={styles.line}>{line}</View>;
  const isRead = pencil?.isHidden ?? false;
  return (
    <Pressable
      // A browser makes another element of a button, and one view would hold on to all that it ever was.
      key={isRead ? "text" : "button"}
      role={isRead ? undefined : "button"}
      aria-label={
        isRead ? text : text ? `${texts.edit}: ${text}` : [emptyText, texts.edit].filter(Boolean).join(" ")
      }
      disabled={isRead}
      onPress={onEdit}
      style={({ pressed }) => [
        styles.line,
        !isInline && styles.besideButton,
        pencil && styles.balanced,
        pressed && styles.pressed,
      ]}
    >
      {line}
      <Animated.View style={[!isInline && styles.edgeButton, pencil && { opacity: pencil.opacity }]}>
        <Icon
          source="pencil-outline"
          size={isInline ? INLINE_PENCIL : 20}
          // Beside the text it stands on the lake itself.
          color={isInline ? colors.ink : colors.mutedInk}
        />
      </Animated.View>
    </Pressable>
  );
}

const INLINE_PENCIL = 16;

const styles = StyleSheet.create({
  line: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xs,
    justifyContent: "center",
    minHeight: touchTarget,
  },
  besideButton: { paddingHorizontal: touchTarget + space.xxs },
  /** The text stands in the middle also without its pencil. */
  balanced: { paddingRight: INLINE_PENCIL + space.xs },
  pressed: { opacity: 0.65 },
  text: { flexShrink: 1, fontFamily: fontFamilies.bold, fontSize: 18, lineHeight: 27, textAlign: "center" },
  empty: { ...typeRoles.secondary, flexShrink: 1, maxWidth: 310, textAlign: "center" },
  edgeButton: {
    alignItems: "center",
    height: touchTarget,
    justifyContent: "center",
    left: 0,
    position: "absolute",
    width: touchTarget,
  },
});
