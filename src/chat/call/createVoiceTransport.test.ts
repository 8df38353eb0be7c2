/*
 * Drives the call transport against a fake peer, a fake microphone and Jest's fake clock. `create`
 * builds a transport and records its events, and `connect` also takes it through offer and answer.
 * Each test then feeds levels, messages or state changes to the peer and moves the clock to see
 * what is reported. The fakes are shared module state, so they are reset before each test, and the
 * created transports are closed after it. The later tests cover opening the microphone: refusals,
 * hanging steps and answers that come too late.
 */
import { microphone } from "@/platform/microphone.fake";
import { webRtc } from "@/platform/webRtc.fake";
import { createStartSignal } from "./createStartSignal";
import { createVoiceTransport } from "./createVoiceTransport";
import { ensureMicrophone } from "./ensureMicrophone";
import type { VoiceEvent, WebRtcTransport } from "./voiceTransport";

/**
 * The async form also runs promise callbacks between timers; a level reading is a promise chain
 * and would not finish otherwise.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
/**
 * Handles the rejection at once, so a test can move the clock first and await the message
 * afterwards.
 */
const failureOf = (work: Promise<unknown>) =>
  work.then(
    () => null,
    (error: Error) => error.message,
  );
const transports: WebRtcTransport[] = [];

async function create() {
  const events: VoiceEvent[] = [];
  const onFailure = jest.fn();
  const transport = await createVoiceTransport((event) => events.push(event), onFailure);
  transports.push(transport);
  // Keeps what follows the prefix, so "output_audio_buffer.started" becomes "started"; other
  // events yield an empty array and vanish.
  const speech = () => events.flatMap(({ type }) => /^output_audio_buffer\.(.*)/.exec(type)?.[1] ?? []);
  const levels = () => events.findLast(({ type }) => type === "wyla.audio.levels");
  return { transport, peer: webRtc.peers.at(-1)!, events, speech, levels, onFailure };
}

/**
 * `answer` resolves only after the session has started, so the levels are already being read when
 * this returns.
 */
async function connect() {
  const call = await create();
  await call.transport.offer();
  await call.transport.answer("v=0 answer");
  return call;
}

beforeEach(() => {
  jest.useFakeTimers();
  webRtc.reset();
  microphone.reset();
});

// `splice(0)` empties the list while handing over its items, so no transport is carried into the
// next test.
afterEach(() => Promise.all(transports.splice(0).map((transport) => transport.close())));

test("the microphone is silent until it is unmuted, and after the end nothing is on or reported", async () => {
  const { transport, peer, events, levels, onFailure } = await connect();
  peer.setLevels(0.3, 0);
  // One level interval. The track is off and the reported input is 0, although the peer measures
  // 0.3.
  await pass(200);
  expect([peer.sent[0]!.enabled, levels()?.inputLevel]).toEqual([false, 0]);
  transport.mute(false);
  await pass(200);
  expect([peer.sent[0]!.enabled, levels()?.inputLevel]).toEqual([true, 0.3]);

  // Compares identity: the second call must return the very same promise.
  expect(transport.close()).toBe(transport.close());
  events.length = 0;
  peer.say({ type: "response.done" });
  peer.drop("closed");
  await pass(1000);
  expect([events, webRtc.liveTracks(), webRtc.isAudioSessionOn]).toEqual([[], [], false]);
  expect(onFailure).not.toHaveBeenCalled();
  expect(await failureOf(transport.offer())).toBe("Closed");
});

// `audioLevel` stays 0, so the level has to come from the growth of energy over time: the root of
// (1.05 - 1) / (1.2 - 1) is 0.5.
test("he speaks as long as his voice has energy, also through a breath", async () => {
  const { peer, speech, levels } = await connect();
  const receive = async (totalAudioEnergy: number, totalSamplesDuration: number) => {
    peer.reports = [
      {
        id: "out",
        type: "inbound-rtp",
        mediaType: "audio",
        audioLevel: 0,
        totalAudioEnergy,
        totalSamplesDuration,
      },
    ];
    await pass(200);
  };
  // A first report has nothing to be compared with, so it counts as no sound.
  await receive(1, 1);
  expect(speech()).toEqual([]);
  await receive(1.05, 1.2);
  expect(levels()?.outputLevel).toBeCloseTo(0.5);
  // No new energy, but the last sound was 200 ms ago, less than the 350 ms gap. At the next
  // reading it is 400 ms, and speech ends.
  await receive(1.05, 1.4);
  expect(speech()).toEqual(["started"]);
  await receive(1.05, 1.6);
  expect(speech()).toEqual(["started", "stopped"]);
});

test("once interrupted he is silent until the user really speaks", async () => {
  const { transport, peer, speech, levels } = await connect();
  transport.mute(false);
  // 0.03 lies just above the speech level of 0.025.
  peer.setLevels(0.03, 0.2);
  await pass(200);
  transport.interrupt();
  // Exactly 400 ms is still within the echo time, since the check asks for more. The reading at
  // 600 ms lets him back in.
  await pass(400);
  expect([peer.received.enabled, levels()?.outputLevel, speech()]).toEqual([
    false,
    0,
    ["started", "stopped"],
  ]);
  await pass(200);
  expect([peer.received.enabled, speech().at(-1)]).toEqual([true, "started"]);

  // With no input level, only a transcript can end this interruption. Blank text does not, nor
  // does any text while muted.
  peer.setLevels(0, 0.2);
  transport.interrupt();
  await pass(600);
  const hear = (delta: string) => peer.say({ type: "session.input_transcript.delta", delta });
  hear("  ");
  transport.mute(true);
  hear("انتظر");
  expect(peer.received.enabled).toBe(false);
  transport.mute(false);
  hear("انتظر");
  expect(peer.received.enabled).toBe(true);
});

test("an error is a failure only before the start; a broken message or line always is", async () => {
  const { peer, events, onFailure } = await connect();
  peer.say({ type: "error" });
  expect([events.at(-1), onFailure.mock.calls.length]).toEqual([{ type: "error" }, 0]);
  // Broken JSON and a lost connection each report a failure, hence two calls.
  peer.say("{");
  peer.drop("disconnected");
  expect(onFailure).toHaveBeenCalledTimes(2);
});

test.each<[string, (call: Awaited<ReturnType<typeof create>>) => unknown]>([
  ["Live session failed", ({ peer }) => peer.say({ type: "error" })],
  ["Closed", ({ transport }) => transport.close()],
  ["Live start timeout", () => pass(12_000)],
])("waiting for the start ends with %s", async (message, happen) => {
  webRtc.startsByItself = false;
  const call = await create();
  const failure = failureOf(call.transport.answer("v=0 answer"));
  // Lets the remote description settle, so the call is already waiting for the start when the
  // event comes.
  await pass(0);
  await happen(call);
  expect(await failure).toBe(message);
});

test("an offer without all its candidates is not sent", async () => {
  webRtc.gathers = false;
  const failure = failureOf((await create()).transport.offer());
  // The full step limit; gathering is then given up instead of sending a partial offer.
  await pass(8000);
  expect(await failure).toBe("ICE gathering failed");
});

test("a build without the native modules asks for an update", async () => {
  webRtc.present = false;
  await expect(create()).rejects.toMatchObject({ code: "update" });
});

// A refusal is known by the error's name or by its message, whatever its case and spacing. Another
// error comes through unchanged.
test.each([
  [{ name: "SecurityError" }, { code: "permission" }],
  [new Error("PERMISSION  DENIED"), { code: "permission" }],
  [new Error("The device is busy"), { message: "The device is busy" }],
])("a microphone that fails with %s leaves no voice session", async (error, failure) => {
  webRtc.beforeMicrophone = Promise.reject(error);
  await expect(create()).rejects.toMatchObject(failure);
  expect(webRtc.isAudioSessionOn).toBe(false);
});

describe.each([
  ["beforeAudioSession", 10_000],
  ["beforeMicrophone", 90_000],
] as const)("a start that hangs %s", (step, limitMs) => {
  // Lets a start run into its limit and returns a function that makes the hanging step answer
  // after all. The step is cleared before that, so a following call does not hang on it.
  async function giveUp() {
    const late = createStartSignal<void>();
    webRtc[step] = late.promise;
    const failure = failureOf(create());
    await pass(limitMs);
    expect(await failure).toMatch(/did not settle/);
    webRtc[step] = null;
    return async () => {
      late.resolve();
      await pass(0);
    };
  }

  test("is undone when it comes", async () => {
    await (
      await giveUp()
    )();
    expect([webRtc.liveTracks(), webRtc.isAudioSessionOn]).toEqual([[], false]);
  });

  // The late answer belongs to the abandoned call: only the new call's tracks may be live, and its
  // audio session must stay on.
  test("takes nothing from the next call", async () => {
    const come = await giveUp();
    const { peer } = await create();
    await come();
    expect([webRtc.liveTracks(), webRtc.isAudioSessionOn]).toEqual([peer.sent, true]);
  });
});

test("an old call that closes late leaves the new call its voice session", async () => {
  const old = await create();
  await create();
  await old.transport.close();
  expect(webRtc.isAudioSessionOn).toBe(true);
});

// The columns are `canAskAgain`, the answer to the question, the number of questions and the
// failure. In the last row the answer would be yes, but it is never asked for.
test.each([
  [true, true, 1, null],
  [true, false, 1, "permission"],
  [false, true, 0, "permission"],
])(
  "the permission is asked for only while the system would ask (%s, %s)",
  async (canAskAgain, granted, questions, failure) => {
    microphone.current = { granted: false, canAskAgain };
    microphone.answer = { granted, canAskAgain };
    expect([await failureOf(ensureMicrophone()), microphone.questions]).toEqual([failure, questions]);
  },
);
