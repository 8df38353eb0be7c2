/*
 * Lets the user switch the daily reminder and choose its time, either as a settings sheet or as a
 * one-time offer. Changes go through `save`, which locks the controls, hands the change to the
 * cards store and shows a failure. In the settings each choice is saved at once; in the offer the
 * time stays local until the user accepts. The store remains the source of truth, and the local
 * time follows it whenever the stored one changes.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { useCards } from "@/cards/CardsProvider";
import { CARD_REMINDER_KEY } from "@/cards/reminders/cardReminder";
import { GlassDialogActions } from "@/core/dialogs/GlassDialogActions";
import { GlassDialogHeader } from "@/core/dialogs/GlassDialogHeader";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { firstStrongIsolate } from "@/core/texts/direction";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { hasSystemPages, openSystemPage } from "@/platform/links";

const texts = cardsStrings.reminder;
const DAY_MINUTES = 24 * 60;
/**
 * The wheel's step: 1440 minutes a day in steps of 5 make 288 choices, from 0 to 1435.
 */
const STEP_MINUTES = 5;

interface Props {
  offer: boolean;
  isBusy: boolean;
  onBusyChange: (isBusy: boolean) => void;
  onClose: () => void;
  /** The offer was taken and the reminder is set. */
  onAccepted: () => void;
}

/** Mounted anew each time its sheet opens. */
export function CardReminderForm({ offer, isBusy, onBusyChange, onClose, onAccepted }: Props) {
  const { colors } = useTheme();
  const { enabled, timeMinutes: storedTime } = useCards((cards) => cards.reminder);
  const isReady = useCards((cards) => cards.reminderReady);
  const state = useCards((cards) => cards.reminderState);
  const configureReminder = useCards((cards) => cards.configureReminder);
  // The time on the wheel, which may be ahead of the stored one while a save runs or an offer is
  // open.
  const [time, setTime] = useState(storedTime);
  const [hasFailed, setFailed] = useState(false);
  const [seenTime, setSeenTime] = useState(storedTime);
  // `useState` takes its initial value only once, so a time that arrives later has to be copied
  // over. If the form opens at 1200 and the record then loads with 1297, the wheel moves to 1297
  // and an old failure is cleared. Remembering the seen time makes this run once for each change
  // instead of on every render.
  if (seenTime !== storedTime) {
    setSeenTime(storedTime);
    setTime(storedTime);
    setFailed(false);
  }
  // With the permission denied the switch shows off even if the reminder is stored as enabled. A
  // press then sends `enabled: true` and so asks for it again.
  const isOn = enabled && state !== "denied";
  const isUnreadable = useSignal(unreadableRecords, (records) => records.has(CARD_REMINDER_KEY));
  // Locks the switch, the wheel and the offer's main button until the record is read. The retry
  // controls look at `isBusy` alone, since they must work while nothing is ready.
  const isLocked = isBusy || !isReady;

  // Called without a change it is a retry: it sends the shown time if the record was read, and
  // otherwise an empty change.
  async function save(change: { enabled?: boolean; timeMinutes?: number } = {}) {
    if (isBusy) return;
    selectionFeedback();
    onBusyChange(true);
    setFailed(false);
    // An unread record's own time is not known here, and the default must not take its place.
    const outcome = await configureReminder({ ...(isReady && { timeMinutes: time }), ...change });
    // Only "error" counts as a failure here. A denied permission is told through the reminder's
    // state, with its own note.
    setFailed(outcome === "error");
    onBusyChange(false);
    // The offer closes only when the reminder is ready; after a denial or an error it stays open
    // with the note. The settings sheet never closes by itself after a save.
    if (offer && outcome === "ready") onAccepted();
  }

  function chooseTime(timeMinutes: number) {
    // `time` keeps its old value until the next render, so the new one is passed to `save`
    // explicitly. Going from 1200 to 420, the change is spread last and 420 overrides the 1200.
    setTime(timeMinutes);
    if (!offer) void save({ timeMinutes });
  }

  async function openSettings() {
    // A page that does not open, whether by a false answer or a rejection, shows the failure note;
    // one that opens clears it.
    setFailed(!(await openSystemPage("app").catch(() => false)));
  }

  return (
    <>
      {offer ? (
        <GlassDialogHeader icon="bell-outline" title={texts.offerTitle} description={texts.offerBody} />
      ) : (
        <View style={styles.header}>
          <AppText
            accessibilityRole="header"
            variant="titleLarge"
            style={[styles.title, { color: colors.onSurface }]}
          >
            {texts.title}
          </AppText>
          <IconButton
            icon="close"
            accessibilityLabel={appStrings.common.close}
            disabled={isBusy}
            onPress={onClose}
          />
        </View>
      )}
      <View style={styles.form}>
        <SettingsGroup footer={texts.policy} style={styles.group}>
          {offer ? null : (
            <SettingsRow
              title={texts.enabled}
              accessory="switch"
              checked={isOn}
              disabled={isLocked}
              onPress={() => void save({ enabled: !isOn })}
            />
          )}
          <View style={styles.wheel}>
            <WheelValueField
              label={texts.time}
              value={time}
              min={0}
              max={DAY_MINUTES - 1}
              options={timeChoices(time)}
              formatValue={wheelText}
              disabled={isLocked}
              onChange={chooseTime}
            />
          </View>
        </SettingsGroup>
        {state === "denied" ? (
          <View>
            <SettingsFootnote>{hasSystemPages ? texts.denied : texts.deniedInBrowser}</SettingsFootnote>
            {hasSystemPages ? (
              <Link label={texts.openSettings} disabled={isBusy} onPress={openSettings} />
            ) : null}
          </View>
        ) : null}
        {isUnreadable ? (
          <UnreadableNotice
            isRetrying={isBusy}
            onRetry={() => void save()}
            records={[CARD_REMINDER_KEY]}
            words={appStrings.unreadable.cardReminder}
          />
        ) : hasFailed || state === "error" ? (
          <View>
            <SettingsFootnote tone="error">{texts.failed}</SettingsFootnote>
            <Link label={texts.retry} disabled={isBusy} onPress={() => save()} />
          </View>
        ) : null}
      </View>
      {offer ? (
        <GlassDialogActions
          actions={[
            {
              label: texts.enable,
              tone: "primary",
              loading: isBusy,
              disabled: isLocked,
              // The time chosen on the wheel goes along in the same call, because `save` adds it.
              onPress: () => void save({ enabled: true }),
            },
            { label: texts.later, disabled: isBusy, onPress: onClose },
          ]}
        />
      ) : null}
    </>
  );
}

/** The wheel writes its values from left to right, which would put the word for the evening before the hour. */
const wheelText = (minutes: number) => ({ value: firstStrongIsolate(texts.timeValue(minutes)) });

/** A time that was set elsewhere may lie between the steps. */
function timeChoices(chosen: number): number[] {
  // A time off the grid is added and sorted in: 1297 lands between 1295 and 1300, so the wheel can
  // show it without rounding it. The comparator is needed because the default sort compares
  // numbers as text and would put 1000 before 5.
  const steps = Array.from({ length: DAY_MINUTES / STEP_MINUTES }, (_, index) => index * STEP_MINUTES);
  return steps.includes(chosen) ? steps : [...steps, chosen].sort((a, b) => a - b);
}

/**
 * A text button for the actions under a note. It does not wait for the promise; `disabled` is what
 * keeps a second press out while the first is working.
 */
function Link({
  label,
  disabled,
  onPress,
}: {
  label: string;
  disabled: boolean;
  onPress: () => Promise<void>;
}) {
  return (
    <AppButton
      disabled={disabled}
      onPress={() => void onPress()}
      style={styles.link}
      contentStyle={styles.linkContent}
    >
      {label}
    </AppButton>
  );
}

const styles = StyleSheet.create({
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    paddingBottom: space.xs,
    paddingLeft: space.sm,
    paddingRight: space.xl,
    paddingTop: space.xs,
  },
  title: { flex: 1 },
  form: { gap: space.xxs, paddingBottom: space.lg, paddingHorizontal: space.gutter },
  group: { marginTop: 0 },
  wheel: { paddingHorizontal: space.md, paddingVertical: space.xxs },
  link: { alignSelf: "flex-end", marginRight: space.xxs },
  linkContent: { minHeight: touchTarget },
});
