/*
 * Draws the form that creates or edits a habit from a draft its owner holds, and hands each change
 * back as a new draft. Title and goal are typed in the form itself; the other settings are rows
 * that ask the owner to open an option, which HabitSettings then draws while the form stays
 * mounted but hidden. A refused save arrives as a focusRequest, which leads either to a text field
 * or to the option page of the field at fault. The focused field and the measured positions are
 * kept in refs, so the field can be scrolled into view again when the layout or viewport changes.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Keyboard, StyleSheet, type TextInput, View } from "react-native";
import { EditorOptionGroup, EditorOptionRow } from "@/core/kit/EditorOptionRow";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitFieldError, HabitText } from "@/habits/parts/HabitText";
import { kindIcons } from "@/habits/parts/kindIcons";
import { MAX_HABIT_GOAL_LENGTH, MAX_HABIT_TITLE_LENGTH } from "@/habits/records/habit";
import type { HabitDraft, HabitDraftErrors, HabitDraftField } from "@/habits/rules/habitDraft";
import { HabitExampleInput } from "./HabitExampleInput";
import {
  HABIT_OPTIONS,
  habitFieldError,
  type HabitOption,
  habitOptionTitle,
  habitOptionValue,
  isSettledOption,
  OPTION_FIELDS,
} from "./habitOptions";
import { HabitSettings } from "./HabitSettings";

interface Props {
  /** The owner keeps it, and gets a whole new one at every change. */
  draft: HabitDraft;
  /**
   * True for an existing habit: it decides which options are settled and shown locked, and moves
   * the kind row out of the extra options.
   */
  editing: boolean;
  /** Offers the setback rule, which only a habit that came with one has. */
  setbackPolicy?: boolean;
  disabled: boolean;
  errors: HabitDraftErrors;
  /** A new record for every save that found errors. */
  focusRequest: { field: HabitDraftField } | null;
  option: HabitOption | null;
  today: LocalDayKey;
  viewportHeight?: number;
  onChange: (draft: HabitDraft) => void;
  onOptionChange: (option: HabitOption | null) => void;
  /** Asks the owner to scroll to a place in the form. */
  onReveal: (y: number) => void;
  onTimeInteractionChange?: (isTouched: boolean) => void;
}

const texts = appStrings.habits;

/**
 * Limits and wording of the typed fields; the examples are looked up by the draft's kind, so they
 * change with it.
 */
const TEXT_FIELDS = {
  title: { label: texts.name, examples: texts.nameExamples, maxLength: MAX_HABIT_TITLE_LENGTH },
  goal: { label: texts.goal, examples: texts.goalExamples, maxLength: MAX_HABIT_GOAL_LENGTH },
};
type TextField = keyof typeof TEXT_FIELDS;

/**
 * The kind has no entry, because its icon depends on which kind the draft holds.
 */
const ICONS = {
  target: "flag-outline",
  days: "calendar-week-outline",
  reminder: "bell-outline",
  backfill: "history",
  setback: "weather-sunset-up",
};

export function HabitEditor({
  draft,
  editing,
  setbackPolicy = false,
  disabled,
  errors,
  focusRequest,
  option,
  today,
  viewportHeight = 0,
  onChange,
  onOptionChange,
  onReveal,
  onTimeInteractionChange,
}: Props) {
  const [hasMore, setMore] = useState(false);
  const inputs = useRef<Partial<Record<TextField, TextInput | null>>>({});
  // Each field's top within the form, filled in by onLayout and 0 until then.
  const positions = useRef({ title: 0, goal: 0 });
  // The field to keep in view. It is a ref because it only steers scrolling and need not cause a
  // render.
  const focused = useRef<TextField | null>(null);
  // An option that is settled while editing opens no page, even if the owner passes it; the form
  // shows instead.
  const page = option && !isSettledOption(option, editing) ? option : null;
  // Errors on the kind or the backfill open the extra options by themselves, since their rows
  // would otherwise be out of sight in a new habit.
  const isExpanded = hasMore || focusRequest?.field === "kind" || focusRequest?.field === "backfillDays";

  function attendTo(field: TextField) {
    focused.current = field;
    onReveal(positions.current[field]);
  }

  function openPage(next: HabitOption) {
    // Cleared before the keyboard closes: the viewport then changes its height, and keepInView
    // would otherwise scroll to a field that the option page is hiding.
    focused.current = null;
    Keyboard.dismiss();
    if (!isSettledOption(next, editing)) onOptionChange(next);
  }

  // An effect event sees the draft and callbacks of the latest render, so the effect below needs
  // only focusRequest as its dependency and does not pull the focus back at every typed character.
  const leadTo = useEffectEvent((field: HabitDraftField) => {
    if (field === "title" || field === "goal") {
      inputs.current[field]?.focus();
      attendTo(field);
    } else {
      // Every field besides title and goal must belong to an option in OPTION_FIELDS; the
      // assertion relies on that. The weekdays, for example, lead to the days page.
      openPage(HABIT_OPTIONS.find((key) => OPTION_FIELDS[key] === field)!);
    }
  });
  useEffect(() => {
    if (!focusRequest) return;
    // A frame later, when the error has taken its room.
    const frame = requestAnimationFrame(() => leadTo(focusRequest.field));
    return () => cancelAnimationFrame(frame);
  }, [focusRequest]);

  // Runs when the viewport changes its height, as it can when the keyboard opens, and does nothing
  // while no text field is focused.
  const keepInView = useEffectEvent(() => focused.current && attendTo(focused.current));
  useEffect(() => {
    const frame = requestAnimationFrame(() => keepInView());
    return () => cancelAnimationFrame(frame);
  }, [viewportHeight]);

  function textField(field: TextField) {
    const { label, examples, maxLength } = TEXT_FIELDS[field];
    return (
      <View
        style={styles.group}
        onLayout={({ nativeEvent }) => {
          // Measured again at each layout, because an error or a taller field above moves the ones
          // below.
          positions.current[field] = nativeEvent.layout.y;
          // A focused field that has just moved is followed to its new place.
          if (focused.current === field) attendTo(field);
        }}
      >
        <HabitText variant="labelLarge">{label}</HabitText>
        <HabitExampleInput
          ref={(input: TextInput | null) => void (inputs.current[field] = input)}
          accessibilityLabel={label}
          example={examples[draft.kind]}
          value={draft[field]}
          maxLength={maxLength}
          error={errors[field] !== undefined}
          disabled={disabled}
          onChangeText={(text) => onChange({ ...draft, [field]: text })}
          onFocus={() => attendTo(field)}
          onBlur={() => {
            // The other field may have taken the focus already; its mark must then stay, or that
            // field would no longer be kept in view.
            if (focused.current === field) focused.current = null;
          }}
        />
        <HabitFieldError>{habitFieldError(errors, field)}</HabitFieldError>
      </View>
    );
  }

  function optionRow(key: HabitOption) {
    const label = habitOptionTitle(key, draft);
    const value = habitOptionValue(key, draft);
    // A settled option gets a lock and no press handler, and its label reads out the value
    // together with the reason it is fixed.
    const action = isSettledOption(key, editing)
      ? { trailingIcon: "lock-outline", accessibilityLabel: `${label}: ${value}. ${texts.fixedTargetHint}` }
      : { disabled, onPress: () => openPage(key) };
    return (
      <EditorOptionRow
        icon={key === "kind" ? kindIcons[draft.kind] : ICONS[key]}
        label={label}
        value={value}
        {...action}
      />
    );
  }

  // The page of the days says by itself that none is chosen.
  const pageError =
    page && (page !== "days" || errors.weekdays === "daily")
      ? habitFieldError(errors, OPTION_FIELDS[page])
      : undefined;
  return (
    <View>
      {page ? (
        <View style={styles.group}>
          <HabitSettings
            option={page}
            draft={draft}
            editing={editing}
            disabled={disabled}
            today={today}
            onChange={onChange}
            onTimeInteractionChange={onTimeInteractionChange}
          />
          <HabitFieldError>{pageError}</HabitFieldError>
        </View>
      ) : null}
      {/* It stays under a page, so that its fields keep their cursors. */}
      <View style={[styles.form, page && styles.hidden]}>
        {textField("title")}
        {textField("goal")}
        <View style={styles.group}>
          <EditorOptionGroup>
            {optionRow("target")}
            {optionRow("days")}
            {optionRow("reminder")}
            {editing && optionRow("kind")}
            {editing && setbackPolicy && optionRow("setback")}
          </EditorOptionGroup>
          {editing ? null : (
            <HabitButton
              compact
              iconAfter
              icon={isExpanded ? "chevron-up" : "chevron-down"}
              aria-expanded={isExpanded}
              disabled={disabled}
              onPress={() => {
                endDoubleTap();
                setMore(!hasMore);
              }}
              style={styles.more}
            >
              {texts.moreOptions}
            </HabitButton>
          )}
          {!editing && isExpanded ? (
            <EditorOptionGroup>
              {optionRow("kind")}
              {optionRow("backfill")}
            </EditorOptionGroup>
          ) : null}
          {HABIT_OPTIONS.map((key) => (
            <HabitFieldError key={key}>{habitFieldError(errors, OPTION_FIELDS[key])}</HabitFieldError>
          ))}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.md },
  group: { gap: space.xs },
  more: { alignSelf: "center" },
  hidden: { display: "none" },
});
