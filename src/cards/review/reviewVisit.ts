import { cardCollection } from "@/cards/content/cardCollection";
import { FIRST_CARDS } from "@/cards/packs/packSaver";
import { becameMastered } from "@/cards/progress/mastery";
import { firstBatch } from "@/cards/scheduling/batches";
import type { ReviewGrade } from "@/cards/scheduling/fsrs";
import { isFresh } from "@/cards/scheduling/planCards";
import type { Cards } from "@/cards/store/cards";
import type { GradeResult } from "@/cards/store/grading";
import { deckProgress } from "@/cards/subjects/pace";
import { changeFields, createSignal } from "@/core/state/signal";
import { returnLine, type ReturnLine } from "./returnLine";
import { type BatchKind, reviewCandidates, type ReviewTarget, waysOn, type WaysOn } from "./reviewBatch";
import {
  advanceFreeReview,
  currentCardId,
  gradeCurrent,
  type ReviewSession,
  startReviewSession,
  undoLastGrade,
  withoutCurrentCard,
} from "./reviewSession";
import { wylaEndLine } from "./wylaEndLine";

export interface ReviewOpening {
  kind: BatchKind;
  /** The first sitting shows just these. */
  cardIds: readonly string[] | null;
  /** A new deck begins with a few cards. */
  isFirstOfDeck: boolean;
}

export interface ReviewState {
  session: ReviewSession;
  /** Counts the cards that came up, so that each is drawn anew, from its question. */
  showing: number;
  revealed: boolean;
  busy: boolean;
  /** The grades of this sitting, to be taken back from the last. */
  results: readonly GradeResult[];
  /** The day's plan was done, and the user has asked for more. */
  extended: boolean;
  /** Of the last grade, until the next card is turned. */
  returned: { line: ReturnLine; mastered: boolean } | null;
  /** Once the sitting is over, or when it has no cards. */
  end: { line: string | null; ways: WaysOn } | null;
}

export type ReviewVisit = ReturnType<typeof createReviewVisit>;

/** One sitting after another. Each is built from the store as it is then, or it would repeat the last. */
export function createReviewVisit(getCards: () => Cards, target: ReviewTarget, opening: ReviewOpening) {
  const candidates = (kind: BatchKind) => reviewCandidates(getCards(), target, kind, Date.now());
  const exists = (id: string) => cardCollection(getCards().cards).byId.has(id);
  const state = createSignal(sitting(opening.kind, openingIds(), 0));
  let shownAt = Date.now();

  function batchIds(kind: BatchKind): readonly string[] {
    return kind === "free" || kind === "more" ? candidates(kind) : firstBatch(candidates(kind));
  }

  function openingIds(): readonly string[] {
    const { kind, cardIds, isFirstOfDeck } = opening;
    if (kind !== "today" && kind !== "extend") return batchIds(kind);
    if (cardIds) return cardIds.filter(exists);
    if (!isFirstOfDeck) return batchIds(kind);
    // After a reload only what is left of them, down to none: then the end shows the ways on.
    const { cards, schedules } = getCards();
    const { learned } = deckProgress([target.deckId ?? ""], cards, schedules);
    const left = Math.max(0, FIRST_CARDS - learned);
    return [...new Set([...candidates(kind), ...candidates("more")])].slice(0, left);
  }

  function sitting(kind: BatchKind, ids: readonly string[], showing: number): ReviewState {
    const extended = (kind === "more" || kind === "extend") && candidates("today").length === 0;
    const session = startReviewSession(ids, kind === "free" ? "free" : "today");
    const end = endOf(session, []);
    return { session, showing, extended, end, revealed: false, busy: false, results: [], returned: null };
  }

  function endOf(session: ReviewSession, results: readonly GradeResult[]): ReviewState["end"] {
    if (currentCardId(session) !== null) return null;
    const count = (entries: readonly { cardId: string }[]) =>
      new Set(entries.map(({ cardId }) => cardId)).size;
    const forgotten = count(session.history.filter(({ grade }) => grade === 1));
    const mastered = count(results.filter(({ previous, next }) => becameMastered(previous, next)));
    const line = forgotten + mastered > 0 ? wylaEndLine({ mastered, forgotten }) : null;
    return { line, ways: waysOn(getCards(), target, Date.now()) };
  }

  function show(session: ReviewSession, change: Partial<ReviewState> = {}): void {
    const next = { ...state.get(), revealed: false, returned: null, busy: false, ...change };
    shownAt = Date.now();
    state.set({ ...next, session, showing: next.showing + 1, end: endOf(session, next.results) });
  }

  async function whileBusy<T>(work: () => Promise<T>): Promise<T> {
    changeFields(state, { busy: true });
    return work().finally(() => changeFields(state, { busy: false }));
  }

  return {
    state,

    startBatch(kind: BatchKind): void {
      shownAt = Date.now();
      state.set(sitting(kind, batchIds(kind), state.get().showing + 1));
    },

    reveal: () => changeFields(state, { revealed: true, returned: null }),

    /** Null when there was nothing to grade. After a failure the same card still shows. */
    async submit(grade: ReviewGrade): Promise<ReviewState | null> {
      const { session, results, revealed, busy } = state.get();
      const cardId = currentCardId(session);
      if (session.mode === "free" || cardId === null || !revealed || busy) return null;
      return whileBusy(async () => {
        const result = await getCards().grade(cardId, grade);
        const { previous, next, examDate } = result;
        getCards().recordStudyTiming(isFresh(previous ?? undefined), Date.now() - shownAt);
        const returned = {
          line: returnLine(next, grade, examDate, Date.now()),
          mastered: becameMastered(previous, next),
        };
        show(gradeCurrent(session, grade), { results: [...results, result], returned });
        return state.get();
      });
    },

    /** The card comes back turned, ready to be graded again. */
    async undo(): Promise<void> {
      const { session, results, busy } = state.get();
      const last = results.at(-1);
      if (!last || busy) return;
      await whileBusy(async () => {
        await getCards().undoGrade(last);
        show(undoLastGrade(session), { results: results.slice(0, -1), revealed: true });
      });
    },

    pass: (again: boolean) => show(advanceFreeReview(state.get().session, again)),

    /** The card has gone from the store, such as with an update of its pack. Earlier grades stay as they are. */
    skipMissing: () => show(withoutCurrentCard(state.get().session), { results: [] }),
  };
}
