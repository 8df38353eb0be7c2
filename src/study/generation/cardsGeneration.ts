import type { CardImage } from "@/cards/content/types";
import { MAX_KEPT_CARDS, MAX_REFINED_CARDS } from "@/cards/drafts/generatedBatches";
import { releaseCardImage } from "@/cards/images/cardImages";
import { createMistakeSaver } from "@/cards/mistakes/mistakeSaver";
import { parsePhotoMistake } from "@/cards/mistakes/photoMistake";
import { storeMistakeFigure } from "@/cards/mistakes/storeMistakeFigure";
import type { Cards } from "@/cards/store/cards";
import { ensureMistakesDeck } from "@/cards/store/subjectOperations";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { cardsImagesMax, cardsVideoAvailable } from "@/companion/cards/cardFeatures";
import {
  type CardsAssistReply,
  isAwaited,
  requestCardsAssist,
  waitForCardsAssist,
  writtenBatches,
} from "@/companion/cards/cardRequests";
import {
  cardsAssistIssue,
  cardsAssistNeededPoints,
  cardsAssistRefusal,
  isSettledCardsFailure,
} from "@/companion/cards/cardsAssistIssue";
import { MAX_PDF_PAGES_PER_REQUEST, PdfPagesError, pickPdf } from "@/companion/cards/pdfPages";
import {
  clearPendingGeneration,
  isGivenUp,
  type PendingGeneration,
  PendingGenerationConflictError,
  readGenerationElsewhere,
  readPendingGeneration,
  savePendingGeneration,
} from "@/companion/cards/pendingGeneration";
import { captureStudyImage, CARD_PAGE_LIMIT, pickStudyImages } from "@/companion/cards/studyImages";
import { extraUse, type WylaAccess } from "@/companion/usage/usageGate";
import type { WylaGate } from "@/companion/usage/useWylaGate";
import { pdfPageLimit } from "@/companion/wallet/pointCosts";
import { randomId } from "@/core/hash";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { asFields, asString } from "@/core/parse";
import { changeFields, createSignal } from "@/core/state/signal";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { issueText } from "@/study/assist/assistRequests";
import { failure, type Notice } from "@/study/kit/NoticeBar";
import {
  type GenerationWay,
  isComplete,
  type Material,
  materialCost,
  materialFields,
  NO_MATERIAL,
  SPENT_MATERIAL,
} from "./material";

const texts = cardsStrings.generate;
const info = (text: string): Notice => ({ text, tone: "info" });

/** Where the cards go. A photographed mistake becomes one finished card, and needs its deck. */
export interface GenerationTarget {
  deckId: string | null;
  chapterId: string | null;
  mistake: boolean;
}

export interface SavedMistake {
  deckId: string;
  cardId: string;
  front: string;
  back: string;
  trap: string | null;
  figure: CardImage | null;
}

export interface GenerationState extends Material {
  /** Null while the sheet is closed. */
  way: GenerationWay | null;
  target: GenerationTarget;
  photoLimit: number;
  notice: Notice | null;
  /** The request that the sheet waits for, or last saw. */
  pending: PendingGeneration | null;
  savedMistake: SavedMistake | null;
  busy: boolean;
  picking: boolean;
}

interface Host {
  getCards: () => Cards;
  getGate: () => WylaGate;
  /** Whether its page is in front. A picker that puts the app in the background does not change that. */
  isPresented: () => boolean;
  /** For what must be said while the sheet is closed. */
  onNotice: (notice: Notice) => void;
  openDrafts: () => void;
}

/** What an answer was made from, if it was sent from here just now. */
type Sent = { way: GenerationWay; photo?: string; limit: number } | null;

/** The request that another wallet holds, once a page has told of it. */
let elsewhere: string | null = null;

export type CardsGeneration = ReturnType<typeof createCardsGeneration>;

/**
 * Turns material into drafts. The request is written down before it is sent, so its answer is stored
 * exactly once: by the press that sent it, by a later press, or when the page is next shown.
 */
export function createCardsGeneration(host: Host) {
  const state = createSignal<GenerationState>({
    ...NO_MATERIAL,
    way: null,
    target: { deckId: null, chapterId: null, mistake: false },
    photoLimit: 1,
    notice: null,
    pending: null,
    savedMistake: null,
    busy: false,
    picking: false,
  });
  const change = (part: Partial<GenerationState>) => changeFields(state, part);
  /** The last request from here, whose answer may have to be collected by another press. */
  let lastSent: { requestId: string; sent: NonNullable<Sent>; material: Material } | null = null;
  let epoch = 0;
  /** A lesson's photos wait here while a mistake is photographed, and the other way round. */
  let aside = { ofMistake: true, photos: NO_MATERIAL.photos };

  /** Whether a step that begins now may still change what the user sees, once it has waited. */
  function presentable(): () => boolean {
    const own = epoch;
    return () => own === epoch && host.isPresented();
  }

  function tell(notice: Notice): void {
    if (state.get().way) change({ notice });
    else host.onNotice(notice);
  }

  async function forget({ requestId }: PendingGeneration): Promise<void> {
    await clearPendingGeneration(requestId);
    if (state.get().pending?.requestId === requestId) change({ pending: null });
  }

  /** What another wallet holds keeps nothing here waiting, and is told of once. */
  function leaveThere({ requestId }: PendingGeneration): void {
    elsewhere = requestId;
    change({ pending: null });
  }

  /**
   * Also when the user has left, or they would find it ready to be paid for again. What was gathered
   * for another request was never sent, and stays.
   */
  function spend(sent: Sent): void {
    if (sent) change({ ...SPENT_MATERIAL[sent.way], note: "" });
  }

  /** What that request was made from, unless something else stands there now. */
  function sentFor({ requestId }: PendingGeneration): Sent {
    if (lastSent?.requestId !== requestId) return null;
    const { sent, material } = lastSent;
    const fields = Object.keys(SPENT_MATERIAL[sent.way]) as (keyof Material)[];
    return fields.every((field) => state.get()[field] === material[field]) ? sent : null;
  }

  const draftsOf = (requestId: string) =>
    host.getCards().drafts.filter(({ operationId }) => operationId === `generate:${requestId}`);

  async function discardDrafts(requestId: string): Promise<void> {
    const own = draftsOf(requestId).map(({ id }) => id);
    if (own.length > 0)
      await host
        .getCards()
        .wyla.discard(own)
        .catch(() => undefined);
  }

  async function takeDrafts(
    reply: CardsAssistReply,
    record: PendingGeneration,
    sent: Sent,
    isShown: () => boolean,
    opens: boolean,
  ) {
    const result = asFields(reply.result) ?? {};
    const batches = writtenBatches(
      reply,
      record.replaces ? MAX_REFINED_CARDS : (sent?.limit ?? MAX_KEPT_CARDS),
    );
    const { requestId, deckId, chapterId, replaces, origin } = record;
    const target = { deckId, chapterId, replaces, newDeckTitle: asString(result.title) ?? "" };
    const count =
      batches.length > 0 ? await host.getCards().wyla.addGenerated(requestId, batches, target, origin) : 0;
    if (count > 0 && record.replacing) await discardDrafts(record.replacing);
    await forget(record);
    if (batches.length > 0) spend(sent);
    if (!isShown()) return;
    if (batches.length === 0) return tell(info(reply.charged === false ? texts.emptyFree : texts.empty));
    successFeedback();
    change({ way: null, notice: null });
    // Fetched in the chat before, they may have been approved there.
    if (draftsOf(requestId).length === 0) return;
    if (opens) host.openDrafts();
    else
      tell({
        ...info(texts.ready(count)),
        action: { label: texts.sheet.openDrafts, onPress: host.openDrafts },
      });
  }

  /** The one that it was photographed for may have been deleted meanwhile. */
  async function mistakeDeck(deckId: string): Promise<string> {
    await host.getCards().load();
    if (host.getCards().decks.some(({ id }) => id === deckId)) return deckId;
    return ensureMistakesDeck(host.getCards, FREE_SCOPE, "");
  }

  async function takeMistake(
    reply: CardsAssistReply,
    record: PendingGeneration,
    sent: Sent,
    isShown: () => boolean,
  ) {
    const mistake = parsePhotoMistake(reply.result);
    const { deckId: wantedDeck, requestId } = record;
    if (!mistake?.card || !wantedDeck) {
      await forget(record);
      if (isShown()) tell(info(texts.mistake.unread(mistake?.explanation ?? null)));
      return;
    }
    const deckId = await mistakeDeck(wantedDeck).catch(() => wantedDeck);
    const figure =
      sent?.photo && mistake.figure ? await storeMistakeFigure(sent.photo, mistake.figure) : null;
    const cardId = await createMistakeSaver(host.getCards)
      .savePhoto(deckId, requestId, mistake, figure)
      .catch(() => null);
    if (figure) releaseCardImage(figure.id);
    // The record stays, so that a later try saves the card.
    if (!cardId) return void (isShown() && tell(failure(texts.mistake.failed)));
    await forget(record);
    spend(sent);
    if (!isShown()) return;
    successFeedback();
    const savedMistake = { ...mistake.card, deckId, cardId, trap: mistake.trap, figure };
    change({ way: null, notice: null, savedMistake });
  }

  /** `opens`: the user is waiting for it, and goes on to the drafts. */
  async function collect(
    record: PendingGeneration,
    answer: Promise<CardsAssistReply>,
    sent: Sent,
    isShown: () => boolean,
    opens: boolean,
  ) {
    change({ pending: record });
    try {
      const reply = await answer;
      host.getGate().applyUsage(reply);
      await (record.mistake
        ? takeMistake(reply, record, sent, isShown)
        : takeDrafts(reply, record, sent, isShown, opens));
    } catch (error) {
      const issue = cardsAssistIssue(error);
      // After a lost connection the answer may still come.
      if (isSettledCardsFailure(error) || (await isGivenUp(error, record)))
        await forget(record).catch(() => undefined);
      if (issue === "otherWallet") leaveThere(record);
      throw error;
    }
  }

  function collectEarlier(record: PendingGeneration, isShown: () => boolean, opens: boolean): Promise<void> {
    if (isShown()) tell(info(texts.recovering));
    // The chat is at work on it, and takes back itself what the new drafts replace.
    const own = isAwaited(record.requestId) ? { ...record, replacing: undefined } : record;
    return collect(own, waitForCardsAssist(record.requestId), sentFor(record), isShown, opens);
  }

  async function send(way: GenerationWay, access: WylaAccess, isShown: () => boolean): Promise<void> {
    const material = state.get();
    const { target, count, keepWording, photos } = material;
    const { fields, origin } = await materialFields(way, material);
    const { deckId, chapterId, mistake } = target;
    const record = {
      requestId: randomId(),
      createdAt: Date.now(),
      deckId,
      chapterId,
      replaces: null,
      origin,
      ...(mistake && { mistake }),
    };
    await savePendingGeneration(record);
    const options = {
      count,
      keepWording,
      note: material.note.trim(),
      ...(count === null && { maxCards: MAX_KEPT_CARDS }),
    };
    const body = mistake
      ? ({ mode: "mistake", image: photos[0] } as const)
      : ({ mode: "drafts", ...fields, ...options } as const);
    const answer = requestCardsAssist({ requestId: record.requestId, ...body, ...extraUse(access) });
    const sent = { way, photo: photos[0], limit: count ?? MAX_KEPT_CARDS };
    lastSent = { requestId: record.requestId, sent, material };
    await collect(record, answer, sent, isShown, true);
  }

  function showFailure(error: unknown): void {
    if (error instanceof PendingGenerationConflictError) {
      change({ pending: error.pending });
      return tell(info(texts.pendingRequest));
    }
    const issue = cardsAssistIssue(error);
    if (issue === "otherWallet") return tell(info(texts.issues[issue]));
    const text = error instanceof PdfPagesError ? texts.pdfErrors[error.code] : issueText(issue);
    if (text) tell(failure(text));
    else change({ notice: null });
  }

  /** Without `access` the gate has not been asked yet. */
  async function submit(access?: WylaAccess): Promise<void> {
    const shown = state.get();
    const { way, pending, target } = shown;
    if (shown.busy || !way || (!pending && !isComplete(way, shown))) return;
    const isShown = presentable();
    const gate = host.getGate();
    const cost = materialCost(way, shown, gate);
    const whenAllowed = (given: WylaAccess) => void (isShown() && submit(given));
    let afterwards = () => {};
    change({ busy: true, notice: null });
    try {
      const stored = await readPendingGeneration();
      // One that is no longer stored may have been fetched in the chat. The service knows whether it has lapsed.
      const earlier = stored ?? pending;
      if (earlier) await collectEarlier(earlier, isShown, true);
      else if (access) await send(way, access, isShown);
      else afterwards = () => gate.gate(cost, whenAllowed, target.mistake ? "mistake" : "cards");
    } catch (error) {
      if (isShown()) showFailure(error);
      if (access)
        afterwards = () => {
          if (cardsAssistIssue(error) === "balance")
            gate.refused(cardsAssistNeededPoints(error) ?? cost, whenAllowed, access);
          else gate.offerExtra(cardsAssistRefusal(error)?.dailyLimit, whenAllowed, access);
        };
    }
    change({ busy: false });
    if (isShown()) afterwards();
  }

  async function openPdf(isShown: () => boolean): Promise<void> {
    try {
      const pdf = await pickPdf();
      if (!pdf || !isShown()) return;
      const gate = host.getGate();
      // Of a wallet that was not read yet nothing is known, and the service has the last word.
      const terms = gate.pricing === "unknown" ? null : gate.pdf;
      const pageLimit = Math.min(MAX_PDF_PAGES_PER_REQUEST, (terms && pdfPageLimit(terms)) || Infinity);
      change({
        way: "pdf",
        pdf,
        pageLimit,
        textOnly: terms?.textOnly === true,
        firstPage: "1",
        lastPage: String(Math.min(pdf.pageCount, pageLimit)),
      });
    } catch (error) {
      if (isShown())
        tell(failure(texts.pdfErrors[error instanceof PdfPagesError ? error.code : "read-failed"]));
    }
  }

  return {
    state,
    change,
    submit: () => submit(),

    open(way: GenerationWay, wanted: GenerationTarget): void {
      if (state.get().busy) return tell(info(texts.recovering));
      epoch += 1;
      const isShown = presentable();
      const mistake = wanted.mistake && way === "photo" && wanted.deckId !== null;
      change({ target: { ...wanted, mistake }, notice: null, way: way === "pdf" ? null : way });
      if (way === "photo" && mistake === aside.ofMistake) {
        const { photos } = aside;
        aside = { ofMistake: !mistake, photos: state.get().photos };
        change({ photos });
      }
      host.getGate().know();
      if (way === "pdf") void openPdf(isShown);
      // Only one photo of a mistake is sent.
      else if (mistake) change({ photoLimit: 1 });
      else if (way === "photo")
        void cardsImagesMax().then((photoLimit) => isShown() && change({ photoLimit }));
      else if (way === "youtube") {
        change({ takesLinks: null });
        void cardsVideoAvailable().then((takesLinks) => isShown() && change({ takesLinks }));
      }
    },

    async choosePhoto(source: "camera" | "gallery"): Promise<void> {
      const { picking, photoLimit, photos } = state.get();
      if (picking) return;
      const isShown = presentable();
      change({ picking: true });
      try {
        const room = Math.max(1, photoLimit - photos.length);
        const picked =
          source === "camera"
            ? [await captureStudyImage(CARD_PAGE_LIMIT)]
            : await pickStudyImages(room, CARD_PAGE_LIMIT);
        const added = picked.filter((photo) => photo !== null);
        const kept = photoLimit > 1 ? state.get().photos : [];
        if (added.length > 0 && isShown())
          change({ photos: [...kept, ...added].slice(0, photoLimit), notice: null });
      } catch {
        if (isShown()) tell(failure(texts.imageFailed));
      }
      change({ picking: false });
    },

    /** Picks up a request that was left, also by an earlier run of the app. */
    async recover(): Promise<void> {
      const isShown = presentable();
      const record = await readPendingGeneration().catch(() => null);
      if (state.get().busy) return;
      if (!record) {
        const { pending } = state.get();
        // The chat may have fetched it.
        if (pending && draftsOf(pending.requestId).length > 0) spend(sentFor(pending));
        change({ pending: null });
        const waiting = await readGenerationElsewhere().catch(() => null);
        if (!waiting || waiting.requestId === elsewhere || !isShown()) return;
        leaveThere(waiting);
        return tell(info(texts.issues.otherWallet));
      }
      change({ busy: true });
      await collectEarlier(record, isShown, false).catch((error) => isShown() && showFailure(error));
      change({ busy: false });
    },
  };
}
