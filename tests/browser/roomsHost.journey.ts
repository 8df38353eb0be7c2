import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { appStrings } from "@/core/texts/appStrings";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { refuse } from "../servers/reply";
import focusRooms from "../servers/services/focusRooms";
import { journey } from "./journey";
import { appearAs, button, chooseMode, createRoom, openPart, tapOutside } from "./roomSteps";

const { manage, members, lake, roomsSheet, invites, identity, appeal } = texts;
const HOUR = 3_600_000;

const row = (page: Page, title: string) => page.getByRole("button", { name: title }).last();

/** The room's sign over the water. */
const placeOf = (page: Page) => button(page, /^\u200F\u2068?دفعة الهندسة/).last();

/**
 * Waits until the sheet is gone, so that the next press can't land on one that is still closing.
 */
async function closeSheet(page: Page) {
  await page.getByTestId("room-sheet-close").click();
  await page.getByTestId("room-sheet-close").waitFor({ state: "detached" });
}

/**
 * Ends with the press. What follows depends on who enters: a newcomer is asked how to appear,
 * while somebody who was put out gets the offer to appeal.
 */
async function enterByCode(page: Page, code: string) {
  await chooseMode(page, "room");
  await row(page, roomsSheet.haveCode).click();
  await page.getByRole("textbox", { name: texts.codeLabel }).fill(code);
  await button(page, texts.codeEnter).click();
}

journey(
  "A room is planned, left by its owner and taken over",
  async ({ page, step, servers, addPerson }) => {
    const service = servers.service(focusRooms);
    await page.goto("/");
    await createRoom(page, "دفعة الهندسة", "هدى");
    await button(page, invites.close).last().click();
    const room = service.rooms().find(({ name }) => name === "دفعة الهندسة")!;
    const owner = service.people().find(({ profile }) => profile.customName === "هدى")!;
    await chooseMode(page, "room");
    await row(page, roomsSheet.hostOptions).click();

    await openPart(page, "settings");
    await row(page, manage.schedule.title).click();
    await page.getByRole("tab", { name: manage.schedule.kinds.weekly }).click();
    // The day on which the form was opened is chosen already.
    await button(page, texts.days[1]!).click();
    // The clock starts on a Monday, which is `days[1]` counted from Sunday. Pressing it takes away
    // the one chosen day, and the form must say that none is left before Thursday, `days[4]`, is
    // added.
    await page.getByText(manage.schedule.noDays).waitFor();
    await button(page, texts.days[4]!).click();
    await tapOutside(page);
    await step("week-planned", () => button(page, appStrings.common.unsavedChanges.keep).click());
    await button(page, identity.save).click();
    await row(page, manage.plan.title).waitFor();
    await page.getByText("خميس · 20:00").waitFor();
    await page.getByRole("switch", { name: manage.listed }).click();
    await page.getByRole("switch", { name: manage.listed, checked: true }).waitFor();
    await row(page, manage.goal).click();
    const hours = page.getByRole("textbox", { name: manage.goal });
    // Arabic digits: the field keeps them as typed, and the service receives the number 40.
    await hours.fill("٤٠");
    await tapOutside(page);
    await button(page, appStrings.common.unsavedChanges.keep).click();
    assert.equal(await hours.inputValue(), "٤٠", "a tap beside the dialog loses nothing");
    await button(page, identity.save).click();
    await page.getByText("40 ساعة").waitFor();
    await row(page, manage.intentions).click();
    await page.getByRole("textbox", { name: manage.intention(1) }).fill("حل المسائل");
    await page.getByRole("textbox", { name: manage.intention(2) }).fill("مراجعة القوانين");
    await button(page, identity.save).click();
    await step("settings", () => page.getByText("حل المسائل، مراجعة القوانين").waitFor());
    // 20:00 is stored as minutes since midnight, 20 × 60 = 1200, beside the time zone that gives
    // it meaning.
    assert.deepEqual(
      [room.schedule, room.listed, room.goalHours],
      [{ kind: "weekly", days: [4], minutes: 1200, timeZone: "Africa/Cairo" }, true, 40],
    );

    const guest = await addPerson({ window: "small", dark: true });
    await guest.page.goto("/");
    await enterByCode(guest.page, room.code);
    await appearAs(guest.page, "زياد");
    await openPart(page, "people");
    await row(page, members.title).click();
    await row(page, "زياد").click();
    await button(page, members.kick).click();
    await button(page, members.promote).waitFor({ state: "detached" });
    await button(page, members.kick).click();
    await row(page, "زياد").waitFor({ state: "detached" });
    await closeSheet(page);
    await guest.step("put-out", async () => {
      // Just the guest's page moves on, far enough for its next reading to tell him that he was
      // put out.
      await guest.page.clock.fastForward(20_000);
      await guest.page.getByText(/^أُخرجت من/).waitFor();
    });
    await button(guest.page, appeal.send).click();
    await guest.page.getByText(appeal.answers.pending).waitFor();
    await enterByCode(guest.page, room.code);
    await guest.step("appealed", async () => {
      await button(guest.page, appeal.send).last().click();
      await guest.page.getByText(appeal.answers.pending).last().waitFor();
    });
    await row(page, lake.requestsTitle).click();
    await step("appeal", () => page.getByText(texts.room.appealLabel).waitFor());
    // The guest has appealed twice, from the notice and from the code sheet. A single approval
    // empties the list, so both presses made one request.
    await button(page, texts.room.approve).click();
    await page.getByText(texts.room.requestsEmpty).waitFor();
    await closeSheet(page);
    await button(guest.page, texts.retry).click();
    await guest.page.getByText(texts.codeTitle).waitFor({ state: "detached" });
    await placeOf(guest.page).click();
    await guest.step("back", () => button(guest.page, texts.reportRoom).scrollIntoViewIfNeeded());
    await button(guest.page, texts.reportRoom).click();
    await button(guest.page, texts.room.reasons.other).click();
    await guest.page.getByText(texts.room.reportSent).waitFor();
    // A report on the room names no person, hence the missing `pid`.
    assert.deepEqual([service.reports[0]?.target, service.reports[0]?.pid], ["room", undefined]);
    await button(guest.page, texts.room.close).last().click();
    await closeSheet(guest.page);

    // Two finished sessions of 90 minutes make 180, the 3 hours that the week's page and the
    // shared text must show.
    for (const name of ["ليلى", "سامي"]) service.addPerson({ room: room.code, name, minutes: 90 }).finish();
    servers.moveClock(2 * HOUR);
    await row(page, members.title).click();
    await row(page, "زياد").click();
    // Promoted here because he is the one who claims the room later, once it has no owner.
    await button(page, members.promote).click();
    await page.getByText(new RegExp(`· ${texts.roles.moderator}$`)).waitFor();
    await closeSheet(page);
    await row(page, manage.week.title).click();
    await step("week", () => page.getByText("3 س").first().waitFor());
    await button(page, manage.week.share).click();
    await page.getByText(invites.linkCopied).waitFor();
    const shared = await page.evaluate(() => navigator.clipboard.readText());
    assert.ok(shared.includes("3 س") && shared.includes(`/${room.code}`), shared);
    await closeSheet(page);
    await row(page, manage.lock.title).click();
    await button(page, manage.lock.length(30)).click();
    await row(page, manage.lock.locked).waitFor();
    await row(page, manage.log.title).click();
    await step("log", () => page.getByText(`${manage.log.actions.kick} · زياد`).waitFor());

    // The service drops the owner but keeps the room. The guest's page learns of it at its next
    // reading and then offers him the claim.
    service.forget(owner);
    await page.close();
    await guest.page.clock.fastForward(20_000);
    await placeOf(guest.page).click();
    await row(guest.page, roomsSheet.hostOptions).click();
    await guest.step("without-owner", () => row(guest.page, manage.claim.title).click());
    await button(guest.page, manage.claim.confirm).click();
    // The settings belong to the owner's page, so being able to open them shows that the claim
    // went through.
    await guest.step("claimed", () => openPart(guest.page, "settings"));
    await row(guest.page, roomsSheet.nameLabel).waitFor();
    await button(guest.page, appStrings.common.back).click();
  },
  { now: "2026-03-02T09:00:00+02:00", permissions: ["clipboard-read", "clipboard-write"] },
);

journey(
  "A service that offers less than the app hides it, and says what it has not kept",
  async ({ page, step, servers }) => {
    const rooms = "/api/focus-rooms/rooms/:code";
    const missing = () => refuse(404, "rest_no_route");
    await page.goto("/");
    await createRoom(page, "مكتبة الحي", "هدى");
    // In a small window the link is shortened, and not the words beside it.
    const copying = (await button(page, new RegExp(`^${invites.copyLink}: `)).boundingBox())!;
    const words = (await page.getByText(invites.copyLink).last().boundingBox())!;
    // The words must end before the button does; reaching past its edge would mean that they were
    // cut off in place of the link.
    assert.ok(words.x + words.width < copying.x + copying.width);
    await button(page, invites.close).last().click();
    servers.on(`GET ${rooms}/summary`, missing);
    servers.on(`GET ${rooms}/modlog`, missing);
    servers.on(`POST ${rooms}/lock`, missing);
    // Answers a change with the room as it stands: the handler fetches the same path with GET and
    // the caller's own authorization. The app gets a normal success whose goal isn't the one it
    // sent, and has to notice the difference.
    servers.on(`PATCH ${rooms}`, async ({ path, headers: { authorization } }) =>
      (await fetch(servers.origin + path, { headers: { authorization: authorization! } })).json(),
    );
    await chooseMode(page, "room");
    await row(page, roomsSheet.hostOptions).click();
    await row(page, manage.lock.title).click();
    await button(page, manage.lock.length(15)).click();
    await step("less", () => page.getByText(texts.errors.not_offered!).waitFor());
    // The rows are there at first and go once the service has answered that it has no such routes.
    for (const title of [manage.lock.title, manage.log.title, manage.week.title])
      await row(page, title).waitFor({ state: "detached" });
    await openPart(page, "settings");
    await row(page, manage.goal).click();
    await page.getByRole("textbox", { name: manage.goal }).fill("40");
    await button(page, identity.save).click();
    await step("not-taken", () => page.getByText(texts.errors.not_taken!).last().waitFor());
    // The dialog stays open with the typed goal, so a change that wasn't kept isn't lost as well.
    assert.equal(await page.getByRole("textbox", { name: manage.goal }).inputValue(), "40");
  },
  { now: "2026-03-02T09:00:00+02:00", window: "small" },
);
