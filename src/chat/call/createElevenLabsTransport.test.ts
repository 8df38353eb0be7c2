/*
 * Runs the transport against a fake of the voice client, with fake timers, and checks the events
 * it emits and how it leaves the phone's voice session. A shared helper opens a call and hands
 * back the client's callbacks, so a test can play the service's part. The last group checks the
 * parsers of the answer that starts a call.
 */
import { elevenLabs } from "@/platform/elevenLabs.fake";
import { createElevenLabsTransport } from "./createElevenLabsTransport";
import { createStartSignal } from "./createStartSignal";
import { parseLiveStart, parseVoiceStart } from "./voiceStart";
import type { ElevenLabsTransport, VoiceEvent } from "./voiceTransport";

const VOICE = "abcdefghij0123456789";
/**
 * The async form also lets pending promises run, so a pass of 0 is enough to move a connection on.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
let transport: ElevenLabsTransport | undefined;

async function begin() {
  const events: VoiceEvent[] = [];
  const onFailure = jest.fn();
  transport = await createElevenLabsTransport((event) => events.push(event), onFailure);
  // The outcome is kept as a promise and not awaited, since some tests need the call while it is
  // still connecting. Turning a rejection into its message here also keeps it from going unhandled
  // until a test looks at it.
  const failure = transport.connect("token", VOICE, { speed: 1.1 }).then(
    () => null,
    (error: Error) => error.message,
  );
  await pass(0);
  const conversation = elevenLabs.conversations[0]!;
  const { options } = conversation;
  const say = (role: "user" | "agent", message: string) =>
    options.onMessage?.({ role, message, source: role === "user" ? role : "ai" });
  return { transport, conversation, options, say, events, failure, onFailure };
}

beforeEach(() => {
  jest.useFakeTimers();
  elevenLabs.reset();
});

// Stops the level timer and ends the conversation even when an expectation has thrown.
afterEach(() => transport?.close());

test("a conversation begins muted in the chosen voice, and each message is a turn of its own", async () => {
  const { transport, conversation, options, say, events } = await begin();
  expect(options).toMatchObject({
    conversationToken: "token",
    overrides: { tts: { voiceId: VOICE, speed: 1.1 } },
  });
  expect(conversation.isMuted).toBe(true);
  say("user", "مرحبًا");
  // A blank message is dropped before it is counted, so the next one is still el:2 at 4000 ms.
  say("agent", " ");
  say("agent", "أهلًا");
  // The input is reported as 0 in spite of this 0.4, because the call is still muted.
  conversation.levels = { input: 0.4, output: 0.2 };
  await pass(200);
  expect(events).toEqual([
    {
      type: "session.input_transcript.delta",
      delta: "مرحبًا",
      start_ms: 2000,
      end_ms: 2001,
      event_id: "el:1",
    },
    { type: "session.output_transcript.delta", delta: "أهلًا", start_ms: 4000, end_ms: 4001, event_id: "el:2" },
    { type: "wyla.audio.levels", inputLevel: 0, outputLevel: 0.2 },
  ]);

  await transport.close();
  say("agent", "إلى اللقاء");
  await pass(1000);
  // Neither the late message nor a further second of level readings adds a fourth event.
  expect([events.length, conversation.hasEnded]).toEqual([3, true]);
});

test("once interrupted he does not count as speaking until the user has spoken", async () => {
  const { transport, conversation, options, say, events } = await begin();
  transport.mute(false);
  transport.interrupt();
  await pass(300);
  // Words that arrive 300 ms after the interruption do not give him his voice back; those at 500
  // ms do.
  say("user", "صدى");
  options.onModeChange?.({ mode: "speaking" });
  expect([conversation.volume, events.at(-1)?.type]).toEqual([0, "output_audio_buffer.stopped"]);
  await pass(200);
  say("user", "انتظر");
  options.onModeChange?.({ mode: "speaking" });
  expect([conversation.volume, events.at(-1)?.type]).toEqual([1, "output_audio_buffer.started"]);
});

test("his goodbye is an orderly end, a lost line a failure, and a passing error neither", async () => {
  const { options, events, onFailure } = await begin();
  options.onError?.("lost a packet");
  // This does not close the transport, so the disconnect below still gets through and is counted
  // as a failure.
  options.onDisconnect?.({ reason: "agent" });
  expect([events, onFailure.mock.calls.length]).toEqual([[{ type: "session.closed" }], 0]);
  options.onDisconnect?.({ reason: "error", message: "lost", context: new Event("close") });
  expect(onFailure).toHaveBeenCalledTimes(1);
});

// The three ways to give up on a start: the time limit, an error before the connection, and a
// close by the caller.
test.each<[string, (call: Awaited<ReturnType<typeof begin>>) => unknown]>([
  ["timeout", () => pass(8000)],
  ["ElevenLabs start failed", ({ options }) => options.onError?.("refused")],
  ["Closed", ({ transport }) => transport.close()],
])("a conversation that connects after %s is ended", async (message, happen) => {
  // Holds the connection back until the call has been given up, so that the conversation arrives
  // when nobody wants it.
  const late = createStartSignal<void>();
  elevenLabs.beforeConnecting = late.promise;
  const call = await begin();
  await happen(call);
  // A late conversation must still be ended, or it would go on with the microphone in use.
  late.resolve();
  await pass(0);
  expect([await call.failure, call.conversation.hasEnded, elevenLabs.isAudioSessionOn]).toEqual([
    message,
    true,
    false,
  ]);
});

test("a start that fails takes the phone out of its voice session", async () => {
  // The rejection goes through the client's own start, not its error callback, and comes out as
  // the permission failure.
  const start = createStartSignal<void>();
  elevenLabs.beforeConnecting = start.promise;
  const { failure } = await begin();
  start.reject(new Error("NotAllowedError: no"));
  expect([await failure, elevenLabs.isAudioSessionOn]).toEqual(["permission", false]);
});

describe("the service's answer to a start", () => {
  const conversation = { token: "token", voiceId: VOICE };
  const answer = { provider: "elevenlabs", id: "s", remaining: 0, conversation };

  test("keeps the voice's settings within what the voice takes", () => {
    // Numbers are clamped, 2 to 1.2 and -1 to 0. The stability is dropped for being a string, and
    // the style does not come through at all.
    const tts = { speed: 2, stability: "1", similarityBoost: -1, style: 1 };
    expect(parseVoiceStart({ ...answer, conversation: { ...conversation, tts } })).toStrictEqual({
      provider: "elevenlabs",
      id: "s",
      remaining: 0,
      ...conversation,
      tts: { speed: 1.2, similarityBoost: 0 },
    });
  });

  // Each row spoils one field of a valid answer. The voice id in the last has 21 characters in
  // place of 20.
  test.each([
    [{ provider: "other" }, "unknown voice provider"],
    [{ id: "" }, "session id missing"],
    [{ remaining: "3" }, "remaining must be a number"],
    [{ conversation: null }, "conversation token missing"],
    [{ conversation: { ...conversation, voiceId: `${VOICE}0` } }, "voice id malformed"],
  ])("is refused with %j", (change, message) => {
    expect(() => parseVoiceStart({ ...answer, ...change })).toThrow(message);
  });

  test("is of no use to an offer without its own description", () => {
    expect(() => parseLiveStart({ id: "s", sdp: "" })).toThrow("sdp answer missing");
  });
});
