/*
 * Lets the user draft days and time for the weekly focus reminder and saves both together through
 * the preferences store. The form starts from the stored record and keeps its draft to itself
 * until then. A save that is granted closes the dialog; otherwise it stays open with a notice,
 * which comes from the form's own refusal or from the store's status. The outer component holds
 * the scroll offset, as the swipe that closes the dialog depends on it.
 */
import { useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { useTheme } from "react-native-paper";
import { GlassDialogActions } from "@/core/dialogs/GlassDialogActions";
import { GlassDialogHeader } from "@/core/dialogs/GlassDialogHeader";
import type { SwipeDialogContent } from "@/core/dialogs/SwipeDialogLayer";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { appStrings } from "@/core/texts/appStrings";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { hasSystemPages, openSystemPage } from "@/platform/links";
import { useAppPreferences } from "./AppPreferencesProvider";
import { FOCUS_REMINDER_TIME_STEP_MINUTES, getNextFocusReminderOccurrence } from "./focusReminder";
import { blockedText, clockText, clockTime } from "./focusReminderTexts";
import type { FocusReminderPermissionStatus } from "./preferencesState";

const texts = appStrings.preferences.focusReminder;
/**
 * The wheel ends one step before midnight, since 1440 would already be the next day's 0:00. A step
 * of 15 minutes, for example, would give 1425, which is 23:45.
 */
const LAST_TIME = 24 * 60 - FOCUS_REMINDER_TIME_STEP_MINUTES;

/**
 * Keyed by what `notice` can be: "days" and "permission" come from the form, "settings" and
 * "schedule" from the store's status.
 */
const NOTICES = {
  days: texts.chooseAtLeastOneDay,
  settings: blockedText,
  permission: texts.permissionRejected,
  schedule: texts.saveFailed,
};

interface Props {
  visible: boolean;
  onDismiss: () => void;
}

/** Where the user chooses days and time of the weekly focus reminder. */
export function FocusReminderSetupDialog({ visible, onDismiss }: Props) {
  // A ref, as it changes with every scroll event and nothing drawn depends on it. At 0 a downward
  // drag may move the dialog; at 40 it has to scroll the content back first.
  const scrollOffset = useRef(0);
  useEffect(() => {
    // The ref outlives the form, whose new scroll view starts at the top. Without this, a dialog
    // closed while scrolled down would refuse the drag when it opens again.
    if (visible) scrollOffset.current = 0;
  }, [visible]);
  return (
    <SwipeDismissableDialog
      visible={visible}
      onDismiss={onDismiss}
      canStartContentDrag={() => scrollOffset.current <= 0}
      style={styles.sheet}
    >
      {(dialog) => (
        <SetupForm
          {...dialog}
          onScroll={(offset) => {
            scrollOffset.current = offset;
          }}
        />
      )}
    </SwipeDismissableDialog>
  );
}

interface FormProps extends SwipeDialogContent {
  onScroll: (offset: number) => void;
}

/** Mounted anew each time the dialog opens. The buttons stay below what scrolls. */
function SetupForm({ androidScrollGesture, contentPanHandlers, dismiss, onScroll }: FormProps) {
  const { colors } = useTheme();
  const record = useAppPreferences((preferences) => preferences.focusReminderPreferences);
  const status = useAppPreferences((preferences) => preferences.focusReminderPermissionStatus);
  const configureFocusReminder = useAppPreferences((preferences) => preferences.configureFocusReminder);
  // Only the starting value: later changes to the record don't overwrite what the user is
  // choosing.
  const [timeMinutes, setTimeMinutes] = useState(record.timeMinutes);
  // Without stored days, today is preselected. getDay counts from 0 for Sunday, as the list of day
  // names does.
  const [weekdays, setWeekdays] = useState(() =>
    record.weekdays.length > 0 ? record.weekdays : [new Date().getDay()],
  );
  const [isSaving, setSaving] = useState(false);
  // Kept apart from the store's status, as it concerns this attempt only and goes when the dialog
  // closes.
  const [refusal, setRefusal] = useState<"days" | "permission" | null>(null);
  // The form's refusal goes before the store's status. Nothing shows during a save, so the same
  // notice coming back counts as a change and is scrolled into view again.
  const notice = isSaving ? null : (refusal ?? noticeOf(status));
  // Follows the draft, not the stored record, so the user sees the effect of a choice before
  // saving it.
  const next = getNextFocusReminderOccurrence({ timeMinutes, weekdays });

  const scrollView = useRef<ScrollView>(null);
  // The notice stands at the end of the content, where it could go unseen; the effect runs once it
  // has been rendered.
  useEffect(() => {
    if (notice) scrollView.current?.scrollToEnd();
  }, [notice]);

  function toggleDay(day: number) {
    selectionFeedback();
    // Another day answers only the complaint about missing days; a refused permission stays on
    // show until the next save.
    if (refusal === "days") setRefusal(null);
    // Builds a new array either way, since the current one may be the store's own and sort works
    // in place. Adding 1 to [0, 3] gives [0, 3, 1], sorted to [0, 1, 3].
    setWeekdays(
      weekdays.includes(day)
        ? weekdays.filter((other) => other !== day)
        : [...weekdays, day].sort((a, b) => a - b),
    );
  }

  function chooseTime(minutes: number) {
    setTimeMinutes(minutes);
    // On most phones the next reminder stands below the fold.
    scrollView.current?.scrollToEnd();
  }

  async function save() {
    // Checked before the store is called, so that without a day the user isn't asked for
    // permission and the stored schedule stays as it is.
    if (weekdays.length === 0) return setRefusal("days");
    selectionFeedback();
    setRefusal(null);
    setSaving(true);
    // Both values are those of the render in which save was pressed. The button is disabled
    // meanwhile, so a second press can't start another save.
    const answer = await configureFocusReminder({ timeMinutes, weekdays });
    setSaving(false);
    // Only a granted save closes the dialog. "denied" becomes a refusal of the form; after other
    // answers the notice depends on the status that the store has set.
    if (answer === "granted") dismiss();
    if (answer === "denied") setRefusal("permission");
  }

  // The actions stand outside the scroll view and take the dialog's pan handlers instead. With the
  // "settings" notice, the second button opens the system's page in place of cancelling, where
  // there is one.
  return (
    <>
      <GestureDetector gesture={androidScrollGesture}>
        <ScrollView
          ref={scrollView}
          bounces={false}
          scrollEventThrottle={16}
          style={styles.scroll}
          onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y)}
        >
          <GlassDialogHeader
            icon="calendar-clock-outline"
            title={texts.setupTitle}
            description={texts.setupDescription}
          />
          <View style={styles.form}>
            <SectionLabel>{texts.daysLabel}</SectionLabel>
            <EditorChoiceGroup>
              {texts.weekDays.map((name, day) => (
                <EditorChoiceRow
                  key={name}
                  label={name}
                  multiple
                  selected={weekdays.includes(day)}
                  onPress={() => toggleDay(day)}
                />
              ))}
            </EditorChoiceGroup>
            <WheelValueField
              label={texts.timeLabel}
              accessibilityLabel={texts.timeAccessibility}
              value={timeMinutes}
              min={0}
              max={LAST_TIME}
              step={FOCUS_REMINDER_TIME_STEP_MINUTES}
              formatValue={clockTime}
              onChange={chooseTime}
            />
            {notice ? (
              <AppText
                accessibilityRole="alert"
                accessibilityLiveRegion="assertive"
                variant="bodyMedium"
                style={[styles.note, { color: colors.error }]}
              >
                {NOTICES[notice]}
              </AppText>
            ) : (
              <View style={styles.notes}>
                {next ? (
                  <AppText variant="bodyMedium" style={[styles.note, { color: colors.onSurface }]}>
                    {texts.nextReminder(texts.weekDays[next.getDay()]!, clockText(timeMinutes))}
                  </AppText>
                ) : null}
                {status === "granted" ? null : (
                  <AppText variant="bodySmall" style={[styles.note, { color: colors.onSurfaceVariant }]}>
                    {texts.permissionExplanation}
                  </AppText>
                )}
              </View>
            )}
          </View>
        </ScrollView>
      </GestureDetector>
      <View {...contentPanHandlers}>
        <GlassDialogActions
          actions={[
            {
              label: isSaving ? texts.saving : texts.saveAction,
              tone: "primary",
              loading: isSaving,
              disabled: isSaving,
              onPress: () => void save(),
            },
            notice === "settings" && hasSystemPages
              ? { label: texts.openDeviceSettings, onPress: () => void openSystemPage("app") }
              : { label: appStrings.common.cancel, onPress: dismiss },
          ]}
        />
      </View>
    </>
  );
}

/** What keeps the reminder from coming, as the store has found it. */
function noticeOf(status: FocusReminderPermissionStatus): "settings" | "schedule" | null {
  // Any other status gives no notice, which leaves room for the next reminder and the explanation
  // of the permission.
  if (status === "blocked") return "settings";
  return status === "error" ? "schedule" : null;
}

/**
 * The scroll area is only as tall as its content and gives way when the sheet runs short of
 * height, so the buttons keep their place.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  sheet: { maxWidth: 410, width: "92%" },
  form: { gap: 12, paddingHorizontal: 24, paddingBottom: 16 },
  notes: { gap: 4 },
  note: { textAlign: "right", writingDirection: "rtl" },
});
