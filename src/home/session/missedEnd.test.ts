/*
 * Creates three offers in turn, as after restarts, and reports to each an end that is 30 minutes
 * old. The mark that the question was seen outlives the single offer, so only noteShown on the
 * second one silences the third.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import type { HomeApp } from "./homeApp";
import { createMissedEndOffer } from "./missedEnd";

/**
 * note does not return its promise, so a timer turn lets the pending steps of the offer finish
 * first.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

function openHome(answer: "left-app" | "blocked") {
  const app = { alertRepair: { repair: async () => answer } } as unknown as HomeApp;
  return createMissedEndOffer({ get: () => app } as Parameters<typeof createMissedEndOffer>[0]);
}

async function missAnEnd(home: ReturnType<typeof openHome>) {
  home.note(Date.now() - 30 * 60_000);
  await settle();
  return home.state.get().minutes;
}

test("alerts are offered until the offer was seen, and blocked ones are not called on", async () => {
  keyValueStore.reset();
  const first = openHome("blocked");
  expect(await missAnEnd(first)).toBe(30);
  // Closed before the dialog's turn came.
  const second = openHome("blocked");
  expect(await missAnEnd(second)).toBe(30);
  second.noteShown();
  await second.accept();
  expect(second.state.get()).toMatchObject({ minutes: 30, isBlocked: true });
  expect(await missAnEnd(openHome("left-app"))).toBeNull();
});
