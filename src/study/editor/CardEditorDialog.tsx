import { useIsFocused } from "expo-router";
import { type ReactNode, useLayoutEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useCardsStore } from "@/cards/CardsProvider";
import type { Card, DeckChapter } from "@/cards/content/types";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { type UnsavedQuestion, useUnsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { createSignal, useSignal } from "@/core/state/signal";
import { useCardAssist } from "@/study/assist/useCardAssist";
import { type CardEditor, createCardEditor, type EditorState } from "./cardEditor";
import { CardEditorForm } from "./CardEditorForm";

interface Props {
  visible: boolean;
  /** Another dialog has a question meanwhile; what was typed waits below it. */
  covered: boolean;
  deckId: string;
  /** None for new cards. */
  card: Card | null;
  chapters: readonly DeckChapter[];
  chapterId: string | null;
  chapterFixed: boolean;
  /** Stands above the fields; what would replace them passes `leave`. */
  header?: (leave: UnsavedQuestion["leave"]) => ReactNode;
  onDismiss: () => void;
  onDelete?: (card: Card) => void;
  onTryWyla?: () => void;
}

const noEditor = createSignal(null);

/** It stays with its page while closed, so that a rewrite that ends late still arrives. */
export function CardEditorDialog({ visible, covered, deckId, chapterId, header, onTryWyla, ...form }: Props) {
  const { card, chapterFixed, onDismiss } = form;
  const { cards } = useCardsStore();
  // A tapped notification may lead to another page.
  const isFocused = useIsFocused();
  // The inputs live outside the sheet, which is gone while something covers it.
  const [visit] = useState(() => createSignal<CardEditor | null>(null));
  const { leave, question } = useUnsavedQuestion(() => visit.get()?.hasUnsaved() ?? false);
  const assist = useCardAssist((openDrafts) =>
    leave(() => {
      onDismiss();
      openDrafts();
    }),
  );
  const editor = useSignal(visit);
  /** Once it shows, it stays over the visits until the user has followed or dismissed it. */
  const [showsWylaHint, setShowsWylaHint] = useState(false);
  useLayoutEffect(() => {
    if (!visible) return;
    const opened = createCardEditor(cards.get, { deckId, card, chapterId, chapterFixed });
    visit.set(opened);
    return () => {
      opened.close();
      visit.set(null);
    };
  }, [visible, cards, visit, deckId, card, chapterId, chapterFixed]);
  const isBusy = useSignal<EditorState | null, boolean>(editor?.state ?? noEditor, (state) =>
    Boolean(state?.saving || state?.picking),
  );

  function stepBack(): boolean {
    if (!editor?.state.get().choosingChapter) return false;
    editor.change({ choosingChapter: false });
    return true;
  }

  return (
    <>
      <SwipeDismissableDialog
        opaque
        maintainHeight
        enterFromBottom
        presentation="bottom-sheet"
        visible={visible && isFocused && editor !== null && !covered && !assist.covering}
        canStartContentDrag={() => false}
        // Not by `interactionEnabled`: that would take the focus, and with it the keyboard, at every save.
        onDismissRequest={(proceed) => isBusy || leave(proceed)}
        onBackPress={stepBack}
        onDismiss={onDismiss}
        style={styles.sheet}
      >
        {editor ? (
          <CardEditorForm
            {...form}
            header={header?.(leave)}
            onLeave={() => leave(onDismiss)}
            onTryWyla={onTryWyla && (() => leave(onTryWyla))}
            editor={editor}
            assist={assist}
            showsWylaHint={showsWylaHint}
            onWylaHint={setShowsWylaHint}
          />
        ) : null}
      </SwipeDismissableDialog>
      {assist.dialog}
      {question}
    </>
  );
}

const styles = StyleSheet.create({ sheet: { maxWidth: 680 } });
