/*
 * Edits the timer in a sheet that has no save step. The settings come from the shown-timer hook,
 * each control builds a complete new settings object from them, and one function passes it to the
 * preferences if it differs. No draft is kept; the only local state is whether a wheel is open.
 * The timer kind decides the fields: the open kind has a single wheel for its break, the others
 * have focus, rounds and breaks.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { EditorChoiceGroup } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { goBack } from "@/core/kit/pageNavigation";
import { space } from "@/core/look/theme";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import {
  hasShortBreakBetweenRounds,
  VERERAZU_LIMITS,
  type VererazuSettings,
} from "@/core/preferences/timerSettings";
import { appStrings } from "@/core/texts/appStrings";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { PreferenceSwitchRow } from "@/settings/frame/PreferenceSwitchRow";
import { useCycleFlags } from "@/settings/useCycleFlags";
import { RoundsStepper } from "./RoundsStepper";
import { changeRounds, type TimerNumber, timerSettingsEqual, updateSetting } from "./timerEdits";
import { TimerModeChoices } from "./TimerModeChoices";
import { TimerPlanFooter } from "./TimerPlanFooter";
import { TimerSettingsSheet } from "./TimerSettingsSheet";
import { useShownTimerSettings } from "./useShownTimerSettings";

const texts = appStrings.vererazu.settings.timerEditor;

/**
 * Exported so that the screen shown while the preferences load closes in the same way as the
 * editor.
 */
export function closeSettings(): void {
  goBack("/");
}

/** Each change holds at once, so what it shows is always the timer that home would start. */
export function TimerSettingsEditor() {
  const flags = useCycleFlags();
  const { settings } = useShownTimerSettings(flags);
  const apply = useAppPreferences((preferences) => preferences.applyVererazuConfiguration);
  const hasSaveError = useAppPreferences((preferences) => preferences.hasPreferencesPersistenceError);
  // An open wheel switches the sheet's interactionEnabled off, and closing the wheel switches it
  // on again.
  const [isWheelOpen, setWheelOpen] = useState(false);
  const isOpenTimer = settings.timerKind === "open";

  // A control may report the value it already has, and the comparison keeps that from being
  // applied again. Identity wouldn't do, since the controls mostly pass a new object.
  function change(next: VererazuSettings) {
    if (!timerSettingsEqual(next, settings)) apply(next);
  }

  // Here identity is the sign of a step that did nothing: the haptic feedback comes only if
  // changeRounds gave back another object.
  function stepRounds(delta: 1 | -1) {
    const next = changeRounds(settings, delta);
    if (next !== settings) selectionFeedback();
    change(next);
  }

  // Called as a plain function and not used as a component. A component defined in here would be a
  // new type on each render, and React would remount the wheel and lose its state. The limits
  // follow from the key unless the caller passes others, as the open timer does for its break.
  const wheel = (key: TimerNumber, label: string, limits = VERERAZU_LIMITS[key] as Limits) => (
    <View style={styles.field}>
      <WheelValueField
        {...limits}
        formatValue={formatDurationValue}
        label={label}
        onChange={(value) => change(updateSetting(settings, key, value))}
        onVisibilityChange={setWheelOpen}
        value={settings[key]}
      />
    </View>
  );

  // The short break wheel is drawn only if the settings have such a break; leaving it out changes
  // nothing in the settings themselves.
  return (
    <TimerSettingsSheet
      footer={<TimerPlanFooter cycleActive={flags.cycleActive} settings={settings} />}
      interactionEnabled={!isWheelOpen}
      onClose={closeSettings}
      status={hasSaveError ? appStrings.preferences.persistence.notice : undefined}
      title={texts.title}
    >
      <TimerModeChoices onChange={change} settings={settings} />
      {isOpenTimer ? (
        <EditorChoiceGroup>
          {wheel("longBreakMinutes", texts.openBreakLabel, VERERAZU_LIMITS.quietLongBreakMinutes)}
        </EditorChoiceGroup>
      ) : (
        <EditorChoiceGroup>
          {wheel("focusMinutes", texts.focusLabel)}
          <RoundsStepper onStep={stepRounds} rounds={settings.roundsBeforeLongBreak} />
          {hasShortBreakBetweenRounds(settings) ? wheel("shortBreakMinutes", texts.shortBreakLabel) : null}
          {wheel("longBreakMinutes", texts.longBreakLabel)}
        </EditorChoiceGroup>
      )}
      <EditorChoiceGroup>
        <PreferenceSwitchRow
          checked={settings.autoStartFocusRounds}
          onPress={() => change({ ...settings, autoStartFocusRounds: !settings.autoStartFocusRounds })}
          title={texts.autoStartTitle}
        />
        {isOpenTimer ? null : (
          <PreferenceSwitchRow
            checked={settings.longBreakSilent}
            onPress={() => change({ ...settings, longBreakSilent: !settings.longBreakSilent })}
            title={texts.silentLongBreakTitle}
          />
        )}
      </EditorChoiceGroup>
    </TimerSettingsSheet>
  );
}

interface Limits {
  min: number;
  max: number;
}

/**
 * 25 gives "25" and the unit that goes with 25, while 0 gives words without a unit. Those words
 * speak of the final break, so another field whose range begins at 0 would need its own text.
 */
function formatDurationValue(minutes: number) {
  if (minutes === 0) return { value: texts.noFinalBreak, suffix: "" };
  return { value: String(minutes), suffix: texts.minuteUnitFor(minutes) };
}

const styles = StyleSheet.create({ field: { paddingHorizontal: space.md } });
