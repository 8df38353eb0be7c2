/*
 * Offers the switch for cloud analysis of intentions, with the progress of past sessions below it
 * and a list of details that unfolds. The switch is stored in the app preferences, while the
 * progress comes from the intentions store and is merely displayed. Whether a backend is
 * configured decides what can be done: without one the group says so and shows no progress.
 * Whether the details are open is local state and is forgotten when the page goes.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, ProgressBar, useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { SettingsInfoRow } from "@/core/kit/SettingsInfoRow";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { BACKEND_ORIGIN } from "@/core/settings";
import { appStrings } from "@/core/texts/appStrings";
import { useIntentions } from "@/intentions/IntentionsProvider";
import type { Intentions } from "@/intentions/store/intentions";
import { PreferenceSwitchRow } from "@/settings/frame/PreferenceSwitchRow";

const texts = appStrings.preferences;
const setup = texts.intentionAnalysisSetup;
/**
 * The icon doubles as the React key of its row, so no two entries may share one.
 */
const DETAILS = [
  { icon: "pencil-outline", text: texts.cloudAnalysisManualChoice },
  { icon: "history", text: texts.cloudAnalysisHistoryScope },
  { icon: "cellphone", text: texts.cloudAnalysisLocalReuse },
];

export function AutomaticTaggingSettings() {
  const isOn = useAppPreferences((preferences) => preferences.cloudIntentionAnalysisEnabled);
  const setOn = useAppPreferences((preferences) => preferences.setCloudIntentionAnalysisEnabled);
  const [isExpanded, setExpanded] = useState(false);
  // A missing server blocks switching on, not off: the switch is disabled when there is no server
  // and the setting is off, but someone who had it on can still turn it off.
  const hasServer = Boolean(BACKEND_ORIGIN);
  return (
    <>
      <SettingsGroup footer={texts.cloudAnalysisDisclosure}>
        <PreferenceSwitchRow
          accessibilityLabel={texts.cloudAnalysisAccessibility}
          checked={isOn}
          description={texts.cloudAnalysisDescription}
          disabled={!hasServer && !isOn}
          onPress={() => setOn(!isOn, "adaptive")}
          title={texts.cloudAnalysisLabel}
        />
        {hasServer ? null : <SettingsInfoRow icon="cloud-off-outline" text={setup.unavailable} />}
        {hasServer && isOn ? <TaggingProgress /> : null}
      </SettingsGroup>
      <SettingsGroup>
        <SettingsRow
          expanded={isExpanded}
          onPress={withTick(() => setExpanded(!isExpanded))}
          title={texts.cloudAnalysisDetailsTitle}
        />
        {isExpanded ? DETAILS.map((detail) => <SettingsInfoRow key={detail.icon} {...detail} />) : null}
      </SettingsGroup>
    </>
  );
}

/** How far the tagging of past sessions has come. */
function TaggingProgress() {
  const { colors } = useTheme();
  const progress = useIntentions((intentions) => intentions.intentionBackfillProgress);
  // No progress object yet counts as running, so the clock and the bar show until the first
  // figures arrive. Once nothing is pending the bar goes and the check mark appears.
  const isRunning = !progress || progress.pendingCount > 0;
  // The share of sessions done: 30 of 120 gives 0.25, and 12 of 10 is held at 1. Without progress,
  // or with a total of 0, it stays undefined, which avoids dividing by zero and makes the bar
  // indeterminate.
  const share = progress?.totalCount ? clamp(progress.completedCount / progress.totalCount, 0, 1) : undefined;
  const status = describeProgress(progress);
  return (
    <View style={styles.progress}>
      <View style={styles.line}>
        <Icon
          color={colors.primary}
          size={20}
          source={isRunning ? "progress-clock" : "check-circle-outline"}
        />
        <AppText
          aria-live="polite"
          style={[styles.status, { color: colors.onSurfaceVariant }]}
          variant="bodyMedium"
        >
          {status}
        </AppText>
      </View>
      {isRunning ? (
        <View style={styles.track}>
          <ProgressBar
            aria-label={status}
            color={colors.primary}
            indeterminate={share === undefined}
            progress={share}
            style={styles.bar}
          />
        </View>
      ) : null}
    </View>
  );
}

/**
 * The order of the tests matters. Pending work comes first, so completion is told only when none
 * is left; with 0 pending and a total of 120 the text speaks of 120 as complete. The scope is
 * looked at only when there was nothing to tag, to tell a choice of new sessions alone from an
 * empty history.
 */
function describeProgress(progress: Intentions["intentionBackfillProgress"]): string {
  if (!progress) return setup.progressPreparing;
  if (progress.pendingCount > 0) return setup.progress(progress.completedCount, progress.totalCount);
  if (progress.totalCount > 0) return setup.progressComplete(progress.totalCount);
  return progress.scope === "new-only" ? setup.newOnlyActive : setup.noPreviousSessions;
}

const styles = StyleSheet.create({
  progress: { gap: space.xs, paddingHorizontal: space.md, paddingVertical: space.sm },
  line: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  status: { flex: 1 },
  // Mirrored, so that it fills from the right.
  track: { height: 4, transform: [{ scaleX: -1 }] },
  bar: { borderRadius: 3, height: 4 },
});
