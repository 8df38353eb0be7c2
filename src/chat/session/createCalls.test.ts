/*
 * Runs voice calls through the chat engine with fake devices, a fake service and a clock that
 * `pass` moves on. `beforeEach` resets the devices and gives the session routes their usual
 * answers; a test then queues exceptions with `service.next`, speaks through the newest peer, and
 * reads the chat's state and the request bodies. The cases cover opening, ending, silence, the
 * balance, the second voice, plans and calls without commands. Several finish with
 * `expectAllGivenBack`, which looks for what a call may have left open.
 */
import { executePlan } from "@/chat/commands/executePlan";
import { action, rename, shelfForEachTest, testPlan } from "@/chat/commands/testShelf";
import { chatForEachTest } from "@/chat/engine/testChat";
import { fails, service } from "@/chat/engine/testService";
import { readWylaFailure } from "@/chat/failures/lastFailure";
import { actionSignature } from "@/chat/plans/actionSignature";
import { WylaError } from "@/companion/client/wylaError";
import { emptyRound } from "@/companion/store/chatShare";
import { isReadinessAudioBusy } from "@/companion/voice/readinessAudioLock";
import type { Fields } from "@/core/parse";
import { appStrings } from "@/core/texts/appStrings";
import { moveApp } from "@/platform/appState.fake";
import { elevenLabs } from "@/platform/elevenLabs.fake";
import { microphone } from "@/platform/microphone.fake";
import { webRtc } from "@/platform/webRtc.fake";
import { acquireAudioCapture, isAudioCaptureActive, releaseAudioCapture } from "@/sound/session/audioSession";
import { registerRecitationControls, setRecitationPolicy } from "@/sound/session/recitationPolicy";
import { playCompanionPopSound } from "../call/playCompanionPopSound";

// Jest lifts this above the imports, so the factory has to fetch the mocked requests with
// `require` instead of using the imported `service`.
jest.mock("@/companion/client/wylaRequest", () => require("@/chat/engine/testService").mockedRequests);
jest.mock("../call/playCompanionPopSound");

const START = "POST /sessions";
const READY = "POST /sessions/s/ready";
const BEAT = "POST /sessions/s/heartbeat";
const FEEDBACK = "POST /sessions/s/feedback";
const END = "DELETE /sessions/s";
const SILENT_END = `${END}?reason=silence`;
const shelf = shelfForEachTest();
const chat = chatForEachTest();
const { pass } = chat;

// `mockReset` also removes the implementation that the silence tests give the pop, which would
// otherwise run in later tests.
beforeEach(() => {
  for (const device of [webRtc, elevenLabs, microphone]) device.reset();
  jest.mocked(playCompanionPopSound).mockReset();
  service.on(START, () => ({ id: "s", sdp: "answer" }));
  for (const route of [READY, BEAT, FEEDBACK, END, SILENT_END]) service.on(route, () => ({ remaining: 39 }));
});

const peer = () => webRtc.peers.at(-1)!;
const call = (options?: { muted: boolean }) => chat.done(chat.engine.onStart(options));
const receipts = () => service.bodies(FEEDBACK).map(({ context }) => JSON.parse(context).receipt);

function says(side: "input" | "output", delta: string) {
  peer().say({ type: `session.${side}_transcript.delta`, delta, start_ms: Date.now(), end_ms: Date.now() });
}

function replies(text: string) {
  peer().say({ type: "output_audio_buffer.started" });
  says("output", text);
  peer().say({ type: "output_audio_buffer.stopped" });
}

/**
 * A promise that stays open until the test lets it go. The executor runs at once, so `release` is
 * set before `held` returns.
 */
function held<T>(value: T) {
  let release!: () => void;
  return { promise: new Promise<T>((resolve) => (release = () => resolve(value))), release: () => release() };
}

/**
 * Looks at the devices, the app's own locks and the shown state, because a leak in one of them
 * needn't show in the others.
 */
function expectAllGivenBack() {
  expect([webRtc.liveTracks(), webRtc.isAudioSessionOn]).toEqual([[], false]);
  expect([isAudioCaptureActive(), isReadinessAudioBusy()]).toEqual([false, false]);
  expect(chat.state()).toMatchObject({ active: false, microphoneOpen: false, busy: false });
}

test("a call opens the microphone once it is ready, keeps its turns, and hands them to the next until they are deleted", async () => {
  const ready = held({});
  service.next(READY, () => ready.promise);
  void chat.engine.onStart();
  await pass(50);
  expect([chat.state().status, webRtc.tracks[0]!.enabled]).toEqual(["connecting", false]);
  ready.release();
  await pass();
  expect([chat.state().status, webRtc.tracks[0]!.enabled]).toEqual(["listening", true]);
  chat.engine.onMute();
  expect([chat.state().muted, webRtc.tracks[0]!.enabled]).toEqual([true, false]);

  says("input", "ما الوقت");
  replies("العاشرة.");
  await chat.done(chat.engine.onEnd());
  expectAllGivenBack();
  expect(chat.wyla().balance).toBe(39);
  await call();
  // Index 1 is the second start. It carries the first call's exchange as JSON text, because `end`
  // stored it and the intention hasn't changed since.
  expect(JSON.parse(service.bodies(START)[1].context.previousExchange)).toEqual({
    question: "ما الوقت",
    answer: "العاشرة.",
  });
  await chat.restart();
  expect(chat.state().transcript.map(({ text }) => text)).toEqual(["ما الوقت", "العاشرة."]);
  await call();
  await chat.done(chat.engine.onEnd());
  await chat.done(chat.engine.onClear(true));
  await call();
  expect(service.bodies(START).at(-1)!.context.previousExchange).toBe("");
});

/**
 * Returns a function, since `test.each` gets its table before `beforeEach` has run. Calling it
 * holds the route's next answer and gives back the release.
 */
const holdRoute = (route: string, answer: Fields) => () => {
  const step = held(answer);
  service.next(route, () => step.promise);
  return step.release;
};
/**
 * The release clears the hook first, so that later steps don't wait on it, and then lets the
 * waiting one go on.
 */
const holdDevice = (name: "beforeAudioSession" | "beforeMicrophone") => () => {
  const step = held(null);
  webRtc[name] = step.promise;
  return () => ((webRtc[name] = null), step.release());
};

// The number is how many `START` requests go out, and so how many sessions must be deleted. The
// first four waits come before that request and give 0; from the session on it is 1.
test.each<[string, () => () => void, number]>([
  [
    "the permission",
    () => {
      const answer = held({ granted: true, canAskAgain: true });
      microphone.current = { granted: false, canAskAgain: true };
      microphone.answer = answer.promise;
      return answer.release;
    },
    0,
  ],
  ["the wallet", holdRoute("GET /wallet", { id: "w", balance: 1, protocol: "live-v1" }), 0],
  ["the audio session", holdDevice("beforeAudioSession"), 0],
  ["the microphone", holdDevice("beforeMicrophone"), 0],
  ["the session", holdRoute(START, { id: "s", sdp: "answer" }), 1],
  ["the peer", () => ((webRtc.startsByItself = false), () => void (webRtc.startsByItself = true)), 1],
  ["the ready answer", holdRoute(READY, {}), 1],
])("closing while a start waits for %s leaves nothing behind", async (_, hold, sessions) => {
  const release = hold();
  const started = chat.engine.onStart();
  await pass(50);
  chat.engine.onClose();
  // The start has to settle while its step is still held. The step is released only afterwards, to
  // see that its late result is cleaned up too.
  await chat.done(started);
  release();
  await pass(50);
  expectAllGivenBack();
  expect([service.bodies(START).length, service.bodies(END).length]).toEqual([sessions, sessions]);
  expect([chat.state().issue, await readWylaFailure()]).toEqual([null, null]);
});

test("the late failure of an old start ends no newer call", async () => {
  const old = held(null);
  service.next(START, () => old.promise.then(fails(new WylaError("rate"))));
  void chat.engine.onStart();
  await pass(50);
  void chat.engine.onEnd();
  await call();
  old.release();
  await pass(50);
  // `unless` let go of the old start when its call ended, so the late `rate` failure reaches
  // neither the chat nor the new call, which keeps its one track and the capture.
  expect(chat.state()).toMatchObject({ status: "listening", issue: null, microphoneOpen: true });
  expect([webRtc.liveTracks().length, isAudioCaptureActive()]).toEqual([1, true]);
});

test.each<[string, () => unknown, string]>([
  ["a refused microphone", () => (microphone.current = { granted: false, canAskAgain: false }), "permission"],
  ["an empty balance", () => (chat.wallet.balance = 0), "balance"],
  ["a wallet without voice", () => (chat.wallet.voiceEnabled = false), "unavailable"],
  ["a build without WebRTC", () => (webRtc.present = false), "update"],
  [
    "a session that ends at once",
    () => service.next(READY, () => ({ ended: true, reason: "balance" })),
    "balance",
  ],
  ["an answer without its sound", () => service.next(START, () => ({ id: "s" })), "unknown"],
])("%s fails the start with its own issue", async (_, arrange, issue) => {
  arrange();
  expect(await call()).toBe(false);
  expect([chat.state().issue, (await readWylaFailure())?.issue]).toEqual([issue, issue]);
  // However far the start got, deletes must match starts: 0 and 0, or 1 and 1.
  expect(service.bodies(END)).toHaveLength(service.bodies(START).length);
  expectAllGivenBack();
});

test.each<[string, () => unknown, string | null]>([
  ["a dropped peer", () => peer().drop(), "interrupted"],
  ["a failed heartbeat", () => service.next(BEAT, fails(new WylaError("connection"))), "interrupted"],
  ["leaving the app", () => moveApp("background"), null],
  ["the service", () => peer().say({ type: "session.closed" }), null],
])("%s ends a call", async (_, happen, issue) => {
  await call();
  happen();
  // 3100 ms is just past one `HEARTBEAT_MS` of 3000, so the first beat meets the queued failure.
  await pass(3100);
  expect([chat.state().issue, service.bodies(END).length]).toEqual([issue, 1]);
  expectAllGivenBack();
});

test("dictation keeps a call out and keeps its microphone; the radio only gives way", async () => {
  await acquireAudioCapture();
  await call();
  expect([chat.state().issue, isAudioCaptureActive()]).toEqual(["busy", true]);
  await releaseAudioCapture();

  const radio = (paused: boolean) => setRecitationPolicy({ active: true, paused, allowedSoundIds: [] });
  // `interrupt` below pauses the radio and returns this function. The expectation runs at the
  // moment of the resume, so it proves that the capture was given back before the radio came on
  // again.
  const resume = jest.fn(() => expect(isAudioCaptureActive()).toBe(false));
  const remove = registerRecitationControls({ stop: jest.fn(), interrupt: () => (radio(true), resume) });
  radio(false);
  expect(await call()).toBe(true);
  await chat.done(chat.engine.onEnd());
  expect(resume).toHaveBeenCalledTimes(1);
  remove();
});

test("a call that got its transport in the background ends; a picker keeps one, if the app then returns", async () => {
  const release = holdDevice("beforeMicrophone")();
  void chat.engine.onStart();
  await pass(50);
  // The app leaves while the microphone is being opened. `endIfAway` spares a call in a native
  // step, so this one is still active here and ends once the step is through.
  moveApp("background");
  expect(chat.state().active).toBe(true);
  release();
  await pass(50);
  expectAllGivenBack();

  moveApp("active");
  await call();
  for (const comesBack of [true, false]) {
    chat.engine.onPickerChange(true);
    moveApp("background");
    expect(chat.state()).toMatchObject({ active: true, microphoneOpen: false });
    // The picker closes while the app is still behind, which starts the `RETURN_MS` wait of 1000
    // ms; the 1100 ms below go past it. The first round leaves the call running, so the second
    // uses the same one.
    chat.engine.onPickerChange(false);
    if (comesBack) moveApp("active");
    await pass(1100);
    expect(chat.state().active).toBe(comesBack);
  }
});

// The number is the silence in ms, counted from the end of `happen`. A reply that ends in a
// question gets 8000 instead of 4000; unfinished work or an open question stretches the limit to
// 49 000 but doesn't lift it.
test.each<[string, () => unknown, number]>([
  ["nobody speaks", () => {}, 8000],
  ["he does not answer", () => says("input", "سؤال"), 30_000],
  ["he has answered", () => replies("جواب."), 4000],
  ["he has asked", () => replies("هل تريد؟"), 8000],
  [
    "his work never ends",
    () => (replies("لحظة."), peer().say({ type: "session.delegation.created", delegation_id: "d" })),
    49_000,
  ],
  ["a question stays open", () => (replies("لحظة."), chat.engine.onConfirmationChange(true)), 49_000],
  [
    "the user has typed for a minute",
    async () => {
      // A minute of typing is far longer than 8000 ms, so the call survives it only because
      // composing holds the silence back. The full 8000 begin when composing stops.
      chat.engine.onComposeChange(true);
      await pass(60_000);
      chat.engine.onComposeChange(false);
    },
    8000,
  ],
  [
    "the chat was closed earlier with the keyboard up",
    () => (chat.engine.onComposeChange(true), chat.engine.onClose(), call()),
    8000,
  ],
])("when %s, the call closes with a pop in its time", async (_, happen, ms) => {
  // Checks the order in `releaseSound`: the capture has to be given back before the pop is played.
  jest.mocked(playCompanionPopSound).mockImplementation(() => expect(isAudioCaptureActive()).toBe(false));
  await call();
  await happen();
  // Brackets the limit by 300 ms on either side, which leaves room for the check every 100 ms.
  // With 4000, the call must be active at 3700 and closed by 4300.
  await pass(ms - 300);
  expect(chat.state().active).toBe(true);
  await pass(600);
  expect(service.bodies(SILENT_END)).toHaveLength(1);
  expect(playCompanionPopSound).toHaveBeenCalledTimes(1);
});

test("a slow heartbeat shows, and at the end of the balance he finishes his sentence", async () => {
  await call();
  peer().say({ type: "output_audio_buffer.started" });
  // The beat at 3000 ms hangs. At 6000 the timer finds it still out, marks the call as
  // reconnecting and sends no second one, so there is one body at 6100.
  const release = holdRoute(BEAT, { ended: true, reason: "balance" })();
  await pass(6100);
  expect([chat.state().status, service.bodies(BEAT).length]).toEqual(["reconnecting", 1]);
  release();
  await pass(5000);
  // He is still speaking, so `hear` has marked the call as spent without ending it. Once the sound
  // stops, the next `check` does that, within 100 ms.
  expect(chat.state()).toMatchObject({ status: "speaking", microphoneOpen: false, issue: "balance" });
  peer().say({ type: "output_audio_buffer.stopped" });
  await pass(200);
  expectAllGivenBack();
});

test("a service that refuses the full round gets the short one from then on", async () => {
  // `recordedMuted` sets the full round apart from the short one. It also silences the pop: the
  // 9000 ms below outlast the 8000 of silence, so the call has closed by itself without one.
  chat.surface.round.set({ ...emptyRound, recordedMuted: true });
  // The refusal is followed by another request within the same start. That is the body at index 1,
  // which must hold the short round, as must the beat after it.
  service.next(START, fails(new WylaError("invalid")));
  await call();
  await pass(9000);
  expect([service.bodies(START)[1].context, service.bodies(BEAT)[0]]).toEqual([emptyRound, emptyRound]);
  expect(playCompanionPopSound).not.toHaveBeenCalled();
});

test("the second voice is used where the wallet prefers it, unless the service sends it back", async () => {
  chat.wallet.voice = "elevenlabs";
  const conversation = { token: "t", voiceId: "v".repeat(20) };
  // One answer for each of two calls. The second names the other provider but brings no session,
  // so that start has to ask again and then gets the usual answer with its `sdp`.
  service.next(
    START,
    () => ({ provider: "elevenlabs", id: "s", remaining: 9, conversation }),
    () => ({ provider: "openai" }),
  );
  await call();
  expect([chat.state().status, elevenLabs.conversations[0]!.isMuted, webRtc.peers]).toEqual([
    "listening",
    false,
    [],
  ]);
  await chat.done(chat.engine.onEnd());
  await call();
  expect([elevenLabs.conversations[0]!.hasEnded, webRtc.peers.length, chat.state().status]).toEqual([
    true,
    1,
    "listening",
  ]);
});

describe("plans", () => {
  const deliver = (...plans: object[]) =>
    [BEAT, END].forEach((route) => service.on(route, () => ({ plans })));

  test("one plan runs once through three heartbeats, a failed feedback and the end", async () => {
    await call();
    says("input", "نفّذ هذا");
    // `sourceText` has a comma and a full stop that the spoken words lack, which mustn't keep the
    // plan from running.
    deliver({ ...testPlan("p", [rename("a", "أ")]), sourceText: "نفّذ، هذا." });
    service.next(FEEDBACK, fails(new WylaError("connection")));
    // Beats fall at about 3000, 6000 and 9000 ms. The first runs the plan and loses its feedback,
    // the second sends the kept receipt again without a new run, and the third finds nothing left
    // to do. Hence one run and two receipts.
    await pass(9500);
    await chat.done(chat.engine.onEnd());
    expect(shelf.runs).toEqual(["p:0"]);
    expect(receipts().map(({ status }) => status)).toEqual(["done", "done"]);
    expect(chat.state().transcript.map(({ text }) => text)).toEqual(["نفّذ هذا", "عدّلتُ في عاداتك «أ»."]);
    expect(chat.state()).toMatchObject({ notice: null, links: [{ at: "voice:p" }] });
  });

  test("a plan waits for the user's words, and neither his nor the service's will do", async () => {
    await call();
    // These words match the `sourceText`, but they are his output. Without the same words from the
    // user, the plan is given up as `request_changed`.
    says("output", "نفّذ");
    deliver({ ...testPlan("p", [rename("a", "أ")]), sourceText: "نفّذ" });
    await pass(6500);
    expect([shelf.runs, receipts()[0].detail]).toEqual([[], "request_changed"]);
    // `q` arrives with a beat before the user has spoken, so it has to wait and then run as soon
    // as the words come.
    deliver(testPlan("q", [rename("a", "أ")]));
    await pass(4000);
    says("input", "نفّذ");
    await pass(50);
    expect(shelf.runs).toEqual(["q:0"]);
  });

  test("every refusal of the parser tells him that nothing ran", async () => {
    await call();
    // Nobody has to speak here: `parsePlan` throws before the plan is held against the user's
    // words, and `accept` turns its `PlanRefusal` into this receipt.
    deliver(testPlan("p", [action("planning.create", { text: "نية", endsAfter: 2, endsOn: "2099-01-01" })]));
    await pass(3100);
    expect(receipts()).toEqual([{ planId: "p", status: "unavailable", detail: "invalid" }]);
  });

  test("a deletion is reported as waiting, then as the user has decided", async () => {
    const plan = testPlan("p", [action("habit.delete", { id: "a" })]);
    await call();
    says("input", "نفّذ");
    deliver(plan);
    await pass(3100);
    await chat.done(executePlan("p", actionSignature(plan.actions), chat.engine.beforeExecute));
    await chat.done(chat.engine.onDecision(plan, "حذفتُ"));
    expect(receipts()).toMatchObject([{ status: "pending", awaiting: "confirmation" }, { status: "done" }]);
  });

  test("a plan that needs the sound runs after the call has given it back", async () => {
    let hadCapture: boolean | undefined;
    shelf.offer("radio.stop", { run: () => ((hadCapture = isAudioCaptureActive()), { status: "done" }) });
    await call();
    says("input", "نفّذ");
    deliver(testPlan("p", [action("radio.stop")]));
    await pass(3100);
    // The call is over by then, so `sendFeedback` drops the receipt. The delete brings the same
    // plan again, but its delivery is already known, so it doesn't run twice.
    expect([hadCapture, shelf.runs, receipts()]).toEqual([false, ["p:0"], []]);
  });
});

test("without commands, a message goes into the call and a spoken thought is parked once", async () => {
  chat.wallet.controls = 0;
  expect([await chat.done(chat.engine.onSend("مرحبًا")), chat.state().issue]).toEqual([false, "connection"]);
  await call();
  service.next("POST /sessions/s/message", () => ({ text: "أهلًا" }));
  await chat.done(chat.engine.onSend("مرحبًا", [], true));
  expect(chat.state().transcript.map(({ text }) => text)).toEqual(["مرحبًا", "أهلًا"]);

  says("input", `${appStrings.smartWyla.parkPrefixes[0]}أتصل بأحمد`);
  peer().say({ type: "output_audio_buffer.started" });
  // 1000 ms cover the 800 that the words must stay unchanged, so the thought is parked while he
  // speaks. The end looks at the same row again, and its id in `parked` keeps it from being parked
  // twice.
  await pass(1000);
  await chat.engine.onEnd();
  await pass(1000);
  expect(chat.state().parked.map(({ text }) => text)).toEqual(["أتصل بأحمد"]);
});

// The border lies between 40 and 41 characters, and even a long text is shown only if its response
// completes.
test.each([
  [40, "response.completed", false],
  [41, "response.completed", true],
  [41, "response.failed", false],
])(
  "a delegation of %i characters that ends with %s is shown in writing: %s",
  async (length, type, isShown) => {
    await call();
    const tell = (event: object) => peer().say({ type: "response.event", delegation_id: "d", event });
    tell({ type: "response.created" });
    tell({ type: "response.output_text.delta", delta: "ن".repeat(length) });
    expect(chat.state().status).toBe("thinking");
    tell({ type });
    expect([chat.state().status, chat.state().writtenAnswer !== ""]).toEqual(["listening", isShown]);
  },
);
