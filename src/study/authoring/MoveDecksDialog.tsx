/*
 * Lets the user tick decks and pick a place for them, then passes both to the caller's `onMove`.
 * One component draws two steps, a checklist of decks and a list of places, and `asksPlace` says
 * which one shows. Both steps share the selection and one `useAction`, so going back from the
 * places keeps the ticks. `moveDecks` is the sequence that a caller can run inside `onMove`: it
 * adds a library exam first when the target is one, then places the decks.
 */
import { useState } from "react";
import type { StudyPlace } from "@/cards/subjects/studyPlaces";
import type { useSubjects } from "@/cards/useSubjects";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { layout } from "@/study/kit/layout";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { PlaceChoices } from "./PlaceChoices";

const texts = cardSubjectsStrings;

/**
 * Without `isUnit` the target counts as a place the user has already, so a plain `StudyPlace` from
 * `PlaceChoices` fits here unchanged.
 */
export interface MoveTarget extends StudyPlace {
  /** An exam of the library that the user does not follow yet. */
  isUnit?: boolean;
}

/**
 * The steps run strictly one after another. A rejection skips the steps after it and reaches the
 * caller, and nothing here takes back a step that was done before.
 */
export async function moveDecks(
  subjects: ReturnType<typeof useSubjects>,
  deckIds: readonly string[],
  target: MoveTarget,
): Promise<void> {
  // The decks are placed under this same id below, so the exam has to be among the user's subjects
  // first.
  if (target.isUnit) await subjects.addLibrarySubject(target.id);
  await subjects.placeDecks(deckIds, target.id);
  // It stands last so that a failed move marks nothing, and a record that has the mark already
  // skips the call.
  if (!subjects.record.linkHint) await subjects.markLinkHint();
}

interface Props {
  visible: boolean;
  /** To choose from, unless `fixed` says which ones move. */
  decks?: readonly { id: string; title: string; line: string }[];
  fixed?: readonly string[];
  /** Where they go, when that is known already. */
  into?: StudyPlace | null;
  places: readonly StudyPlace[];
  units: readonly StudyPlace[];
  onMove: (deckIds: readonly string[], target: MoveTarget) => Promise<void>;
  onCreate: (name: string) => Promise<string>;
  onDismiss: () => void;
}

function MoveDecks({ decks = [], fixed, into, places, units, onMove, onCreate, ...dialog }: Props) {
  // The starting ticks depend on the entry: the given ids with `fixed`, none with `into`,
  // otherwise all decks. With three decks and no `into` the button starts at 3; with `into` it
  // starts at 0 and is disabled. The props are read on mount only, so later `decks` do not change
  // the ticks.
  const [selected, setSelected] = useState(fixed ?? (into ? [] : decks.map(({ id }) => id)));
  // With `fixed` there is nothing to tick, so the places come first. The test is for undefined, so
  // an empty array counts as fixed too.
  const [asksPlace, setAsksPlace] = useState(fixed !== undefined);
  const { busy, failed, run } = useAction();
  const move = (target: MoveTarget) => run(() => onMove(selected, target));
  // Ticking appends, so the ids reach `onMove` in the order of ticking: from a, b a press on a
  // leaves b, and a second press gives b, a.
  const toggle = (id: string) =>
    setSelected(selected.includes(id) ? selected.filter((other) => other !== id) : [...selected, id]);
  // Shared by both steps, since a move can start from the places or, with `into`, straight from
  // the checklist.
  const failedLine = (
    <StudyText tone="error" style={layout.below}>
      {failed && texts.moveFailed}
    </StudyText>
  );

  // The way back exists only where a checklist came before, and it goes away while a move runs.
  if (asksPlace) {
    return (
      <GlassDialog
        {...dialog}
        closable
        title={texts.moveTitle}
        backLabel={cardsStrings.generate.backToMenu}
        onBack={fixed || busy ? undefined : () => setAsksPlace(false)}
      >
        <PlaceChoices places={places} onChoose={move} onCreate={onCreate} />
        <RowsGroup label={texts.libraryExams}>
          {units.map(({ id, title }) => (
            <SettingsRow
              key={id}
              icon="school-outline"
              title={title}
              disabled={busy}
              onPress={withTick(() => move({ id, title, isUnit: true }))}
            />
          ))}
        </RowsGroup>
        {failedLine}
      </GlassDialog>
    );
  }
  // A known place lets the button move at once. Otherwise it only turns to the places, and the
  // move starts from a press there.
  const action = into
    ? { label: texts.moveInto(selected.length), onPress: () => move(into) }
    : { label: texts.moveNext(selected.length), onPress: () => setAsksPlace(true) };
  return (
    <GlassDialog
      {...dialog}
      stickyActions
      title={into ? texts.moveDecksInto(into.title) : texts.moveDecksTitle}
      actions={[{ ...action, tone: "primary", disabled: busy || selected.length === 0, loading: busy }]}
    >
      <EditorChoiceGroup>
        {decks.map(({ id, title, line }) => (
          <EditorChoiceRow
            key={id}
            multiple
            label={mixedTitle(title)}
            description={line}
            selected={selected.includes(id)}
            onPress={withTick(() => toggle(id))}
          />
        ))}
      </EditorChoiceGroup>
      {failedLine}
    </GlassDialog>
  );
}

export const MoveDecksDialog = freshDialog(MoveDecks);
