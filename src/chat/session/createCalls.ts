/*
 * Runs one voice call at a time, from the question for the microphone to the deletion of its
 * session. `start` waits for the permission and the previous end, makes the call `current` and
 * connects it, while `keepAlive` beats to the service and checks for silence. `end` empties
 * `current`, sets `isOver`, which stops the timers and frees a waiting start, then gives back the
 * sound and closes the session. Late results are held against `current` or `isOver`, so that an
 * old call can't end a newer one.
 */
import { ensureMicrophone } from "@/chat/call/ensureMicrophone";
import { playCompanionPopSound } from "@/chat/call/playCompanionPopSound";
import { type ChatCore, SILENT, type Task } from "@/chat/engine/chatCore";
import type { Conversation } from "@/chat/engine/createConversation";
import { WylaError } from "@/companion/client/wylaError";
import { walletIdentityRevision } from "@/companion/wallet/walletOwner";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { createSignal, type ReadonlySignal, type Signal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { askSession, type Call, createCall, deleteSession, parseSession } from "./call";
import { connectCall } from "./connectCall";
import { createCallEvents } from "./createCallEvents";
import { createHeartbeat, HEARTBEAT_MS } from "./createHeartbeat";
import { createSpokenParking } from "./createSpokenParking";
import type { VoicePlans } from "./createVoicePlans";
import { exchangeMemory } from "./exchangeMemory";
import { legacyRoundContext } from "./legacyRoundContext";
import { sendInCall } from "./sendInCall";
import { showCall } from "./showCall";
import { type SilenceHolds, watchSilence } from "./watchSilence";

const SILENCE_CHECK_MS = 100;
/** Android says that a picker has closed just before it says that the app is in front again. */
const RETURN_MS = 1000;
const NO_EXCHANGE = { intention: "", exchange: "" };

interface Neighbours {
  conversation: Conversation;
  plans: VoicePlans;
  leaveForPage(): void;
}

/** Starts and ends voice calls, one at a time. */
export function createCalls(core: ChatCore, { conversation, plans, leaveForPage }: Neighbours) {
  const { round } = core.surface;
  // One object for all calls, changed in place by `hold`, so that `watchSilence` and `showCall`
  // see a change without being told.
  const holds: SilenceHolds = { isPicking: false, isComposing: false, isConfirming: false };
  // An object, so that `connectCall` and the beats share one value. It outlives the call, so a
  // service found to be legacy stays so for the next.
  const service = { isLegacy: false };
  let previous = NO_EXCHANGE;
  /** The question for the microphone, which an end takes back. */
  let asking: Signal<boolean> | null = null;
  let current: Call | null = null;
  let ending: Promise<void> = Promise.resolve();

  const show = () => current && showCall(core, current, holds);
  const endIfAway = () => {
    if (getAppActivity() !== "active" && current && !current.isInNativeStep && !holds.isPicking) void end();
  };

  async function start(task: Task, muted: boolean): Promise<void> {
    const isTakenBack = (asking = createSignal(false));
    // By the time this settles, an `end` may have cleared `asking` and a newer start may have put
    // its own signal there, which must stay.
    await unless(isTakenBack, Promise.all([ensureMicrophone(), ending])).finally(() => {
      if (asking === isTakenBack) asking = null;
    });
    if (isTakenBack.get()) return;

    const call = (current = createCall(round.get().intention, muted, core.now()));
    const endOwn = () => void (call === current && end());
    const dialogue = conversation.dialogue();
    conversation.beginCall();
    core.set({ call: null, writtenAnswer: "" });
    const onEvent = keepAlive(call, endOwn);
    const connection = connectCall(core, call, {
      task,
      service,
      dialogue: dialogue.rows,
      previousExchange: previous.intention === call.intention ? previous.exchange : "",
      onEvent,
      end: endOwn,
      onFailure() {
        if (call.isOver.get()) return;
        core.show(new WylaError("connection"), "call");
        endOwn();
      },
    });
    // If the call is ended from outside, this resolves and a later rejection is ignored. On a
    // failure of its own, the start waits for `ending`, so the error is reported after the sound
    // has been given back.
    await unless(call.isOver, connection).catch(async (error: unknown) => {
      endOwn();
      await ending;
      throw error;
    });
    if (call.isOver.get()) return;
    // Until this is set, beats are skipped and a spent call isn't closed by `check`.
    call.isReady = true;
    call.lastActivityAt = core.now();
    lightImpactFeedback();
    show();
  }

  /** Runs the call's two loops until it is over, and answers the ear for its transport. */
  function keepAlive(call: Call, endOwn: () => void): ReturnType<typeof createCallEvents> {
    const hear = createCallEvents(core, conversation, call, endOwn);
    const isSilent = watchSilence(call, holds);
    const reviewParking = createSpokenParking(core, call);
    // `round` is a function, so each beat reads the round and `isLegacy` as they are at that
    // moment.
    const beat = createHeartbeat(core, call, {
      round: () => (service.isLegacy ? legacyRoundContext(round.get()) : round.get()),
      onPlans: (delivered) => plans.deliver(call, delivered),
      end: endOwn,
    });
    // A spent call goes first and ends without a reason, hence without a pop. While he still
    // speaks it is left alone, and a later tick ends it.
    function check() {
      if (call.isReady && call.isSpent && !call.isCompanionSpeaking) return endOwn();
      if (isSilent(core.now())) return void end("silence");
      show();
      reviewParking();
    }
    const timers = [
      setInterval(() => void beat().then(show), HEARTBEAT_MS),
      setInterval(check, SILENCE_CHECK_MS),
    ];
    // The last review lets a thought be parked that he hadn't answered yet. It needs the status
    // `ended`, which `end` therefore sets before `isOver`.
    call.isOver.subscribe(() => {
      timers.forEach((timer) => clearInterval(timer));
      reviewParking();
    });
    show();
    return (event) => {
      if (call.isOver.get()) return;
      hear(event);
      show();
    };
  }

  /** Never fails. Whoever asks while a call is ending waits for that. */
  function end(reason?: "silence"): Promise<void> {
    asking?.set(true);
    asking = null;
    const call = current;
    if (!call) return ending;
    // Emptied before the first wait, so a second `end` finds no call and just gets the same
    // `ending`.
    current = null;
    const exchange = exchangeMemory(conversation.rows());
    if (exchange && round.get().intention === call.intention)
      previous = { intention: call.intention, exchange };
    core.levels.set(SILENT);
    core.set({ status: "ended", active: false, muted: false, microphoneOpen: false });
    call.isOver.set(true);
    ending = core.whileBusy(async () => {
      const kept = conversation
        .keepCall()
        .catch(() => core.set({ notice: appStrings.smartWyla.control.failed }));
      // The sound is released at once, while the session is deleted only after `keepCall` has
      // settled, even if that failed.
      await Promise.all([releaseSound(call, reason), kept.then(() => closeSession(call, reason))]);
    });
    if (reason && call.hasOpenedPage) leaveForPage();
    return ending;
  }

  async function releaseSound(call: Call, reason?: "silence") {
    await call.transport?.close().catch(() => undefined);
    await call.audio.release();
    if (reason && !round.get().recordedMuted) playCompanionPopSound();
  }

  async function closeSession(call: Call, reason?: "silence") {
    if (!call.session) return;
    // If the wallet changes its owner during the delete, the answer belongs to the old one and
    // mustn't be applied to the new.
    const identity = walletIdentityRevision();
    try {
      const answer = await deleteSession(call.session, reason);
      if (identity !== walletIdentityRevision()) return;
      const session = parseSession(answer, call.session.id);
      core.set({ call: session });
      core.wyla.get().applyUsage(answer);
      // Plans that come with the end are still carried out, but `sendFeedback` sends no receipt
      // for a call that is over.
      plans.deliver(call, session.plans ?? []);
      // A call that is already spent has had its balance message from the heartbeat.
      if (session.reason === "balance" && !call.isSpent) core.show(new WylaError("balance"), "call");
    } catch (error) {
      core.record(error, "end");
    }
  }

  return {
    start: async ({ muted = false } = {}) =>
      current !== null || asking !== null || core.run("start", (task) => start(task, muted)),
    end: () => end(),
    /** Else the next call would tell the service what the last one had heard. */
    forgetExchange: () => void (previous = NO_EXCHANGE),
    send: (text: string, image: string | undefined, written: boolean) =>
      sendInCall(core, conversation, current, { text, image, written }),

    interrupt(): void {
      const call = current;
      if (!call?.session) return;
      call.transport?.interrupt();
      askSession(call, "interrupt").catch(() => void (call === current && end()));
    },

    toggleMute(): void {
      if (current) current.muted = !current.muted;
      show();
    },

    hold(change: Partial<SilenceHolds>): void {
      Object.assign(holds, change);
      show();
      if (change.isPicking === false && getAppActivity() !== "active") setTimeout(endIfAway, RETURN_MS);
    },

    watchApp(): () => void {
      const stop = onAppActivityChange(endIfAway);
      return () => {
        stop();
        void end();
      };
    },
  };
}

/** Stops waiting, without a failure, as soon as the work is no longer wanted. */
function unless(isDropped: ReadonlySignal<boolean>, work: Promise<unknown>): Promise<unknown> {
  // The first to settle wins. The work itself isn't stopped; its late result or failure is simply
  // swallowed, and `stop` removes the subscription once it is done.
  return new Promise((resolve, reject) => {
    const stop = isDropped.subscribe(() => resolve(undefined));
    void work.then(resolve, reject).finally(stop);
  });
}
