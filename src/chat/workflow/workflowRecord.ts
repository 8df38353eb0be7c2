import type { Guards } from "@/chat/commands/contextGuards";
import type { Transcript } from "@/chat/engine/transcript";
import { isTextUpTo } from "@/chat/plans/parseArguments";
import { commandDeadline } from "@/core/async/commandDeadline";
import { asArray, asFields, asOneOf } from "@/core/parse";
import { blankAsMissing } from "@/core/storage/blankAsMissing";
import { createStrictRecord } from "@/core/storage/record";
import { keyValueStore } from "@/platform/keyValue";

export const WORKFLOW_KEY = "@ostrel/smart-wyla/workflow/v1";
export const MAX_HISTORY = 20;
export const MAX_MESSAGE_CHARACTERS = 2000;
export const MAX_CONTEXT_CHARACTERS = 18_000;
/** How long a task counts where the service names no time. */
export const TASK_LIFETIME_MS = 900_000;

/** As it goes to the service, but for its pictures and the manifest. */
export interface CommandRequest {
  requestId: string;
  text: string;
  context: string;
  workflow: 2;
  choices?: 1;
  /** The request whose choice card this one answers. */
  answering?: string;
  useExtra?: true;
  continuation?: unknown;
}

export interface Workflow {
  version: 1;
  /** What the companion said he is working on; it counts until `expiresAt`. */
  task: string;
  expiresAt: number;
  history: Transcript;
  /** The ids of its rows that belong to an earlier talk. */
  historyFloor?: readonly string[];
  /** Kept from before it is sent until its answer is handled, so that a lost answer is not paid for twice. */
  request: CommandRequest | null;
  requestAt: number;
  /** The id of the wallet that pays for it. Older requests lack it. */
  wallet?: string;
  paused: boolean;
  /** Tells a repeat of the request. The pictures themselves would take the record past what Android can read. */
  picturesDigest?: string;
  guards?: Guards;
  replaceId?: string;
  continuation?: unknown;
  followUpsLeft?: number;
}

export const NO_REQUEST = {
  request: null,
  paused: false,
  picturesDigest: undefined,
  guards: undefined,
  replaceId: undefined,
  wallet: undefined,
} satisfies Partial<Workflow>;

function parseWorkflow(stored: unknown): Workflow {
  const { version, task, history, expiresAt, requestAt, paused, request } = asFields(stored) ?? {};
  const messages = asArray(history);
  const hasHistory = messages && messages.length <= MAX_HISTORY && messages.every(isMessage);
  const hasTimes = typeof expiresAt === "number" && typeof requestAt === "number";
  if (version !== 1 || !isTextUpTo(task, 1000) || !hasHistory || !hasTimes || typeof paused !== "boolean")
    throw new Error("invalid_workflow");
  if (request !== null && !isRequest(request)) throw new Error("invalid_request");
  return stored as Workflow;
}

function isMessage(value: unknown): boolean {
  const { id, role, text } = asFields(value) ?? {};
  const hasRole = asOneOf(role, ["user", "assistant"]) !== null;
  return typeof id === "string" && hasRole && isTextUpTo(text, MAX_MESSAGE_CHARACTERS);
}

function isRequest(value: unknown): boolean {
  const { requestId, text, context, workflow } = asFields(value) ?? {};
  const hasTexts = typeof requestId === "string" && typeof text === "string";
  return hasTexts && isTextUpTo(context, MAX_CONTEXT_CHARACTERS) && workflow === 2;
}

const record = createStrictRecord<Workflow>({
  key: WORKFLOW_KEY,
  invalidCode: "invalid_workflow",
  empty: () => ({
    version: 1,
    task: "",
    expiresAt: 0,
    history: [],
    request: null,
    requestAt: 0,
    paused: false,
  }),
  parse: parseWorkflow,
  storage: blankAsMissing(keyValueStore),
});

export function readWorkflow(): Promise<Workflow> {
  return commandDeadline(record.read());
}

/** A result that could not be read again is refused: it would fail every later request. */
export function updateWorkflow(change: (current: Workflow) => Workflow): Promise<Workflow> {
  return commandDeadline(record.update((current) => parseWorkflow(change(current))));
}

export const subscribeWorkflow = record.subscribe;

export async function abandonRequest(): Promise<void> {
  await updateWorkflow((workflow) => ({
    ...workflow,
    ...NO_REQUEST,
    ...(workflow.expiresAt <= Date.now() && { continuation: undefined, followUpsLeft: 0 }),
  }));
}
