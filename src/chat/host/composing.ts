/*
 * Turns taps and typing into changes of the composer, the sheet and the cards flow, and tells the
 * engine what follows from them. The returned actions share the parts they were created with and
 * read the current state when they run. turnToWriting and talk stop at a missing consent and leave
 * a request for it in the sheet. pickImage and park wait for an answer, so they refuse a second
 * run meanwhile and read the composer again afterwards.
 */
import { Keyboard } from "react-native";
import type { AttachKind } from "@/chat/attachments/attachKinds";
import { studyImageErrorText } from "@/chat/engine/studyImageErrorText";
import type { StarterTool } from "@/chat/offers/wylaStarters";
import { captureChatImage, CHAT_PICTURES_MAX, pickChatImages } from "@/companion/cards/studyImages";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { changeFields } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { ChatParts, ComposerState } from "./chatParts";
import { isRestricted, momentOf, pointsLeft } from "./chatRules";

const prompts: Partial<Record<string, string>> = appStrings.smartWyla.tools.prompts;

/** His question for a guided task. */
export const promptOf = (taskKey: string | null) => (taskKey === null ? undefined : prompts[taskKey]);

export type Composing = ReturnType<typeof createComposing>;

/** All that the user does in order to ask something, short of sending it. */
export function createComposing(parts: ChatParts) {
  const { engine, wyla, composer, sheet, thread, scroll, flow } = parts;
  let isPicking = false;

  // Raises the count of changes in the same update as the fields. Actions that call changeFields
  // directly, such as removePicture, leave the count as it is.
  const change = (fields: Partial<ComposerState>) =>
    changeFields(composer, { ...fields, changes: composer.get().changes + 1 });
  const stopDictation = () => changeFields(composer, { dictationRun: composer.get().dictationRun + 1 });
  const stopPageVoice = () => engine.state.get().page?.stop();
  const focusField = () => changeFields(composer, { writing: true, wantsFocus: true });

  function endCall() {
    if (engine.state.get().active) void engine.onEnd();
  }

  // The task's key and the engine's guide are cleared together, or the next message would still
  // carry the guidance of a task that the composer no longer shows.
  function dropTask() {
    change({ attachRowsOpen: false, parking: false, taskKey: null });
    engine.onGuide(null);
  }

  function turnToWriting() {
    stopPageVoice();
    // Without consent a running call goes on and the field gets no focus; only the request is left
    // in the sheet. A task set by startTask stays chosen meanwhile.
    if (!wyla.get().consented) return changeFields(sheet, { consentRequest: { kind: "text", sends: false } });
    // Without commands a message can only go into the call.
    if (!isRestricted(parts)) endCall();
    focusField();
  }

  function startTask(taskKey: string) {
    const prompt = promptOf(taskKey);
    // An unknown key ends here, before anything is changed, so no task is ever chosen without its
    // prompt.
    if (!prompt) return;
    change({ taskKey, attachRowsOpen: false });
    engine.onGuide(prompt);
    turnToWriting();
    scroll.toEnd();
  }

  function say(text: string | null) {
    if (!text) return;
    thread.addLocalRow(text);
    scroll.toEnd();
  }

  function openAttachRows() {
    Keyboard.dismiss();
    changeFields(composer, { attachRowsOpen: true });
  }

  async function pickImage(camera = false) {
    // A second tap while the picker is open does nothing. The flag is released in finally, which
    // also runs for the early returns below, so a full composer or a cancelled pick does not block
    // the next one.
    if (isPicking) return;
    isPicking = true;
    changeFields(sheet, { notice: null });
    engine.onPickerChange(true);
    try {
      const room = CHAT_PICTURES_MAX - composer.get().pictures.length;
      if (room <= 0) return;
      const picked = camera
        ? [await captureChatImage()].filter((image) => image !== null)
        : await pickChatImages(room);
      if (picked.length === 0) return;
      // The pictures are read again because they may have changed while the picker was open, and
      // room was counted before that. The slice keeps the limit even then, dropping the newest.
      const pictures = [...composer.get().pictures, ...picked].slice(0, CHAT_PICTURES_MAX);
      changeFields(composer, { pictures, parking: false });
      scroll.toEnd();
    } catch (error) {
      changeFields(sheet, { notice: studyImageErrorText(error) });
    } finally {
      isPicking = false;
      engine.onPickerChange(false);
    }
  }

  return {
    stopDictation,
    focusField,
    turnToWriting,
    startTask,
    openAttachRows,
    pickImage,
    endCall,

    type(text: string) {
      change({ text });
      // Typing within a task keeps its guide; without a task any guide left in the engine is
      // cleared.
      if (composer.get().taskKey === null) engine.onGuide(null);
    },

    fieldFocused() {
      changeFields(composer, { focused: true, writing: true, attachRowsOpen: false });
      engine.onComposeChange(true);
      stopPageVoice();
    },

    fieldBlurred() {
      const { text, writing } = composer.get();
      // During a call the composer would give way to the voice bar, under a tap on one of its buttons.
      const stays = text.trim() !== "" || engine.state.get().active;
      changeFields(composer, { focused: false, writing: writing && stays });
      engine.onComposeChange(false);
    },

    removePicture(position?: number) {
      // Without a position no picture passes the filter, so all are removed. With position 1,
      // three pictures become the first and the third.
      const kept = composer.get().pictures.filter((_, index) => position !== undefined && index !== position);
      changeFields(composer, { pictures: kept });
    },

    cancelTask() {
      dropTask();
      changeFields(sheet, { parkNote: null });
      stopDictation();
    },

    explain: (topic: string) => say(engine.onExplainPage(topic)),

    chooseStarter({ kind, key }: StarterTool) {
      stopDictation();
      stopPageVoice();
      if (kind === "encourage") {
        const { focusCompanion } = engine.state.get();
        // This returns before endCall and dropTask, so an encouragement leaves the call and the
        // chosen task alone. While the companion speaks, the same tap silences him.
        return focusCompanion?.speaking ? focusCompanion.stop() : say(engine.onEncourage());
      }
      endCall();
      // The old task goes first because the branches below set their own: startTask a new key, and
      // the last branch parking, which dropTask would switch off again.
      dropTask();
      if (kind === "prompt") startTask(key);
      else if (kind === "thoughts") changeFields(sheet, { vaultOpen: true });
      else if (kind !== "park") openAttachRows();
      else {
        changeFields(sheet, { parkNote: null });
        changeFields(composer, { parking: true });
        focusField();
      }
    },

    attach(kind: AttachKind) {
      selectionFeedback();
      dropTask();
      stopPageVoice();
      endCall();
      const isPicture = kind === "camera" || kind === "photos";
      // Outside the cards flow a picture goes into the composer; while the flow is active it
      // becomes material for cards.
      if (isPicture && !flow.state.get().active) return void pickImage(kind === "camera");
      scroll.toEnd();
      if (!flow.turnTo(isPicture ? "photo" : kind, thread.lastLine())) return;
      if (kind === "youtube") return focusField();
      Keyboard.dismiss();
      void flow.pick(kind === "photos" ? "image" : kind);
    },

    cardsFromLink(link: string) {
      // The composer can be emptied first because the link is handed to the flow as an argument.
      selectionFeedback();
      change({ text: "" });
      if (flow.turnTo("youtube", thread.lastLine(), link)) Keyboard.dismiss();
      scroll.toEnd();
    },

    cardsFromPicture() {
      const [image] = composer.get().pictures;
      if (image === undefined) return;
      // A task that waits for its result comes back instead, and the picture stays.
      if (flow.make({ kind: "image", image }, thread.lastLine())) changeFields(composer, { pictures: [] });
      scroll.toEnd();
    },

    cardsFromReply(text: string) {
      changeFields(composer, { parking: false });
      flow.prepare({ kind: "text", text }, thread.lastLine());
      scroll.toEnd();
    },

    async park() {
      const text = composer.get().text.trim();
      if (!text || composer.get().isParkInFlight) return;
      changeFields(composer, { isParkInFlight: true });
      changeFields(sheet, { parkNote: null });
      const result = await engine.onPark(text);
      // The flag is lowered before the result is looked at, so a refused text, which stays in the
      // composer, can be parked again.
      changeFields(composer, { isParkInFlight: false });
      if (result !== true) return changeFields(sheet, { parkNote: result });
      const typed = composer.get().text;
      // Only the text that was parked is removed. If "a" was sent off and "ab" stands there by
      // now, "ab" stays.
      changeFields(composer, { parking: false, writing: false, text: typed.trim() === text ? "" : typed });
      Keyboard.dismiss();
      if (momentOf(parts) === "focusRound") engine.onClose();
    },

    talk() {
      stopPageVoice();
      changeFields(composer, { parking: false, writing: false });
      stopDictation();
      if (!wyla.get().consented)
        return changeFields(sheet, { consentRequest: { kind: "voice", sends: false } });
      const cost = wyla.get().points.voicePerMinute;
      // Where a plan pays, or the balance is not known, pointsLeft gives null and the call is
      // never short. With 3 points and a price of 4 per minute the shortfall becomes 4 and no call
      // starts; with 4 points it starts.
      const isShort = (pointsLeft(wyla.get()) ?? Infinity) < cost;
      changeFields(sheet, { shortfall: isShort ? cost : null, notice: null, retry: null });
      if (isShort) return;
      void engine.onStart();
      scroll.toEnd();
    },
  };
}
