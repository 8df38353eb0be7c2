/*
 * Draws the card on which the user picks how long the stillness lasts, as a radio group with one
 * row per entry of DISCONNECT_DURATIONS_SECONDS. The sheet keeps no state: a press hands the row's
 * seconds to onSelect, and the tick, the highlight and the dividers follow from the selected prop
 * on the next render. A caller that ignores onSelect therefore sees no change.
 */
import { Fragment } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { DISCONNECT_DURATIONS_SECONDS, type DisconnectDuration } from "./disconnectState";

const texts = appStrings.mentalExercises.disconnect;

interface Props {
  /**
   * Compared by identity with the listed durations, so exactly the row with this value is drawn as
   * chosen.
   */
  selected: DisconnectDuration;
  onSelect(seconds: DisconnectDuration): void;
}

export function DisconnectSetupSheet({ selected, onSelect }: Props) {
  return (
    <View style={styles.sheet}>
      <AppText accessibilityRole="header" style={styles.title} variant="titleLarge">
        {texts.setupTitle}
      </AppText>
      <AppText style={styles.hint} variant="bodyMedium">
        {texts.setupHint}
      </AppText>
      <View role="radiogroup" style={styles.options}>
        {DISCONNECT_DURATIONS_SECONDS.map((seconds, index) => {
          const isChosen = seconds === selected;
          // The divider above a row vanishes when it touches the highlight from either side. With
          // the middle one of three rows chosen, row 1 hides its divider because it is chosen
          // itself, and row 2 because the row before it is. For row 0 the lookup at -1 gives
          // undefined, which matches no duration, and no divider is drawn there anyway.
          const bordersChosen = isChosen || DISCONNECT_DURATIONS_SECONDS[index - 1] === selected;
          return (
            <Fragment key={seconds}>
              {index > 0 ? <View style={[styles.divider, bordersChosen && styles.unseen]} /> : null}
              <Pressable
                aria-checked={isChosen}
                aria-label={texts.durationLabel(texts.durations[seconds], isChosen)}
                onPress={() => onSelect(seconds)}
                role="radio"
                style={[styles.option, isChosen && styles.chosen]}
              >
                <AppText
                  style={[styles.label, { color: isChosen ? night.text : night.secondary }]}
                  variant="titleMedium"
                >
                  {texts.durations[seconds]}
                </AppText>
                <View style={styles.check}>
                  {isChosen ? <Icon color={night.sage} size={22} source="check" /> : null}
                </View>
              </Pressable>
            </Fragment>
          );
        })}
      </View>
    </View>
  );
}

/**
 * Choosing a row must not move anything: an unseen divider keeps its height because just its
 * opacity changes, and the check column stays 24 wide with or without its 22 wide icon.
 */
const styles = StyleSheet.create({
  sheet: {
    backgroundColor: night.sheet,
    borderColor: night.border,
    borderRadius: radius.sheet,
    borderWidth: 1,
    gap: space.xxs,
    padding: space.lg,
  },
  title: { color: night.text, fontFamily: fontFamilies.bold },
  hint: { color: night.secondary, marginBottom: space.xs },
  options: { backgroundColor: night.option, borderRadius: radius.row },
  option: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    minHeight: touchTarget,
    paddingHorizontal: space.md,
  },
  chosen: { backgroundColor: night.calmRing },
  label: { flex: 1 },
  check: { width: 24 },
  divider: { backgroundColor: night.border, height: StyleSheet.hairlineWidth, marginHorizontal: space.md },
  unseen: { opacity: 0 },
});
