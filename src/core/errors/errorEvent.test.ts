/*
 * Pins how errors become events and what is taken out of them before they leave. Plain crashes
 * keep their redacted message, while handled ones lose it to the caller's fixed text.
 */
import { createErrorEvent, redactErrorText, sanitizeErrorEvent, sanitizeHandledError } from "./errorEvent";

// The patterns run in order and differ in where they stop. A URL ends only at white space, quotes
// or angle brackets, so the comma after "key=1" goes with it; a secret without quotes ends at a
// comma or semicolon. "tokens: 3 left" stays whole because an "s" stands where the separator
// should follow "token".
test.each([
  ["see https://host/path?key=1, then", "see [Filtered URL] then"],
  ["from layla.m+1@mail.example.org today", "from [Filtered email] today"],
  ["Authorization: bearer abc.def-1;", "Authorization: Bearer [Filtered];"],
  ["token: abc, next", "token=[Filtered], next"],
  ['{"password":"two words","a":1}', '{"password=[Filtered],"a":1}'],
  ["access_token=abc123 refresh_token='x y'", "access_token=[Filtered] refresh_token=[Filtered]"],
  ["MY_API_KEY = abc", "MY_API_KEY=[Filtered]"],
  ["tokens: 3 left", "tokens: 3 left"],
])("scrubs %j", (text, clean) => {
  expect(redactErrorText(text)).toBe(clean);
});

test("a crash is sent without personal data, with the outermost call first", () => {
  const error = new TypeError("no user layla@example.org");
  // Covers both frame notations. The first line fits neither and yields no frame.
  error.stack = [
    "TypeError: no user",
    "    at inner (address at index.android.bundle:1:20)",
    "outer@https://host/entry.js:3:4",
  ].join("\n");
  const event = sanitizeErrorEvent({
    ...createErrorEvent(error, 1000),
    user: { name: "Layla" },
    extra: {},
    request: {},
    breadcrumbs: [],
  });
  // 1000 ms become timestamp 1, and the hyphens of the random id are gone. The frames are
  // reversed: "inner" led the stack and now stands last.
  expect(event).toEqual({
    event_id: expect.stringMatching(/^[0-9a-f]{32}$/),
    timestamp: 1,
    platform: "javascript",
    level: "error",
    exception: {
      values: [
        {
          type: "TypeError",
          value: "no user [Filtered email]",
          stacktrace: {
            frames: [
              { function: "outer", filename: "https://host/entry.js", lineno: 3, colno: 4 },
              { function: "inner", filename: "index.android.bundle", lineno: 1, colno: 20 },
            ],
          },
        },
      ],
    },
  });
});

test("a handled failure tells only its fixed message", () => {
  const event = sanitizeHandledError(
    {
      tags: { app_screen: "home" },
      exception: {
        values: [{ value: "note: call Layla", stacktrace: { frames: [{ function: "save", vars: {} }] } }],
      },
    },
    { operation: "notes.save", safeMessage: "Saving failed", diagnostics: { phase: "write", code: "full" } },
  );
  // The new tags are laid over the old ones, so `app_screen` survives, while `vars` is dropped
  // from the frame.
  expect(event).toEqual({
    message: "Saving failed",
    fingerprint: ["handled-error", "notes.save", "write", "full", "{{ default }}"],
    tags: { app_screen: "home", operation: "notes.save", failure_phase: "write", failure_code: "full" },
    exception: { values: [{ value: "Saving failed", stacktrace: { frames: [{ function: "save" }] } }] },
  });
});
