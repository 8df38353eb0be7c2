/*
 * Renders the editor's pages for the reminder, the focus plan and the focus already spent. The
 * first two read the form from the store's signal and write back through editor.change, so a
 * choice is in the form at once and waits there for the save. The activity page is read-only and
 * shows what it is handed.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { EditorChoiceGroup } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { twelveHourClock } from "@/core/texts/durations";
import { toLocalDayKey } from "@/core/time/days";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { listWheelValues } from "@/core/wheels/wheelValues";
import type { IntentionPathActivity } from "@/intentions/records/path";
import { TagDot } from "@/intentions/tags/TagDot";
import { focusPlanOfSettings } from "@/planning/model/planningFocusPlan";
import { formatShortPlanningDate } from "@/planning/planningWording";
import { EditorNote, PageButton, WheelRow, withHeldValue } from "./editorParts";
import type { EditorStore } from "./editorStore";
import { type IntentionForm, isReminderPast, switchReminder } from "./intentionForm";
import { PlanningFocusPlanFields } from "./PlanningFocusPlanFields";

const texts = appStrings.planning.editor;
/**
 * Minutes of the day: 1425 is 23:45, and one more step, 1440, would be midnight of the next day.
 */
const QUARTER_HOURS = { min: 0, max: 1425, step: 15 };

export function ReminderPage({ editor }: { editor: EditorStore }) {
  const form = useSignal(editor.state, (state) => state.form);
  const { hasReminder, reminderMinutes } = form;
  // As of the last change on this page.
  const [now, setNow] = useState(() => new Date());
  // Renewing now with the change lets the note about a passed reminder go by the time of that
  // change; otherwise it would keep the time at which the page was opened.
  function change(next: IntentionForm) {
    setNow(new Date());
    editor.change(next);
  }
  return (
    <>
      <EditorChoiceGroup>
        <SettingsRow
          accessory="switch"
          title={texts.reminderLabel}
          checked={hasReminder}
          onPress={() => {
            selectionFeedback();
            // The clock is read afresh because the page may have been open for a while. For
            // something planned once, today, opened at 14:05 and switched on at 14:20, a held 9:00
            // moves to 14:30; the older time would give 14:15, already past.
            change(switchReminder(form, new Date()));
          }}
        />
        {hasReminder ? (
          <WheelRow>
            <WheelValueField
              {...QUARTER_HOURS}
              label={texts.reminderTimeLabel}
              accessibilityLabel={texts.reminderTimeAccessibility}
              options={withHeldValue(listWheelValues(QUARTER_HOURS), reminderMinutes)}
              value={reminderMinutes}
              formatValue={(minutes) => {
                // The clock text is cut at its space into value and suffix. split gives at least
                // one part, so the empty default just satisfies the types.
                const [value = "", suffix] = twelveHourClock(minutes).split(" ");
                return { value, suffix };
              }}
              onChange={(minutes) => change({ ...form, reminderMinutes: minutes })}
            />
          </WheelRow>
        ) : null}
      </EditorChoiceGroup>
      {hasReminder && isReminderPast(form, now) ? <EditorNote>{texts.reminderPassed}</EditorNote> : null}
    </>
  );
}

export function FocusPage({ editor }: { editor: EditorStore }) {
  // Null stands for the current settings: the fields then show a plan made from them, and the form
  // keeps null until a field changes. The button sets null again and so drops the intention's own
  // plan.
  const plan = useSignal(editor.state, (state) => state.form.focusPlan);
  const settings = useAppPreferences((preferences) => preferences.vererazuSettings);
  return (
    <>
      <PlanningFocusPlanFields
        plan={plan ?? focusPlanOfSettings(settings)}
        onChange={(focusPlan) => editor.change({ focusPlan })}
      />
      {plan ? (
        <PageButton onPress={() => editor.change({ focusPlan: null })}>
          {appStrings.planning.focusPlan.useCurrent}
        </PageButton>
      ) : null}
    </>
  );
}

export function ActivityPage({
  activity: { sessions, totalFocusSeconds },
}: {
  activity: IntentionPathActivity;
}) {
  // The total arrives with the sessions and is not summed here. A session that runs past midnight
  // is listed under the local day on which it began.
  const { duration, session: line, summary } = texts.activity;
  return (
    <>
      <SectionLabel>{summary(duration(totalFocusSeconds), sessions.length)}</SectionLabel>
      <EditorChoiceGroup>
        {sessions.map(({ id, category, startedAt, actualDurationSeconds }) => (
          <View key={id} style={styles.session}>
            <TagDot color={category.color} />
            <AppText variant="bodyMedium" style={styles.sessionText}>
              {line(formatShortPlanningDate(toLocalDayKey(startedAt)), duration(actualDurationSeconds))}
            </AppText>
          </View>
        ))}
      </EditorChoiceGroup>
    </>
  );
}

/**
 * The dot comes first in the markup, and row-reverse puts it at the far end of the row.
 */
const styles = StyleSheet.create({
  session: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 48,
    paddingHorizontal: space.md,
  },
  sessionText: { flex: 1 },
});
