/*
 * Lists the remembered notes, the last session and the latest commands, with buttons to forget or
 * undo them. Everything shown comes from the panel's state signal and each of those buttons calls
 * a panel method, whose outcome returns through the same signal, so the dialog holds no state of
 * its own.
 */
import { StyleSheet } from "react-native";
import type { CommandJournalEntry } from "@/chat/commands/journal";
import { QuietLink } from "@/chat/look/QuietLink";
import { actionResultText } from "@/chat/receipts/actionResultText";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { CommandPanel } from "./commandPanel";

/**
 * Limits only what is listed; the journal itself is not shortened.
 */
const HISTORY_SHOWN = 20;

const texts = appStrings.smartWyla.control;

interface Props {
  visible: boolean;
  panel: CommandPanel;
  onClose: () => void;
}

/** What he remembers, and what he did last. */
export const MemoryDialog = freshDialog(function MemoryDialog({ visible, panel, onClose }: Props) {
  const { journal, busy, failed, refusal } = useSignal(panel.state);
  // Until the journal is read this is empty too, which is why the empty text below also asks for
  // `journal`.
  const notes = Object.entries(journal?.memory ?? {});
  const lastSession = journal?.lastSession;
  // The newest entries stand at the end. Of 25, those at index 5 to 24 are kept and 24 is shown
  // first. `slice` makes a copy, so `reverse` doesn't turn the journal's own array around.
  const history = journal?.entries.slice(-HISTORY_SHOWN).reverse() ?? [];
  // Disabled while a confirmation or an undo is running, since the panel would drop a second undo
  // without a word.
  const button = (label: string, onPress: () => unknown) => (
    <QuietLink disabled={busy} label={label} onPress={onPress} />
  );
  return (
    <GlassDialog
      actions={[{ label: texts.close, onPress: onClose }]}
      description={journal && notes.length === 0 && !lastSession ? texts.memoryEmpty : undefined}
      onDismiss={onClose}
      stickyActions
      title={texts.memory}
      visible={visible}
    >
      <SettingsGroup style={styles.first}>
        {notes.map(([key, note]) => (
          <SettingsRow
            key={key}
            title={isolateLatin(note)}
            trailing={button(texts.forget, () => panel.forgetNote(key))}
          />
        ))}
        {lastSession && (
          <SettingsRow
            description={isolateLatin(lastSession.intention) || undefined}
            title={texts.lastRecipe}
            trailing={button(texts.forget, panel.forgetLastSession)}
          />
        )}
      </SettingsGroup>
      {failed && <SettingsFootnote tone="error">{texts.failed}</SettingsFootnote>}
      <SettingsGroup footer={texts.undoHint} label={texts.history}>
        {history.map((entry) => (
          <SettingsRow
            // The notice that tells of a refused undo waits behind this dialog.
            description={refusal?.entryId === entry.id ? refusal.text : outcomeOf(entry)}
            key={entry.id}
            title={entry.action ? texts.actions[entry.action.kind] : texts.receipt}
            trailing={
              entry.undo && !entry.undone ? button(texts.undo, () => panel.undo(entry.id)) : undefined
            }
          />
        ))}
      </SettingsGroup>
    </GlassDialog>
  );
});

/**
 * The unfinished case has to come first: an entry that is merely started, or has no result, reads
 * as failed, and `actionResultText` is reached only with a result. A reverted entry reads as
 * undone whatever its result was.
 */
function outcomeOf({ state, result, reverted }: CommandJournalEntry): string {
  if (state === "started" || !result) return texts.failed;
  return reverted ? texts.undone : actionResultText(result);
}

const styles = StyleSheet.create({ first: { marginTop: 0 } });
