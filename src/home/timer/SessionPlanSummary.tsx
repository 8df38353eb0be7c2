/*
 * Shows a plan summary in one line, or its fallback text where the summary would need more room.
 * The outer view reports its width, and from then on two transparent copies of the summary are
 * laid out at that width, one free to wrap and one held to a single line. Equal heights mean that
 * the summary fits. Until both heights have settled, the visible text keeps its place at zero
 * opacity, so no reader sees a text that is then swapped.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useSettledLayout } from "@/core/kit/useSettledLayout";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics, sceneTextHalo } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { useWindowSize } from "@/platform/view/window";

/**
 * These names serve as React keys of the two copies and as fields of `snapshot`, so a renamed slot
 * must change in `fits` as well.
 */
const SLOTS = ["full", "single"] as const;

interface Props {
  summary: string;
  /** Shown where the summary needs more than a line. */
  fallback: string;
  /** For whoever hears the plan: its signs and single letters in words. */
  spoken?: string;
}

export function SessionPlanSummary({ summary, fallback, spoken }: Props) {
  const mode = useTheme().dark ? "dark" : "light";
  const { fontScale } = useWindowSize();
  const [width, setWidth] = useState(0);
  // With equal texts there is nothing to choose, so no copies are mounted and the text shows at
  // once.
  const measures = summary !== fallback;
  // Holds what can change the wrapping. A new width, font scale or summary gives a new key, which
  // remounts the copies and asks for fresh heights.
  const layoutKey = `${width}:${fontScale}:${summary}`;
  const { ready, snapshot, onLayout } = useSettledLayout({
    layoutKey,
    requiredSlots: SLOTS,
    inputsReady: width > 0,
  });
  // Half a unit absorbs rounding: 20.3 against a single line of 20 still fits, 40 against 20 does
  // not. A null snapshot counts as not fitting.
  const fits = snapshot !== null && snapshot.full.height <= snapshot.single.height + 0.5;
  const isHidden = measures && !ready;
  // Above 1.3 the visible text may take two lines, and the frame reserves both. The copies still
  // compare against one line, so a summary that would wrap gives way to the fallback here too.
  const lines = fontScale > 1.3 ? 2 : 1;
  const color = capsuleSurfaceColors[mode].sceneInk;

  return (
    <View
      accessible={spoken !== undefined}
      aria-label={spoken}
      role={spoken === undefined ? undefined : "group"}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[styles.frame, { minHeight: capsuleTextMetrics.lineHeight * fontScale * lines }]}
    >
      {measures && width > 0 ? (
        // Mounted anew: a text of the same size would not tell its layout again.
        <View
          key={layoutKey}
          aria-hidden
          importantForAccessibility="no-hide-descendants"
          style={styles.measures}
        >
          {SLOTS.map((slot) => (
            <AppText
              key={slot}
              numberOfLines={slot === "single" ? 1 : undefined}
              onLayout={onLayout(slot)}
              style={styles.text}
            >
              {summary}
            </AppText>
          ))}
        </View>
      ) : null}
      <AppText
        aria-hidden={isHidden}
        numberOfLines={lines}
        style={[styles.text, sceneTextHalo[mode], { color }, isHidden && styles.hidden]}
      >
        {!measures || fits ? summary : fallback}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flexGrow: 1, flexShrink: 1, justifyContent: "center", minWidth: 0 },
  measures: { left: 0, opacity: 0, pointerEvents: "none", position: "absolute", right: 0, top: 0 },
  text: { ...capsuleTextMetrics, fontFamily: fontFamilies.medium, textAlign: "center" },
  hidden: { opacity: 0 },
});
