/*
 * Joins the stores with the composing, sending and reply methods into one object and ties that
 * object to the engine. start() sets up the listeners and returns one function that stops them.
 * From then on, changes in the engine's state reset the sheet and the composer, hand over waiting
 * requests and tell the sending part that an answer may still come. The user's actions run the
 * other way, through the returned methods to the engine.
 */
import { Keyboard } from "react-native";
import { CARDS_SOURCES } from "@/chat/cards/cardsTask";
import { keepDraft } from "@/chat/composer/keptDraft";
import { receiveCardsToolRequest } from "@/chat/offers/cardsToolRequest";
import { dialogueCardMaterial } from "@/chat/plans/dialogueCardMaterial";
import { asOneOf } from "@/core/parse";
import { changeFields } from "@/core/state/signal";
import type { ChatParts } from "./chatParts";
import { createComposing } from "./composing";
import { createReplyActions } from "./replyActions";
import { createSending } from "./sending";

export type Chat = ReturnType<typeof createChat>;

/** The chat's stores with all that can be done to them: one object for as long as the app runs. */
export function createChat(parts: ChatParts) {
  const { engine, composer, sheet, thread, scroll, flow } = parts;
  const composing = createComposing(parts);
  const sending = createSending(parts, composing);
  // Id of the last request taken. The same request stays visible through later state changes and
  // must not start a second talk.
  let lastRequest = 0;

  function followEngine(): () => void {
    let before = engine.state.get();
    return engine.state.subscribe(() => {
      // `before` moves on ahead of the reactions. Should one of them change the engine's state at
      // once, the nested call compares with this state, and no transition is handled twice.
      const [was, now] = [before, engine.state.get()];
      before = now;
      if (now.panel !== null && was.panel === null) opened();
      takeRequest();
      if (now.sending && !was.sending) sending.expectRecovery();
      if (now.panel === null && was.panel !== null) closed();
      if (now.active && !was.active) changeFields(sheet, { offersOpening: false });
      if (now.historyFloor !== was.historyFloor) thread.clearLocalRows();
      // A newer failure has the word.
      if (now.issue !== null && now.issue !== was.issue) changeFields(sheet, { notice: null });
    });
  }

  /** A page may open the chat for a call. The first wish comes before the chat's code. */
  function takeRequest() {
    const { request, panel } = engine.state.get();
    // While another panel or none is shown, the id is not noted, so a later state change can still
    // pick the request up.
    if (!request || request.id === lastRequest || panel !== "chat") return;
    lastRequest = request.id;
    if (request.kind === "voice") composing.talk();
  }

  function opened() {
    changeFields(sheet, { offersOpening: true });
    scroll.toEnd();
  }

  function closed() {
    Keyboard.dismiss();
    // The composer's text and pictures outlast the closing, and so does `retry`; only passing
    // views and notices go.
    changeFields(sheet, {
      consentRequest: null,
      vaultOpen: false,
      previousShown: false,
      shortfall: null,
      notice: null,
      parkNote: null,
      report: null,
      heldReply: null,
      isCopyTold: false,
      viewer: null,
    });
    changeFields(composer, { attachRowsOpen: false, writing: false, focused: false, wantsFocus: false });
  }

  function beginAnew() {
    thread.clearLocalRows();
    // A held flow survives the start of a new conversation.
    if (!flow.isHeld()) flow.reset();
    composing.cancelTask();
    changeFields(sheet, { offersOpening: true, previousShown: false, summaryShown: false, retry: null });
    scroll.toEnd();
  }

  /** He has been asked for cards in words. */
  const answerCardsRequests = () =>
    receiveCardsToolRequest((source, text, { count, dialogueIds } = {}) => {
      const after = thread.lastLine();
      // A task under way wins: it is resumed, and the new source, text and count are dropped.
      // Without a material for the named dialogues the answer is false, before the panel is opened
      // or the thread scrolled.
      if (flow.state.get().task) flow.resume();
      else if (!dialogueIds) flow.start(after, asOneOf(source, CARDS_SOURCES), text, { count });
      else {
        const material = dialogueCardMaterial(engine.state.get().transcript, dialogueIds);
        if (material === null) return false;
        flow.make({ kind: "text", text: material }, after, { count });
      }
      if (engine.state.get().panel !== "chat") engine.onOpen();
      scroll.toEnd();
      return true;
    });

  // Where names meet, the later entry wins, so the three methods below stand over anything spread
  // in.
  return {
    ...parts,
    ...composing,
    ...sending,
    ...createReplyActions(parts),

    newConversation() {
      engine.onNewConversation();
      beginAnew();
    },

    async clearSummary(withTalk: boolean): Promise<boolean> {
      // On a refusal the sheet stays as it was.
      if (!(await engine.onClear(withTalk))) return false;
      changeFields(sheet, { summaryShown: false });
      if (withTalk) {
        void thread.images.clear();
        beginAnew();
      }
      return true;
    },

    start(): () => void {
      const stops = [
        thread.start(),
        thread.state.subscribe(sending.noteRecovery),
        followEngine(),
        keepDraft(composer, (text) => {
          changeFields(composer, { text });
          // Home may have begun the recovery, and opened the chat for it.
          sending.expectRecovery();
        }),
        answerCardsRequests(),
      ];
      // Looks once for a request that was there before the subscription; `lastRequest` keeps it
      // from being taken twice.
      takeRequest();
      return () => stops.forEach((stop) => stop());
    },
  };
}
