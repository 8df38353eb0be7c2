/**
 * `npm start` as a newcomer runs it: the development server, no setting, no server, a desktop's
 * window. Only here does the console carry the libraries' warnings, and each of them is a fault.
 * Run it with `npm run test:start`.
 */
import assert from "node:assert/strict";
import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdirSync } from "node:fs";
import { type AddressInfo, createServer } from "node:net";
import { join } from "node:path";
import { test, type TestContext } from "node:test";
import { setTimeout as wait } from "node:timers/promises";
import { chromium, type Page } from "playwright-core";
import { findBrowser } from "../../tools/findBrowser";
import { slowMotion } from "../browser/slowMotion";
import { visit } from "../browser/visit";
import { skipOnboarding } from "../pastOnboarding";
import { listRoutes } from "../routes";

/** The server compiles the app only when it is asked for it. */
const PATIENCE_MS = 10 * 60_000;
const SHOTS = process.env.OSTREL_SHOTS ?? "tests/browser/shots";

test("A newcomer opens every tab and page, and the console stays silent", async (run) => {
  const origin = await startDevelopmentServer(run);
  const browser = await chromium.launch({
    ...findBrowser(),
    args: ["--disable-background-networking", "--no-proxy-server"],
  });
  run.after(() => browser.close());
  const page = await browser.newPage({
    viewport: { width: 1280, height: 800 },
    locale: "ar-EG",
  });
  await skipOnboarding(page);
  page.setDefaultTimeout(PATIENCE_MS);
  await page.addInitScript("globalThis.__name = (value) => value");
  await page.addInitScript(slowMotion);

  let place = "/";
  const complaints: string[] = [];
  page.on("pageerror", (error) => complaints.push(`${place}: ${error.stack || error}`));
  page.on("console", (message) => {
    if (["error", "warning"].includes(message.type())) complaints.push(`${place}: ${message.text()}`);
  });

  /** The first error lays itself over the app, and nothing under it could be pressed. */
  async function inspect(name: string, open: () => Promise<unknown>) {
    place = name;
    await open();
    await settle(page);
    assert.deepEqual(complaints, []);
  }

  try {
    await inspect("/", async () => {
      await page.goto(origin);
      const home = page.getByRole("button", { name: "ابدأ التركيز" });
      const retry = page.getByRole("button", { name: "إعادة المحاولة" });
      const end = Date.now() + PATIENCE_MS;
      while (complaints.length === 0 && !(await home.isVisible())) {
        assert.ok(Date.now() < end, "home does not show");
        // On a busy machine the start can run into its own time limit.
        if (await retry.isVisible()) await retry.click({ timeout: 5000 }).catch(() => undefined);
        await wait(250);
      }
    });
    for (const tab of await page.getByRole("tab").all()) {
      await inspect(`the tab ${await tab.getAttribute("aria-label")}`, () => tab.click());
    }
    for (const address of [...listRoutes(), "/no-such-page"]) {
      await inspect(address, () => visit(page, address));
    }
  } catch (error) {
    mkdirSync(SHOTS, { recursive: true });
    await page
      .screenshot({ path: join(SHOTS, "newcomer-failed.png"), timeout: 30_000 })
      .catch(() => undefined);
    console.error(`Stopped at ${place}.\n${complaints.join("\n")}`);
    throw error;
  }
});

/** Waits until the page shows something, and is neither busy nor covered. */
async function settle(page: Page) {
  await page.evaluate("new Promise((done) => requestAnimationFrame(() => setTimeout(done, 300)))");
  await page.waitForFunction(() => {
    const waits = [...document.querySelectorAll("[aria-busy=true]")].some((part) => part.checkVisibility());
    const text = document.body.innerText.trim();
    return !waits && text !== "" && !text.includes("نجهّز مساحة تركيزك");
  });
}

async function startDevelopmentServer(run: TestContext): Promise<string> {
  const port = await findFreePort();
  const inherited = Object.entries(process.env).filter(([name]) => !name.startsWith("EXPO_PUBLIC_"));
  const server = spawn("npm", ["start", "--", "--port", String(port), "--max-workers", "2"], {
    // In a group of its own, so that all it started ends with it.
    detached: true,
    env: {
      ...Object.fromEntries(inherited),
      NODE_ENV: "development",
      EXPO_NO_DOTENV: "1",
      EXPO_OFFLINE: "1",
      BROWSER: "none",
      CI: "1",
    },
  });
  let output = "";
  server.stdout.on("data", (data) => (output += data));
  server.stderr.on("data", (data) => (output += data));
  function stop() {
    if (server.exitCode === null && server.signalCode === null) process.kill(-server.pid!);
  }
  run.after(stop);
  for (const signal of ["SIGINT", "SIGTERM"]) {
    process.on(signal, () => {
      stop();
      process.exit(1);
    });
  }

  const origin = `http://localhost:${port}`;
  const end = Date.now() + PATIENCE_MS;
  while (!(await fetch(`${origin}/status`).catch(() => null))?.ok) {
    assert.ok(server.exitCode === null && Date.now() < end, `npm start does not answer:\n${output}`);
    await wait(250);
  }
  return origin;
}

async function findFreePort(): Promise<number> {
  const probe = createServer().listen(0);
  await once(probe, "listening");
  const { port } = probe.address() as AddressInfo;
  await once(probe.close(), "close");
  return port;
}
