/*
 * Turns the card commands into calls on the cards store, the recitation session and the review
 * page. Entries may offer a revision drawn from the state their run depends on, a title for the
 * target, and an inverse command; run checks its arguments first and then acts. State is read
 * through cards.get() at the moment of use, so a handler sees the store as it is then and not as
 * it was at creation. After the waits in the reminder and prepare commands isCurrent is asked
 * again, so an outdated request ends as STALE.
 */
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { currentSubjectsView, setDraftPlace } from "@/cards/subjects/tabState";
import { type CommandArgs, type CommandHandler, STALE, UNAVAILABLE } from "@/chat/commands/commandHandler";
import type { HandlersOf } from "@/chat/commands/commandRegistry";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { requestCardsTool } from "@/chat/offers/cardsToolRequest";
import { cardMaterialIds } from "@/chat/plans/cardMaterialIds";
import { readWorkflow } from "@/chat/workflow/workflowRecord";
import { getRecitation, suggestRecitationGrade } from "@/companion/cards/recitationSession";
import { asArray, asFields, asOneOf, parseJson } from "@/core/parse";
import { filledChapters, findCard, findDeck, findDeckOfChapter, isKnownId, titleOfId } from "./cardTargets";
import { check, DONE, done, failed, hasText, revisionOf, unavailable } from "./handlerRules";
import { showPage } from "./showPage";
import { createStudyHandler } from "./studyHandler";
import { createSubjectHandler } from "./subjectHandler";

/**
 * Keyed by unknown so that a raw argument can be looked up as it is. Grades start at 1, which lets
 * cards.grade refuse a missing one by a plain truth test.
 */
const GRADES = new Map<unknown, 1 | 2 | 3>([
  ["again", 1],
  ["hard", 2],
  ["good", 3],
]);
/**
 * Extra route parameters for the review page: "today" adds none, "more" adds more=1.
 */
const REVIEW_MODES = { today: {}, free: { mode: "free" }, more: { more: "1" } };

/** The cards log each of his changes under the command's id, and take it back by that id. */
const inverse: CommandHandler["inverse"] = (_args, id) => ({ kind: "cards.revert", args: { id } });

export function createCardHandlers(stores: BridgeStores): HandlersOf<"cards"> {
  const { cards } = stores;
  const targetTitle = (id: string) => titleOfId(cards.get(), id);
  const tabRevision = () => revisionOf(cards.get().settings.tabEnabled);
  // Tells whether the id is known and nothing about its content, so an edit of the card leaves
  // this revision alone while its removal changes it. A missing id counts as unknown.
  const knownRevision = ({ id }: CommandArgs) => revisionOf(id != null && isKnownId(cards.get(), id));

  function requireCard({ id }: CommandArgs) {
    const card = findCard(cards.get(), id);
    check(card);
    return card;
  }

  // Without a scope the place chosen earlier stays. A scope must be the free one or a subject in
  // the current view; when there is no view, a subject's id is refused.
  function chooseDraftPlace({ scope }: CommandArgs) {
    if (scope == null) return;
    check(
      scope === FREE_SCOPE || currentSubjectsView(cards.get().decks)?.subjects.some(({ id }) => id === scope),
    );
    setDraftPlace(scope);
  }

  return {
    "cards.subject": createSubjectHandler(stores),
    "cards.reminder": {
      revision() {
        const { reminderReady, reminder } = cards.get();
        return revisionOf(reminderReady, reminder.enabled, reminder.timeMinutes);
      },
      // Reads the reminder as it stands, so it must be taken before run; afterwards it would
      // return the new values.
      inverse() {
        const { enabled, timeMinutes: time } = cards.get().reminder;
        return { kind: "cards.reminder", args: { enabled, time } };
      },
      async run({ enabled, time }, _id, { isCurrent }) {
        check(cards.get().reminderReady, "not_ready");
        check(enabled != null || time != null);
        // A null argument becomes undefined: {enabled: true} alone gives timeMinutes undefined,
        // not a time of null.
        const change = { enabled: enabled ?? undefined, timeMinutes: time ?? undefined };
        const state = await cards.get().configureReminder(change, isCurrent);
        // Comes before the states are read, so an outdated request reports STALE even when the
        // device refused.
        if (!isCurrent()) return STALE;
        if (state === "denied") return unavailable("reminder_blocked");
        if (state === "error") return failed("reminder_failed");
        return state === "unsupported" ? failed("unsupported") : done("applied");
      },
    },
    "cards.prepare": {
      revision: tabRevision,
      // The material is read before anything is changed, because that read waits and the request
      // may be outdated by its end.
      async run(args, _id, { isCurrent }) {
        const { text, dialogueIds } = await materialOf(args);
        if (!isCurrent()) return STALE;
        chooseDraftPlace(args);
        // Material at hand implies "text", but a valid key wins. With value "message" and no key
        // the source is "text"; with key "pdf" and no value it is "pdf" and text is undefined.
        const source = text || dialogueIds ? "text" : undefined;
        const asked = asOneOf(args.key, ["text", "youtube", "pdf", "photo"] as const);
        const count = args.target ?? undefined;
        const options = count || dialogueIds ? { count, dialogueIds } : undefined;
        const { tabEnabled } = cards.get().settings;
        // The tool is requested only when the tab is enabled; a refused request gives the same
        // "not_ready".
        check(tabEnabled && requestCardsTool(asked ?? source, text, options), "not_ready");
        return done("opened");
      },
    },
    "cards.review": {
      revision: (args) => revisionOf(knownRevision(args), cards.get().status),
      targetTitle,
      run({ id, value }) {
        const now = cards.get();
        check(now.status === "ready", "not_ready");
        // The id may name a deck or a chapter, and a deck is tried first. When it is the deck's
        // own id, chapter below becomes null and the whole deck is reviewed.
        const deck = findDeck(now, id) ?? findDeckOfChapter(now, id);
        const mode = asOneOf(value, ["today", "free", "more"] as const);
        check(id && deck && mode);
        const filled = filledChapters(now, deck);
        const chapter = id === deck.id ? null : id;
        // Keeps the page from opening on nothing: a chapter must hold cards, a deck at least one
        // filled chapter. Chapter "c1" of deck "d1" in mode "free" then gives {deck: "d1",
        // chapter: "c1", mode: "free"}.
        check(chapter ? filled.has(chapter) : filled.size > 0);
        const params = { deck: deck.id, ...(chapter && { chapter }), ...REVIEW_MODES[mode] };
        return showPage({ pathname: "/cards-review", params }) ? DONE : UNAVAILABLE;
      },
    },
    "cards.study": createStudyHandler(stores),
    "cards.enable": {
      revision: tabRevision,
      inverse,
      async run({ enabled }, id) {
        check(enabled != null);
        await cards.get().wyla.enable(id, enabled);
        return done("applied");
      },
    },
    "cards.draft": {
      revision: knownRevision,
      inverse,
      async run(args, id) {
        // The id is optional, but one that is given must be known.
        check(hasText(args.text) && (args.id == null || isKnownId(cards.get(), args.id)));
        chooseDraftPlace(args);
        const draft = cards.get().wyla.draft(id, {
          kind: args.kind === "cloze" ? "cloze" : "basic",
          front: args.text,
          back: args.notes ?? "",
          hint: args.criteria ?? "",
          wylaNote: args.value ?? "",
          batchTitle: args.key ?? "",
          targetId: args.id ?? null,
          baseVersion: args.target ?? null,
        });
        await draft.catch(refuseHalfCard);
        return done("drafted");
      },
    },
    "cards.refine": {
      // An edit by the user does not stop it: his version then waits beside theirs as a suggestion.
      revision: knownRevision,
      targetTitle,
      inverse,
      async run(args, id) {
        check(args.target != null);
        const refinement = cards.get().wyla.refine(id, {
          cardId: requireCard(args).id,
          baseVersion: args.target,
          front: args.text ?? null,
          back: args.notes ?? null,
          hint: args.criteria ?? null,
        });
        // Any outcome other than "applied" is reported as a suggestion, so the user is not told
        // that his card changed.
        const outcome = await refinement.catch(refuseHalfCard);
        return outcome === "applied" ? DONE : done("suggested");
      },
    },
    "cards.explain": {
      revision: knownRevision,
      targetTitle,
      inverse,
      async run(args, id) {
        check(hasText(args.text));
        await cards.get().wyla.explain(id, requireCard(args).id, args.text);
        return DONE;
      },
    },
    "cards.grade": {
      // Without a recitation the comparison with true turns undefined into false, the same as for
      // a card outside the session.
      revision: ({ id }) => revisionOf(getRecitation()?.cards.some((card) => card.id === id) === true),
      targetTitle,
      run({ id, value }) {
        const grade = GRADES.get(value);
        check(id && grade);
        return suggestRecitationGrade(id, grade) ? done("graded") : UNAVAILABLE;
      },
    },
    "cards.revert": {
      // The id here is that of the earlier command, as the shared inverse passes it, and not a
      // card's.
      revision: ({ id }) => cards.get().wyla.fingerprint(id ?? ""),
      async run({ id }) {
        check(id);
        await cards.get().wyla.revert(id);
        return DONE;
      },
    },
  };
}

/** A question without its answer is not written, and the user need not wonder whether it was. */
function refuseHalfCard(error: unknown): never {
  // Turns this one error into a refused check; others are thrown on unchanged. As it never
  // returns, the caught promise keeps its own type.
  check(!(error instanceof Error && error.message === "invalid_card"));
  throw error;
}

/** What the user has given already: in the message itself, or in rows of the conversation that he was shown. */
async function materialOf({
  value,
  id,
  key,
}: CommandArgs): Promise<{ text?: string; dialogueIds?: string[] }> {
  if (value == null) return {};
  // A workflow that can't be read counts as none: "message" then yields no text, and rows named by
  // id are refused below.
  const workflow = await readWorkflow().catch(() => null);
  const request = workflow?.request;
  if (value === "message") return { text: request?.text || undefined };
  // While a request exists its own context supplies the rows; the workflow's history serves only
  // without one.
  const rows = request ? asArray(asFields(parseJson(request.context))?.dialogue) : workflow?.history;
  const rowIds = new Set(rows?.map((row) => asFields(row)?.id));
  const dialogueIds = cardMaterialIds(id);
  // One id outside those rows refuses the whole command, as does a key other than "text".
  check(dialogueIds && dialogueIds.every((rowId) => rowIds.has(rowId)) && (key ?? "text") === "text");
  return { dialogueIds };
}
