import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { everyDayAt } from "../servers/rooms/schedule";
import focusRooms, { ROOMS } from "../servers/services/focusRooms";
import { journey } from "./journey";
import { appearAs, button, chooseMode, startFocus, tapOutside } from "./roomSteps";

const { table, lake } = texts;
const MINUTE = 60_000;

/** By way of the room's sign over the water. */
async function openTable(page: Page, door = table.backTo) {
  await button(page, /^(?!مع من).*مذاكرة الفجر/).click();
  await button(page, door).click();
  await page.getByText(table.title).waitFor();
}

const closeTable = (page: Page) => page.getByTestId("room-sheet-close").click();

journey(
  "Two people sit at the table of a room's session",
  async ({ page: salma, step, servers, addPerson, reload }) => {
    const service = servers.service(focusRooms);
    const { code } = ROOMS.dawn;
    const startsAt = servers.now() + 5 * MINUTE;
    // The time runs on while the browsers work: on a busy machine a short break would be over too soon.
    const plan = { focusMinutes: 10, breakMinutes: 30, rounds: 2 };
    Object.assign(service.room(code)!, { plan, schedule: everyDayAt(startsAt) });
    const guest = await addPerson({ window: "small", dark: true });
    const omar = guest.page;
    async function pass(minutes: number) {
      servers.moveClock(minutes * MINUTE);
      for (const page of [salma, omar]) await page.clock.fastForward(minutes * MINUTE);
    }

    await salma.goto(`/focus-room?code=${code}`);
    await appearAs(salma, "سلمى");
    await openTable(salma, table.open);
    await button(salma, table.presets.review).click();
    await step("task", () => button(salma, table.changeTask).waitFor());
    await closeTable(salma);

    await omar.goto(`/focus-room?code=${code}`);
    await appearAs(omar, "عمر");
    await openTable(omar, table.open);
    await omar.getByText(texts.waitingWithYou(1)).waitFor();
    await omar.getByRole("textbox", { name: table.taskField }).fill("Chapter 2.");
    await tapOutside(omar);
    await openTable(omar);
    await button(omar, table.saveTask).click();
    // Until then the same word stands among the tasks to choose from.
    await button(omar, table.changeTask).waitFor();
    await guest.step("lobby", () => omar.getByText(table.presets.review).waitFor());
    await button(omar, table.stepAway).click();
    await button(omar, table.comeBack).waitFor();

    await pass(7);
    // It leads back to the table: whoever starts anew has not got up.
    await reload();
    await openTable(salma);
    await step("focus", () => salma.getByText(new RegExp(`Chapter 2.*${lake.away}`)).waitFor());
    await pass(9);
    await button(salma, table.moreCheers).click();
    await button(salma, table.cheers[15]!).click();
    await step("cheered", () => salma.getByText(table.cheered).waitFor());
    await button(salma, table.reactions.tea).click();
    await pass(0.5);
    await guest.step("cheer-received", () => omar.getByText(table.said(table.cheers[15]!)).first().waitFor());
    await button(omar, table.leave).click();
    await omar.getByText(table.title).waitFor({ state: "detached" });
    await pass(0.5);
    await salma.getByText(table.alone).waitFor();
    await button(salma, table.outcomes.done).click();
    await salma.getByText(new RegExp(table.seatOutcomes.done)).waitFor();
    await closeTable(salma);

    await salma.getByLabel("نية التركيز").fill("راسلني على 0501234567");
    await startFocus(salma);
    await step("refused", () => salma.getByText(texts.ownIntention.refused).waitFor());
    await salma.keyboard.press("Escape");
    await chooseMode(salma, "room");
    await button(salma, texts.roomsSheet.shareRoom(ROOMS.dawn.name)).click();
    await salma.getByText(texts.invites.linkCopied).waitFor();
    const shared = await salma.evaluate(() => navigator.clipboard.readText());
    assert.ok(shared.startsWith(`أركّز الآن في غرفة «${ROOMS.dawn.name}» على أوستريل`), shared);
  },
  { now: "2026-03-02T09:00:00+02:00", permissions: ["clipboard-read", "clipboard-write"], isLong: true },
);
