/*
 * Takes a message from the composer, or a ready text, to the engine and settles what follows. send
 * and ask both pass through maySend and then deliver, each with its own way of undoing a failure.
 * A failed composer message is put back and remembered in `givenBack`; when the thread later shows
 * that it was answered, noteRecovery clears it from the composer. Choices, consent and retries
 * lead back into the same path.
 */
import { Keyboard } from "react-native";
import { type PendingMessage, pendingMessage, rowOf } from "@/chat/thread/threadLines";
import type { ChoiceCard } from "@/chat/workflow/chatCards";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { changeFields } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { ChatParts } from "./chatParts";
import { pointsLeft, videoLinkOf } from "./chatRules";
import { type Composing, promptOf } from "./composing";

interface Message {
  text: string;
  pictures: readonly string[];
  /** The option whose reply this is. */
  choice?: { card: ChoiceCard; index: number };
}

export function createSending(parts: ChatParts, composing: Composing) {
  const { engine, wyla, composer, sheet, thread, scroll, flow } = parts;
  /** The last message that failed, as it was given back. Its answer may still be recovered. */
  let givenBack: { message: PendingMessage; text: string } | null = null;

  /** The composer's content. */
  function send() {
    // An active flow takes the input itself, so the checks in maySend are not run for it.
    if (flow.state.get().active) {
      composing.stopDictation();
      void flow.submit();
      return scroll.toEnd();
    }
    const { text: typed, pictures, taskKey, changes } = composer.get();
    const link = videoLinkOf(parts);
    // A link alone becomes cards; a link with "explain this" beside it goes on as a message.
    if (link !== null && typed.replace(link, "").trim() === "") return composing.cardsFromLink(link);
    const text = typed.trim();
    // Emptiness is tested first, because a refusal by maySend may open the consent request or show
    // a shortfall.
    if ((!text && pictures.length === 0) || !maySend({ text, pictures }, true)) return;

    const prompt = promptOf(taskKey);
    const removePrompt = prompt ? thread.addLocalRow(prompt) : undefined;
    changeFields(composer, { text: "", pictures: [], taskKey: null });
    void deliver({ text: text || appStrings.smartWyla.imageQuestion, pictures }, (message) => {
      removePrompt?.();
      // Anything entered meanwhile is kept. If "a" fails while the field holds "b", "b" stays; an
      // empty field gets "a" back. Pictures are handled apart from the text in the same way, and
      // the task returns only if `changes` has not moved since the sending.
      const now = composer.get();
      changeFields(composer, {
        text: now.text || text,
        pictures: now.pictures.length > 0 ? now.pictures : pictures,
        taskKey: now.changes === changes ? taskKey : now.taskKey,
      });
      changeFields(sheet, { retry: send });
      givenBack = { message, text };
    });
  }

  /** A ready text; the composer keeps what it holds. */
  function ask(text: string, choice?: Message["choice"]) {
    const message = { text, pictures: [], choice };
    if (!maySend(message, false)) return;
    // The choice is marked as answered before the engine replies; a failure takes the mark back
    // with null.
    if (choice) engine.onChoiceAnswered(choice.card.at, choice.index);
    void deliver(message, () => {
      if (choice) engine.onChoiceAnswered(choice.card.at, null);
      changeFields(sheet, { retry: () => ask(text, choice) });
    });
  }

  function maySend({ pictures, choice }: Message, isHeldForConsent: boolean): boolean {
    // The second half of a double tap would fail as "busy", and take back what the first has done.
    if (thread.state.get().isSending) return false;
    if (!wyla.get().consented) {
      // `sends` tells acceptTerms to call send() after consent. That reads the composer, where a
      // text given to ask never was.
      changeFields(sheet, { consentRequest: { kind: "text", sends: isHeldForConsent } });
      return false;
    }
    composing.stopDictation();
    const { points } = wyla.get();
    // With pictures the text costs nothing extra: at 5 points an image, two pictures cost 10.
    // Having exactly the cost is enough. Unknown points count as Infinity and hold nothing back,
    // and the reply to a choice is let through even when points are short.
    const cost = pictures.length > 0 ? points.image * pictures.length : points.text;
    const isShort = !choice && (pointsLeft(wyla.get()) ?? Infinity) < cost;
    if (isShort) changeFields(sheet, { shortfall: cost });
    return !isShort;
  }

  async function deliver({ text, pictures, choice }: Message, onFailed: (message: PendingMessage) => void) {
    // A new message ends the wait for the recovery of an earlier one.
    givenBack = null;
    changeFields(sheet, { shortfall: null, retry: null, notice: null, offersOpening: false });
    changeFields(composer, { attachRowsOpen: false, writing: false });
    const message = thread.beginSend(text, pictures);
    Keyboard.dismiss();
    scroll.followAnswer(thread.answeredQuestion);
    const images = pictures.length > 0 ? pictures : undefined;
    const options = choice && { answering: choice.card.requestId };
    const isSent = await engine.onSend(text, images, composer.get().writtenAnswers, options);
    thread.endSend();
    if (!isSent) onFailed(message);
  }

  return {
    send,
    ask,
    summarize: () => ask(appStrings.smartWyla.summaryPrompt),

    /** After a restart its words in the composer are all that is left of the message. */
    expectRecovery() {
      // No message of the chat's own is on its way.
      if (!engine.state.get().sending || thread.state.get().isSending) return;
      const text = composer.get().text.trim();
      // A message already remembered is kept, so this may be called repeatedly during one
      // recovery.
      if (text) givenBack ??= { message: pendingMessage(engine.state.get().transcript, text, []), text };
    },

    /** A message that was answered after all must not wait in the composer to be paid for again. */
    noteRecovery() {
      if (!givenBack) return;
      const { message, text } = givenBack;
      const { lines } = thread.state.get();
      const row = rowOf(message, lines);
      // As long as the message is the last line, nothing has followed it and the wait goes on.
      if (!row || lines.at(-1) === row) return;
      givenBack = null;
      if (message.images.length > 0) void thread.images.place(row.id, message.images);
      const now = composer.get();
      // The composer is emptied only if it still holds just what was given back; an edited text or
      // another set of pictures stays.
      if (now.text === text && now.pictures.join() === message.images.join())
        changeFields(composer, { text: "", pictures: [], taskKey: null });
      changeFields(sheet, { retry: null });
    },

    retry() {
      const { retry } = sheet.get();
      // Cleared before the call, so that a retry set by a new failure is not wiped out.
      changeFields(sheet, { retry: null });
      retry?.();
    },

    choose(card: ChoiceCard, index: number) {
      const option = card.options[index];
      if (!option || engine.state.get().busy) return;
      selectionFeedback();
      Keyboard.dismiss();
      // An option with a reply is sent as a message, with all its checks. The others are actions
      // for the engine, and a running call is ended first.
      if (option.reply !== undefined) return ask(option.reply, { card, index });
      composing.endCall();
      changeFields(sheet, { offersOpening: false });
      void engine.onChooseAction(card.at, index);
      scroll.toEnd();
    },

    acceptTerms(textOnly: boolean) {
      const request = sheet.get().consentRequest;
      if (!request) return;
      changeFields(sheet, { consentRequest: null });
      // A call follows only from a voice request that was not narrowed to text, and only if
      // `voice` is set. Otherwise the field gets the focus, unless the held message is sent.
      const calls = !textOnly && request.kind === "voice" && wyla.get().voice;
      void engine.onAccept(calls ? {} : { textOnly: true }).then(() => {
        if (request.sends) send();
        else if (!calls) composing.focusField();
      });
    },

    sendWithExtra() {
      engine.onUseExtra("chat");
      // What was refused may have been a ready text, which the composer never held.
      (sheet.get().retry ?? send)();
    },
  };
}
