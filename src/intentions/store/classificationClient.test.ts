/*
 * Checks what classifyIntentions sends and how it judges the replies, with fetch replaced by a
 * queue of prepared ones. answer fills the queue and returns a function that reads back path,
 * token and body of the calls made so far.
 */
import { classifyIntentions } from "./classificationClient";

jest.mock("@/core/settings", () => ({ BACKEND_ORIGIN: "https://backend.example" }));
jest.mock("@/core/errors/captureError");

/**
 * A token is present, so registration happens only after the server refuses it.
 */
const request = {
  intentions: ["a", "b"].map((id) => ({ id, text: `نية ${id}` })),
  categories: [
    { id: "work", name: "عمل", source: "default" as const },
    { id: "reading", name: "روايات", source: "manual" as const },
  ],
  installationId: "install-1",
  authToken: "old",
  mode: "realtime" as const,
  onAuthToken: jest.fn(),
};

/** Answers in this order; gives what was sent. */
function answer(...replies: [status: number, body: unknown][]) {
  const fetch = jest.fn(async (_url: string, _init: RequestInit) => {
    // Each call takes the next reply. A call beyond the prepared ones rejects, so an unplanned
    // extra request can't pass as a success.
    const [status, body] = replies.shift()!;
    return Response.json(body, { status });
  });
  globalThis.fetch = fetch as unknown as typeof globalThis.fetch;
  return () =>
    fetch.mock.calls.map(([url, init]) => ({
      path: new URL(url).pathname,
      token: (init.headers as Record<string, string>).Authorization,
      body: JSON.parse(String(init.body)),
    }));
}

const result = (intentionId: string, categoryId: string | null = "work", confidence = 0.9) => ({
  intentionId,
  categoryId,
  confidence,
});
/**
 * Answers both ids once. The null category of "b" is a valid result and not a gap.
 */
const complete = { results: [result("a"), result("b", null)], deferredIntentionIds: [] };

test("registers again once when the token is refused", async () => {
  const sent = answer([401, {}], [200, { token: "new" }], [200, complete]);
  expect(await classifyIntentions(request)).toMatchObject({ authToken: "new", retryAfterMs: null });
  expect(request.onAuthToken).toHaveBeenCalledWith("new");
  expect(sent()).toMatchObject([
    { path: "/api/intentions/classify", token: "Bearer old" },
    { path: "/api/installations/register", token: undefined, body: { installationId: "install-1" } },
    { path: "/api/intentions/classify", token: "Bearer new" },
  ]);
  // The user's own "reading" does not stand for the built-in one.
  expect(sent()[0]!.body.omittedDefaultCategoryIds).toContain("reading");
  expect(sent()[0]!.body.omittedDefaultCategoryIds).not.toContain("work");
});

// Each case must fail as a whole, with no part of the answer used. In "one answered twice", "a"
// has a result and is deferred too, which makes three answers for two ids.
test.each([
  ["nothing", null],
  ["a missing intention", { ...complete, results: [result("a")] }],
  ["one answered twice", { ...complete, deferredIntentionIds: ["a"], deferReason: "upstream" }],
  ["a deferral without a reason", { results: [result("a")], deferredIntentionIds: ["b"] }],
  ["a category that was not offered", { ...complete, results: [result("a", "sport"), result("b")] }],
  ["an impossible confidence", { ...complete, results: [result("a", "work", 1.2), result("b")] }],
])("refuses an answer with %s", async (_, body) => {
  answer([200, body]);
  await expect(classifyIntentions(request)).rejects.toMatchObject({ code: "server" });
});

// The columns are status, body, expected code, expected wait and end of the message. 120 seconds
// become 120,000 ms, the string "5" is no number and gives null, and "<script>" doesn't have the
// form of a code, so the message leaves it out.
test.each([
  [429, {}, "rate-limit", null, "failed with 429"],
  [
    503,
    { code: "CLASSIFICATION_CAPACITY_LIMIT", retryAfterSeconds: 120 },
    "capacity-limit",
    120_000,
    "(CLASSIFICATION_CAPACITY_LIMIT)",
  ],
  [
    403,
    { code: "DAILY_CLASSIFICATION_LIMIT", retryAfterSeconds: "5" },
    "daily-limit",
    null,
    "(DAILY_CLASSIFICATION_LIMIT)",
  ],
  [500, { code: "<script>" }, "server", null, "failed with 500"],
])("tells a refusal with %i %j", async (status, body, code, retryAfterMs, message) => {
  answer([status, body]);
  const failure = classifyIntentions(request);
  await expect(failure).rejects.toMatchObject({ name: "IntentionAnalysisError", code, retryAfterMs });
  // The brackets are escaped because they would form a group in the pattern; the closing $ proves
  // that nothing follows the expected text.
  await expect(failure).rejects.toThrow(new RegExp(`${message.replace(/[()]/g, "\\$&")}$`));
});
