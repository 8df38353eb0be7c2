/*
 * Shows the current session as a card with its time, its texts, a pause button inside a progress
 * ring and a stop button. The data comes from the session summary in focusDisplay, and each part
 * selects its own piece of it, so the parts that depend on the time can be drawn without the whole
 * card. Presses go back through the display object, which passes them on; the card itself holds no
 * session state.
 */
import MaterialCommunityIcons from "@expo/vector-icons/MaterialCommunityIcons";
import { router } from "expo-router";
import type { ReactNode } from "react";
import { Animated, Pressable, type PressableProps, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Svg, { Circle } from "react-native-svg";
import { clamp } from "@/core/clamp";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { getTabSessionCardHeight } from "@/core/kit/tabMetrics";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useWindowSize } from "@/platform/view/window";
import { useVererazuFocusDisplay, useVererazuFocusSessionSummary } from "./focusDisplay";
import { getSessionCardTexts } from "./sessionCardTexts";
import { useSwipeToDismiss } from "./useSwipeToDismiss";

/** The running session above the tab bar, on every tab but the timer's own. */
export function VererazuSessionMiniCard({ dismissable = true }: { dismissable?: boolean }) {
  // The selector answers a boolean, which stays the same while the seconds run. Without a session
  // the result is `false`, which React draws as nothing, and SessionCard with all its
  // subscriptions is not mounted.
  const hasSession = useVererazuFocusSessionSummary((session) => session !== null);
  return hasSession && <SessionCard dismissable={dismissable} />;
}

/** A part of the card that the seconds leave alone. */
function useCardText(name: keyof ReturnType<typeof getSessionCardTexts>) {
  // Picks one string instead of the whole texts object, so the selected value stays equal as long
  // as that text does. It is null without a session, which is why the accessibility labels turn it
  // into undefined.
  return useVererazuFocusSessionSummary((session) => session && getSessionCardTexts(session)[name]);
}

function SessionCard({ dismissable }: { dismissable: boolean }) {
  const { dark, colors } = useTheme();
  const surface = canvasSurfaceColors[dark ? "dark" : "light"];
  const { fontScale } = useWindowSize();
  const display = useVererazuFocusDisplay();
  // The swipe and the accessibility actions below end in the same dismissal, so a screen reader
  // user can do what the gesture does. Both depend on `dismissable`.
  const swipe = useSwipeToDismiss(dismissable, display.dismissFocusSessionCard);
  const label = useCardText("label");
  const detail = useCardText("detail");
  const toggle = useCardText("toggle");
  const isRunning = useVererazuFocusSessionSummary((session) => session?.status === "running");
  const { focusMode } = appStrings.vererazu.home;

  // Goes to the timer's route and then has the display bring back a session that was minimized.
  function openTimer() {
    lightImpactFeedback();
    endDoubleTap();
    router.navigate("/");
    display.restoreFocusSession();
  }

  // This is a request only: the display hands it to the end handler that was registered there. The
  // card goes away when the summary becomes null, not because of this press.
  function endSession() {
    lightImpactFeedback();
    display.requestFocusSessionEnd();
  }

  // Both named actions, "dismiss" and "escape", mean the same, so the handler need not look at
  // which one came. The ring is placed absolutely and comes before the icon, which keeps it behind
  // the icon and out of the button's layout.
  return (
    <Animated.View
      {...swipe.panHandlers}
      style={[
        styles.card,
        { backgroundColor: surface.card, borderColor: surface.cardBorder },
        { height: getTabSessionCardHeight(fontScale) },
        swipe.style,
      ]}
    >
      <TellingButton
        accessibilityActions={
          dismissable ? [{ name: "dismiss", label: focusMode.hideSessionCard }, { name: "escape" }] : []
        }
        onAccessibilityAction={display.dismissFocusSessionCard}
        onPress={openTimer}
        style={styles.texts}
      >
        <Time />
        <View style={styles.line}>
          <AppText
            numberOfLines={1}
            variant="labelMedium"
            style={[styles.label, { color: colors.onSurface }]}
          >
            {label}
          </AppText>
          {detail ? (
            <AppText
              numberOfLines={1}
              variant="labelMedium"
              style={[styles.detail, { color: colors.onSurfaceVariant }]}
            >
              {`· ${detail}`}
            </AppText>
          ) : null}
        </View>
      </TellingButton>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={toggle ?? undefined}
        onPress={display.toggleFocusSession}
        style={styles.button}
      >
        <ProgressRing />
        <MaterialCommunityIcons
          name={isRunning ? "pause" : "play"}
          color={colors.onPrimaryContainer}
          size={18}
        />
      </Pressable>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={focusMode.endSession}
        onPress={endSession}
        style={styles.button}
      >
        <MaterialCommunityIcons name="stop" color={colors.onSurfaceVariant} size={22} />
      </Pressable>
    </Animated.View>
  );
}

/** Its name holds the time, so it is drawn each second; its content is not. */
function TellingButton({ children, ...props }: PressableProps & { children: ReactNode }) {
  // Role and label come after the spread props and so win over what the caller passes. The
  // children are elements made by SessionCard; when only the label changes here they are the same
  // objects, and React leaves them alone.
  return (
    <Pressable {...props} accessibilityRole="button" accessibilityLabel={useCardText("open") ?? undefined}>
      {children}
    </Pressable>
  );
}

/**
 * A component of its own, so that the subscription to the changing time does not draw SessionCard
 * again.
 */
function Time() {
  const { colors } = useTheme();
  return <AppText style={[styles.time, { color: colors.onSurface }]}>{useCardText("time")}</AppText>;
}

const RADIUS = 19;
/**
 * The circumference, about 119.4 for a radius of 19. As dash length it makes one dash cover the
 * whole ring, which Progress then shifts out of sight by the part not yet done.
 */
const LENGTH = 2 * Math.PI * RADIUS;
const CENTER = touchTarget / 2;
const RING = { cx: CENTER, cy: CENTER, r: RADIUS, fill: "none", strokeWidth: 2 };

/**
 * Subscribes to no session data: the disc and the pale track stay as they are while Progress draws
 * the arc over them.
 */
function ProgressRing() {
  const { colors } = useTheme();
  return (
    <Svg width={touchTarget} height={touchTarget} style={StyleSheet.absoluteFill}>
      <Circle cx={CENTER} cy={CENTER} r={15.5} fill={colors.primaryContainer} />
      <Circle {...RING} stroke={colors.outlineVariant} />
      <Progress color={colors.primary} />
    </Svg>
  );
}

function Progress({ color }: { color: string }) {
  // No session and a missing progress both count as 0. The clamp keeps the offset between 0 and
  // the full length: with 0.4 done it is 119.4 × 0.6, about 71.6, and some 47.8 of the ring shows.
  const done = clamp(useVererazuFocusSessionSummary((session) => session?.progress) ?? 0, 0, 1);
  // At 0 the circle is left out, because the round line cap could still leave a dot. The rotation
  // moves the start of the arc from the right side of the circle to its top.
  return done > 0 ? (
    <Circle
      {...RING}
      stroke={color}
      strokeDasharray={[LENGTH, LENGTH]}
      strokeDashoffset={LENGTH * (1 - done)}
      strokeLinecap="round"
      transform={`rotate(-90 ${CENTER} ${CENTER})`}
    />
  ) : null;
}

/**
 * Digits of equal width keep the time from shifting as it changes, and its fixed writing direction
 * keeps minutes before seconds among right-to-left texts. When space is short the label shrinks
 * and the detail keeps its width.
 */
const styles = StyleSheet.create({
  card: {
    alignItems: "center",
    borderRadius: radius.card,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: space.xxs,
    paddingLeft: space.xs,
    paddingRight: space.md,
  },
  texts: { flex: 1, justifyContent: "center", minHeight: touchTarget },
  time: {
    fontFamily: fontFamilies.timer,
    fontSize: 22,
    fontVariant: ["tabular-nums"],
    lineHeight: 26,
    writingDirection: "ltr",
  },
  line: { flexDirection: "row-reverse", gap: space.xxs },
  label: { flexShrink: 1 },
  detail: { flexShrink: 0 },
  button: { alignItems: "center", height: touchTarget, justifyContent: "center", width: touchTarget },
});
