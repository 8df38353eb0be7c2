/*
 * Measures how smoothly a running timer is drawn over the lake, alone and in a room with 700 added
 * people, and what each frame costs the processor. Both cases share the servers and the browser,
 * but each gets its own context, so nothing the first one stores reaches the second. Frames are
 * counted inside the page, while processor time is read from the whole browser, and both cover the
 * same stretches.
 */
import { chromium } from "playwright-core";
import { require } from "tsx/cjs/api";
import { appearAs, startFocus } from "../../tests/browser/roomSteps";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

/** Until the lights have arrived and the start's wave has passed. */
const SETTLE_MS = 6000;
const WATCHED_MS = 2000;

// The stand-in finds its services by their files, so it cannot be bundled.
const {
  startStandIn,
}: typeof import("../../tests/servers/standIn") = require("../../tests/servers/standIn.ts", import.meta.url);
const rooms: typeof import("../../tests/servers/services/focusRooms") = require("../../tests/servers/services/focusRooms.ts", import.meta
  .url);

const servers = await startStandIn();
// Added before any page opens the room, so that the people are there when it is first loaded.
servers.service(rooms.default).addPeople(700, { room: rooms.ROOMS.exams.code });
const app = await serveApp({ servers: servers.origin });
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const devTools = await browser.newBrowserCDPSession();

async function processorSeconds(): Promise<number> {
  const { processInfo } = await devTools.send("SystemInfo.getProcessInfo");
  // A browser spreads its work over several processes, so their times are added up. Each is a
  // total since that process began, and only the difference between two readings says what a
  // stretch of time has cost.
  return processInfo.reduce((sum, { cpuTime }) => sum + cpuTime, 0);
}

async function measure(name: string, isInRoom: boolean) {
  const context = await browser.newContext({
    baseURL: app.origin,
    viewport: { width: 390, height: 844 },
  });
  await skipOnboarding(context);
  // Gives the page the `__name` helper that a build may have put into the source of the functions
  // sent to it.
  await context.addInitScript("globalThis.__name = (value) => value");
  const page = await context.newPage();
  page.setDefaultTimeout(120_000);
  await page.goto(isInRoom ? `/focus-room?code=${rooms.ROOMS.exams.code}` : "/");
  if (isInRoom) await appearAs(page, "أحمد");
  await startFocus(page);
  await page.waitForTimeout(SETTLE_MS);

  const counts: number[] = [];
  // Read only after the page has settled, so that loading and joining the room are left out.
  const before = await processorSeconds();
  for (let run = 0; run < 3; run += 1) {
    counts.push(
      await page.evaluate(async (ms) => {
        let count = 0;
        for (const end = performance.now() + ms; performance.now() < end; count += 1)
          await new Promise(requestAnimationFrame);
        return count;
      }, WATCHED_MS),
    );
  }
  // With 120 frames in each of the three runs, 900 ms of processor time come out as 2.5 ms a
  // frame.
  const spentMs = ((await processorSeconds()) - before) * 1000;
  // The lights are counted after the second reading, so that these queries add nothing to the
  // measured work.
  const [near, far] = await Promise.all(
    ["lake-light", "lake-far-light"].map((id) => page.getByTestId(id).count()),
  );
  print(
    `${name}, ${near} lights and ${far} on the horizon`,
    `${Math.round((median(counts) * 1000) / WATCHED_MS)} frames a second`,
  );
  print(
    "  the browser's work for a frame, on all cores",
    `${(spentMs / counts.reduce((sum, count) => sum + count)).toFixed(1)} ms`,
  );
  await context.close();
}

console.log("\nA running timer over the lake (55 frames a second at the least)");
await measure("alone", false);
await measure("in a full room", true);
await browser.close();
await app.close();
servers.close();
