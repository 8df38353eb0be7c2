/**
 * A journey is what one user does in the built app, in a real browser the size of a phone:
 *
 *     journey("A preset is kept", async ({ page, step, reload }) => {
 *       await step("open", () => page.goto("/"));
 *       await step("choose", () => page.getByText("٢٥").click());
 *       await reload();
 *       await page.getByText("٢٥").waitFor();
 *     });
 *
 * Write it into `tests/browser/NAME.journey.ts`. Run it with `npm run journeys NAME`, after
 * `npm run build:web`; `npm test` does both. Playwright's locators wait by themselves: never
 * sleep, and ask for what the user sees. Each step leaves a picture in `tests/browser/shots`.
 *
 * - `now`, `dark` and `permissions` set the scene; `page.clock` moves the time, timers included.
 * - `answers` plays the app's servers: `{ "GET /wp-json/vererazu/v1/catalog": { items: [] } }`,
 *   a `Response` for other statuses and types, or a function of the request that gives either.
 *   Anything else outside the app is a network that is down.
 * - Errors in the console fail the journey, except those that match `expectedErrors`.
 */
import assert from "node:assert/strict";
import { mkdirSync, rmSync } from "node:fs";
import { join } from "node:path";
import { after, before, test } from "node:test";
import { type Browser, type BrowserContext, chromium, type Page, type Request } from "playwright-core";
import { findBrowser } from "../../tools/findBrowser";
import { type AppServer, serveApp } from "../../tools/serveApp";

type Answer = unknown | ((request: Request) => unknown);

export interface JourneyOptions {
  /** Local time at the start; real time without it. */
  now?: string;
  dark?: boolean;
  permissions?: string[];
  answers?: Record<string, Answer>;
  expectedErrors?: RegExp;
}

export interface Journey {
  page: Page;
  /** Does something and keeps a picture of what it led to. */
  step(name: string, work: () => Promise<unknown>): Promise<void>;
  reload(): Promise<void>;
  /** A second tab of the same browser, on the same data. */
  openTab(path?: string): Promise<Page>;
}

const SHOTS = new URL("shots/", import.meta.url).pathname;

let server: AppServer;
let browser: Browser;

before(async () => {
  server = await serveApp();
  browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
});

after(async () => {
  await browser?.close();
  server?.close();
});

export function journey(
  name: string,
  work: (journey: Journey) => Promise<void>,
  options: JourneyOptions = {},
): void {
  test(name, { timeout: 300_000 }, async () => {
    const context = await browser.newContext({
      baseURL: server.origin,
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      locale: "ar-EG",
      timezoneId: "Africa/Cairo",
      colorScheme: options.dark ? "dark" : "light",
      permissions: options.permissions ?? [],
    });
    context.setDefaultTimeout(60_000);
    if (options.now) await context.clock.install({ time: options.now });
    // The compiler names functions with this helper, and the page gets its functions from here.
    await context.addInitScript("globalThis.__name = (value) => value");
    await playServers(context, options.answers ?? {});
    const errors = collectErrors(context, options.expectedErrors);

    const folder = join(SHOTS, name.replaceAll(/[^\p{L}\p{N}]+/gu, "-"));
    rmSync(folder, { recursive: true, force: true });
    mkdirSync(folder, { recursive: true });
    const page = await context.newPage();
    let steps = 0;
    async function keepPicture(label: string) {
      await page.evaluate(() => document.fonts.ready.then(() => undefined));
      await page.screenshot({ path: join(folder, `${String((steps += 1)).padStart(2, "0")}-${label}.png`) });
    }

    try {
      await work({
        page,
        async step(label, action) {
          await action();
          await keepPicture(label);
        },
        reload: async () => void (await page.reload()),
        async openTab(path = "/") {
          const tab = await context.newPage();
          await tab.goto(path);
          return tab;
        },
      });
      assert.deepEqual(errors, [], "errors in the browser's console");
    } catch (error) {
      await keepPicture("failed").catch(() => undefined);
      if (errors.length > 0) console.error(`Console of "${name}":\n${errors.join("\n")}`);
      throw error;
    } finally {
      await context.close();
    }
  });
}

async function playServers(context: BrowserContext, answers: Record<string, Answer>): Promise<void> {
  await context.route(
    (url) => url.origin !== server.origin && url.protocol.startsWith("http"),
    async (route, request) => {
      const { pathname } = new URL(request.url());
      const key = `${request.method()} ${pathname}`;
      const headers = { "access-control-allow-origin": "*", "access-control-allow-headers": "*" };
      if (request.method() === "OPTIONS") return route.fulfill({ status: 204, headers });
      if (!(key in answers)) return route.abort("internetdisconnected");
      const given = answers[key];
      const answer = typeof given === "function" ? await given(request) : given;
      if (!(answer instanceof Response)) return route.fulfill({ headers, json: answer });
      const body = Buffer.from(await answer.clone().arrayBuffer());
      return route.fulfill({
        status: answer.status,
        headers: { ...Object.fromEntries(answer.headers), ...headers },
        body,
      });
    },
  );
}

function collectErrors(context: BrowserContext, expected?: RegExp): string[] {
  const errors: string[] = [];
  function add(text: string) {
    if (!expected?.test(text)) errors.push(text);
  }
  // Some errors have no stack, and some no name in theirs.
  context.on("weberror", (event) => add(`${event.error()}\n${event.error().stack ?? ""}`.trim()));
  context.on("console", (message) => {
    // A server that is down is a part of life; the browser writes it down all the same.
    const outside = !message.location().url.startsWith(server.origin);
    if (message.type() === "error" && !(outside && message.text().startsWith("Failed to load resource"))) {
      add(message.text());
    }
  });
  return errors;
}
