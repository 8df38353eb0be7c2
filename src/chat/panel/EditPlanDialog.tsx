/*
 * Lets the user reword or retime the actions of a plan before they run. The plan's actions are
 * copied into local state, each field merges its change into that copy, and saving hands the whole
 * list to `onSave`, untouched actions included. Which fields an action gets is decided from the
 * original and not from the copy, so an edit can't make its own field vanish.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import type { ActionArgs, WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { dayLabel } from "@/chat/receipts/dayLabel";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { useUnsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { EditorChoiceGroup, EditorOptionRow } from "@/core/kit/EditorOptionRow";
import { PlanningDateField } from "@/core/kit/PlanningDateField";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { twelveHourClock } from "@/core/texts/durations";
import { toLocalDayKey } from "@/core/time/days";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { listWheelValues } from "@/core/wheels/wheelValues";
import { WheelRow, withHeldValue } from "@/planning/editor/editorParts";
import { CardTextField } from "@/study/text/CardTextField";
import { editableParts } from "./editableParts";

const texts = appStrings.smartWyla.editPlan;
/**
 * Minutes since midnight: 1425 is 23 × 60 + 45, or 23:45, the last quarter before the day would
 * start over.
 */
const QUARTER_HOURS = { min: 0, max: 1425, step: 15 };
const MAX_TITLE = 200;

interface Props {
  visible: boolean;
  plan: WylaPlan | undefined;
  busy: boolean;
  onSave: (actions: WylaAction[]) => void;
  onDismiss: () => void;
}

/** Another title, day or time for what he is about to do, in place of a second request to him. */
export const EditPlanDialog = freshDialog(function EditPlan({
  visible,
  plan,
  busy,
  onSave,
  onDismiss,
}: Props) {
  // Filled on the first render only, so a plan swapped in while this stays mounted would not reach
  // it. The index lookups below need both lists to keep the same length and order.
  const [actions, setActions] = useState(() => [...(plan?.actions ?? [])]);
  // A title of spaces alone trims to "" and blocks saving, while an action that offers no text
  // never does. Without a plan the list is empty and the callback doesn't run, hence `plan!`.
  const isBlank = actions.some(
    (action, index) => editableParts(plan!.actions[index]!).includes("text") && !action.args.text?.trim(),
  );
  // Compared as text: a title changed from "A" to "B" and back counts as unchanged, because
  // spreading over an existing key keeps its position.
  const { leave, question } = useUnsavedQuestion(
    () => JSON.stringify(actions) !== JSON.stringify(plan?.actions ?? []),
  );
  const dismiss = () => leave(onDismiss);
  // Merges into new objects and leaves the plan's own alone, or the comparison above would find no
  // difference. `{ text: "A", time: 540 }` changed by `{ time: 555 }` keeps its text.
  const change = (at: number, args: ActionArgs) =>
    setActions(
      actions.map((action, index) =>
        index === at ? { ...action, args: { ...action.args, ...args } } : action,
      ),
    );
  return (
    <GlassDialog
      stickyActions
      actions={[
        {
          label: texts.save,
          tone: "primary",
          loading: busy,
          disabled: busy || isBlank,
          // Titles go out as typed; trimming serves only the check for blanks.
          onPress: () => onSave(actions),
        },
        { label: texts.back, disabled: busy, onPress: dismiss },
      ]}
      dismissable={!busy}
      onDismiss={dismiss}
      title={texts.title}
      visible={visible}
    >
      <View style={styles.actions}>
        {plan?.actions.map((action, index) => (
          <ActionFields
            key={index}
            original={action}
            args={actions[index]!.args}
            onChange={(args) => change(index, args)}
          />
        ))}
      </View>
      {question}
    </GlassDialog>
  );
});

interface FieldsProps {
  original: WylaAction;
  args: ActionArgs;
  onChange: (args: ActionArgs) => void;
}

function ActionFields({ original, args, onChange }: FieldsProps) {
  const [showsCalendar, setShowsCalendar] = useState(false);
  // Read once, so the earliest day offered stays put if midnight passes meanwhile.
  const [today] = useState(() => toLocalDayKey(Date.now()));
  const parts = editableParts(original);
  // Must come after the hooks, which React needs in the same order on every render.
  if (parts.length === 0) return null;
  const time = args.time ?? 0;
  return (
    <View style={styles.fields}>
      {parts.includes("text") ? (
        <CardTextField
          label={appStrings.smartWyla.control.actions[original.kind]}
          maxLength={MAX_TITLE}
          multiline
          onChangeText={(text) => onChange({ text })}
          value={args.text ?? ""}
        />
      ) : null}
      {parts.includes("date") || parts.includes("time") ? (
        <EditorChoiceGroup>
          {parts.includes("date") ? (
            <EditorOptionRow
              icon="calendar-blank-outline"
              label={texts.day}
              onPress={withTick(() => setShowsCalendar(!showsCalendar))}
              value={dayLabel(args.date ?? "")}
            />
          ) : null}
          {parts.includes("time") ? (
            <WheelRow>
              <WheelValueField
                {...QUARTER_HOURS}
                formatValue={(minutes) => {
                  // Split at the space, so that the wheel can set the suffix apart from the
                  // digits; without a space the suffix is undefined.
                  const [value = "", suffix] = twelveHourClock(minutes).split(" ");
                  return { value, suffix };
                }}
                label={texts.time}
                onChange={(next) => onChange({ time: next })}
                options={withHeldValue(listWheelValues(QUARTER_HOURS), time)}
                value={time}
              />
            </WheelRow>
          ) : null}
        </EditorChoiceGroup>
      ) : null}
      {showsCalendar ? (
        <PlanningDateField
          allowUnscheduled={false}
          compact
          minDay={today}
          onChange={(date) => {
            onChange({ date });
            setShowsCalendar(false);
          }}
          showShortcuts={false}
          value={args.date ?? null}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ actions: { gap: space.lg }, fields: { gap: space.sm } });
