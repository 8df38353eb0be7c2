/*
 * Drives JSON requests against a replaced global fetch and checks the payload, or the kind and
 * details of the error. Fake timers hold the clock, so time limits, retry delays and the outage
 * period are exact and pass without waiting. The module under test keeps its failure monitor
 * between tests, so the outage test uses a route name of its own.
 */
import { captureError } from "@/core/errors/captureError";
import { moveApp } from "@/platform/appState.fake";
import { requestJson } from "./requestJson";

jest.mock("@/core/errors/captureError");

const URL_UNDER_TEST = "https://server.example/api/ai/commands";
const JSON_TYPE = { "content-type": "application/json" };

beforeEach(() => jest.useFakeTimers({ now: Date.UTC(2026, 0, 5) }));
afterEach(() => jest.useRealTimers());

function answer(respond: (init: RequestInit) => Promise<Response>) {
  const request = jest.fn((_url: string, init: RequestInit) => respond(init));
  globalThis.fetch = request as unknown as typeof fetch;
  return request;
}

const answerWith = (body: string, init: ResponseInit) => answer(async () => new Response(body, init));

// Covers upper case, a "+JSON" suffix and a space before the parameters. The body "null" is valid
// JSON, so a null payload is a success here.
test.each(["application/json", "APPLICATION/problem+JSON ; charset=utf-8"])("reads %s", async (type) => {
  answerWith("null", { headers: { "content-type": type } });
  expect(await requestJson(URL_UNDER_TEST)).toMatchObject({ payload: null, response: { status: 200 } });
});

test.each<[string, string, ResponseInit, object]>([
  ["another type", "{}", { headers: { "content-type": "text/json" } }, { kind: "response", status: 200 }],
  ["too long a text", '"123456789"', { headers: JSON_TYPE }, { kind: "response", status: 200 }],
  ["damaged JSON", "{", { headers: JSON_TYPE }, { kind: "response", status: 200 }],
  [
    "a refusal in JSON with a delay",
    '{"code":"busy"}',
    { status: 503, headers: { ...JSON_TYPE, "retry-after": "120" } },
    { kind: "http", status: 503, retryAfterMs: 120_000, payload: { code: "busy" } },
  ],
  [
    "a refusal in HTML until a date",
    "<p>",
    { status: 429, headers: { "content-type": "text/html", "retry-after": "Mon, 05 Jan 2026 00:00:30 GMT" } },
    { kind: "http", status: 429, retryAfterMs: 30_000, payload: null },
  ],
  [
    "an unreadable delay",
    "",
    { status: 500, headers: { "retry-after": "soon" } },
    { kind: "http", retryAfterMs: null, payload: null },
  ],
])("fails for %s", async (_case, body, init, error) => {
  answerWith(body, init);
  // The last argument allows 10 characters, and the quoted digits make 11 with their quotes. The
  // refusal in JSON has 15 and is still read, because error bodies have a limit of their own.
  await expect(requestJson(URL_UNDER_TEST, {}, 1000, 10)).rejects.toMatchObject(error);
});

test("a body that never ends runs into the time limit, and the request is cancelled", async () => {
  // This fetch ignores its signal, so the rejection has to come from the deadline and not from the
  // cancelled request.
  const request = answer(() => new Promise(() => undefined));
  // The expectation is attached before the clock moves, so that the rejection finds a handler when
  // it comes.
  const result = expect(requestJson(URL_UNDER_TEST, {}, 500)).rejects.toMatchObject({
    kind: "timeout",
    status: 0,
  });
  await jest.advanceTimersByTimeAsync(500);
  await result;
  expect(request.mock.calls[0]![1].signal?.aborted).toBe(true);
});

test("a large body and a large answer get time for their size", async () => {
  // Each half takes 1400 ms, which is more than the bare limit of 500. The body is 5000 letters of
  // two bytes, so 10,000 bytes add 1000 ms and the head may take 1500. The named length of 10,000
  // gives the rest another 1500 from the head on, and the whole ends at 2800.
  const half = () => new Promise((resolve) => setTimeout(resolve, 1400));
  answer(async () => {
    await half();
    const response = new Response("", { headers: { ...JSON_TYPE, "content-length": "10000" } });
    // An own property hides the real method, so that the body arrives late and holds "1" whatever
    // the response was built with.
    return Object.assign(response, { text: () => half().then(() => "1") });
  });
  const result = requestJson(URL_UNDER_TEST, { method: "PUT", body: "ن".repeat(5000) }, 500);
  await jest.advanceTimersByTimeAsync(2800);
  expect(await result).toMatchObject({ payload: 1 });
});

test("a length that no answer has keeps nobody waiting for days", async () => {
  answer(async () => {
    const response = new Response("", { headers: { ...JSON_TYPE, "content-length": "1000000000" } });
    return Object.assign(response, { text: () => new Promise(() => undefined) });
  });
  const result = expect(requestJson(URL_UNDER_TEST)).rejects.toMatchObject({ kind: "timeout" });
  // The named length is cut to 30,000,000 bytes, which gives 3,000,000 ms besides the default
  // 10,000. That ends within this hour; the full length would have given 100,000,000 ms.
  await jest.advanceTimersByTimeAsync(3_600_000);
  await result;
});

test("the caller can cancel before and during the request", async () => {
  const request = answer(() => new Promise(() => undefined));
  await expect(requestJson(URL_UNDER_TEST, { signal: AbortSignal.abort() })).rejects.toMatchObject({
    kind: "aborted",
  });
  expect(request).not.toHaveBeenCalled();
  const caller = new AbortController();
  const result = expect(requestJson(URL_UNDER_TEST, { signal: caller.signal })).rejects.toMatchObject({
    kind: "aborted",
  });
  // The fetch has already been called at this point, since the code up to it runs without waiting.
  caller.abort();
  await result;
});

test("without a server in the settings no request leaves", async () => {
  const request = answerWith("{}", { headers: JSON_TYPE });
  await expect(requestJson("/api/account")).rejects.toMatchObject({ kind: "network" });
  expect(request).not.toHaveBeenCalled();
});

test("reports an outage only while the app stays in front and other routes answer", async () => {
  // Earlier tests fail requests too, and calls they left on the shared mock would count here.
  jest.mocked(captureError).mockClear();
  const fail = async (route: string) => {
    answer(() => Promise.reject(new TypeError("offline")));
    await requestJson(`https://server.example/api/${route}`).catch(() => undefined);
  };
  const succeed = async () => {
    answerWith("{}", { headers: JSON_TYPE });
    await requestJson("https://server.example/api/account");
  };
  await fail("focus-rooms");
  // An answer on another route shows that the server can be reached, so the failures concern one
  // route.
  await succeed();
  await fail("focus-rooms");
  // The third failure comes 59 seconds after the first and is still too early for a report.
  jest.advanceTimersByTime(59_000);
  await fail("focus-rooms");
  expect(captureError).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1_000);
  // A full minute has passed now, but a failure in the background is not reported.
  moveApp("background");
  await fail("focus-rooms");
  moveApp("active");
  expect(captureError).not.toHaveBeenCalled();
  // A request must start later than the moment the app left the front. Without this second both
  // would carry the same time, and the failure would not count.
  jest.advanceTimersByTime(1_000);
  await fail("focus-rooms");
  // A second failure right after the report adds no further one.
  await fail("focus-rooms");
  expect(jest.mocked(captureError).mock.calls).toEqual([
    [
      new Error("API unreachable: focus-rooms (connection)"),
      {
        operation: "network.focus-rooms",
        safeMessage: "API unreachable: focus-rooms (connection)",
        diagnostics: { phase: "focus-rooms", code: "connection" },
      },
    ],
  ]);
});
