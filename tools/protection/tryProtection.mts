/**
 * Opens the app of `npm run build:test` in a browser that has the fake module for blocking apps.
 * In the page's console, `phone` works the phone: `phone.grant()`, `phone.allowFor(5)`, `phone.blocked()`.
 */
import { chromium } from "playwright-core";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { installFakeProtection } from "../../tests/protection/installFakeProtection";
import { startStandIn } from "../../tests/servers/standIn";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";

const servers = await startStandIn();
const app = await serveApp({ servers: servers.origin });
const browser = await chromium.launch({
  ...findBrowser(),
  args: ["--disable-background-networking"],
  headless: false,
});
const page = await browser.newPage({
  viewport: { width: 390, height: 844 },
});
await skipOnboarding(page);
await installFakeProtection(page);
await page.goto(app.origin);
console.log("Nothing is really blocked. To give the permission, type phone.grant() into the page's console.");

await page.waitForEvent("close", { timeout: 0 });
await browser.close();
app.close();
servers.close();
