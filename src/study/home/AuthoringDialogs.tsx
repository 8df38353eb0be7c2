/*
 * Draws the dialogs for adding cards and moving decks, and runs what is chosen in them. The single
 * `dialog` value from the home page decides which one is visible, and each step goes on by calling
 * `open` with the next kind, carrying the chosen place along. A way of making cards then leads to
 * a text page, a file import, a deck's own page or the companion's sheet. Requests that arrive in
 * the address enter the same path through `useAddRequest`.
 */
import { router } from "expo-router";
import { useEffect, useEffectEvent, useRef } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import type { Deck } from "@/cards/content/types";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import { deckStatusLine } from "@/cards/progress/statusLines";
import { parseDeckShare } from "@/cards/share/deckShare";
import { pickDeckFile } from "@/cards/share/deckShareFile";
import { FREE_PLACE, type StudyPlace, studyPlaces, unfollowedUnits } from "@/cards/subjects/studyPlaces";
import { FREE_SCOPE, isPlaceId } from "@/cards/subjects/subjectIds";
import { scopeSubject } from "@/cards/subjects/subjects";
import { setDraftPlace } from "@/cards/subjects/tabState";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { CreateCardsSheet } from "@/study/authoring/CreateCardsSheet";
import { moveDecks, MoveDecksDialog } from "@/study/authoring/MoveDecksDialog";
import type { CreateWay } from "@/study/authoring/WayRows";
import { WriteTargetDialog } from "@/study/authoring/WriteTargetDialog";
import { deckFileFailure } from "@/study/deck/sharing";
import type { GenerationWay } from "@/study/generation/material";
import { useCardsGeneration } from "@/study/generation/useCardsGeneration";
import { pageHref, useTextParams } from "@/study/kit/cardsNavigation";
import { carryNotice, failure, success } from "@/study/kit/NoticeBar";
import { useAction } from "@/study/kit/useAction";
import { usePresented } from "@/study/kit/usePresented";
import { addSubjectDialog, type Home, type HomeDialog, movableDecks } from "./homeDialog";

const texts = cardSubjectsStrings;

interface Props {
  home: Home;
  dialog: HomeDialog | null;
  /** The live one. */
  catalog: PackCatalog | null;
  isPresented: boolean;
  onChanged: () => void;
}

/** The dialogs through which cards are made, and decks are moved. */
export function AuthoringDialogs({ home, dialog, catalog, isPresented, onChanged }: Props) {
  const { day, subjects, subject, open, tell } = home;
  const store = useCardsStore();
  // Null keeps a lesson typed here under the page of all decks, apart from those begun on a single
  // deck's page. A request that was left is looked for again when this page is presented.
  const generation = useCardsGeneration({ keepsFor: null, recover: isPresented, onNotice: tell });
  const importing = useAction();
  const isStillHere = usePresented();
  const close = () => open(null);
  // Spread into each dialog. As there is one `dialog` value, no two of these kinds can be visible
  // together, and dismissing any of them clears it.
  const shown = (kind: HomeDialog["kind"]) => ({ visible: dialog?.kind === kind, onDismiss: close });
  const places = studyPlaces(subjects.view);
  // An id that is missing, or whose subject is no longer among the places, falls back to the free
  // place, so callers need no null check.
  const placeOf = (wanted: string | undefined) => places.find(({ id }) => id === wanted) ?? FREE_PLACE;
  const place = placeOf(dialog && "place" in dialog ? dialog.place : undefined);
  const createSubject = async (title: string) => (await subjects.createSubject(title)).id;
  // The free place needs no record: a new deck stays where it is and this resolves at once.
  // Otherwise it rejects if the placing fails, which `importFile` turns into a notice of its own.
  const placeDeck = async (deck: Deck) =>
    place.id === FREE_SCOPE ? undefined : subjects.placeDecks([deck.id], place.id);

  // With a mistakes deck the cards have a fixed target, so the draft place is left alone. Without
  // one, also when making that deck has failed, the place is remembered for the drafts and the
  // sheet opens with deckId null. This has to be settled before `open`, which receives the target.
  async function generate(way: GenerationWay, into: StudyPlace, mistake = false) {
    const deckId = mistake ? await subjects.ensureMistakesDeck(into.id, into.title).catch(() => null) : null;
    if (!deckId) setDraftPlace(into.id);
    generation.open(way, { deckId, chapterId: null, mistake });
  }

  // Picks, parses, stores and then places the deck, in that order, because placing needs the id
  // that the import gives. A null text ends it silently, a parse error ends it with a notice, and
  // a throw from picking or storing is caught in `chooseWay`.
  async function importFile() {
    const text = await pickDeckFile();
    if (text === null) return;
    const { share } = cardsStrings;
    const read = parseDeckShare(text);
    if (read.status === "error") return tell(failure(share.errors[read.code]));
    const deck = await store.cards.get().importDeck(read.deck);
    // The second part is false when nothing was skipped and is filtered out below: 12 cards and 0
    // skipped give one sentence, 12 and 3 give two joined by a space.
    const counts = [share.imported(read.deck.cards.length), read.skipped > 0 && share.skipped(read.skipped)];
    // The deck is there in any case: to report the import as failed would invite a second one.
    carryNotice(
      await placeDeck(deck).then(
        () => success(counts.filter(Boolean).join(" ")),
        () => failure(texts.moveFailed),
      ),
    );
    // The user may have left during the awaits above; pushing then would cover the page they went
    // to.
    if (isStillHere()) router.push(pageHref("/cards-deck", { id: deck.id }));
  }

  // The first call replaces the create sheet by the write dialog or closes it, before anything
  // else is opened. "mistake" is no way of the generation itself: it becomes "photo" with the
  // mistake flag set.
  function chooseWay(way: CreateWay) {
    open(way === "write" ? { kind: "write", place: place.id } : null);
    if (way === "paste") openPage(pageHref("/cards-paste", { place: place.id }));
    else if (way === "file")
      importing.run(() => importFile().catch((error) => tell(deckFileFailure(error, "read-failed"))));
    else if (way !== "write") void generate(way === "mistake" ? "photo" : way, place, way === "mistake");
  }

  function writeIn(deckId: string) {
    close();
    router.push(pageHref("/cards-deck", { id: deckId, compose: "1" }));
  }

  // A place that is no valid id gives way to the scope shown now. A mistake goes straight to the
  // photo sheet, but only if the companion is available; otherwise the user gets the ordinary
  // create sheet.
  useAddRequest(isPresented, (wanted, isMistake) => {
    const into = placeOf(isPlaceId(wanted) ? wanted : home.scope);
    selectionFeedback();
    if (isMistake && generation.available) void generate("photo", into, true);
    else open({ kind: "create", place: into.id });
  });

  // Empty when the place has no subject in the view; the write dialog then lists no existing
  // decks.
  const ownDeckIds = scopeSubject(subjects.view, place.id)?.ownDeckIds ?? [];
  const movable = dialog?.kind === "move" ? movableDecks(home) : [];
  return (
    <>
      <FreshGlassDialog
        {...shown("add")}
        closable
        title={texts.add}
        actions={[
          {
            label: subject?.title ? texts.createIn(subject.title) : texts.create,
            tone: "choice",
            onPress: withTick(() => open({ kind: "create", place: home.scope })),
          },
          { label: texts.addSubject, tone: "choice", onPress: withTick(() => open(addSubjectDialog(home))) },
        ]}
      />
      <CreateCardsSheet
        {...shown("create")}
        place={place}
        places={places}
        withWyla={generation.available}
        onPlaceChange={(id) => open({ kind: "create", place: id })}
        onCreateSubject={createSubject}
        onWay={chooseWay}
      />
      <WriteTargetDialog
        {...shown("write")}
        placeTitle={place.id === FREE_SCOPE ? null : place.title}
        ownDecks={day.snapshot.decks.filter(({ id, source }) => source !== "demo" && ownDeckIds.includes(id))}
        onNewDeck={(title) => store.cards.get().createDeck(title)}
        onDeckMade={(deck) => placeDeck(deck).then(() => writeIn(deck.id))}
        onMistakes={() => subjects.ensureMistakesDeck(place.id, place.title).then(writeIn)}
        onExisting={writeIn}
        onBack={() => open({ kind: "create", place: place.id })}
      />
      <MoveDecksDialog
        {...shown("move")}
        decks={movable.map((deck) => ({
          id: deck.id,
          title: deck.title,
          line: deckStatusLine(day.snapshot, deck, day.now),
        }))}
        into={dialog?.kind === "move" ? dialog.into : null}
        places={places.filter(({ id }) => id !== FREE_SCOPE)}
        units={unfollowedUnits(catalog, subjects.view)}
        onCreate={createSubject}
        onMove={async (deckIds, target) => {
          // Everything after this waits for the move: if it rejects, the dialog stays open and
          // neither the refresh nor the success notice happens.
          await moveDecks(subjects, deckIds, target);
          close();
          onChanged();
          successFeedback();
          tell(success(texts.moveDone(target.title)));
        }}
      />
      {generation.element}
    </>
  );
}

/** Another page has sent the user here to add cards. The request is answered once, and then taken out of the address. */
function useAddRequest(
  isPresented: boolean,
  answer: (place: string | undefined, isMistake: boolean) => void,
): void {
  const { add, place, mistakes, at } = useTextParams();
  // Tells one request from the next: place "a", mistakes "1" and at "7" give "a:1:7", and a
  // missing part leaves an empty piece. A different `at` makes a second request for the same place
  // count as new.
  const request = add === "1" ? [place, mistakes, at].join(":") : null;
  const answered = useRef<string | null>(null);
  // An effect event sees the newest `answer` and parameters without being a dependency. `answer`
  // is a new function on each render and would otherwise rerun the effect each time.
  const handle = useEffectEvent(() => {
    answer(place, mistakes === "1");
    router.setParams({ add: undefined, place: undefined, mistakes: undefined, at: undefined });
  });
  useEffect(() => {
    // A request that arrives while the page is not presented is left unmarked, and is answered
    // when `isPresented` turns true. A null request passes this check on purpose: it resets the
    // mark, so the same request may come again later. Marking before `handle` stops a rerun from
    // answering twice while the parameters are still in the address.
    if (request !== null && (!isPresented || request === answered.current)) return;
    answered.current = request;
    if (request !== null) handle();
  }, [request, isPresented]);
}
