/*
 * Shows at most one storage problem at a time, with a button where something can be done about it.
 * A hook looks through the timer, the database, the unreadable records and the intentions store,
 * and turns the first problem it finds into texts and an action; the banner just draws the result.
 * Retries and repairs stay with their own stores, whose state decides when the banner changes or
 * goes.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";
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

const { common, unreadable } = appStrings;
const texts = appStrings.intentions.storageRecovery;

/**
 * One problem, ready to be drawn. While isBusy is set the button is disabled and shows its
 * spinner, so a second press cannot start the same work again.
 */
interface Trouble {
  title: string;
  description: string;
  /** Missing where only an update of the app helps. */
  action?: { label: string; isBusy?: boolean; run(): void };
}

/** The saved timer or the records could not be read, or need a newer app; the timer's own comes first. */
export function StorageRecoveryBanner() {
  const { colors, dark } = useTheme();
  const trouble = useTrouble();
  // With nothing wrong the banner takes up no room, its margins included.
  if (!trouble) return null;
  const { title, description, action } = trouble;
  const { surface, border } = capsuleSurfaceColors[dark ? "dark" : "light"];
  function act() {
    lightImpactFeedback();
    action?.run();
  }
  return (
    <View
      accessibilityLiveRegion="polite"
      role="alert"
      style={[styles.banner, { backgroundColor: surface, borderColor: border }]}
    >
      <Icon color={colors.error} size={22} source="database-alert-outline" />
      <View style={styles.texts}>
        <AppText style={styles.title} variant="titleSmall">
          {title}
        </AppText>
        <AppText variant="bodySmall">{description}</AppText>
      </View>
      {action ? (
        <AppButton compact disabled={action.isBusy} loading={action.isBusy} onPress={act}>
          {action.label}
        </AppButton>
      ) : null}
    </View>
  );
}

/**
 * The order of the checks is the order of importance, and the first match hides the rest. If the
 * database is damaged and the intentions store reports an error too, the repair is offered; the
 * retry can appear once the damage is gone.
 */
function useTrouble(): Trouble | null {
  const { hasRestoreError, retryRestore } = useHome().timer;
  const hasStorageError = useIntentions((intentions) => intentions.hasStorageError);
  const isRetrying = useIntentions((intentions) => intentions.isStorageRetrying);
  const retryStorage = useIntentions((intentions) => intentions.retryStorageInitialization);
  const { isDamaged, isRepairing, repair } = useDatabaseRepair();
  const records = useSignal(unreadableRecords);

  // Stands before the database checks, so a timer that could not be restored is named first.
  if (hasRestoreError) {
    const action = { label: texts.retry, run: retryRestore };
    return { title: texts.title, description: common.storageRecoveryDescription, action };
  }
  const title = common.storageRecoveryTitle;
  if (isDamaged) {
    // The promise is dropped on purpose, as run returns nothing; progress is seen through
    // isRepairing.
    const action = { label: common.storageRepair, isBusy: isRepairing, run: () => void repair() };
    return { title, description: common.storageDamaged, action };
  }
  // Has to come before the general check at the end, which looks at isNewer alone and would offer
  // no way to the details.
  if (records.has(LEGACY_INTENTIONS_KEY)) {
    // The way out needs more words than home has room for.
    const action = { label: appStrings.smartWyla.details, run: () => void openPage("/achievements") };
    return { title, description: unreadable.olderSessions.failed, action };
  }
  if (hasStorageError) {
    const label = isRetrying ? texts.retrying : texts.retry;
    const action = { label, isBusy: isRetrying, run: retryStorage };
    return { title: texts.title, description: texts.description, action };
  }
  // One newer record is enough: of two entries with isNewer false and true, the second brings up
  // the banner, without a button. Entries that are unreadable but not newer give null here.
  const needsUpdate = [...records.values()].some(({ isNewer }) => isNewer);
  return needsUpdate ? { title, description: unreadable.someNewer } : null;
}

/**
 * The reversed row puts the icon, its first child, at the opposite end from where a plain row
 * would begin, with the button last.
 */
const styles = StyleSheet.create({
  banner: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: 10,
    marginBottom: 8,
    marginHorizontal: 20,
    paddingHorizontal: 14,
    paddingVertical: 8,
  },
  texts: { flex: 1 },
  title: { fontFamily: fontFamilies.bold },
});
