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
 * `npm run build:test`; `npm test` does both. Playwright's locators wait by themselves: never
 * sleep, and ask for what the user sees. Each step leaves a picture in `tests/browser/shots`; on the
 * machine that tests every change, only a failed one does.
 *
 * - `now`, `dark`, `window` and `permissions` set the scene; `page.clock` moves the time, timers included.
 * - `servers` is this journey's own stand-in for the two servers: see `tests/servers/standIn.ts`.
 *   Anything else outside the app is a network that is down.
 * - With `withoutServers` the same build runs as an app that was given no settings at all.
 * - The user has met the app before; only with `freshInstall` does it open on the onboarding.
 * - `addPerson()` opens the app on another device, with the same servers.
 * - Errors in the console fail the journey, except those that match `expectedErrors`.
 */
import assert from "node:assert/strict";
import { mkdirSync, rmSync } from "node:fs";
import { join } from "node:path";
import { test } from "node:test";
import { type Browser, type BrowserContext, chromium, type Page } from "playwright-core";
import { findBrowser } from "../../tools/findBrowser";
import { serveApp } from "../../tools/serveApp";
import { skipOnboarding } from "../pastOnboarding";
import { type StandIn, startStandIn } from "../servers/standIn";
import { countSaves, savesEnd } from "./savesEnd";
import { slowMotion } from "./slowMotion";

export const WINDOWS = {
  phone: { width: 390, height: 844 },
  small: { width: 360, height: 640 },
  tablet: { width: 820, height: 1180 },
  /** With a mouse; the others are touched. */
  desktop: { width: 1280, height: 800 },
};

interface DeviceOptions {
  /** Local time at the start; real time without it. */
  now?: string;
  dark?: boolean;
  window?: keyof typeof WINDOWS | { width: number; height: number };
  permissions?: string[];
  freshInstall?: boolean;
}

export interface JourneyOptions extends DeviceOptions {
  withoutServers?: boolean;
  /** What is served in the app's place. */
  folder?: string;
  expectedErrors?: RegExp;
  /** It crosses many features, and gets more time before it counts as stuck. */
  isLong?: boolean;
}

export interface Person {
  page: Page;
  /** Does something and keeps a picture of what it led to. */
  step(name: string, work: () => Promise<unknown>): Promise<void>;
  /** Once all is saved. What must outlast a reload at any moment calls the page's own. */
  reload(): Promise<void>;
  /** A second tab of the same browser, on the same data. */
  openTab(path?: string): Promise<Page>;
}

export interface Journey extends Person {
  servers: StandIn;
  addPerson(options?: DeviceOptions): Promise<Person>;
}

const SHOTS = process.env.OSTREL_SHOTS ?? new URL("shots/", import.meta.url).pathname;

/**
 * With a window's address bar the browser loads pages of its own, as costly as half the app. The list replaces
 * playwright's, which is therefore repeated: it keeps the browser off the network, and its pages as they are.
 */
const UNNEEDED_FEATURES = [
  "WebUIOmniboxPopup",
  "WebUIOmniboxAimPopup",
  "AimEnabled",
  "AvoidCorsURLLoaderRestartOnRedirect",
  "AvoidUnnecessaryBeforeUnloadCheckSync",
  "DestroyProfileOnBrowserClose",
  "HttpsFirstBalancedModeAutoEnable",
  "HttpsUpgrades",
  "LensOverlay",
  "MediaRouter",
  "NetworkTimeServiceQuerying",
  "OptimizationHints",
  "PaintHolding",
  "PreconnectToSearch",
  "SuppressFullscreenFromUnfocusedView",
  "TcpPortRandomizationWin",
  "ThirdPartyStoragePartitioning",
];

let browser: Browser | undefined;

/** All journeys of a runner share one. If it has crashed, only the journey that it was in is lost. */
async function openBrowser(): Promise<Browser> {
  if (browser?.isConnected()) return browser;
  const stayOnThisMachine = [
    "--disable-background-networking",
    "--no-proxy-server",
    "--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE localhost, EXCLUDE 127.0.0.1",
    // A page that a journey supplies itself counts as public, and could not reach a server that does not.
    "--ip-address-space-overrides=127.0.0.1:0=public",
  ];
  // A microphone for pages that are allowed one, and a way from it to the stand-in's end of a call.
  const calls = ["--use-fake-device-for-media-stream", "--allow-loopback-in-peer-connection"];
  const startFast = [
    `--disable-features=${UNNEEDED_FEATURES.join(",")}`,
    // A page lives for seconds here, too short for its code to be worth a better compilation.
    "--js-flags=--no-opt --no-maglev --liftoff-only",
  ];
  browser = await chromium.launch({
    ...findBrowser(),
    args: [...stayOnThisMachine, ...calls, ...startFast],
  });
  return browser;
}

/** An open one would keep the process alive. */
export const closeBrowser = () => browser?.close();

const journeys: Promise<void>[] = [];

/** Once all that were told of so far have ended. */
export const journeysEnd = () => Promise.all(journeys);

export function journey(
  name: string,
  work: (journey: Journey) => Promise<void>,
  options: JourneyOptions = {},
): void {
  const walked = test(name, { timeout: options.isLong ? 720_000 : 300_000 }, async (run) => {
    const servers = await startStandIn();
    run.after(servers.close);
    if (options.now) servers.setTime(options.now);
    const app = await serveApp({
      folder: options.folder,
      servers: options.withoutServers ? undefined : servers.origin,
    });
    run.after(app.close);

    const keepPicture = pictureKeeper(name);
    const errors: string[] = [];
    const pages: Page[] = [];

    async function addPerson(own: DeviceOptions = {}): Promise<Person> {
      const context = await openDevice(app.origin, { ...options, ...own });
      collectErrors(context, app.origin, errors, options.expectedErrors);
      const page = await context.newPage();
      pages.push(page);
      return {
        page,
        async step(label, action) {
          await action();
          if (!process.env.CI) await keepPicture(page, label);
        },
        async reload() {
          await savesEnd(page);
          await page.reload();
        },
        async openTab(path = "/") {
          const tab = await context.newPage();
          await tab.goto(path);
          return tab;
        },
      };
    }

    try {
      await work({ ...(await addPerson()), servers, addPerson });
      assert.deepEqual(errors, [], "errors in the browser's console");
      assert.deepEqual(servers.faults, [], "errors in the stand-in's routes");
    } catch (error) {
      for (const page of pages) await keepPicture(page, "failed").catch(() => undefined);
      if (errors.length > 0) console.error(`Console of "${name}":\n${errors.join("\n")}`);
      throw error;
    } finally {
      for (const page of pages) await page.context().close();
    }
  });
  journeys.push(walked);
}

async function openDevice(baseURL: string, options: DeviceOptions): Promise<BrowserContext> {
  const { window = "phone" } = options;
  const opened = await openBrowser();
  const context = await opened.newContext({
    baseURL,
    viewport: typeof window === "string" ? WINDOWS[window] : window,
    hasTouch: window !== "desktop",
    locale: "ar-EG",
    timezoneId: "Africa/Cairo",
    colorScheme: options.dark ? "dark" : "light",
    permissions: options.permissions ?? [],
  });
  context.setDefaultTimeout(60_000);
  if (options.now) await context.clock.install({ time: options.now });
  // The compiler names functions with this helper, and the page gets its functions from here.
  await context.addInitScript("globalThis.__name = (value) => value");
  await context.addInitScript(slowMotion);
  await context.addInitScript(countSaves);
  if (!options.freshInstall) await skipOnboarding(context);
  return context;
}

function pictureKeeper(journeyName: string) {
  const folder = join(SHOTS, journeyName.replaceAll(/[^\p{L}\p{N}]+/gu, "-"));
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  let count = 0;
  return async (page: Page, label: string) => {
    await page.evaluate(() => document.fonts.ready.then(() => undefined));
    await page.screenshot({ path: join(folder, `${String((count += 1)).padStart(2, "0")}-${label}.png`) });
  };
}

function collectErrors(
  context: BrowserContext,
  appOrigin: string,
  errors: string[],
  expected?: RegExp,
): void {
  function add(text: string) {
    if (!expected?.test(text)) errors.push(text);
  }
  // Some errors have no stack, and some no name in theirs.
  context.on("weberror", (event) => add(`${event.error()}\n${event.error().stack ?? ""}`.trim()));
  context.on("console", (message) => {
    // A server that is down is a part of life; the browser writes it down all the same.
    const outside = !message.location().url.startsWith(appOrigin);
    if (message.type() === "error" && !(outside && message.text().startsWith("Failed to load resource"))) {
      add(message.text());
    }
  });
}
