import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors } from "@/core/look/colorSets";
import { fontFamilies, radius } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { useDatabaseRepair } from "@/core/storage/useDatabaseRepair";
import { appStrings } from "@/core/texts/appStrings";
import { useHome } from "@/home/session/useHome";
import { LEGACY_INTENTIONS_KEY } from "@/intentions/database/legacyIntentions";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { UnreadableSessions } from "@/intentions/UnreadableSessions";

const texts = appStrings.intentions.storageRecovery;

/** The saved timer or the records could not be read, or need a newer app; the timer's own comes first. */
export function StorageRecoveryBanner() {
  const { timer } = useHome();
  const { colors, dark } = useTheme();
  const hasStorageError = useIntentions((intentions) => intentions.hasStorageError);
  const isStorageRetrying = useIntentions((intentions) => intentions.isStorageRetrying);
  const retryStorage = useIntentions((intentions) => intentions.retryStorageInitialization);
  const { isDamaged, isRepairing, repair } = useDatabaseRepair();
  const { hasRestoreError, retryRestore } = timer;
  const needsUpdate = useSignal(unreadableRecords, (records) =>
    [...records.values()].some(({ isNewer }) => isNewer),
  );
  const lacksSessions = useSignal(unreadableRecords, (records) => records.has(LEGACY_INTENTIONS_KEY));
  const canRetry = hasRestoreError || hasStorageError || isDamaged;
  if (!canRetry && !needsUpdate) return null;
  if (lacksSessions && !hasRestoreError) return <UnreadableSessions style={styles.place} />;

  const description = hasRestoreError
    ? appStrings.common.storageRecoveryDescription
    : isDamaged
      ? appStrings.common.storageDamaged
      : hasStorageError
        ? texts.description
        : appStrings.unreadable.someNewer;
  const isRetrying = (isStorageRetrying || isRepairing) && !hasRestoreError;
  const canRepair = isDamaged && !hasRestoreError;
  const { surface, border } = capsuleSurfaceColors[dark ? "dark" : "light"];
  function retry() {
    if (hasRestoreError) {
      retryRestore();
      return;
    }
    lightImpactFeedback();
    if (isDamaged) void repair();
    else retryStorage();
  }
  return (
    <View
      accessibilityLiveRegion="polite"
      role="alert"
      style={[styles.banner, styles.place, { backgroundColor: surface, borderColor: border }]}
    >
      <Icon color={colors.error} size={22} source="database-alert-outline" />
      <View style={styles.texts}>
        <AppText style={styles.title} variant="titleSmall">
          {canRepair || !canRetry ? appStrings.common.storageRecoveryTitle : texts.title}
        </AppText>
        <AppText variant="bodySmall">{description}</AppText>
      </View>
      {canRetry ? (
        <AppButton compact disabled={isRetrying} loading={isRetrying} onPress={retry}>
          {canRepair ? appStrings.common.storageRepair : isRetrying ? texts.retrying : texts.retry}
        </AppButton>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: 10,
    paddingHorizontal: 14,
    paddingVertical: 8,
  },
  place: { marginBottom: 8, marginHorizontal: 20 },
  texts: { flex: 1 },
  title: { fontFamily: fontFamilies.bold },
});
