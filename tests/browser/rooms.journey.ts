import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import type { Page } from "playwright-core";
import { renderSVG } from "uqr";
import { appStrings } from "@/core/texts/appStrings";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { PREVIEW_KEY } from "../servers/rooms/identityRoutes";
import focusRooms, { ROOMS } from "../servers/services/focusRooms";
import type { StandIn } from "../servers/standIn";
import { journey } from "./journey";
import {
  appearAs,
  button,
  chooseMode,
  createRoom,
  joinEverybody,
  lightOf,
  openPart,
  startFocus,
} from "./roomSteps";

const now = "2026-03-02T09:00:00+02:00";
/**
 * The meeting journey reads the copied link back through `navigator.clipboard`, which needs the
 * read permission.
 */
const permissions = ["clipboard-read", "clipboard-write"];
const { lake, lakeHome, roomsSheet, invites, manage, members, errors } = texts;

/** Moves all clocks together, past the lake's next reading. */
async function pass(servers: StandIn, pages: Page[], seconds = 40) {
  // The servers go first: a page's timers fire during its own jump, and the readings they send
  // must find the service at the new time already.
  servers.moveClock(seconds * 1000);
  // `fastForward` fires a due timer at most once, however often it would have come round, so a
  // jump of 90 seconds is no substitute for several short ones where repeated readings matter.
  for (const page of pages) await page.clock.fastForward(seconds * 1000);
}

/**
 * Matches part of a name, so a row is found by its title even when a value stands beside it.
 * `last()` takes the latest match in the document, where a second match would otherwise make the
 * press fail.
 */
const row = (page: Page, title: string) => page.getByRole("button", { name: title }).last();
const closeSheet = (page: Page) => page.getByTestId("room-sheet-close").click();
/**
 * A wait and not a question: it returns nothing, and fails the journey if the header doesn't come
 * to say that the person is alone.
 */
const isAlone = (page: Page) => button(page, /^مع من تركّز: وحدي/).waitFor();

async function saveStory(page: Page, name: string) {
  // Listening starts before the press. A download that began between the press and a later
  // `waitForEvent` would be missed, and the wait would run out.
  const download = page.waitForEvent("download");
  await row(page, invites.shareStory).click();
  const picture = readFileSync(await (await download).path());
  // A PNG has 8 bytes of signature, then 4 of length and 4 of chunk type, so the width stands at
  // byte 16 and the height at byte 20, both big-endian. The story must be 1080 wide and 1920 high.
  assert.deepEqual([picture.readUInt32BE(16), picture.readUInt32BE(20)], [1080, 1920]);
  if (process.env.OSTREL_SHOTS)
    await (await download).saveAs(`${process.env.OSTREL_SHOTS}/story-${name}.png`);
}

async function showControls(page: Page) {
  // Pressed 20 pixels in from its corner, where Playwright would otherwise aim at the centre.
  await button(page, appStrings.vererazu.home.focusMode.showControls).click({ position: { x: 20, y: 20 } });
}

/**
 * Begins with the controls, because they are gone while a focus runs and the button that ends it
 * is among them. `others` is how many people the dialog must say are still in focus; with 0 its
 * wording isn't checked.
 */
async function endFocus(page: Page, others = 0) {
  await showControls(page);
  await button(page, appStrings.vererazu.home.focusMode.endSession).click();
  if (others > 0) await page.getByText(texts.stopWithOthers(others)).waitFor();
  await button(page, appStrings.vererazu.stopDialog.withdraw).click();
  await button(page, "أنجزتها").click();
}

journey(
  "Two people meet in a room",
  async ({ page: salma, step, servers, addPerson, reload }) => {
    const service = servers.service(focusRooms);
    await salma.goto("/");
    await step("created", () => createRoom(salma, "مذاكرة المساء", "سلمى"));
    Object.assign(service.rooms().at(-1)!, { closingLine: "خطوة أخرى نحو هدفك.", goalHours: 1 });
    // `createRoom` presses its button twice in quick succession, so a second room of this name
    // would mean that the second press had counted.
    assert.equal(service.rooms().filter(({ name }) => name === "مذاكرة المساء").length, 1);
    await row(salma, invites.copyLink).click();
    // The row changes its words once the link has been copied; reading the clipboard before that
    // could give what was there earlier.
    await row(salma, invites.linkCopied).waitFor();
    const link = await salma.evaluate(() => navigator.clipboard.readText());
    await saveStory(salma, "invite");
    await salma.getByLabel("نية التركيز").fill("مراجعة الفيزياء");
    await step("alone", () => startFocus(salma));

    const guest = await addPerson({ dark: true });
    const omar = guest.page;
    await guest.step("invited", async () => {
      await omar.goto(link);
      await omar.getByRole("textbox", { name: texts.identity.nameLabel }).waitFor();
    });
    await appearAs(omar, "عمر");
    await guest.step("label", async () => {
      await lightOf(omar, "سلمى").click();
      await omar.getByText(/سلمى\s+مراجعة الفيزياء\s+في تركيز/).waitFor();
    });
    // `count()` doesn't wait, so its 0 means something only because the step before has already
    // seen the label open.
    assert.equal(await button(omar, lake.warmTraceFor("سلمى")).count(), 0, "a glow before the own start");
    await omar.getByLabel("نية التركيز").fill("كتابة البحث");
    await startFocus(omar);

    const both = [salma, omar];
    await pass(servers, both, 90);
    await step("glow", async () => {
      // `lightOf` puts its argument at the start of the expected name, so passing the intention as
      // well proves that the host sees what the guest typed.
      await lightOf(salma, "عمر، كتابة البحث").click();
      await button(salma, lake.warmTraceFor("عمر")).click();
      // The glow has to have reached the service before the clocks move, or the guest's next
      // reading would come back without it.
      await servers.waitFor("POST /api/focus-rooms/presence/glow");
    });
    await guest.step("glow-received", async () => {
      await pass(servers, both);
      await button(omar, lake.glowReplyFor("سلمى")).waitFor();
    });

    // On a slow machine the pause lasts long enough to bring the offer of an exercise.
    const later = button(omar, appStrings.mentalExercises.booster.later);
    // Playwright runs this by itself when the offer turns up in the way of another action. It is
    // taken off again after the pause.
    await omar.addLocatorHandler(later, () => later.click());
    await showControls(omar);
    await button(omar, "إيقاف مؤقت").click();
    await step("pause-seen", async () => {
      while (!service.lights().some(({ state }) => state === "away")) await button(omar, "متابعة").waitFor();
      await pass(servers, both);
      await button(salma, new RegExp(`^عمر.*${lake.away}$`)).waitFor();
    });
    await button(omar, "متابعة").click();
    await omar.removeLocatorHandler(later);

    await reload();
    await lightOf(salma, "عمر").waitFor();
    // One start is the host's and one the guest's. A reload that began the focus anew would make
    // it 3.
    assert.equal(
      servers.received("POST /api/focus-rooms/presence/start").length,
      2,
      "a reload keeps the light",
    );

    await step("server-down", async () => {
      const minutes = async () =>
        Number.parseInt(
          await salma
            .getByText(/^\d\d:\d\d$/)
            .first()
            .innerText(),
        );
      // `parseInt` stops at the colon, so "23:30" gives 23. After 60 seconds that is 22, but a
      // timer read at 23:00 may tick to 22:59 before the jump and then show 21:59; hence two
      // accepted values.
      const before = await minutes();
      servers.stop();
      await pass(servers, both, 60);
      await salma
        .getByText(new RegExp(`^(${before - 1}|${before - 2}):\\d\\d$`))
        .first()
        .waitFor();
      servers.resume();
      await pass(servers, both);
      await lightOf(salma, "عمر").waitFor();
    });

    // The guest ends first, while the host is still in focus, so his dialog counts one other. When
    // she ends, nobody is left to mention.
    await endFocus(omar, 1);
    await step("ending", async () => {
      await endFocus(salma);
      await servers.waitFor("POST /api/focus-rooms/presence/end", 2);
      await row(salma, lakeHome.greetCompanions(1)).click();
      await row(salma, lakeHome.greetSent).waitFor();
      await salma.getByText("«خطوة أخرى نحو هدفك.»").waitFor();
    });
    await guest.step("greeted", async () => {
      await pass(servers, both, 20);
      await omar.getByText(texts.greetedYou(1)).waitFor();
    });
    await step("story", async () => {
      await row(salma, lakeHome.shareGoal).click();
      // A trial waits until the button could be pressed and doesn't press it, so the step ends
      // with the sheet open and the download is left to `saveStory`.
      await row(salma, invites.shareStory).click({ trial: true });
    });
    await saveStory(salma, "session");
  },
  { now, permissions, isLong: true },
);

journey(
  "A host keeps a room",
  async ({ page, step, servers, addPerson, reload }) => {
    const service = servers.service(focusRooms);
    await page.goto("/");
    await createRoom(page, "دفعة الهندسة", "هدى");
    await button(page, invites.close).last().click();
    const room = service.rooms().find(({ name }) => name === "دفعة الهندسة")!;
    // Kept apart from `room`, which is the service's own object and follows later changes. After
    // the code is renewed, this constant still holds the old one, while `room.code` gives the new.
    const { code } = room;
    await chooseMode(page, "room");
    await row(page, roomsSheet.hostOptions).click();
    await openPart(page, "settings");
    await step("manage", async () => {
      await page.getByRole("switch", { name: manage.approval }).click();
      // The guest must not ask to enter before approval is on, or he would not be left waiting as
      // the journey expects.
      await page.getByRole("switch", { name: manage.approval, checked: true }).waitFor();
    });

    const guest = await addPerson({ window: "small" });
    await guest.page.goto("/");
    await chooseMode(guest.page, "room");
    await row(guest.page, roomsSheet.haveCode).click();
    const field = guest.page.getByRole("textbox", { name: texts.codeLabel });
    service.room(ROOMS.dawn.code)!.archived = true;
    for (const [typed, told] of [
      ["ABC", texts.invalidCode],
      ["zzz zzz", errors.not_found],
      [ROOMS.dawn.code, errors.archived],
    ]) {
      await field.fill(typed!);
      await button(guest.page, texts.codeEnter).click();
      await guest.page.getByText(told!).waitFor();
      // A refusal leaves the typed code in the field, so that it can be corrected.
      assert.equal(await field.inputValue(), typed);
    }
    await guest.step("refused", () => field.waitFor());
    await field.fill(code.toLowerCase());
    await field.press("Enter");
    await appearAs(guest.page, "زياد");
    await guest.step("pending", () => guest.page.getByText(lakeHome.roomPending).waitFor());

    // A second request, made without a browser. With two in the list, a double press could approve
    // the next person by mistake.
    service.addPerson({ room: code, name: "ليلى", pending: true });
    await openPart(page, "people");
    await step("requests", async () => {
      await row(page, lake.requestsTitle).click();
      await page.getByText(texts.room.requests(2)).waitFor();
    });
    // The clock stands, as a busy machine would bring the second half too late to be one.
    await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
    await button(page, texts.room.approve).first().dblclick({ delay: 60 });
    await page.getByText(texts.room.requests(1)).waitFor();
    await page.clock.resume();
    const DECISION = "POST /api/focus-rooms/rooms/:code/requests/:pid";
    // One decision for two presses: the second half neither repeated the first answer nor fell on
    // the request that moved up.
    assert.equal(servers.received(DECISION).length, 1);
    // As when another host has answered already.
    servers.failNext(DECISION, { status: 404, code: "not_found" });
    await button(page, texts.room.approve).click();
    await page.getByText(texts.room.requestsEmpty).waitFor();
    await closeSheet(page);

    await row(page, members.title).click();
    await row(page, "زياد").click();
    await button(page, members.promote).click();
    await step("members", () => page.getByText(new RegExp(`· ${texts.roles.moderator}$`)).waitFor());
    await row(page, "زياد").click();
    await page.keyboard.press("Escape");
    await button(page, members.kick).waitFor({ state: "detached" });
    await row(page, "زياد").click();
    await button(page, members.kick).click();
    await page.getByText(members.kickConfirm).waitFor();
    // The same button name serves for asking and confirming. Once the transfer button has gone,
    // the dialog is showing its question, and the next press is the confirmation.
    await button(page, members.transfer).waitFor({ state: "detached" });
    await button(page, members.kick).click();
    await row(page, "زياد").waitFor({ state: "detached" });
    await closeSheet(page);
    await guest.step("kicked", async () => {
      await pass(servers, [guest.page], 20);
      await guest.page.getByText(/^أُخرجت من/).waitFor();
      await isAlone(guest.page);
    });
    await guest.page.close();

    await openPart(page, "settings");
    await row(page, manage.rotate.title).click();
    await button(page, manage.rotate.confirm).click();
    await openPart(page, "people");
    await page.getByText(code).waitFor({ state: "detached" });
    await reload();
    await step("qr", async () => {
      await row(page, texts.room.qrTitle).click();
      await page.getByTestId("room-qr").locator("svg path").first().waitFor();
    });
    const drawn = await page.getByTestId("room-qr").locator("svg path").first().getAttribute("d");
    const link = `${servers.origin.replace("127.0.0.1", "localhost")}/${room.code}`;
    // Just the path of the drawing is compared, so its colours and size don't matter. The link
    // uses `localhost`, as the app's does, in place of the address in `servers.origin`.
    assert.ok(renderSVG(link).includes(`d="${drawn}"`), "the picture holds the room's new link");
    await page.keyboard.press("Escape");
    await row(page, invites.harvestTitle).click();
    await saveStory(page, "harvest");

    await button(page, appStrings.common.back).click();
    // The landmark, or the sign where the controls leave no room for one.
    const place = button(page, new RegExp(`دفعة الهندسة.*${lake.requestsWaiting(1)}$`));
    // One request still waits, because the second approval was answered with a 404 and the service
    // never carried it out.
    await step("still-inside", () => place.waitFor());

    await place.click();
    await row(page, roomsSheet.hostOptions).click();
    await openPart(page, "settings");
    await row(page, manage.archive.title).click();
    await button(page, manage.archive.confirm).click();
    await row(page, manage.restore.title).waitFor();
    await button(page, appStrings.common.back).click();
    await isAlone(page);
    await chooseMode(page, "room");
    await row(page, texts.archived).click();
    await row(page, manage.restore.title).click();
    await button(page, manage.restore.confirm).click();
    await openPart(page, "settings");
    await row(page, roomsSheet.nameLabel).click();
    await step("rename", () => page.getByRole("textbox", { name: roomsSheet.nameLabel }).fill("دفعة 2026"));
    await button(page, texts.identity.save).click();
    await row(page, "دفعة 2026").waitFor();
    assert.deepEqual([room.archived, room.name], [false, "دفعة 2026"]);

    const word = "بقي أسبوع على اختبار الديناميكا، فلنراجع فصلًا في كل جولة ونحل مسائله قبل الراحة.";
    await row(page, lake.hostWord).click();
    await page.getByRole("textbox", { name: lake.hostWord }).fill(word);
    servers.failNext("PATCH /api/focus-rooms/rooms/:code", { status: 403, code: "forbidden" });
    await step("word-refused", async () => {
      await button(page, texts.identity.save).click();
      await page.getByRole("alert").last().waitFor();
    });
    // Saved again without typing again: the word can arrive only if the dialog kept it through the
    // refusal.
    await button(page, texts.identity.save).click();
    await row(page, word).waitFor();
    assert.equal(room.announcement, word);

    service.addPerson({ room: room.code, name: "سامي" });
    await openPart(page, "people");
    await row(page, members.title).click();
    await row(page, "سامي").click();
    await button(page, members.promote).click();
    await page.getByText(new RegExp(`· ${texts.roles.moderator}$`)).waitFor();
    await row(page, "سامي").click();
    await button(page, members.transfer).click();
    await button(page, members.demote).waitFor({ state: "detached" });
    await button(page, members.transfer).click();
    await step("handed-over", () => page.getByText(manage.hostsOnly).waitFor());
  },
  { now, permissions },
);

journey(
  "Among everybody, with privacy",
  async ({ page, step, servers }) => {
    const service = servers.service(focusRooms);
    for (const name of ["يوسف", "ليان", "كريم", "هند", "نور"]) service.addPerson({ name });
    await page.emulateMedia({ reducedMotion: "reduce" });
    await page.goto("/");
    await joinEverybody(page, "أحمد");
    await step("lake", () => lightOf(page, "نور").waitFor());
    // Five people added through the service and the page's own light. The count comes after one of
    // the others is visible, as it doesn't wait itself.
    assert.equal(await page.getByTestId("lake-light").count(), 6);

    await step("list", async () => {
      await button(page, lakeHome.together).click();
      await page.getByText(lake.listTitle).waitFor();
    });
    await button(page, lake.personActions("يوسف")).click();
    await button(page, lake.hidePerson).click();
    await lightOf(page, "يوسف").waitFor({ state: "detached" });
    await button(page, lakeHome.together).click();
    await button(page, lake.personActions("ليان")).click();
    await button(page, lake.reportPerson).click();
    await button(page, texts.room.reasons.spam).click();
    await step("reported", () => page.getByText(texts.room.reportSent).waitFor());
    assert.equal(service.reports.length, 1);
    await page.keyboard.press("Escape");

    servers.stop();
    await chooseMode(page, "room");
    await step("server-down", () => page.getByText(roomsSheet.officialLoadFailed).waitFor());
    servers.resume();
    await button(page, texts.retry).click();
    await row(page, ROOMS.dawn.name).waitFor();
    await row(page, roomsSheet.haveCode).click();
    // The field for room codes takes this key too, and in capitals.
    await page.getByRole("textbox", { name: texts.codeLabel }).fill(PREVIEW_KEY.toUpperCase());
    await button(page, texts.codeEnter).click();
    await step("preview", () => page.getByText(/^المعاينة مفعّلة حتى/).waitFor());
    await row(page, texts.previewEnd.title).click();
    await page.getByText(/^المعاينة مفعّلة حتى/).waitFor({ state: "detached" });
    await row(page, texts.previewEnd.title).waitFor({ state: "detached" });
    assert.equal(servers.received("DELETE /api/focus-rooms/preview").length, 1);
    await closeSheet(page);

    await step("menu", () => page.getByTestId("lake-mode-selector").click());
    await page.getByTestId("lake-mode-appearance").click();
    await page.getByRole("switch", { name: texts.privacy.hideName }).click();
    await step("privacy", () => page.getByRole("switch", { name: texts.appearance.shareIntention }).click());
    await button(page, texts.identity.save).click();
    await page.getByText(texts.privacy.title).waitFor({ state: "detached" });
    const own = () => service.people().find(({ profile }) => profile.customName === "أحمد");
    // The two switches run opposite ways: one is turned on to hide the name, the other turned off
    // to stop sharing the intention. Both end as a `true` in the profile.
    assert.deepEqual([own()?.profile.hideName, own()?.profile.hideIntention], [true, true]);

    const deletion = appStrings.preferences.settingsNavigation.privacyData.rooms;
    await chooseMode(page, "appearance");
    await button(page, deletion.title).click();
    await button(page, deletion.confirm).last().click();
    await isAlone(page);
    // Long enough for further readings, any of which could bring the deleted identity back. The 5
    // people left are those added at the start.
    await pass(servers, [page], 90);
    assert.equal(service.people().length, 5, "no identity is left, and no new one is made");
    assert.equal(await page.getByTestId("lake-light").count(), 0);
  },
  // Too short for the line on the water: its sign is pressed in the header.
  { now, window: "small" },
);

journey(
  "Without a backend there are no rooms",
  async ({ page, step }) => {
    await step("link", async () => {
      await page.goto("/focus-room?code=ABC234");
      await page.getByText(errors.unavailable!).waitFor();
    });
    assert.equal(await page.getByTestId("lake-mode-selector").count(), 0);
  },
  { withoutServers: true },
);
