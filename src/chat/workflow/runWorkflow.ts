/*
 * Carries one typed request through a cycle that is stored at each step: it is written to the
 * workflow record, sent or collected, followed up with local lookups while the service allows
 * them, and cleared once its answer is in the history. The record outlives a run, so a later call
 * with the same text and pictures, or with `recovered`, takes up the same request id. Storing
 * before sending and clearing after showing is what keeps an answer recoverable.
 */
import { lookupCommands } from "@/chat/commands/commandRegistry";
import { contextGuards, guardsFor } from "@/chat/commands/contextGuards";
import type { BeforeExecute } from "@/chat/commands/executePlan";
import { readCommandData } from "@/chat/commands/journal";
import { forgetDraft } from "@/chat/composer/keptDraft";
import type { Transcript } from "@/chat/engine/transcript";
import { parsePlan } from "@/chat/plans/parsePlan";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { quizMemory, quizQuestions } from "@/chat/quiz/quizQuestions";
import { walletIdOf } from "@/companion/client/identityToken";
import { WylaError } from "@/companion/client/wylaError";
import { wylaRequest } from "@/companion/client/wylaRequest";
import { collectPaid } from "@/companion/wallet/collectPaid";
import { fnv1a32, randomId } from "@/core/hash";
import { asFinite, type Fields } from "@/core/parse";
import { appStrings } from "@/core/texts/appStrings";
import { acceptDecision } from "./acceptDecision";
import { choiceStore, withItem } from "./listStores";
import { choicesSupported, fetchCommandAnswer, postCommand } from "./postCommand";
import { APP_LISTS, serializeRequestContext, wylaRequestContext } from "./requestContext";
import { appendAssistantLine, appendWorkflowHistory } from "./workflowHistory";
import {
  type CommandRequest,
  NO_REQUEST,
  readWorkflow,
  TASK_LIFETIME_MS,
  updateWorkflow,
  type Workflow,
} from "./workflowRecord";
import { writtenAnswer } from "./writtenAnswer";

/**
 * Rounds 0 and 1 may answer lookups, so one run posts at most three requests; the service hears
 * `lookupsLeft` 1, then 0.
 */
const LOOKUP_ROUNDS = 2;
/** After these there is no answer to recover. */
const FINAL_CODES = [
  "balance",
  "rate",
  "identity",
  "invalid",
  "update",
  "request_failed",
  "request_expired",
  "bundle_expired",
  "daily_limit",
];
const texts = appStrings.smartWyla.control;

export interface WorkflowRun {
  token: string;
  text: string;
  images?: readonly string[];
  /** In place of the stored history. */
  dialogue?: Transcript;
  /** Fetches the answer of the stored request, in place of sending. */
  recovered?: boolean;
  withManifest?: boolean;
  answering?: string;
  useExtra?: boolean;
  beforeExecute?: BeforeExecute;
  /** Hears a written answer as it grows. */
  onAnswerText?(text: string): void;
}

/** The service's answer, with what it says of the wallet. The plan's message is the text to show. */
export type CommandAnswer = Fields & { plan: WylaPlan; requestId: string };

let isRunning = false;

/** Carries one typed request to the service, through its lookups, and deals with the plan that comes back. */
export async function runWorkflow(run: WorkflowRun): Promise<CommandAnswer> {
  // Thrown before the `try`, so a refused call doesn't reach the `finally` and release the flag of
  // the run in progress. Setting the flag before the first await keeps two calls from both
  // passing.
  if (isRunning) throw new WylaError("busy");
  isRunning = true;
  /** Whether the service may have taken the stored request's price. */
  let mayBePaid = false;
  try {
    const stored = await readWorkflow();
    // A request found in the record may have reached the service in an earlier run, so it counts
    // as possibly paid even if this run fails before an answer.
    mayBePaid = stored.request !== null;
    let workflow = await openRequest(run, stored);
    for (let round = 0; ; round += 1) {
      const request = workflow.request!;
      const answer = run.recovered
        ? await collectPaid(run.token, workflow.wallet, (token) => {
            // The steps after collection, including a written answer and the wallet check on
            // failure, must use the token that was handed over last.
            run = { ...run, token };
            return fetchCommandAnswer(token, request);
          })
        : await postCommand(run.token, request, run.withManifest ?? false, run.images);
      mayBePaid = true;
      const plan = parsePlan(answer.plan);
      const mayLookUp = round < LOOKUP_ROUNDS && !run.recovered && (asFinite(answer.followUpsLeft) ?? 0) > 0;
      // The await keeps a failure while closing inside this `try`, and the run marked as busy
      // until the answer is dealt with.
      if (!mayLookUp || plan.intent !== "lookup" || !plan.lookups?.length)
        return await closeRequest(run, workflow, answer, plan);
      workflow = await answerLookups(run, request, answer, plan, LOOKUP_ROUNDS - 1 - round);
    }
  } catch (error) {
    const code = await endingCode(error, mayBePaid, run.token);
    await updateWorkflow((workflow) => afterFailure(workflow, code)).catch(() => undefined);
    throw error instanceof Error && error.message === "context_limit"
      ? new WylaError("context_limit")
      : error;
  } finally {
    isRunning = false;
  }
}

/** A repeat keeps the stored request's id, by which the service knows that it was paid for. */
async function openRequest(run: WorkflowRun, workflow: Workflow): Promise<Workflow> {
  const { text, images = [], recovered, answering } = run;
  const wallet = walletIdOf(run.token);
  // Joined as length:hash, so pictures of 1200 and 800 characters give `1200:h1,800:h2`. No
  // pictures give undefined rather than an empty string, which matches a record without the field.
  const picturesDigest = images.map((image) => `${image.length}:${fnv1a32(image)}`).join() || undefined;
  if (workflow.request) {
    const isOwn = !workflow.wallet || workflow.wallet === wallet;
    const isRepeat = isOwn && workflow.request.text === text && workflow.picturesDigest === picturesDigest;
    if (recovered || isRepeat) return workflow;
    throw new WylaError("request_pending");
  }
  if (recovered) throw new WylaError("request_expired");

  const context = await wylaRequestContext(text, run.dialogue);
  // At once: a guard must tell of the same moment as the context.
  const guards = contextGuards(JSON.parse(context));
  const replaceId = (await readCommandData()).pending?.id;
  const request: CommandRequest = {
    requestId: randomId(),
    text,
    context,
    workflow: 2,
    ...(choicesSupported() && { choices: 1, ...(answering && { answering }) }),
    ...(run.useExtra && { useExtra: true }),
  };
  const opened = { request, requestAt: Date.now(), wallet, paused: false, picturesDigest, guards, replaceId };
  // Resolves once the record holds the request, so nothing is sent that a restart couldn't find.
  return updateWorkflow((current) => ({ ...current, ...opened }));
}

async function answerLookups(
  run: WorkflowRun,
  asked: CommandRequest,
  answer: Fields,
  plan: WylaPlan,
  lookupsLeft: number,
): Promise<Workflow> {
  const lookupResults = await lookupCommands(plan.lookups ?? []);
  // The context is built anew, without the app lists, and the guards are then taken from it so
  // that they match what the service saw last.
  const present = JSON.parse(await wylaRequestContext(asked.text, run.dialogue));
  for (const name of APP_LISTS) delete present.app?.[name];
  const context = serializeRequestContext({ ...present, lookupResults, task: plan.task, lookupsLeft });
  const guards = contextGuards(JSON.parse(context));
  const { continuation } = answer;
  const choices = choicesSupported() ? asked.choices : undefined;
  // The follow-up replaces the stored request under a new id but with the same text, and the
  // pictures' digest stays, so a repeat after a failure resumes here and not at the first
  // question.
  return updateWorkflow((workflow) => ({
    ...workflow,
    task: plan.task ?? "",
    continuation,
    expiresAt: asFinite(answer.expiresAt) ?? 0,
    followUpsLeft: asFinite(answer.followUpsLeft) ?? undefined,
    guards,
    request: { ...asked, requestId: randomId(), choices, answering: undefined, context, continuation },
  }));
}

async function closeRequest(run: WorkflowRun, workflow: Workflow, answer: Fields, plan: WylaPlan) {
  const { requestId, text } = workflow.request!;
  const at = `answer:${plan.id}`;
  // Ids built from the plan's id make a second closing of the same answer replace its lines
  // instead of doubling them.
  await appendWorkflowHistory([{ id: `user:${plan.id}`, role: "user", text }]);
  if (run.recovered) await forgetDraft(text).catch(() => undefined);
  // May throw, for instance when a stream breaks; the request is still stored then, and is paused
  // for recovery rather than cleared.
  const message = await textToShow(run, workflow, answer, plan);
  await appendAssistantLine(at, message);
  if (plan.choices) {
    const actions = plan.choices.options.flatMap(({ action }) => action ?? []);
    const guards = guardsFor(actions, workflow.guards ?? {});
    // However late it comes, the question is asked only now.
    const createdAt = run.recovered ? Date.now() : plan.createdAt;
    const card = { ...plan.choices, at, requestId, createdAt, guards };
    await choiceStore.update((cards) => withItem(cards, card)).catch(() => undefined);
  }
  // Last, because clearing the request gives up its recovery. A cancel empties the task, a plan
  // without a task keeps the current one, and without a time from the service the task counts for
  // 15 minutes from now.
  await updateWorkflow((current) => ({
    ...current,
    ...NO_REQUEST,
    task: plan.intent === "cancel" ? "" : (plan.task ?? current.task),
    continuation: plan.intent === "clarify" ? answer.continuation : undefined,
    expiresAt: asFinite(answer.expiresAt) ?? Date.now() + TASK_LIFETIME_MS,
    followUpsLeft: asFinite(answer.followUpsLeft) ?? undefined,
  }));
  return { ...answer, plan: { ...plan, message }, requestId };
}

async function textToShow(run: WorkflowRun, workflow: Workflow, answer: Fields, plan: WylaPlan) {
  const { token, recovered = false, beforeExecute, onAnswerText = () => undefined } = run;
  const { guards = {}, replaceId } = workflow;
  const request = workflow.request!;
  const questions = quizQuestions(plan);
  if (questions.length > 0) await appendAssistantLine(`quiz:${plan.id}`, quizMemory(questions));
  // A lookup plan gets here when the rounds are used up, the service allows no more, it names no
  // commands or the run is a recovery.
  if (plan.intent === "lookup") return texts.searchLimit;
  if (questions.length > 0) return plan.message.trim() || texts.quiz.intro;
  if (plan.actions.some(({ kind }) => kind === "answer.write"))
    return (await writtenAnswer(token, answer, request, onAnswerText)) ?? plan.message;
  return acceptDecision(plan, request.text, { recovered, guards, replaceId, beforeExecute });
}

/** Null when the request stays for recovery. */
async function endingCode(error: unknown, mayBePaid: boolean, token: string): Promise<string | null> {
  // Network errors and unlisted codes leave the request stored, since they don't settle whether an
  // answer exists.
  if (!(error instanceof WylaError && FINAL_CODES.includes(error.code))) return null;
  const { code } = error;
  if (!mayBePaid) return code;
  // These say nothing of an answer that the service may hold already, unless its wallet is gone.
  const isPassing = code === "identity" ? !(await isWalletGone(token)) : ["rate", "update"].includes(code);
  return isPassing ? null : code;
}

function isWalletGone(token: string): Promise<boolean> {
  // Only another identity refusal counts as a wallet that is gone; a failed connection here leaves
  // the request recoverable.
  return wylaRequest("/wallet", token).then(
    () => false,
    (error: unknown) => error instanceof WylaError && error.code === "identity",
  );
}

function afterFailure(workflow: Workflow, code: string | null): Workflow {
  if (code === null) return { ...workflow, paused: true };
  // For other codes `ended` is false, and spreading false adds nothing. Task and history stay in
  // either case.
  const ended = code === "bundle_expired" && {
    continuation: undefined,
    expiresAt: 0,
    followUpsLeft: 0,
  };
  return { ...workflow, ...NO_REQUEST, ...ended };
}
