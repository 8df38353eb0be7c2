/*
 * Lets the user pick a study time: no limit, a preset, or a time typed as hours and minutes. The
 * component holds no state; the parent owns both the minutes and the typed text, and a non-null
 * typed text is what marks the custom row and shows the two fields. Picking a row reports both
 * values, while typing reports text through onTyped alone, so the parent has to turn that text
 * into minutes.
 */
import { View } from "react-native";
import { parseStudyTime, STUDY_TIME_PRESETS } from "@/cards/scheduling/studyState";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { westernDigits } from "@/core/texts/westernDigits";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { CardTextField } from "@/study/text/CardTextField";

const texts = cardsStrings.study;
/**
 * Starting time for the custom row when there is no limit yet; the fields then open with "1" and
 * "0".
 */
const USUAL_MINUTES = 60;

export interface TypedTime {
  hours: string;
  minutes: string;
}

/**
 * Splits without padding: 65 minutes become "1" and "5".
 */
export function typedTimeOf(minutes: number): TypedTime {
  return { hours: String(Math.floor(minutes / 60)), minutes: String(minutes % 60) };
}

interface Props {
  /** Null for no limit. */
  minutes: number | null;
  /**
   * Null while a preset or no limit is chosen.
   */
  typed: TypedTime | null;
  onMinutes: (minutes: number | null) => void;
  onTyped: (typed: TypedTime | null) => void;
  onDone: () => void;
  onFieldsShown: () => void;
}

export function StudyTimeChoice({ minutes, typed, onMinutes, onTyped, onDone, onFieldsShown }: Props) {
  // Both fields turn red together, since the time is judged as a whole, and the keyboard's done
  // key does nothing while this holds.
  const isInvalid = typed !== null && parseStudyTime(typed.hours, typed.minutes) === null;

  // A preset clears the typed text, which hides the fields; only the custom row fills them from
  // the value.
  function choose(value: number | null, isOwn = false) {
    selectionFeedback();
    onMinutes(value);
    onTyped(isOwn && value ? typedTimeOf(value) : null);
  }

  const field = (time: TypedTime, part: keyof TypedTime, label: string) => (
    <View style={layout.fill}>
      <CardTextField
        figure
        selectTextOnFocus
        label={label}
        keyboardType="number-pad"
        returnKeyType="done"
        maxLength={2}
        error={isInvalid}
        value={time[part]}
        onChangeText={(text) => onTyped({ ...time, [part]: westernDigits(text) })}
        onSubmitEditing={() => isInvalid || onDone()}
      />
    </View>
  );

  return (
    <>
      <StudyText tone="muted">{texts.timeHint}</StudyText>
      <EditorChoiceGroup>
        {[null, ...STUDY_TIME_PRESETS].map((preset) => (
          <EditorChoiceRow
            key={preset}
            label={preset ? texts.minutes(preset) : texts.openTime}
            selected={!typed && minutes === preset}
            onPress={() => choose(preset)}
          />
        ))}
        <EditorChoiceRow
          label={texts.customTime}
          selected={typed !== null}
          onPress={() => typed || choose(minutes ?? USUAL_MINUTES, true)}
        />
      </EditorChoiceGroup>
      {typed ? (
        <KeyboardRevealGroup onLayout={onFieldsShown} style={layout.tight}>
          <View style={layout.row}>
            {field(typed, "hours", texts.hours)}
            {field(typed, "minutes", texts.minutePart)}
          </View>
          <StudyText tone="error">{isInvalid ? texts.timeInvalid : "\u00A0"}</StudyText>
        </KeyboardRevealGroup>
      ) : null}
    </>
  );
}
