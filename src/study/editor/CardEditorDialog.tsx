import { type ReactNode, useLayoutEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useCardsStore } from "@/cards/CardsProvider";
import type { Card, DeckChapter } from "@/cards/content/types";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { createSignal, useSignal } from "@/core/state/signal";
import { useCardAssist } from "@/study/assist/useCardAssist";
import { type CardEditor, createCardEditor, type EditorState } from "./cardEditor";
import { CardEditorForm } from "./CardEditorForm";

interface Props {
  visible: boolean;
  deckId: string;
  /** None for new cards. */
  card: Card | null;
  chapters: readonly DeckChapter[];
  chapterId: string | null;
  chapterFixed: boolean;
  /** Stands above the fields. */
  header?: ReactNode;
  onDismiss: () => void;
  onDelete?: (card: Card) => void;
  onTryWyla?: () => void;
}

const noEditor = createSignal(null);

/** It stays with its page while closed, so that a rewrite that ends late still arrives. */
export function CardEditorDialog({ visible, deckId, chapterId, ...form }: Props) {
  const { card, chapterFixed, onDismiss } = form;
  const { cards } = useCardsStore();
  const assist = useCardAssist(onDismiss);
  // The inputs live outside the sheet, which is gone while the companion's gate covers it.
  const [visit] = useState(() => createSignal<CardEditor | null>(null));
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
        visible={visible && editor !== null && !assist.covering}
        canStartContentDrag={() => false}
        // Not by `interactionEnabled`: that would take the focus, and with it the keyboard, at every save.
        onDismissRequest={(proceed) => isBusy || proceed()}
        onBackPress={stepBack}
        onDismiss={onDismiss}
        style={styles.sheet}
      >
        {editor ? (
          <CardEditorForm
            {...form}
            editor={editor}
            assist={assist}
            showsWylaHint={showsWylaHint}
            onWylaHint={setShowsWylaHint}
          />
        ) : null}
      </SwipeDismissableDialog>
      {assist.dialog}
    </>
  );
}

const styles = StyleSheet.create({ sheet: { maxWidth: 680 } });
