/*
 * Shows a deck's chapters as a single choice, inline or inside a dialog, and looks up a chapter's
 * name. Null stands for "no chapter" throughout: as the marked value, as the answer to `onChoose`
 * and in the lookup.
 */
import type { DeckChapter } from "@/cards/content/types";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { mixedTitle } from "@/core/texts/direction";

interface ChoicesProps {
  chapters: readonly DeckChapter[];
  value: string | null;
  /** A first row that is no chapter yet. */
  extra?: { label: string; onPress: () => void } | null;
  onChoose: (chapterId: string | null) => void;
}

/**
 * The row for no chapter joins a copy of the list with a null id, so one comparison marks it too:
 * with two chapters and a null `value`, the third row is selected.
 */
export function ChapterChoices({ chapters, value, extra, onChoose }: ChoicesProps) {
  return (
    <EditorChoiceGroup>
      {extra ? <EditorChoiceRow label={extra.label} onPress={withTick(extra.onPress)} /> : null}
      {[...chapters, { id: null, title: cardsStrings.deck.noChapter }].map(({ id, title }) => (
        <EditorChoiceRow
          key={id}
          label={mixedTitle(title)}
          selected={id === value}
          onPress={withTick(() => onChoose(id))}
        />
      ))}
    </EditorChoiceGroup>
  );
}

/**
 * Choosing does not close the dialog; the caller has to do that in its `onChoose`.
 */
export function ChapterChoiceDialog({
  visible,
  onDismiss,
  title = cardsStrings.chapter.field,
  ...choices
}: ChoicesProps & { visible: boolean; title?: string; onDismiss: () => void }) {
  return (
    <FreshGlassDialog closable visible={visible} title={title} onDismiss={onDismiss}>
      <ChapterChoices {...choices} />
    </FreshGlassDialog>
  );
}

/**
 * An id that is not in `chapters` reads the same as null, so a stale id still gives a name to
 * show.
 */
export function chapterName(chapters: readonly DeckChapter[], chapterId: string | null): string {
  return chapters.find(({ id }) => id === chapterId)?.title ?? cardsStrings.deck.noChapter;
}
