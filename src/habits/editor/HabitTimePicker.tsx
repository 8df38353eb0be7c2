/*
 * Splits a time of day into an hour on a twelve-hour face, a minute and a half of the day, and
 * lets each be changed alone. It keeps no state: a choice is put together from the parts of the
 * current `minutes` and handed to `onChange`, and the owner must pass the new value back before
 * the selection follows. Touch and pointer events on the surrounding row are reported apart from
 * that and change no time.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitChoice } from "@/habits/parts/HabitChoice";
import { HabitText } from "@/habits/parts/HabitText";
import { TIME_WHEEL_HEIGHT, TimeWheel } from "./TimeWheel";

/**
 * The owner holds the time; `minutes` is expected from 0 to 1439, and choices made from such a
 * value stay in that range.
 */
interface Props {
  /** After midnight. */
  minutes: number;
  disabled?: boolean;
  onChange: (minutes: number) => void;
  /** While it is touched, a drag belongs to the wheels and not to the dialog round them. */
  onInteractionChange?: (isTouched: boolean) => void;
}

const texts = appStrings.habits;
const MIDDAY = 720;
/**
 * Row 0 reads "12" and stands for hour 0 of its half, so a row's index is the number of hours to
 * add.
 */
const HOURS = Array.from({ length: 12 }, (_, hour) => String(hour || 12));
const MINUTES = Array.from({ length: 60 }, (_, minute) => String(minute).padStart(2, "0"));

/** It reads from the left, as a clock's digits do. */
export function HabitTimePicker({ minutes, disabled = false, onChange, onInteractionChange }: Props) {
  // 1205 splits into minute 5, `inHalf` 485 and `half` 720, and the hour row is floor(485 / 60) =
  // 8. Choosing hour row 3 then gives 720 + 180 + 5 = 905: the minute and the half are kept.
  const minute = minutes % 60;
  const inHalf = minutes % MIDDAY;
  const half = minutes - inHalf;
  const begin = () => onInteractionChange?.(true);
  const end = () => onInteractionChange?.(false);
  return (
    // A browser's gestures ask before the touch begins; the pointer has entered by then.
    <View
      onTouchStart={begin}
      onTouchEnd={end}
      onTouchCancel={end}
      onPointerEnter={begin}
      onPointerLeave={end}
      style={styles.row}
    >
      <Column label={texts.hour}>
        <TimeWheel
          label={texts.hour}
          values={HOURS}
          selected={Math.floor(inHalf / 60)}
          disabled={disabled}
          onSelect={(hour) => onChange(half + 60 * hour + minute)}
        />
      </Column>
      <Column label={texts.minute}>
        <TimeWheel
          label={texts.minute}
          values={MINUTES}
          selected={minute}
          disabled={disabled}
          onSelect={(next) => onChange(minutes - minute + next)}
        />
      </Column>
      <Column label={texts.period}>
        <View style={styles.periods}>
          <HabitChoice
            compact
            label={texts.am}
            selected={half === 0}
            disabled={disabled}
            onPress={() => onChange(inHalf)}
          />
          <HabitChoice
            compact
            label={texts.pm}
            selected={half > 0}
            disabled={disabled}
            onPress={() => onChange(MIDDAY + inHalf)}
          />
        </View>
      </Column>
    </View>
  );
}

function Column({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View style={styles.column}>
      <HabitText variant="labelSmall" tone="muted" centred>
        {label}
      </HabitText>
      {children}
    </View>
  );
}

/**
 * The half-day choices take the wheels' height and the columns meet at their lower ends, so the
 * three stay level even when one label wraps.
 */
const styles = StyleSheet.create({
  row: { alignItems: "flex-end", flexDirection: "row", gap: space.sm },
  column: { flex: 1, gap: space.xxs },
  periods: { gap: space.xxs, height: TIME_WHEEL_HEIGHT },
});
