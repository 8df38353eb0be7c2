import { randomId } from "@/core/hash";
import { asFields, asString } from "@/core/parse";

/** What is known of a handled failure. It leaves the device, so it holds no user data. */
export interface ErrorReportContext {
  /** A dotted name that begins with the area: "intentions.storage.initialize". */
  operation: string;
  /** Replaces the failure's own message. */
  safeMessage: string;
  diagnostics?: { phase: string; code: string };
}

/** The error service's record, as far as it is filled or must be emptied here. */
export interface ErrorEvent {
  event_id?: string;
  timestamp?: number;
  platform?: string;
  level?: string;
  environment?: string;
  release?: string;
  message?: string;
  exception?: { values?: ErrorValue[] };
  fingerprint?: string[];
  tags?: Record<string, string>;
  breadcrumbs?: unknown;
  extra?: unknown;
  request?: unknown;
  user?: unknown;
}

interface ErrorValue {
  type?: string;
  value?: string;
  stacktrace?: { frames?: StackFrame[] };
}

interface StackFrame {
  function?: string;
  filename?: string;
  lineno?: number;
  colno?: number;
  vars?: unknown;
  pre_context?: unknown;
  post_context?: unknown;
  context_line?: unknown;
}

export function createErrorEvent(error: unknown, now: number): ErrorEvent {
  const fields = asFields(error);
  return {
    event_id: randomId().replaceAll("-", ""),
    timestamp: now / 1000,
    platform: "javascript",
    level: "error",
    exception: {
      values: [
        {
          type: asString(fields?.name) ?? typeof error,
          value: fields ? (asString(fields.message) ?? "") : String(error),
          stacktrace: { frames: parseStack(asString(fields?.stack) ?? "") },
        },
      ],
    },
  };
}

// "at name (file:line:column)" and "name@file:line:column".
const FRAME = /^\s*(?:at (?:(.+?) \()?(?:address at )?|(.*?)@)(.+?):(\d+):(\d+)\)?$/;

/** The service wants the outermost call first. */
function parseStack(stack: string): StackFrame[] {
  return stack
    .split("\n")
    .flatMap((line) => {
      const match = FRAME.exec(line);
      if (!match) return [];
      const [, named, before, filename, lineno, colno] = match;
      return [{ function: named || before || "?", filename, lineno: Number(lineno), colno: Number(colno) }];
    })
    .reverse();
}

const SECRETS: readonly (readonly [RegExp, string])[] = [
  [/\b(?:https?|file):\/\/[^\s"'<>]+/gi, "[Filtered URL]"],
  [/\b[a-z0-9._%+-]+@[a-z0-9.-]+\.[a-z]{2,}\b/gi, "[Filtered email]"],
  [/\bBearer\s+[^\s"',;]+/gi, "Bearer [Filtered]"],
  // Also behind a prefix: "access_token".
  [
    /\b((?:\w*_)?(?:password|token|secret|api[_-]?key))["']?\s*[:=]\s*(?:"[^"]*"|'[^']*'|[^\s,;]+)/gi,
    "$1=[Filtered]",
  ],
];

export function redactErrorText(text: string): string {
  return SECRETS.reduce((clean, [secret, instead]) => clean.replace(secret, instead), text);
}

/** Every event passes here last, so that no text of a crash carries personal data. */
export function sanitizeErrorEvent(event: ErrorEvent): ErrorEvent {
  const { breadcrumbs: _trail, extra: _extra, request: _request, user: _user, ...kept } = event;
  if (kept.message !== undefined) kept.message = redactErrorText(kept.message);
  return withErrorValues(kept, (value) =>
    value.value === undefined ? value : { ...value, value: redactErrorText(value.value) },
  );
}

/** A handled failure tells only what its caller fixed beforehand. */
export function sanitizeHandledError(event: ErrorEvent, context: ErrorReportContext): ErrorEvent {
  const { operation, safeMessage, diagnostics } = context;
  const handled: ErrorEvent = {
    ...event,
    message: safeMessage,
    fingerprint: [
      "handled-error",
      operation,
      diagnostics?.phase ?? "unknown",
      diagnostics?.code ?? "unknown",
      "{{ default }}",
    ],
    tags: {
      ...event.tags,
      operation,
      ...(diagnostics && { failure_phase: diagnostics.phase, failure_code: diagnostics.code }),
    },
  };
  return withErrorValues(handled, (value) => ({
    ...value,
    value: safeMessage,
    ...(value.stacktrace && {
      stacktrace: { ...value.stacktrace, frames: value.stacktrace.frames?.map(withoutSource) },
    }),
  }));
}

function withoutSource(frame: StackFrame): StackFrame {
  const { vars: _vars, pre_context: _before, post_context: _after, context_line: _line, ...place } = frame;
  return place;
}

function withErrorValues(event: ErrorEvent, change: (value: ErrorValue) => ErrorValue): ErrorEvent {
  const values = event.exception?.values;
  return values ? { ...event, exception: { ...event.exception, values: values.map(change) } } : event;
}
