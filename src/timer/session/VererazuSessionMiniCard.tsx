import MaterialCommunityIcons from "@expo/vector-icons/MaterialCommunityIcons";
import { router } from "expo-router";
import { Animated, Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Svg, { Circle } from "react-native-svg";
import { clamp } from "@/core/clamp";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { getTabSessionCardHeight } from "@/core/kit/tabMetrics";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useWindowSize } from "@/platform/window";
import {
  type VererazuFocusSessionSummary,
  useVererazuFocusDisplay,
  useVererazuFocusSessionSummary,
} from "./focusDisplay";
import { getSessionCardTexts } from "./sessionCardTexts";
import { useSwipeToDismiss } from "./useSwipeToDismiss";

/** The running session above the tab bar, on every tab but the timer's own. */
export function VererazuSessionMiniCard({ dismissable = true }: { dismissable?: boolean }) {
  const session = useVererazuFocusSessionSummary();
  return session && <SessionCard session={session} dismissable={dismissable} />;
}

interface Props {
  session: VererazuFocusSessionSummary;
  dismissable: boolean;
}

function SessionCard({ session, dismissable }: Props) {
  const { dark, colors } = useTheme();
  const surface = canvasSurfaceColors[dark ? "dark" : "light"];
  const { fontScale } = useWindowSize();
  const display = useVererazuFocusDisplay();
  const swipe = useSwipeToDismiss(dismissable, display.dismissFocusSessionCard);
  const texts = getSessionCardTexts(session);
  const { focusMode } = appStrings.vererazu.home;

  function openTimer() {
    lightImpactFeedback();
    router.navigate("/");
    display.restoreFocusSession();
  }

  function endSession() {
    lightImpactFeedback();
    display.requestFocusSessionEnd();
  }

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
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={texts.open}
        accessibilityActions={
          dismissable ? [{ name: "dismiss", label: focusMode.hideSessionCard }, { name: "escape" }] : []
        }
        onAccessibilityAction={display.dismissFocusSessionCard}
        onPress={openTimer}
        style={styles.texts}
      >
        <AppText style={[styles.time, { color: colors.onSurface }]}>{texts.time}</AppText>
        <View style={styles.line}>
          <AppText
            numberOfLines={1}
            variant="labelMedium"
            style={[styles.label, { color: colors.onSurface }]}
          >
            {texts.label}
          </AppText>
          {texts.detail ? (
            <AppText
              numberOfLines={1}
              variant="labelMedium"
              style={[styles.detail, { color: colors.onSurfaceVariant }]}
            >
              {`· ${texts.detail}`}
            </AppText>
          ) : null}
        </View>
      </Pressable>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={texts.toggle}
        onPress={display.toggleFocusSession}
        style={styles.button}
      >
        <ProgressRing progress={session.progress} />
        <MaterialCommunityIcons
          name={session.status === "running" ? "pause" : "play"}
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

const RADIUS = 19;
const LENGTH = 2 * Math.PI * RADIUS;
const CENTER = touchTarget / 2;

function ProgressRing({ progress }: { progress: number }) {
  const { colors } = useTheme();
  const done = clamp(progress, 0, 1);
  const ring = { cx: CENTER, cy: CENTER, r: RADIUS, fill: "none", strokeWidth: 2 };
  return (
    <Svg width={touchTarget} height={touchTarget} style={StyleSheet.absoluteFill}>
      <Circle cx={CENTER} cy={CENTER} r={15.5} fill={colors.primaryContainer} />
      <Circle {...ring} stroke={colors.outlineVariant} />
      {done > 0 ? (
        <Circle
          {...ring}
          stroke={colors.primary}
          strokeDasharray={[LENGTH, LENGTH]}
          strokeDashoffset={LENGTH * (1 - done)}
          strokeLinecap="round"
          transform={`rotate(-90 ${CENTER} ${CENTER})`}
        />
      ) : null}
    </Svg>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: "center",
    borderRadius: radius.card,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: space.xxs,
    paddingEnd: space.md,
    paddingStart: space.xs,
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
