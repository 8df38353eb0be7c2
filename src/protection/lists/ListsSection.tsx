/*
 * Shows the protection lists as cards and handles choosing, adding, renaming and deleting them.
 * Editing the apps of a list is left to the owner through `onEdit`. One piece of state, the
 * question, drives both dialogs: a card or the add button asks it, and closing hides it but keeps
 * its list. Changes go to the protection state, from which the cards are drawn again.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { getListTitle } from "@/protection/model/describeProtection";
import type { ProtectionList } from "@/protection/model/protectionSettings";
import { ActionButton } from "@/protection/page/ActionButton";
import { ListNameDialog } from "./ListNameDialog";
import { ProtectionListCard } from "./ProtectionListCard";

const texts = appStrings.focusProtection.lists;

interface Props {
  onEdit: (listId: string) => void;
  /** Another list was chosen under a commitment. */
  onRefused: () => void;
}

/** It keeps its list while it fades; `turn` gives each opening a fresh form. */
interface Question {
  /**
   * One field for both dialogs, so that they can't be open together; null hides them.
   */
  open: "name" | "delete" | null;
  list?: ProtectionList;
  /**
   * Used as the key of the name dialog, which reads its list's title once, when it is mounted.
   */
  turn: number;
}

export function ListsSection({ onEdit, onRefused }: Props) {
  const { settings, isCommitmentLocked, setActiveList, deleteList } = useFocusProtection();
  const installedApps = useFocusProtection((protection) => protection.installedApps);
  // Holds the names of the apps loaded so far. It may be empty, in which case the cards fall back
  // to counts.
  const labels = new Map(installedApps.map(({ packageName, label }) => [packageName, label]));
  const [question, setQuestion] = useState<Question>({ open: null, turn: 0 });
  // Raising the turn discards the last form. If a rename is cancelled halfway, the next opening
  // has a new key and starts from the saved title again.
  const ask = (open: Question["open"], list?: ProtectionList) =>
    setQuestion({ open, list, turn: question.turn + 1 });
  // List and turn stay as they are: a new turn would mount a new dialog during the fade, and
  // without the list the title would change in view.
  const close = () => setQuestion({ ...question, open: null });
  // With a single list there is nothing to choose between, so the heading changes and the card
  // drops its radio button.
  const isOnlyList = settings.lists.length === 1;

  // The cards stay pressable under a commitment so that the press arrives here and can be
  // answered; the active list is then left as it was.
  function choose(listId: string) {
    if (isCommitmentLocked) return onRefused();
    selectionFeedback();
    setActiveList(listId);
  }

  function confirmDeletion() {
    // The delete question is asked with a list, but the type allows none, as when a new list is
    // named.
    if (question.list) deleteList(question.list.id);
    close();
  }

  // Both dialogs stay mounted and are shown by `visible`, which lets them fade out. The deletion
  // text is made on every render, also before any list was asked about, so `getListTitle` has to
  // accept undefined.
  return (
    <View style={styles.section}>
      <SectionLabel>{isOnlyList ? texts.singleSectionTitle : texts.sectionTitle}</SectionLabel>
      {settings.lists.map((list) => (
        <ProtectionListCard
          isActive={list.id === settings.activeListId}
          isLocked={isCommitmentLocked}
          isOnlyList={isOnlyList}
          key={list.id}
          labels={labels}
          list={list}
          onChoose={() => choose(list.id)}
          onDelete={() => ask("delete", list)}
          onEdit={() => onEdit(list.id)}
          onRename={() => ask("name", list)}
        />
      ))}
      <ActionButton disabled={isCommitmentLocked} icon="plus" mode="outlined" onPress={() => ask("name")}>
        {texts.add}
      </ActionButton>
      <AppPortal>
        <ListNameDialog
          key={question.turn}
          list={question.list}
          onClose={close}
          visible={question.open === "name"}
        />
        <GlassDialog
          actions={[
            { label: texts.keep, tone: "primary", onPress: close },
            { label: texts.delete, tone: "danger", onPress: confirmDeletion },
          ]}
          description={texts.deleteConfirmation(getListTitle(question.list))}
          icon="delete-outline"
          onDismiss={close}
          title={texts.deleteTitle}
          visible={question.open === "delete"}
        />
      </AppPortal>
    </View>
  );
}

const styles = StyleSheet.create({ section: { gap: space.xs, marginTop: space.sm } });
