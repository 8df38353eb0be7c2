import { MAX_KEPT_CARDS } from "@/cards/drafts/generatedBatches";
import type { Cards } from "@/cards/store/cards";
import { cardsVideoAvailable } from "@/companion/cards/cardFeatures";
import { isAwaited } from "@/companion/cards/cardRequests";
import { createCardsDrafter, type DraftResult } from "@/companion/cards/cardsDrafter";
import { PdfPagesError, pickPdf } from "@/companion/cards/pdfPages";
import {
  type PendingGeneration,
  readPendingGeneration,
  subscribePendingGenerations,
} from "@/companion/cards/pendingGeneration";
import { captureStudyImage, pickStudyImage } from "@/companion/cards/studyImages";
import type { SmartWyla } from "@/companion/store/smartWyla";
import { pdfPageLimit } from "@/companion/wallet/pointCosts";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { generate } from "@/core/texts/cards/generate";
import { readCopiedText } from "@/platform/clipboard";
import { createCardsBatches } from "./cardsBatches";
import type { CardsEvent } from "./cardsEvents";
import { type CardsFlowState, NO_CARDS_FLOW } from "./cardsFlowState";
import { createCardsShelf } from "./cardsShelf";
import {
  type CardsMaterial,
  type CardsSource,
  type CardsTask,
  type CardsTaskOptions,
  isLocked,
  isTypedSource,
  materialKey,
  taskFieldsOf,
} from "./cardsTask";
import { type CardsTerms, materialWithin, priceOf } from "./cardsTerms";
import { NO_REFUSAL, refusedTask } from "./refusedTask";
import { videoCardsMemory } from "./videoCardsMemory";
import { youTubeLinkIn } from "./youTubeLinkIn";

const texts = appStrings.smartWyla;

export interface CardsFlowCalls {
  askTerms(): void;
  lastLine(): string | null;
  onPickerChange(isOpen: boolean): void;
  /** After every answer of the service, whatever it was. */
  onSpent?(): void;
  /** What the companion should know in the rest of the conversation. */
  onRemember?(text: string): void;
}

interface Inputs extends CardsFlowCalls {
  getCards(): Cards;
  getWyla(): CardsTerms & Pick<SmartWyla, "consented" | "balance" | "pricing" | "mayUseExtra">;
}

export type CardsFlow = ReturnType<typeof createCardsFlow>;

/** Turns one piece of material at a time into drafts, without leaving the conversation. */
export function createCardsFlow(inputs: Inputs) {
  const state = createSignal(NO_CARDS_FLOW);
  const drafter = createCardsDrafter(inputs.getCards().wyla);
  const shelf = createCardsShelf(inputs.getCards);
  const batches = createCardsBatches(state, shelf, drafter.undo);
  const madeKeys = new Set<string>();
  let lastId = 0;
  /** A pick, a request or an undo. It is set before the first wait, so a double tap counts once. */
  let isRunning = false;
  /** What was typed for the source that the user has turned away from. */
  let typed = { text: "", youtube: "" };
  /** What a recovery brings cards from, whatever the wallet allows by then; null after a restart. */
  let lastSent: CardsMaterial | null = null;

  const show = (active: boolean) => changeFields(state, { active });
  const isHeld = () => isRunning || isLocked(state.get());
  const isCurrent = ({ id }: CardsTask) => state.get().task?.id === id;
  const changeableTask = () => (isHeld() ? null : state.get().task);

  /** Does nothing when the task has become another meanwhile. */
  function amend(task: CardsTask, fields: Partial<CardsTask>): void {
    if (isCurrent(task)) changeFields(state, { task: { ...state.get().task!, ...fields } });
  }

  function change(fields: Partial<CardsTask>): void {
    const task = changeableTask();
    if (task) amend(task, { ...fields, id: ++lastId });
  }

  function end(): void {
    typed = { text: "", youtube: "" };
    changeFields(state, { task: null, active: false });
  }

  async function run(busy: CardsFlowState["busy"], work: () => Promise<void>): Promise<void> {
    isRunning = true;
    changeFields(state, { busy, working: busy === "working" });
    try {
      await work();
    } finally {
      isRunning = false;
      changeFields(state, { busy: null, working: false });
    }
  }

  function start(
    after: string | null,
    source: CardsSource | null = null,
    given = "",
    options: CardsTaskOptions = {},
  ) {
    const text = source === "text" ? given.trim() : source === "youtube" ? (youTubeLinkIn(given) ?? "") : "";
    const task = state.get().task ?? { id: ++lastId, after, source, text, from: "1", to: "", options };
    changeFields(state, { task, active: true });
  }

  function prepare(material: CardsMaterial, after: string | null, options: CardsTaskOptions = {}): void {
    if (state.get().task || isRunning) return show(true);
    changeFields(state, { task: { id: ++lastId, after, options, ...taskFieldsOf(material) }, active: true });
  }

  function choose(source: CardsSource): void {
    const task = changeableTask();
    if (!task) return;
    if (isTypedSource(task.source)) typed[task.source] = task.text;
    change({ ...NO_REFUSAL, source, text: isTypedSource(source) ? typed[source] : "" });
  }

  const edit = (text: string) => change({ ...NO_REFUSAL, repeatConfirmed: false, text });

  async function picked(kind: "pdf" | "camera" | "image"): Promise<Partial<CardsTask> | null> {
    try {
      if (kind !== "pdf") {
        const image = await (kind === "camera" ? captureStudyImage() : pickStudyImage());
        return image === null ? null : { material: { kind: "image", image }, error: undefined };
      }
      const pdf = await pickPdf();
      const lastPage = Math.min(pdf?.pageCount ?? 0, pdfPageLimit(inputs.getWyla().pdf));
      return pdf && { pdf, from: "1", to: String(lastPage), error: undefined };
    } catch (error) {
      if (error instanceof PdfPagesError) return { error: generate.pdfErrors[error.code] };
      return { error: kind === "pdf" ? generate.pdfErrors["read-failed"] : generate.imageFailed };
    }
  }

  /** Why the material should not be paid for now. */
  function objection(task: CardsTask, material: CardsMaterial): Partial<CardsTask> | null {
    if (task.recoveryId) return null;
    const wyla = inputs.getWyla();
    const price = priceOf(material, wyla);
    if (wyla.pricing === "points" && wyla.balance !== null && wyla.balance < price) {
      return { error: texts.shortfall(price, wyla.balance) };
    }
    const isRepeat = !task.options.replacing && !task.repeatConfirmed && madeKeys.has(materialKey(material));
    return isRepeat ? { error: texts.tools.alreadyMade, repeatConfirmed: true } : null;
  }

  async function submit(extraNow = false): Promise<void> {
    const { task } = state.get();
    if (!task || isRunning) return;
    const material = task.recoveryId ? lastSent : materialWithin(task, inputs.getWyla());
    if (typeof material === "string") return amend(task, { error: material });
    if (!inputs.getWyla().consented) return inputs.askTerms();
    const refusal = material && objection(task, material);
    if (refusal) return amend(task, refusal);
    amend(task, NO_REFUSAL);
    await run("working", () =>
      send(task, material, extraNow).catch(() => amend(task, { error: generate.issues.connection })),
    );
  }

  async function send(task: CardsTask, material: CardsMaterial | null, extraNow: boolean): Promise<void> {
    const { recoveryId, options } = task;
    if (material?.kind === "video" && !recoveryId && !(await cardsVideoAvailable())) {
      return amend(task, { error: texts.cardsVideoManual });
    }
    if (!isCurrent(task)) return;
    const { cardLimits, mayUseExtra } = inputs.getWyla();
    lastSent = material;
    const wishes = {
      count: options.count,
      note: options.note,
      replacing: options.replacing,
      recoveryId,
      maxCards: cardLimits ? MAX_KEPT_CARDS : undefined,
      useExtra: extraNow || mayUseExtra(),
    };
    let result = await drafter.draft(material, wishes);
    const isBlocked = result.status === "issue" && result.issue === "busy";
    if (isBlocked && (await collectLeft())) result = await drafter.draft(material, wishes);
    inputs.onSpent?.();
    if (result.status !== "done") return amend(task, refusedTask(result));
    if (material) madeKeys.add(materialKey(material));
    await batches.restored;
    if (isCurrent(task)) await finish(task, material, result);
  }

  /** The paid answer that another page has left waiting comes first. False while it is still to come. */
  async function collectLeft(): Promise<boolean> {
    const left = await readPendingGeneration().catch(() => null);
    if (!left || left.mistake) return false;
    const earlier = await drafter.draft(null, { recoveryId: left.requestId });
    if (earlier.status === "done") {
      const { requestId, count, title } = earlier;
      await batches.restored;
      batches.add({ after: inputs.lastLine(), requestId, count, title });
    }
    return (await readPendingGeneration()) === null;
  }

  async function finish(
    task: CardsTask,
    material: CardsMaterial | null,
    made: DraftResult & { status: "done" },
  ) {
    const { requestId, count, title } = made;
    const { count: asked = 0, replacing } = task.options;
    const isOldKept = replacing !== undefined && !(await batches.withdraw(replacing));
    if (!isCurrent(task)) return;
    const notes = [
      count < asked && (made.note ?? texts.cardsCountShortfall(count, asked)),
      isOldKept && texts.tools.replacementKept,
    ];
    const note = notes.filter(Boolean).join("\n") || undefined;
    // The talk may have gone on since the task began: who is waiting looks at its end.
    const after = state.get().active && !replacing ? inputs.lastLine() : task.after;
    batches.add({ after, material: material ?? undefined, requestId, count, title, note });
    end();
    if (material?.kind === "video") inputs.onRemember?.(videoCardsMemory(title, shelf.draftsOf(requestId)));
  }

  /** Of a mistake only its deck's page can make a card. */
  function offerLeft(left: PendingGeneration | null): void {
    if (!left || left.mistake || state.get().task || isRunning) return;
    const { requestId: recoveryId, replacing } = left;
    // The page that has sent it is still waiting, and nothing is lost yet.
    if (isAwaited(recoveryId)) return;
    const after = state.get().events.find(({ requestId }) => requestId === replacing)?.after ?? null;
    const empty = { source: null, text: "", from: "1", to: "", options: { replacing } };
    const task = { ...empty, id: ++lastId, after, error: texts.tools.uncertain, recoveryId };
    changeFields(state, { task, active: true });
  }

  return {
    state: state as ReadonlySignal<CardsFlowState>,

    /** Offers the answer of a request that a restart has cut off, until it is fetched, here or elsewhere. */
    followLeft(): () => void {
      batches.restored.then(readPendingGeneration).then(offerLeft, () => undefined);
      return subscribePendingGenerations((left) => {
        const { recoveryId } = state.get().task ?? {};
        if (isRunning || !recoveryId || left.some(({ requestId }) => requestId === recoveryId)) return;
        // Fetched elsewhere, its cards are there as well: the same lesson is not paid for again unasked.
        if (lastSent && shelf.draftsOf(recoveryId).length > 0) madeKeys.add(materialKey(lastSent));
        end();
      });
    },

    /** Something runs, or an answer is still to be fetched: the task can be neither changed nor ended. */
    isHeld,
    start,
    prepare,
    choose,
    edit,
    submit,
    pages: (from: string, to: string) => change({ from, to, error: undefined }),
    resume: () => show(true),
    discard: () => void (isHeld() || end()),

    /** Shows a task of that source. False when a held one was only brought back. */
    turnTo(source: CardsSource, after: string | null, link?: string): boolean {
      const isFree = !isHeld();
      choose(source);
      if (link !== undefined) edit(link);
      if (isFree) start(after, source, link);
      else if (state.get().task) show(true);
      return isFree;
    },

    /** Sends the material in place of whatever was being prepared. False when a held task was only brought back. */
    make(material: CardsMaterial, after: string | null, options: CardsTaskOptions = {}): boolean {
      if (isHeld()) {
        if (state.get().task) show(true);
        return false;
      }
      changeFields(state, { task: null });
      prepare(material, after, options);
      void submit();
      return true;
    },

    async paste(): Promise<void> {
      const task = changeableTask();
      if (!task) return;
      const text = await readCopiedText();
      if (!text?.trim()) amend(task, { error: texts.tools.emptyClipboard });
      else if (isCurrent(task)) edit(text);
    },

    async pick(kind: "pdf" | "camera" | "image"): Promise<void> {
      const task = changeableTask();
      if (!task) return;
      await run("picking", async () => {
        inputs.onPickerChange(true);
        const fields = await picked(kind);
        if (fields) amend(task, fields);
        inputs.onPickerChange(false);
      });
    },

    /** What was typed is kept, to be offered again. */
    setAside(): void {
      if (isHeld() || state.get().task?.text.trim()) show(false);
      else end();
    },

    async undo(event: CardsEvent): Promise<void> {
      if (!isRunning) await run(null, () => batches.undo(event));
    },

    save: async (event: CardsEvent) => (isRunning ? null : batches.save(event)),

    reset(): void {
      end();
      batches.clear();
    },
  };
}
