import { randomUUID } from "node:crypto";
import { refuse } from "../reply";
import type { Route } from "../route";
import type { StandIn } from "../standIn";
import { type CommandReply, replyToPhrase, type ScriptedReply } from "../wyla/phrases";
import { charge, describeUsage, type Wallet } from "../wyla/wallet";
import wylaAnswers from "./wylaAnswers";
import wylaWallets from "./wylaWallets";

export const COMMAND_ROUTE: Route = "POST /api/smart-wyla/commands";
export const RECOVERY_ROUTE: Route = "GET /api/smart-wyla/commands/:id";
export const FAILURE_REPORT_ROUTE: Route = "POST /api/ai/reports";

const PRICE = { points: 1, micros: 5000 };
const PICTURE_POINTS = 2;
const FOLLOW_UPS = 2;
const FOLLOW_UP_MS = 900_000;

/**
 * Typed requests. The stand-in understands nothing: a test scripts the replies to its words, and
 * by hand it knows the few phrases of `wyla/phrases.ts`.
 *
 *     servers.service(wylaCommands).script("احذف القراءة", ({ app }) => ({
 *       actions: [{ kind: "habit.delete", args: { id: app.habits[0].id } }],
 *     }));
 *
 * A refusal, such as "daily_limit" or "bundle_expired", comes by `servers.failNext(COMMAND_ROUTE, …)`.
 */
export default function wylaCommands(server: StandIn) {
  const { onWallet } = server.service(wylaWallets);
  const written = server.service(wylaAnswers);
  const scripts = new Map<string, ScriptedReply[]>();
  const answers = new Map<string, { wallet: Wallet; answer: object }>();
  /** The follow-ups that a paid request still has, by its continuation. */
  const followUps = new Map<unknown, number>();
  let takesChoices = true;
  let losesNext = false;

  function answerOf(reply: CommandReply, text: string, followUpsLeft: number) {
    const { stream, answerText, ...plan } = reply;
    const continuation = randomUUID();
    followUps.set(continuation, followUpsLeft);
    const actions =
      stream || answerText ? [{ kind: "answer.write", args: { text: text.slice(0, 100) || "درس" } }] : [];
    const made = { id: randomUUID(), createdAt: server.now(), message: "", actions, intent: "request" };
    return {
      plan: { ...made, evidence: text.slice(0, 1000), ...plan },
      continuation,
      followUpsLeft,
      expiresAt: server.now() + FOLLOW_UP_MS,
      answerText,
      ...(stream && { answer: written.prepare(stream) }),
    };
  }

  function repeat(wallet: Wallet, requestId: string) {
    const kept = answers.get(requestId);
    if (kept?.wallet !== wallet) return refuse(404, "request_expired");
    return { ...kept.answer, ...describeUsage(wallet, server.now()) };
  }

  onWallet(COMMAND_ROUTE, (wallet, { json }) => {
    const { requestId, text, context, workflow, continuation, choices, answering, useExtra } = json ?? {};
    const isWhole = [requestId, text, context].every((field) => typeof field === "string") && workflow === 2;
    if (!isWhole || (!takesChoices && (choices || answering))) return refuse(400, "invalid");
    if (answers.has(requestId)) return repeat(wallet, requestId);

    const left = continuation ? (followUps.get(continuation) ?? 0) - 1 : FOLLOW_UPS;
    if (left < 0) return refuse(409, "bundle_expired");
    const pictures = json.images?.length ?? Number(Boolean(json.image));
    const price = { ...PRICE, points: pictures * PICTURE_POINTS || PRICE.points };
    const refusal = !continuation && charge(wallet, requestId, price, useExtra === true, server.now());
    if (refusal) return refusal;

    const seen = JSON.parse(context);
    const scripted = scripts.get(text)?.shift() ?? replyToPhrase(text);
    const reply = typeof scripted === "function" ? scripted(seen) : scripted;
    answers.set(requestId, { wallet, answer: answerOf(reply, text, left) });
    if (!losesNext) return repeat(wallet, requestId);
    losesNext = false;
    return refuse(504, "request_uncertain");
  });
  onWallet(RECOVERY_ROUTE, (wallet, { params }) => repeat(wallet, params.id!));
  server.on(FAILURE_REPORT_ROUTE, ({ json }) => (json?.v === 1 ? { ok: true } : refuse(400, "invalid")));

  return {
    /** The replies to these words, in turn. A lookup takes one, and its follow-up the next. */
    script: (words: string, ...replies: ScriptedReply[]) =>
      void scripts.set(words, [...(scripts.get(words) ?? []), ...replies]),
    /** The next request is charged and answered, but the answer does not reach the app. */
    loseNextAnswer: () => void (losesNext = true),
    /** As an older service, it answers "invalid" to the fields of choice cards. */
    refuseChoices: () => void (takesChoices = false),
  };
}
