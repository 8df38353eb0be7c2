import { chromium } from "playwright-core";
import { require } from "tsx/cjs/api";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

const CALLS = 4;

// The stand-in finds its services by their files, so it cannot be bundled.
const {
  startStandIn,
}: typeof import("../../tests/servers/standIn") = require("../../tests/servers/standIn.ts", import.meta.url);
// Else the first call would pay for the stand-in's own loading.
require("werift", import.meta.url);

const servers = await startStandIn();
const app = await serveApp({ servers: servers.origin });
const browser = await chromium.launch({
  ...findBrowser(),
  args: [
    "--disable-background-networking",
    "--use-fake-device-for-media-stream",
    "--allow-loopback-in-peer-connection",
  ],
});
const page = await browser.newPage({
  baseURL: app.origin,
  viewport: { width: 390, height: 844 },
  permissions: ["microphone"],
});
await skipOnboarding(page);
const press = (name: string | RegExp) => page.getByRole("button", { name, exact: true }).last().click();

await page.goto("/");
await press("فتح لوحة الجلسة");
await press(/^تحدث مع وايلا/);
const times: number[] = [];
for (let call = 1; call <= CALLS; call += 1) {
  await press("بدء محادثة صوتية");
  // Consent is asked for in the first call only, so that press falls within its start.
  if (call === 1) await press("أوافق، لنتحدث");
  times.push((await servers.waitFor("POST /api/smart-wyla/sessions/:id/ready", call)).json.timing.micReadyMs);
  // Hanging up brings back the button that the next round presses.
  await press("إنهاء");
}

console.log("\nA call with the stand-in, from its start until he listens (under 2 s)");
print("the first", `${times[0]} ms`);
// Leaves out the first call, so this is the median of three.
print("a later one", `${median(times.slice(1))} ms`);
await browser.close();
await app.close();
servers.close();
