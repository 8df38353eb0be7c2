/**
 * For tests that move the clock, which a real connection does not bear: a campaign server in
 * memory behind `fetch`, and a fresh device for each test.
 *
 *     jest.mock("@/core/settings", () => require("@tests/campaigns/scriptedServer").settings);
 */
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { openedLinks, refusedLinks } from "@/platform/links.fake";
import { notifications } from "@/platform/notifications.fake";
import { secrets, secureStoreFailure } from "@/platform/secureStore.fake";
import type { Published } from "../servers/campaigns/shelf";

const ROOT = "https://content.test/v1";
/**
 * Replies wait on a faked timer, so none arrives until the test moves the clock.
 */
const LATENCY_MS = 10;

export const settings = {
  CONTENT_API_BASE: ROOT,
  LEGACY_CONTENT_API_BASE: ROOT,
  PUSH_PROJECT_ID: "project",
  APP_VERSION: "2.9.0",
};

/**
 * The default of 100 ms leaves room for several replies in a row. The async form also lets
 * promises settle between timers, which the code behind a reply needs.
 */
export const pass = (ms = 100) => jest.advanceTimersByTimeAsync(ms);

export async function leaveAppFor(ms: number): Promise<void> {
  moveApp("background");
  await pass(ms);
  moveApp("active");
  await pass();
}

/**
 * Builds a new state each time, so that no list or answer is shared between two tests.
 */
function createServer() {
  return {
    campaigns: [] as Published[],
    /** Found by their id only. */
    unlisted: [] as Published[],
    banners: [] as Published[],
    ahead: 0,
    /** By path, in place of its answer: a body, a status, or a network that fails. */
    answers: {} as Record<string, object | number | "down" | "silent">,
    requests: [] as { path: string; at: number; body?: Record<string, unknown>; headers: object }[],
  };
}

export function scriptedServer() {
  const server = createServer();
  const stops: (() => void)[] = [];

  function answer(path: string): object | number {
    // Lets a test set the server's clock apart from the device's: with ahead at 60,000 the server
    // is one minute later.
    const serverNow = Date.now() + server.ahead;
    if (path === "campaigns") return { schemaVersion: 3, serverNow, campaigns: server.campaigns };
    if (path === "image-banners") return { schemaVersion: 2, serverNow, banners: server.banners };
    // Other paths, such as "campaigns/11/events", succeed with an empty body, so a test need not
    // prepare them.
    if (!/^campaigns\/\d+$/.test(path)) return {};
    const found = [...server.unlisted, ...server.campaigns].find(({ id }) => path === `campaigns/${id}`);
    return found ? { ...found, serverNow } : 404;
  }

  async function respond(url: string, { body, headers, signal }: RequestInit) {
    const path = url.slice(ROOT.length + 1).split("?")[0]!;
    server.requests.push({
      path,
      at: Date.now(),
      body: body && JSON.parse(body as string),
      headers: headers!,
    });
    const given = server.answers[path] ?? answer(path);
    // Written out before the wait, so a change to the campaigns does not alter a reply that is
    // already on its way.
    const text = JSON.stringify(given);
    await new Promise((resolve, reject) => {
      // A silent network sets no timer, so the request ends only if its caller aborts it.
      if (given !== "silent") setTimeout(resolve, LATENCY_MS);
      signal?.addEventListener("abort", () => reject(new Error("cancelled")));
    });
    // Thrown after the wait, as a failing network also takes time. The request has been recorded
    // all the same.
    if (given === "down") throw new TypeError("Network request failed");
    const status = typeof given === "number" ? given : 200;
    return new Response(text, { status });
  }

  beforeEach(() => {
    jest.useFakeTimers({ now: new Date("2026-03-02T09:00") });
    // Refills the same object instead of replacing it, because the functions here and the tests
    // hold on to it.
    Object.assign(server, createServer());
    globalThis.fetch = respond as unknown as typeof fetch;
    // Tests share this object with the mocked settings, so a base that one of them changed must be
    // put back.
    settings.CONTENT_API_BASE = ROOT;
    keyValueStore.reset();
    notifications.reset();
    secrets.clear();
    secureStoreFailure.current = null;
    refusedLinks.clear();
    openedLinks.length = 0;
    moveApp("active");
  });
  // Taking the stops out of the list while calling them keeps the next test from stopping the same
  // store again.
  afterEach(() => stops.splice(0).forEach((stop) => stop()));

  return Object.assign(server, {
    sent: (path: string) => server.requests.filter((request) => request.path === path),
    /** As "11 view". */
    events: () =>
      server.requests
        .filter(({ path }) => path.endsWith("/events"))
        .map(({ path, body }) => `${path.split("/")[1]} ${body?.kind}`),
    /** Starts it, and ends it after the test. */
    run<T extends { start(): () => void }>(store: T): T {
      stops.push(store.start());
      return store;
    },
  });
}
