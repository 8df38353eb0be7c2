/*
 * Translates the events of a transport into the state of one call. Levels and speech events tell
 * who is speaking and keep the time of the last activity; transcripts become rows of the
 * conversation, and the user's rows are also kept on the call. Delegated responses are followed by
 * id from start to end, which decides whether a plan is expected or a written answer is shown.
 * When the companion falls silent, the quick help window learns what kind of follow-up fits the
 * last reply.
 */
import type { OnVoiceEvent, VoiceEvent } from "@/chat/call/voiceTransport";
import type { ChatCore } from "@/chat/engine/chatCore";
import type { Conversation } from "@/chat/engine/createConversation";
import { appendTranscript, mergeTranscripts } from "@/chat/engine/transcript";
import { clamp } from "@/core/clamp";
import { asFields, asFinite, asString, type Fields } from "@/core/parse";
import { changeFields } from "@/core/state/signal";
import { type Call, PLAN_EXPECTED_MS } from "./call";
import { followUpKind } from "./quickHelpWindow";

const LOUD_LEVEL = 0.025;
const SPEECH_PAUSE_MS = 600;
/** What is no longer than this he simply says. */
const SPOKEN_CHARACTERS = 40;
const RESPONSE_ENDS = ["response.completed", "response.failed", "response.incomplete", "response.cancelled"];

/** In steps, so that only a change that can be seen is drawn. */
const shownLevel = (level: number) => Math.round(clamp(level * 8, 0, 1) * 20) / 20;

/** Turns what the transport reports into the call's state and rows. */
export function createCallEvents(
  core: ChatCore,
  conversation: Conversation,
  call: Call,
  end: () => void,
): OnVoiceEvent {
  // Keyed by delegation id; an entry gathers text until its response ends and is then removed.
  const responses = new Map<string, { text: string; hasCalledFunction: boolean }>();

  function hearUser() {
    call.window.input();
    call.hasTurn = true;
    call.lastActivityAt = call.lastLoudAt = core.now();
  }

  function followLevels(event: VoiceEvent) {
    const input = asFinite(event.inputLevel) ?? 0;
    const output = asFinite(event.outputLevel) ?? 0;
    // The output level stays null until something has sounded. After that, silence is shown as 0.
    const hasSounded = output > 0 || core.levels.get().outputLevel !== null;
    changeFields(core.levels, {
      inputLevel: shownLevel(input),
      outputLevel: hasSounded ? shownLevel(output) : null,
    });
    if (input > LOUD_LEVEL) hearUser();
    // Short pauses do not end the speech: if the last loud moment was at 1000 ms, a quiet level at
    // 1600 still counts as speaking, at 1601 no more. A quiet level cannot begin speech.
    call.isUserSpeaking =
      input > LOUD_LEVEL || (call.isUserSpeaking && core.now() - call.lastLoudAt <= SPEECH_PAUSE_MS);
  }

  function followResponse(id: string, { type, delta, item }: Fields) {
    const response = responses.get(id) ?? { text: "", hasCalledFunction: false };
    // Stored at the first event of whatever type, so text is gathered even if "response.created"
    // was not seen.
    responses.set(id, response);
    // The id may already be there from "session.delegation.created"; in a set it counts once.
    if (type === "response.created") call.delegations.add(id);
    if (type === "response.output_text.delta") response.text += asString(delta) ?? "";
    if (type === "response.output_item.done" && asFields(item)?.type === "function_call")
      response.hasCalledFunction = true;
    // Events before the end only gather; what follows runs once the response is over, however it
    // ended.
    if (!RESPONSE_ENDS.includes(type as string)) return;
    call.delegations.delete(id);
    responses.delete(id);
    const writtenAnswer = response.text.trim();
    // A function call goes before any text: the call counts as working for 12 seconds while the
    // plan is awaited. Otherwise only a completed response of more than 40 characters is shown in
    // writing.
    if (response.hasCalledFunction) call.workingUntil = core.now() + PLAN_EXPECTED_MS;
    else if (type === "response.completed" && writtenAnswer.length > SPOKEN_CHARACTERS)
      core.set({ writtenAnswer });
  }

  function followSilence() {
    call.isCompanionSpeaking = false;
    call.status = "listening";
    call.lastActivityAt = core.now();
    // If the user is already talking, the silence of the companion opens no wait for him.
    if (call.isUserSpeaking) return;
    const reply = conversation.rows().findLast(({ role }) => role === "assistant");
    call.window.quiet(core.now(), followUpKind(reply?.text ?? "", call.hasRunCommand));
  }

  return (event) => {
    switch (event.type) {
      case "wyla.audio.levels":
        return followLevels(event);
      case "session.closed":
        return end();
      case "session.delegation.created": {
        const id = asString(asFields(event.delegation)?.id) ?? asString(event.delegation_id);
        // An event without an id is dropped, since its delegation could never be removed again.
        return void (id && call.delegations.add(id));
      }
      case "response.event": {
        const id = asString(event.delegation_id);
        return void (id && followResponse(id, asFields(event.event) ?? {}));
      }
      case "session.output_transcript.delta":
        return conversation.mergeCallRows(call.live.append(event));
      case "session.input_transcript.delta": {
        const rows = call.live.append(event);
        conversation.mergeCallRows(rows);
        // Only the user's rows are merged here, so the companion's words cannot pass for a
        // request.
        call.userRows.update((said) =>
          mergeTranscripts(
            said,
            rows.filter(({ role }) => role === "user"),
          ),
        );
        call.status = "listening";
        return hearUser();
      }
      case "input_audio_buffer.speech_started":
        call.status = "listening";
        return hearUser();
      case "input_audio_buffer.speech_stopped":
        // Ends the speech at once, without the pause that the levels allow.
        call.isUserSpeaking = false;
        return;
      case "output_audio_buffer.started":
        call.lastActivityAt = core.now();
        call.window.output();
        call.isCompanionSpeaking = true;
        call.status = "speaking";
        return;
      case "output_audio_buffer.stopped":
      // Cleared output is silence as well, so an interrupted reply is handled like a finished one.
      case "output_audio_buffer.cleared":
        return followSilence();
      case "response.done":
        // The response can be done while its sound still plays; the status then stays "speaking"
        // until the output stops.
        if (!call.isCompanionSpeaking) call.status = "listening";
        return;
      case "conversation.item.input_audio_transcription.completed": {
        // Without an item id the present time serves as the row's id.
        const id = asString(event.item_id) ?? String(core.now());
        const row = { id, role: "user", text: asString(event.transcript) ?? "" } as const;
        conversation.addCallRow(row);
        return call.userRows.update((said) => appendTranscript(said, row));
      }
      case "response.output_audio_transcript.done":
      // Spoken and written replies share this path; the transcript is preferred to the text.
      case "response.output_text.done":
        return conversation.addCallRow({
          id: asString(event.item_id) ?? asString(event.response_id) ?? String(core.now()),
          role: "assistant",
          text: asString(event.transcript) ?? asString(event.text) ?? "",
        });
    }
  };
}
