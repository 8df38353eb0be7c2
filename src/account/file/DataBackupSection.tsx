/*
 * Offers export and import as rows in the settings, with a third row for repair while the database
 * is damaged. One store, made when the section mounts, holds the state of the operation: the rows
 * and dialogs call its methods and are drawn again from its state. While an operation runs, the
 * rows are disabled. The space below them shows either its progress or the notes on storage and
 * unreadable parts.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useBackupStores } from "@/account/AccountProvider";
import { BACKUP_PARTS } from "@/account/backup/backupFormat";
import type { BackupStores } from "@/account/backup/backupStores";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { useDatabaseRepair } from "@/core/storage/useDatabaseRepair";
import { appStrings } from "@/core/texts/appStrings";
import { isStorageLasting } from "@/platform/lastingStorage";
import { BackupProgressBar } from "./BackupFeedback";
import { createDataBackupStore } from "./dataBackupStore";
import { ExportDialog } from "./ExportDialog";
import { ImportDialogs } from "./ImportDialogs";
import { UnreadableParts } from "./UnreadableParts";

const { common } = appStrings;
const texts = appStrings.preferences.backup;

/** All of the user's data as one file, out of the app and back, without an account. */
export function DataBackupSection() {
  const stores = useBackupStores();
  // The check stands outside `Section`, so that its hooks can count on having the stores.
  return stores ? <Section stores={stores} /> : null;
}

function Section({ stores }: { stores: ReadonlySignal<BackupStores> }) {
  // Made once, so a render in the middle of an operation keeps its state. It is given the signal
  // rather than a value and can read the stores as they are later.
  const [store] = useState(() => createDataBackupStore(stores));
  const state = useSignal(store.state);
  // Import needs all parts loaded, while export needs them merely settled. If the habits failed to
  // load, the rest can still be exported, but nothing can be imported.
  const areReady = useSignal(stores, (now) => now.areReady);
  const hasSettled = useSignal(stores, (now) => now.unreadable !== null);
  // By its names, since each state of the stores has a list of its own.
  const unreadable = useSignal(stores, (now) => now.unreadable?.join() ?? "");
  const { isDamaged, isRepairing, repair } = useDatabaseRepair();
  // Starts as true, so the warning does not flash up before the answer has come.
  const [isLasting, setLasting] = useState(true);
  // `void` drops the promise, because an effect may return nothing but a cleanup function.
  useEffect(() => void isStorageLasting().then(setLasting), []);
  const { running, dialog, progress, savedNotice } = state;
  // Until the stores have settled, the note explains why the rows are disabled, and a saved notice
  // has to wait.
  const note = hasSettled ? savedNotice : texts.notReady;
  // An open dialog shows the progress itself, so the bar stands here just when there is none. The
  // live region stays in place while it is empty, so that a note appearing in it later is
  // announced. Filtering `BACKUP_PARTS` turns the joined names back into typed parts, in that
  // list's order.
  const footer =
    progress && !dialog ? (
      <View style={styles.progress}>
        <BackupProgressBar progress={progress} />
      </View>
    ) : (
      <>
        <View aria-live="polite">{note ? <SettingsFootnote>{note}</SettingsFootnote> : null}</View>
        {isLasting ? null : <SettingsFootnote>{texts.browserMayClear}</SettingsFootnote>}
        <UnreadableParts parts={BACKUP_PARTS.filter((part) => unreadable.split(",").includes(part))} />
      </>
    );
  // Both dialog components stay mounted; `state.dialog` decides what is visible.
  return (
    <>
      <SettingsGroup footer={footer} label={texts.sectionTitle}>
        <SettingsRow
          description={texts.exportDescription}
          disabled={!hasSettled || running !== null}
          icon="tray-arrow-up"
          onPress={store.openExport}
          title={texts.exportTitle}
        />
        <SettingsRow
          description={texts.importDescription}
          disabled={!areReady || running !== null}
          icon="tray-arrow-down"
          loading={running === "pick"}
          onPress={() => void store.beginImport()}
          title={texts.importTitle}
        />
        {isDamaged ? (
          <SettingsRow
            accessory="none"
            description={common.storageDamaged}
            descriptionTone="error"
            disabled={running !== null}
            icon="database-alert-outline"
            loading={isRepairing}
            onPress={withTick(repair)}
            title={common.storageRepair}
          />
        ) : null}
      </SettingsGroup>
      <AppPortal>
        <ExportDialog state={state} store={store} />
        <ImportDialogs state={state} store={store} />
      </AppPortal>
    </>
  );
}

const styles = StyleSheet.create({ progress: { paddingHorizontal: space.md, paddingTop: space.xs } });
