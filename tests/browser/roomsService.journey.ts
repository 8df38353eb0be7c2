import assert from "node:assert/strict";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { refuse } from "../servers/reply";
import { everyDayAt } from "../servers/rooms/schedule";
import { MINUTE } from "../servers/rooms/world";
import focusRooms, { ROOMS } from "../servers/services/focusRooms";
import { journey } from "./journey";
import { appearAs, button, chooseMode, startFocus } from "./roomSteps";
import { storedRecord } from "./storedRecord";
import { shownBy, watchNotifications } from "./watchNotifications";

journey(
  "Someone who focuses alone keeps their place in the rollout and gets no identity",
  async ({ page, step, reload, servers }) => {
    const CONFIG = "GET /api/focus-rooms/config";
    async function storedAfterConfig(count: number) {
      await servers.waitFor(CONFIG, count);
      for (;;) {
        const record = JSON.parse((await storedRecord(page, "@ostrel/focus-rooms/v1")) ?? "{}");
        if (record.config) return record;
      }
    }
    await step("open", () => page.goto("/"));
    const { bucket } = await storedAfterConfig(1);
    assert.ok(Number.isInteger(bucket));
    await reload();
    assert.equal((await storedAfterConfig(2)).bucket, bucket);
    await page.goto(`/focus-room-manage?code=${ROOMS.evening.code}`);
    await step("no host", () => page.getByText(texts.manage.hostsOnly).waitFor());
    assert.deepEqual(servers.service(focusRooms).people(), []);
  },
);

const now = "2026-03-02T20:00:00+02:00";
const DISCOVER = "GET /api/focus-rooms/rooms/discover";

journey(
  "A stranger finds a listed room, says that they will come, is reminded, and is there when it starts",
  async ({ page, step, servers, reload }) => {
    const service = servers.service(focusRooms);
    const { code, name } = ROOMS.evening;
    const room = service.room(code)!;
    room.schedule = everyDayAt(servers.now() + 30 * MINUTE);
    service.addPerson({ room: ROOMS.research.code });
    await page.addInitScript(watchNotifications);
    await page.goto("/");
    await chooseMode(page, "room");
    await step("now", () => page.getByText(ROOMS.research.name).waitFor());
    assert.equal(servers.received("POST /api/focus-rooms/identity").length, 0, "looking makes nobody known");

    await page.getByText(texts.found.more).click();
    const come = button(page, texts.coming.comeTo(name));
    await come.waitFor();
    // The list is just being read again, and still knows nothing of the user's word.
    service.addPerson({ room: ROOMS.research.code });
    const sendOldList = servers.stallNext(DISCOVER);
    const reads = servers.received(DISCOVER).length;
    servers.moveClock(15_000);
    await page.clock.fastForward(15_000);
    await servers.waitFor(DISCOVER, reads + 1);
    // A double tap. The clock stands, as a busy machine would bring the second half too late to be one.
    await page.clock.setFixedTime(servers.now());
    await come.click();
    await step("coming", () => page.getByText(texts.coming.reminded).waitFor());
    await button(page, texts.coming.stayAway(name)).click();
    sendOldList();
    await page.getByText(texts.presentCount(2)).waitFor();
    // At once: the next list would tell it anyway.
    assert.equal(await page.getByText(texts.rsvpCount(1)).count(), 1);
    assert.equal(servers.received("POST /api/focus-rooms/rooms/:code/rsvp").length, 1);
    await page.clock.setSystemTime(servers.now());

    await reload();
    await page.getByTestId("lake-mode-selector").waitFor();
    await servers.waitFor("GET /api/focus-rooms/rooms/:code");
    await page.waitForFunction("watched.timesSet > 0");
    servers.setTime("2026-03-02T20:20:01+02:00");
    const [reminder] = await shownBy(page, "2026-03-02T20:20:01+02:00", 1);
    assert.equal(reminder!.title, texts.notifications.title(name));
    await page.evaluate("watched.shown[0].onclick()");
    await appearAs(page, "عمر");
    // The sign on the water, not the choice of the place.
    await button(page, new RegExp(`^(?!${texts.lakeHome.modeButton("", null)}).*${name}`)).click();
    await step("waiting", () => page.getByText(/^تبدأ خلال 0\d:\d\d/).waitFor());

    servers.moveClock(10 * MINUTE);
    await page.clock.fastForward(10 * MINUTE);
    await step("started", () => page.getByText(texts.roundOf(1, 4)).waitFor());
    await page.getByTestId("room-sheet-close").click();
    await startFocus(page);
    while (!service.lights().some((light) => light.room === room))
      await page
        .getByText(/^\d\d:\d\d$/)
        .first()
        .waitFor();
  },
  { now, permissions: ["notifications"] },
);

journey(
  "An older service without sessions and listed rooms shows its rooms as before",
  async ({ page, step, servers }) => {
    for (const route of ["GET /public/live", "GET /rooms/discover"] as const)
      servers.on(route.replace(" /", " /api/focus-rooms/") as typeof route, () =>
        refuse(404, "rest_no_route"),
      );
    await page.goto("/");
    await chooseMode(page, "room");
    await page.getByText(ROOMS.dawn.name).click();
    await appearAs(page, "عمر");
    await chooseMode(page, "room");
    await step("list", () => page.getByText(texts.roomsSheet.haveCode).waitFor());
    assert.equal(await page.getByText(texts.found.title).count(), 0);
    assert.equal(await page.getByRole("alert").count(), 0);
  },
  { now, window: "small", dark: true },
);
