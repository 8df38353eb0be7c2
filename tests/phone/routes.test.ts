/*
 * Walks through the listed routes and one unknown address in a single running app, returning home
 * after each.
 */
import { listRoutes } from "@tests/routes";
import { takeFaults } from "./faults";
import { openApp } from "./openApp";

test("every page opens, and home is there afterwards", async () => {
  const app = await openApp();
  await app.see("ابدأ التركيز");
  const faults = takeFaults();
  for (const address of [...listRoutes(), "/no-such-page"]) {
    await app.go(address);
    await app.until(() => app.texts().length > 0, `${address} stays empty`);
    await app.does(() => require("@/core/kit/pageNavigation").returnToTab("/"));
    // Collected with their address, so one failing page neither hides the others nor stays
    // unnamed.
    faults.push(...takeFaults().map((fault) => `${address}: ${fault}`));
  }
  expect(faults).toEqual([]);
  await app.see("ابدأ التركيز");
});
