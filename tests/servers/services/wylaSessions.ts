import { randomUUID } from "node:crypto";
import { refuse } from "../reply";
import type { Received, Route } from "../route";
import type { StandIn } from "../standIn";
import { answerOffer, type CallPeer } from "../wyla/callPeer";
import { charge, type Wallet } from "../wyla/wallet";
import wylaWallets from "./wylaWallets";

const SESSIONS = "/api/smart-wyla/sessions";

export const CALL_ROUTES = {
  start: `POST ${SESSIONS}`,
  ready: `POST ${SESSIONS}/:id/ready`,
  heartbeat: `POST ${SESSIONS}/:id/heartbeat`,
  interrupt: `POST ${SESSIONS}/:id/interrupt`,
  message: `POST ${SESSIONS}/:id/message`,
  feedback: `POST ${SESSIONS}/:id/feedback`,
  end: `DELETE ${SESSIONS}/:id`,
} satisfies Record<string, Route>;

/** The stand-in hears that somebody speaks, not what. A script tells it. */
export interface Turn {
  heard: string;
  reply: string;
  /** How long the reply sounds; with `Infinity`, until it is interrupted. */
  replyMs?: number;
  /** Each gets an id and a time, and the heard words as its evidence unless it brings its own. */
  plans?: object[];
}

interface Session {
  id: string;
  wallet: Wallet;
  peer: CallPeer | null;
  startedAt: number;
  /** What the user is saying now. */
  turn: Turn | null;
  /** Repeated in every answer until their feedback has come. */
  plans: { id: string }[];
  used: number;
  endReason: string | null;
}

const UNSCRIPTED: Turn = { heard: "مرحبًا يا وايلا", reply: "أنا معك. هذا صوت للتجربة فقط." };
const PRICE = { points: 1, micros: 5000 };
const LEGACY_CONTEXT = [
  "intention",
  "phase",
  "status",
  "elapsed",
  "remaining",
  "round",
  "tone",
  "previousExchange",
];
/** A page that was closed says no goodbye. */
const FORSAKEN_MS = 120_000;

/**
 * Voice calls. A browser's offer is answered by a real peer that sends and hears sound; the offer of a test's
 * double has no media, and that test plays the channel itself. The second voice service cannot be played:
 * its start is answered, but its token opens nothing.
 */
export default function wylaSessions(server: StandIn) {
  const { onWallet } = server.service(wylaWallets);
  const sessions: Session[] = [];
  const script: Turn[] = [];
  const watchdogs = new Map<Session, NodeJS.Timeout>();
  let takesOnlyLegacyContext = false;
  let fallsBackToWebRtc = false;

  const running = () => sessions.filter(({ endReason }) => endReason === null);

  function describe({ id, wallet, used, endReason, plans }: Session) {
    return { id, remaining: wallet.balance, used, ended: endReason !== null, reason: endReason, plans };
  }

  function hangUp(session: Session) {
    clearTimeout(watchdogs.get(session));
    session.peer?.close();
    session.peer = null;
  }

  function deliver(session: Session, plan: object, words: string) {
    const made = { id: randomUUID(), createdAt: server.now(), message: "", actions: [], intent: "request" };
    session.plans.push({ ...made, ...{ evidence: words, sourceText: words }, ...plan });
  }

  function transcribe({ peer, startedAt }: Session, side: "input" | "output", text: string) {
    const at = Date.now() - startedAt;
    for (const delta of text.split(/(?= )/)) {
      const type = `session.${side}_transcript.delta`;
      peer?.send({ type, delta, start_ms: at, end_ms: at + 1, event_id: randomUUID() });
    }
  }

  function hear(session: Session, speaks: boolean) {
    const { turn, peer } = session;
    if (speaks) {
      peer?.speak(0);
      session.turn = script.shift() ?? UNSCRIPTED;
      transcribe(session, "input", session.turn.heard);
    } else if (turn) {
      session.turn = null;
      for (const plan of turn.plans ?? []) deliver(session, plan, turn.heard);
      transcribe(session, "output", turn.reply);
      peer?.speak(turn.replyMs ?? 2500);
    }
  }

  function onSession(route: Route, handler: (session: Session, request: Received) => object | void) {
    onWallet(route, (wallet, request) => {
      const session = sessions.find(({ id }) => id === request.params.id);
      if (session?.wallet !== wallet) return refuse(404, "session_missing");
      watchdogs.get(session)?.refresh();
      const more = handler(session, request);
      return { ...describe(session), ...more };
    });
  }

  onWallet(CALL_ROUTES.start, async (wallet, { json }) => {
    const { voice, sdp, context, protocol } = json ?? {};
    const wantsSecondVoice = voice === "elevenlabs";
    if (protocol !== "live-v1" || !context || (!wantsSecondVoice && !sdp)) return refuse(400, "invalid");
    if (wantsSecondVoice && fallsBackToWebRtc) return { provider: "openai" };
    const isLegacy = Object.keys(context).every((key) => LEGACY_CONTEXT.includes(key));
    if (takesOnlyLegacyContext && !isLegacy) return refuse(400, "invalid");

    const id = randomUUID();
    const refusal = charge(wallet, id, PRICE, false, server.now());
    if (refusal) return refusal;
    const session: Session = {
      id,
      wallet,
      peer: null,
      startedAt: Date.now(),
      turn: null,
      plans: [],
      used: PRICE.points,
      endReason: null,
    };
    sessions.push(session);
    if (wantsSecondVoice) {
      const conversation = { token: randomUUID(), voiceId: "StandInVoice00000001", tts: { speed: 1 } };
      return { ...describe(session), provider: "elevenlabs", conversation };
    }
    if (sdp.includes("m=audio")) {
      session.peer = await answerOffer(sdp, (speaks) => hear(session, speaks));
      watchdogs.set(
        session,
        setTimeout(() => hangUp(session), FORSAKEN_MS),
      );
    }
    return { ...describe(session), sdp: session.peer?.sdp ?? "v=0 answer" };
  });
  onSession(CALL_ROUTES.ready, () => {});
  onSession(CALL_ROUTES.heartbeat, () => {});
  onSession(CALL_ROUTES.interrupt, ({ peer }) => peer?.speak(0));
  onSession(CALL_ROUTES.message, (_session, { json }) => ({ text: `قرأتُ رسالتك: ${json.text}` }));
  onSession(CALL_ROUTES.feedback, (session, { json }) => {
    session.plans = session.plans.filter(({ id }) => id !== json.planId);
  });
  onSession(CALL_ROUTES.end, (session, { query }) => {
    session.endReason ??= query.get("reason") ?? "user";
    hangUp(session);
  });
  server.onClose(() => sessions.forEach(hangUp));

  return {
    sessions,
    running,
    /** One for each time that the user speaks. */
    script: (...turns: Turn[]) => void script.push(...turns),
    /** Without anybody speaking; `words` is what the service claims to have heard. */
    deliver: (plan: object, words: string) => running().forEach((session) => deliver(session, plan, words)),
    /** The sound breaks off, and the service knows nothing of it. */
    dropPeers: () => running().forEach(hangUp),
    /** The next heartbeat tells. "balance" is the end of the wallet's points. */
    end: (reason: string) => running().forEach((session) => (session.endReason = reason)),
    /** As an older service, it answers "invalid" to a round with fields that it does not know. */
    takeOnlyLegacyContext: () => void (takesOnlyLegacyContext = true),
    /** A wallet asks for the second voice with `switches.voice`; after this, the start sends it back. */
    fallBackToWebRtc: () => void (fallsBackToWebRtc = true),
  };
}
