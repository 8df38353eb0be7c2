/*
 * Lists what cannot be read at present, together with what can be done about it. The answer is put
 * together from the parts passed in, the signals for unreadable records and damaged databases, and
 * the garden's own store. Lessons and chat memory get a notice with a retry; the other parts are
 * named in one of two lines, depending on whether the database repair applies to them.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import type { BackupPart } from "@/account/backup/backupFormat";
import { COMMAND_DATA_KEY, readCommandData } from "@/companion/memory/commandData";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { damagedDatabases } from "@/core/storage/userDatabase";
import { appStrings } from "@/core/texts/appStrings";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";
import { LEARNING_PROGRESS_KEY } from "@/guided/progress/learningStore";

const texts = appStrings.preferences.backup;

/**
 * What keeps a backup from being whole. The lessons' pages may be absent and the chat switched off, so
 * their way out stands here too; every other part has its own page.
 */
export function UnreadableParts({ parts }: { parts: readonly BackupPart[] }) {
  const retryLearning = useLearningProgress((learning) => learning.retrySave);
  // This signal is how a failed read becomes visible here, as `readMemory` itself keeps silent
  // about it.
  const isMemoryUnreadable = useSignal(unreadableRecords, (records) => records.has(COMMAND_DATA_KEY));
  // Nobody else reads it before the chat is opened.
  useEffect(readMemory, []);
  // `failed` alone is not enough: a garden that is ready has been read, whatever failed besides.
  const isGardenUnreadable = useGrowthStore(({ ready, failed }) => failed && !ready);
  // The page's own row repairs them.
  const isDamaged = useSignal(damagedDatabases, (names) => names.length > 0);
  // Given planning, habits and learning with a damaged database, planning lands here, habits in
  // `others`, and learning has its own notice. Without damage, planning moves to `others` as well,
  // so a part is never named in both lines.
  const repairedHere = parts.filter((part) => isDamaged && ["intentions", "planning"].includes(part));
  // The garden is not among the parts whose failure the backup stores report, so it is added from
  // its own store.
  const others = [
    ...parts.filter((part) => part !== "learning" && !repairedHere.includes(part)),
    ...(isGardenUnreadable ? (["garden"] as const) : []),
  ];
  // The four conditions are independent, so several notices can stand below each other.
  return (
    <View style={styles.notices}>
      {parts.includes("learning") ? (
        <UnreadableNotice
          onRetry={retryLearning}
          records={[LEARNING_PROGRESS_KEY]}
          words={appStrings.unreadable.learning}
        />
      ) : null}
      {isMemoryUnreadable ? (
        <UnreadableNotice
          onRetry={readMemory}
          records={[COMMAND_DATA_KEY]}
          words={appStrings.unreadable.memory}
        />
      ) : null}
      {repairedHere.length > 0 ? (
        <SettingsFootnote tone="error">
          {texts.partsUnreadable(repairedHere.map((part) => texts.parts[part]))}
        </SettingsFootnote>
      ) : null}
      {others.length > 0 ? (
        <SettingsFootnote tone="error">
          {texts.repairParts(others.map((part) => texts.parts[part]))}
        </SettingsFootnote>
      ) : null}
    </View>
  );
}

/**
 * Defined outside the component, so the effect and the retry button share one unchanging function.
 * The catch prevents an unhandled rejection, and since nothing is returned, the effect does not
 * take a promise for its cleanup.
 */
function readMemory() {
  readCommandData().catch(() => undefined);
}

const styles = StyleSheet.create({ notices: { gap: space.xs, marginTop: space.xs } });
