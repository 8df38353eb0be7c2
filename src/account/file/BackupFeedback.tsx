/*
 * Shows how a backup operation stands: a progress bar while there is progress, otherwise the error
 * if there is one, otherwise nothing. Progress therefore hides an error that is set at the same
 * time. The bar is also exported by itself, for use where no dialog is open.
 */
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import type { BackupProgress, DataBackupState } from "./dataBackupState";

/** What a dialog tells of its operation: how far it is, or why it failed. */
export function BackupFeedback({ state: { progress, dialogError } }: { state: DataBackupState }) {
  // Read before the first return, since hooks must run in the same order on each render.
  const { colors } = useTheme();
  if (progress) return <BackupProgressBar progress={progress} />;
  return dialogError ? (
    <AppText role="alert" style={[styles.error, { color: colors.error }]} variant="bodyMedium">
      {dialogError}
    </AppText>
  ) : null;
}

/** The bar fills from the right; the system turns the mark, also while the script is busy. */
export function BackupProgressBar({ progress: { label, fraction } }: { progress: BackupProgress }) {
  const { colors } = useTheme();
  // A fraction of 0.426 becomes 43. Null means that the extent is unknown: the progress bar then
  // reports no value to assistive technology, and the fill is drawn at 0% while the spinner still
  // turns.
  const percent = fraction === null ? undefined : Math.round(fraction * 100);
  return (
    <View accessible aria-label={label} aria-valuenow={percent} role="progressbar" style={styles.progress}>
      <View style={styles.words}>
        <ActivityIndicator aria-hidden color={colors.primary} size={16} />
        <AppText style={{ color: colors.onSurfaceVariant }} variant="bodyMedium">
          {label}
        </AppText>
      </View>
      <View style={[styles.track, { backgroundColor: `${colors.primary}26` }]}>
        <View style={{ backgroundColor: colors.primary, width: `${percent ?? 0}%` }} />
      </View>
    </View>
  );
}

/**
 * The fill has no radius of its own; `overflow` on the track clips it to the rounded ends.
 */
const styles = StyleSheet.create({
  error: { lineHeight: 22, textAlign: "center" },
  progress: { gap: space.xs },
  words: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  track: { borderRadius: radius.pill, flexDirection: "row-reverse", height: 5, overflow: "hidden" },
});
