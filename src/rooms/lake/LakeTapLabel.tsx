/*
 * Places a small pill of text, with an optional action under it, beside a light on the lake. The
 * position is worked out anew from the slot and the frame on every render, so the label follows
 * its light when the layout changes. `Fade` handles its coming and going and gets `motion`,
 * `isLeaving` and `onGone` passed straight through. A text given as a function is asked again each
 * second from a timer that exists only for such texts.
 */
import { useEffect, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import type { LakeSlot, Size } from "@/rooms/geometry/lakeSlot";
import { Fade } from "@/rooms/lights/Fade";
import type { GlowAction } from "@/rooms/people/personWords";
import { lakeSceneColors } from "@/rooms/scene/lakeLightLook";

/**
 * The widest a label may be; a narrow frame shrinks it so that both margins remain.
 */
const TAP_LABEL_WIDTH = 228;
const MARGIN = 16;

interface Props {
  /** A function is asked again every second, with the time. */
  text: string | ((now: number) => string);
  slot: LakeSlot;
  frame: Size;
  action: GlowAction | null;
  motion: boolean;
  /**
   * While this is true the pill takes no touches, so its action can't be pressed during the fade
   * out.
   */
  isLeaving: boolean;
  onGone(): void;
}

/** Lights near the bottom carry their labels above them. */
export function labelPlacement({ y }: { y: number }, height: number): "below" | "above" {
  // In a frame 800 high the border lies at 544: a light at 500 has its label below, one at exactly
  // 544 has it above.
  return y < 0.68 * height ? "below" : "above";
}

/**
 * The label leans towards the side its light is on. In a frame 390 wide it is 228 wide and
 * `rightmost` is 146: a light at x 100 puts it at the left margin of 16, one at 300 puts it at
 * 146, and one at 200 centres it on the light at 86. The middle case is clamped, so that on a
 * small frame the box still keeps to its margins.
 */
function labelBox({ x, y, size }: LakeSlot, frame: Size) {
  const width = Math.min(TAP_LABEL_WIDTH, frame.width - 2 * MARGIN);
  const rightmost = frame.width - MARGIN - width;
  // The upper placement fixes the bottom edge, not the top, so a label of several lines grows away
  // from the light. With a height of 800, y 700 and size 100, the bottom is 130.
  const vertical =
    labelPlacement({ y }, frame.height) === "below"
      ? { top: y + 0.4 * size }
      : { bottom: frame.height - y + 0.3 * size };
  if (x < 0.42 * frame.width) return { ...vertical, width, left: MARGIN, alignItems: "flex-start" } as const;
  if (x > 0.58 * frame.width) return { ...vertical, width, left: rightmost, alignItems: "flex-end" } as const;
  return {
    ...vertical,
    width,
    left: Math.min(Math.max(MARGIN, x - width / 2), rightmost),
    alignItems: "center",
  } as const;
}

/** What a tap on a light tells of it. */
export function LakeTapLabel({ text, slot, frame, action, ...fading }: Props) {
  const { colors, dark } = useTheme();
  // Also silences the live region below; otherwise a screen reader would be given a new text every
  // second.
  const ticks = typeof text === "function";
  // `Date.now` is passed uncalled, so React runs it once, for the first render.
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    if (!ticks) return;
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, [ticks]);
  const { pillDark, pillLight, labelDark, labelLight } = lakeSceneColors;

  return (
    <View style={[styles.box, labelBox(slot, frame)]}>
      <Fade
        {...fading}
        inMs={240}
        outMs={420}
        style={[
          styles.pill,
          { backgroundColor: dark ? pillDark : pillLight },
          (!action || fading.isLeaving) && styles.untouched,
        ]}
      >
        <AppText
          aria-live={ticks ? "off" : "polite"}
          maxFontSizeMultiplier={1.4}
          numberOfLines={4}
          style={[styles.text, { color: dark ? labelDark : labelLight }]}
        >
          {ticks ? text(now) : text}
        </AppText>
        {action ? (
          <Pressable
            accessibilityHint={action.hint}
            aria-label={action.accessibilityLabel}
            hitSlop={{ top: 2, bottom: 6, left: 8, right: 8 }}
            onPress={action.onPress}
            role="button"
            style={({ pressed }) => [
              styles.action,
              { borderColor: colors.outlineVariant, opacity: pressed ? 0.6 : 1 },
            ]}
          >
            <AppText maxFontSizeMultiplier={1.4} style={[styles.actionText, { color: colors.primary }]}>
              {action.label}
            </AppText>
            <Icon color={colors.primary} size={16} source="chevron-left" />
          </Pressable>
        ) : null}
      </Fade>
    </View>
  );
}

/**
 * `box-none` on the outer box lets touches beside the pill reach what lies underneath, since the
 * box is often wider than its text.
 */
const styles = StyleSheet.create({
  box: { pointerEvents: "box-none", position: "absolute" },
  pill: { borderRadius: 16, maxWidth: "100%" },
  untouched: { pointerEvents: "none" },
  text: {
    fontFamily: fontFamilies.medium,
    fontSize: 13,
    lineHeight: 20,
    marginHorizontal: 14,
    marginVertical: 7,
    textAlign: "center",
  },
  action: {
    alignItems: "center",
    borderTopWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: 2,
    justifyContent: "center",
    minHeight: 44,
    paddingHorizontal: 14,
  },
  actionText: { fontFamily: fontFamilies.medium, fontSize: 14, lineHeight: 21 },
});
