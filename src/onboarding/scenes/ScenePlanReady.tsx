/*
 * Presents the finished plan as a card with a title and its lines, and an optional note
 * underneath. The parts enter one after another from top to bottom, each delay counted from the
 * part's place. A screen reader gets the whole scene as one element with one joined sentence, so
 * it need not wait for the entrances.
 */
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { Entrance } from "@/onboarding/look/Entrance";
import { onboardingSceneColors as colors, sceneTextGlow } from "@/onboarding/look/sceneColors";
import { sceneCard } from "./sceneCard";

/**
 * Matched to the lines by position; a fourth line and those after it get "check".
 */
const LINE_ICONS = ["cards-outline", "history", "crown-outline"];
const ENTRANCE_MS = 380;
/**
 * Shorter than an entrance, so each part starts 120 ms before the previous one has ended. With
 * three lines they start at 260, 520 and 780 ms, and the note at 1040 ms.
 */
const STAGGER_MS = 260;
const RISE = 25;

interface Props {
  title: string;
  /**
   * Each text is also its row's key, so no two may be equal. An empty list leaves out the lines'
   * container, and with it the card's gap.
   */
  lines: readonly string[];
  /**
   * Null or empty draws nothing and is filtered out of the spoken label, which then ends with the
   * last line.
   */
  note?: string | null;
}

export function ScenePlanReady({ title, lines, note }: Props) {
  return (
    <View accessible aria-label={[title, ...lines, note].filter(Boolean).join(". ")} style={styles.scene}>
      <Entrance duration={320} style={styles.card}>
        <Entrance duration={ENTRANCE_MS} rise={RISE} style={styles.row}>
          <View style={[styles.disc, styles.check]}>
            <Icon color={colors.actionInk} size={14} source="check-bold" />
          </View>
          <AppText numberOfLines={2} style={styles.title}>
            {title}
          </AppText>
        </Entrance>
        {lines.length > 0 ? (
          <View style={styles.lines}>
            {lines.map((line, index) => (
              <Entrance
                delay={(index + 1) * STAGGER_MS}
                duration={ENTRANCE_MS}
                rise={RISE}
                key={line}
                style={styles.row}
              >
                <View style={[styles.disc, styles.socket]}>
                  <Icon color={colors.gold} size={13} source={LINE_ICONS[index] ?? "check"} />
                </View>
                <AppText numberOfLines={3} style={styles.line}>
                  {line}
                </AppText>
              </Entrance>
            ))}
          </View>
        ) : null}
      </Entrance>
      {note ? (
        <Entrance delay={(lines.length + 1) * STAGGER_MS} duration={ENTRANCE_MS} rise={RISE}>
          <AppText numberOfLines={2} style={styles.note}>
            {note}
          </AppText>
        </Entrance>
      ) : null}
    </View>
  );
}

/**
 * `disc` is a circle because its radius of 13 is half its size; change them together.
 */
const styles = StyleSheet.create({
  scene: { gap: space.xs },
  card: { ...sceneCard, gap: space.sm, padding: space.md },
  lines: { gap: 10 },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: 10 },
  disc: { alignItems: "center", borderRadius: 13, height: 26, justifyContent: "center", width: 26 },
  check: { backgroundColor: colors.gold },
  socket: { backgroundColor: colors.goldSoft, borderColor: colors.socketEdge, borderWidth: 1 },
  title: { color: colors.ink, flex: 1, fontFamily: fontFamilies.bold, fontSize: 17, lineHeight: 25 },
  line: { color: colors.inkSoft, flex: 1, fontFamily: fontFamilies.medium, fontSize: 14.5, lineHeight: 21 },
  note: { ...sceneTextGlow(), color: colors.inkQuiet, fontSize: 13.5, lineHeight: 20, textAlign: "center" },
});
