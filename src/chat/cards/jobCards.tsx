/*
 * Draws the two cards that stand for a job in the chat: one while it runs and one when it has
 * failed. Both fill the slots of a shared private frame with a sign, a title, a detail and
 * optional actions. The frame holds no state; what the buttons do comes from the caller. It is a
 * polite live region, so a screen reader announces changes without interrupting.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { WylaHead } from "@/chat/look/WylaHead";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { radius, space, touchTarget } from "@/core/look/theme";
import { wylaChat } from "@/core/texts/app/wylaChat";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";

/**
 * Side of the square behind the sign. The 32-point head and the 20-point icon both have to fit in
 * it.
 */
const SIGN = 36;

interface ProgressProps {
  label: string;
  detail?: string;
  /**
   * Without it the progress card has no button.
   */
  onLater?: () => void;
}

/** The service tells nothing of how far it is, so neither does this. */
export function JobProgressCard({ label, detail = "", onLater }: ProgressProps) {
  return (
    <JobCard
      sign={<WylaHead size={32} state="thinking" />}
      title={
        <StudyText variant="titleSmall" style={styles.title}>
          {isolateLatin(label)}
        </StudyText>
      }
      detail={isolateLatin(detail)}
      actions={
        onLater && (
          <StudyButton
            compact
            look="text"
            label={wylaChat.job.later}
            onPress={onLater}
            style={[styles.button, styles.later]}
          />
        )
      }
    />
  );
}

interface FailureProps {
  title: string;
  detail?: string;
  /** The first is the one that is suggested. */
  actions: readonly { key: string; label: string; icon: string; onPress: () => void }[];
}

export function JobFailureCard({ title, detail, actions }: FailureProps) {
  const { colors, dark } = useTheme();
  // The key is taken out first because React wants it given directly and not through a spread.
  // Order matters: place 0 gets the filled look, the rest are plain text buttons.
  const buttons = actions.map(({ key, ...action }, place) => (
    <StudyButton
      key={key}
      {...action}
      compact
      silent
      look={place === 0 ? "tonal" : "text"}
      style={styles.button}
    />
  ));
  // The tint appends two hex digits of opacity to the colour, about 16% (29) in the dark theme and
  // 10% (1A) in the light one, so the theme's tertiary colour must be written as six hex digits.
  // An empty array is truthy, hence the length check: without it the frame would draw an empty row
  // with its margin.
  return (
    <JobCard
      sign={<Icon source="text-box-remove-outline" size={20} color={colors.tertiary} />}
      tint={colors.tertiary + (dark ? "29" : "1A")}
      title={
        <StudyText role="heading" variant="titleSmall" style={styles.title}>
          {title}
        </StudyText>
      }
      detail={detail}
      actions={buttons.length > 0 && buttons}
    />
  );
}

interface CardProps {
  sign: ReactNode;
  /**
   * Left out by the progress card, whose sign then has no background.
   */
  tint?: string;
  title: ReactNode;
  detail: string | undefined;
  actions: ReactNode;
}

/**
 * The sign is hidden from screen readers as decoration, so the title and detail must carry the
 * meaning alone. Falsy actions leave out the whole row.
 */
function JobCard({ sign, tint, title, detail, actions }: CardProps) {
  const { colors } = useTheme();
  return (
    <View
      aria-live="polite"
      style={[styles.card, { backgroundColor: colors.elevation.level2, borderColor: colors.outlineVariant }]}
    >
      <View aria-hidden style={[styles.sign, layout.centred, { backgroundColor: tint }]}>
        {sign}
      </View>
      <View style={layout.fill}>
        {title}
        <StudyText tone="muted">{detail}</StudyText>
        {actions ? <View style={styles.actions}>{actions}</View> : null}
      </View>
    </View>
  );
}

/**
 * Buttons are compact but keep the minimum touch height, and their row wraps when labels are long.
 */
const styles = StyleSheet.create({
  card: {
    borderRadius: radius.card,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: space.sm,
    padding: space.md,
  },
  sign: { borderRadius: radius.control, height: SIGN, width: SIGN },
  title: { fontSize: 15, lineHeight: 23 },
  actions: { flexDirection: "row-reverse", flexWrap: "wrap", marginTop: space.xs },
  button: { justifyContent: "center", minHeight: touchTarget },
  // Its words line up with those above, and its own height is the card's lower margin.
  later: { marginBottom: -space.sm, marginRight: -space.sm, marginTop: -space.xs },
});
