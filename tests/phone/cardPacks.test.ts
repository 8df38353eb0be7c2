/*
 * Starts from a card pack that the server offers, rates its first card as forgotten, and looks at
 * what follows from it: the daily reminder, and the page on which the app opens. Both are checked
 * after restarts, so they rest on what the app has stored. Reminders are read from the fake tray,
 * the choice of page from the path.
 */
import { cardsStrings } from "@/core/texts/cardsStrings";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { storedValues } from "./device/asyncStorage";
import { tray } from "./device/notifications";
import { type App, openApp } from "./openApp";

const { reminder, review } = cardsStrings;
/**
 * Reads the tray anew at each call, so it can be used to wait until the reminders are planned.
 */
const reminders = () => [...tray.planned.keys()].filter((id) => id.startsWith("cards-review"));

let app: App;
let servers: StandIn;

/** A pack is started, and its first card forgotten. */
beforeEach(async () => {
  servers = await startStandIn();
  app = await openApp({ settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin } });
  await app.go("/cards-pack?id=cp-3");
  await app.press(/^ابدأ أول/);
  await app.press(review.showAnswer);
  await app.pass(1000);
  await app.press(review.again);
});
afterEach(() => servers.close());

test("the reminder is planned for a week, and its tap opens the review", async () => {
  await app.restart();
  await app.press(reminder.dailyTitle);
  await app.press(reminder.enabled);
  await app.until(() => reminders().length === 7);
  // The id carries the day, and the time has no zone, so 20:00 is meant in the device's own time.
  expect(tray.planned.get("cards-review-v1-2026-03-02")!.trigger).toMatchObject({
    timestamp: new Date("2026-03-02T20:00").getTime(),
    channelId: "cards-review-v1",
  });
  await app.back();

  // Two and a half days later the first reminder is long past, and a late tap on it must still
  // open the review.
  await app.skip(60 * 60_000);
  await app.does(() => tray.tap("cards-review-v1-2026-03-02"));
  await app.see(review.showAnswer);
  expect(app.path()).toBe("/cards-review");
});

test("the app opens on the cards, but not with their tab hidden, nor after a round of focus", async () => {
  async function opensOn() {
    await app.restart();
    return app.path();
  }
  expect(await opensOn()).toBe("/cards");

  const key = "@ostrel/cards/settings/v1";
  // Kept so that it can be put back. With the tab still hidden, the last check would see home for
  // the wrong reason.
  const settings = storedValues.get(key)!;
  storedValues.set(key, JSON.stringify({ ...JSON.parse(settings), tabEnabled: false }));
  expect(await opensOn()).toBe("/");
  storedValues.set(key, settings);

  await app.press("ابدأ التركيز");
  await app.press("ابدأ بلا تنبيه");
  // Starting a round stores focus as the tab last worked in, and that is why the next start leads
  // home although the cards' tab is shown again.
  expect(JSON.parse(storedValues.get("@ostrel/app/work-tab/v1")!).tab).toBe("focus");
  expect(await opensOn()).toBe("/");
});
