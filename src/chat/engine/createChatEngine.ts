/*
 * Assembles the chat from its parts and gives the screens one object of handlers, beside what the
 * host needs to start it, open it and make it leave. A handler mostly passes its tap on to the
 * conversation, the cards, the panel or the calls, and results come back through the core's shared
 * `state`. The parts depend on each other, so their order of creation matters, and `endCall`
 * bridges the one circle among them. Nothing follows the stores until `start` is called, and the
 * function it returns ends that again.
 */
import { endsConversation } from "@/chat/commands/planPolicy";
import { discardPlan } from "@/chat/commands/stagePlan";
import { flushFailureReports } from "@/chat/failures/flushFailureReports";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { createCalls } from "@/chat/session/createCalls";
import { createVoicePlans } from "@/chat/session/createVoicePlans";
import { withItem } from "@/chat/workflow/listStores";
import { navigatedTo } from "@/chat/workflow/planLink";
import { resetChoicesSupport } from "@/chat/workflow/postCommand";
import { appendAssistantLine } from "@/chat/workflow/workflowHistory";
import { abandonRequest } from "@/chat/workflow/workflowRecord";
import type { SmartWyla } from "@/companion/store/smartWyla";
import { onAppReturn } from "@/core/state/onAppReturn";
import type { ReadonlySignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { createChatCore } from "./chatCore";
import type { ChatEngine } from "./chatEngine";
import type { ChatSurface } from "./chatSurface";
import { createCardActions } from "./createCardActions";
import { createChatPanel } from "./createChatPanel";
import { createConversation } from "./createConversation";
import { createShownCards } from "./createShownCards";
import { createTypedRequests } from "./createTypedRequests";
import { describeChatShare } from "./describeChatShare";
import { openLinkedPlace } from "./openLinkedPlace";
import { followParkedThoughts, parkThought } from "./parkedInChat";

const texts = appStrings.smartWyla.control;
const ignore = () => undefined;

export type RunningChat = ReturnType<typeof createChatEngine>;

/** Joins the stores of the talk with the companion. `wyla` is the wallet's store, once that is loaded. */
export function createChatEngine(
  wyla: ReadonlySignal<SmartWyla>,
  surface: ChatSurface,
  now: () => number = () => Date.now(),
) {
  const core = createChatCore(wyla, surface, now);
  const { state, set } = core;
  const conversation = createConversation(core);
  const cards = createShownCards(core);
  // `calls` is created further down, and needs `plans`, which in turn needs `beforeExecute` and so
  // this function. The name is looked up only when a call is ended, which must not happen before
  // `calls` exists.
  const endCall = (): Promise<void> => calls.end();
  const panel = createChatPanel(core, conversation, () => {
    // A phone's field that goes away with the chat never reports its blur, and would hold every later call open.
    calls.hold({ isComposing: false });
    return endCall();
  });

  /** Such a plan needs the sound or the screen that a call holds. */
  async function beforeExecute(plan?: WylaPlan): Promise<void> {
    // Undoing a card calls this without a plan, and then no call is ended.
    if (plan && endsConversation(plan)) await endCall();
  }
  const leaveForPage = panel.leave;
  const plans = createVoicePlans({ core, cards, beforeExecute, leaveForPage });
  const calls = createCalls(core, { conversation, plans, leaveForPage });
  // Nobody waits for the line to be stored, and a failed write is dropped, so callers cannot rely
  // on it being in the history.
  const remember = (id: string, text: string) => void appendAssistantLine(id, text).catch(ignore);

  const engine: ChatEngine = {
    state,
    levels: core.levels,
    round: surface.round,
    ...createCardActions(core, { cards, beforeExecute, leaveForPage }),
    ...createTypedRequests(core, { conversation, cards, panel, endCall, sendInCall: calls.send }),

    onOpen: () => void panel.showChat(),
    onClose: panel.close,
    // Anything but a number becomes null, so a caller may pass something else, such as a press
    // event, without it counting as an amount.
    onConfigure: (needed) => panel.showWallet(typeof needed === "number" ? needed : null),
    // Retrying from the wallet keeps the amount that was needed. Elsewhere it opens the chat
    // again, which clears the issue and refreshes the wallet.
    onRetry: () => (state.get().panel === "wallet" ? panel.showWallet(state.get().needed) : engine.onOpen()),
    async onAccept({ textOnly, muted }) {
      // The terms are accepted before a call can start. With `textOnly` the result is true at
      // once, and no call is begun.
      wyla.get().acceptTerms();
      return textOnly || calls.start({ muted });
    },
    onSpent: () => void core.refreshWallet(),
    onUseExtra(kind) {
      // The extra for cards and the one for the chat are noted apart. Without a kind it is the
      // chat's.
      wyla.get().noteToday(kind === "cards" ? "cardsExtraDay" : "extraDay");
      set({ issue: null });
    },

    onGuide: conversation.setGuide,
    onRemember: remember,
    onExplainPage: (topic) => state.get().page?.explain(topic) ?? null,
    onPark: (text) => parkThought(core, text),
    // Null from the screen becomes undefined, which is how the cards mark a choice as still open.
    onChoiceAnswered: (at, answered) => cards.setAnswer([at], answered ?? undefined),
    onOpenLink(link) {
      // The chat closes before the place is opened, so that it does not stand over it. A
      // suggestion is used up by this: its card goes, and its plan is discarded without waiting.
      panel.leave();
      if (link.kind === "suggestion") cards.removeLink(link.at);
      if (link.kind === "suggestion" && link.plan) discardPlan(link.plan).catch(ignore);
      openLinkedPlace(link);
    },
    onQuizProgress: (progress) => cards.progress.change((kept) => withItem(kept, progress)),
    onQuizDone: (at, score, total) => remember(`quiz-result:${at}`, texts.quiz.score(score, total)),
    onSave: (rows) => core.runLocal("storage", () => conversation.save(rows)),
    onClear: (withTalk) =>
      core.runLocal("execute", async () => {
        // The card comes last: with it goes the way to try again.
        if (withTalk) {
          // The stored history is emptied first. If that throws, the choices and the summary are
          // left as they were.
          await conversation.clear();
          calls.forgetExchange();
          cards.choices.change(() => []);
        }
        await conversation.clearSummary();
      }),
    onNewConversation: conversation.beginAnew,

    onStart: calls.start,
    onEnd: endCall,
    onInterrupt: calls.interrupt,
    onMute: calls.toggleMute,
    onPickerChange: (isPicking) => calls.hold({ isPicking }),
    onComposeChange: (isComposing) => calls.hold({ isComposing }),
    onEncourage() {
      // The call is ended without waiting, so the encouragement is returned at once. It is null
      // when there is no companion or it offers none.
      void endCall();
      return state.get().focusCompanion?.encourage?.() ?? null;
    },
    // The function is read from the place at the moment of the tap, so one that a screen has since
    // replaced is not called.
    onResume: () => surface.place.get().resume?.(),

    onMemory: () => set({ memoryVisible: true }),
    onCloseMemory: () => set({ memoryVisible: false }),
    beforeExecute,
    async onDecision(plan, text) {
      // The decision is reported before the text is looked at, so a cancelled plan is reported
      // too. Only a plan that was not cancelled gets a receipt card and may lead to a page.
      plans.reportDecision(plan, text);
      if (text === texts.cancelled) return;
      await cards.addLink(plan, `receipt:${plan.id}`);
      if (await navigatedTo(plan)) leaveForPage();
    },
    onConfirmationChange: (isConfirming) => calls.hold({ isConfirming }),
    onAbandon: () =>
      void abandonRequest().then(
        () => set({ issue: null }),
        () => set({ notice: texts.failed }),
      ),
  };

  let walletId: string | null | undefined;
  function followWallet() {
    const { wallet } = wyla.get();
    // The support for choices is forgotten only when the wallet's id changes. A refresh of the
    // same wallet, say with a new balance, keeps it.
    if (wallet?.id !== walletId) resetChoicesSupport();
    walletId = wallet?.id;
    set({ supportsCommands: wallet?.reply.controls === 1 });
  }

  function followPlace() {
    const { focus, focusCompanion } = surface.place.get();
    // Outside focus the companion's controls are dropped even if the place still holds them, so
    // `onEncourage` finds nothing to call.
    set({ focus, focusCompanion: focus ? focusCompanion : null });
  }

  return {
    engine,
    request: panel.request,
    leave: panel.leave,
    describeShare: () => describeChatShare(state.get(), core.levels.get()),

    start(): () => void {
      // The present wallet and place are taken over by hand first, so the state is right even if
      // neither store changes after the subscriptions below.
      followWallet();
      followPlace();
      void flushFailureReports(now());
      const stops = [
        core.start(),
        conversation.start(),
        cards.start(),
        calls.watchApp(),
        followParkedThoughts(core),
        wyla.subscribe(followWallet),
        surface.place.subscribe(followPlace),
        onAppReturn(() => void flushFailureReports(now())),
      ];
      // Each entry of `stops` is a function that ends one subscription, so whatever is added to
      // the list has to return one.
      return () => stops.forEach((stop) => stop());
    },
  };
}
