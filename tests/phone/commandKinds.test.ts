/*
 * Carries out Wyla's commands on the opened app by staging and executing plans directly, without
 * the chat's own screen. A table says for each listed kind how to prepare it, how to change its
 * target behind the companion's back and how to tell that it took effect. The first test walks the
 * table in order, on one app, and rows build on what earlier ones left. Two further tests follow
 * the timer's recipes and undos, and a plan that is held up by a permission question.
 */
import type { CommandResult } from "@/chat/commands/commandHandler";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { ACTION_KINDS, type ActionArgs, type ActionKind } from "@/chat/plans/wylaAction";
import type { WylaLookupRequest } from "@/chat/plans/wylaPlan";
import guidedContent from "@tests/servers/services/guidedContent";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { speaker } from "./device/audio";
import { connectDownloads } from "./device/downloads";
import { tray } from "./device/notifications";
import { type App, openApp } from "./openApp";

const TODAY = "2026-03-02";
const TOMORROW = "2026-03-03";

let app: App;
let servers: StandIn;
/** The app's own stores, as its bridge hands them to the handlers. */
let stores: BridgeStores;
/**
 * Gives each plan from carryOut its own id: p1, p2 and so on. It is not set back between tests,
 * and undo reads it to find the latest plan.
 */
let plans = 0;

// Catches the stores on their way into the real registration. The assignment's value is the given
// object itself, so the handlers are registered as usual. This has to stand before openApp, which
// loads the module.
jest.doMock("@/chat/handlers/registerStoreCommands", () => ({
  registerStoreCommands: (given: BridgeStores) =>
    jest.requireActual("@/chat/handlers/registerStoreCommands").registerStoreCommands((stores = given)),
}));

beforeAll(connectDownloads);
beforeEach(async () => {
  servers = await startStandIn();
  // Server and app start at the same minute, so TODAY means the same day on both sides.
  servers.setTime(`${TODAY}T09:00`);
  servers.service(guidedContent).publish();
  const settings = { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin, EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin };
  app = await openApp({ now: `${TODAY}T09:00`, settings });
});
afterEach(() => servers.close());

/** Lets the app's time pass until the work is over. */
async function finished<T>(work: () => T | Promise<T>): Promise<T> {
  // The work may need app time to pass before it ends, so its result is put aside here while
  // app.until moves the clock. The inner async function turns a direct throw into a rejection, and
  // allSettled holds that back until it is thrown again below, where the test can see it.
  let outcome: PromiseSettledResult<T> | undefined;
  await app.does(async () => ([outcome] = await Promise.allSettled([(async () => work())()])));
  await app.until(() => outcome);
  if (outcome?.status !== "fulfilled") throw outcome?.reason;
  return outcome.value;
}

/**
 * Required at the call rather than imported, so that loading comes after the doMock above. Each
 * call also reads the state of that moment, so a row must not keep an old context.
 */
const context = () => require("@/chat/commands/commandRegistry").commandContext();
const timer = () => context().timer;
const cards = () => stores.cards.get();

/** What the companion is shown, and the guards of exactly that. */
async function guards(lookup?: WylaLookupRequest) {
  // The context comes as JSON text, as it would be sent. Results of a lookup are added before the
  // guards are drawn, for targets that have to be searched for first, such as a recording or a
  // city.
  const shown = JSON.parse(await require("@/chat/workflow/requestContext").wylaRequestContext(""));
  const found = await require("@/chat/commands/commandRegistry").lookupCommands(lookup ? [lookup] : []);
  return require("@/chat/commands/contextGuards").contextGuards({ ...shown, lookupResults: found });
}

/**
 * Stages a plan of one action against the guards in "seen", then executes it and answers the first
 * result. A refusal at staging is answered in its place. whilePending runs between the two steps,
 * so that a change can come after staging has already accepted the plan.
 */
async function carryOut(
  kind: ActionKind,
  args: ActionArgs,
  seen: object,
  whilePending?: () => unknown,
): Promise<CommandResult> {
  const sent = { id: `p${(plans += 1)}`, createdAt: Date.now(), message: "", actions: [{ kind, args }] };
  const { plan, refusal } = await require("@/chat/commands/stagePlan").stagePlan(sent, { guards: seen });
  await whilePending?.();
  // Signed from the staged actions, not from those sent. This runs before the refusal is looked
  // at, so stagePlan has to give a plan along with a refusal too.
  const signature = require("@/chat/plans/actionSignature").actionSignature(plan.actions);
  return refusal ?? (await require("@/chat/commands/executePlan").executePlan(plan.id, signature))[0];
}

/**
 * Guards are taken right before the command, so the target counts as unchanged. Rows also use this
 * to change something by way of another command.
 */
const ask = (kind: ActionKind, args: ActionArgs = {}) =>
  finished(async () => carryOut(kind, args, await guards()));
/**
 * Takes back the first action of the latest plan, p7:0 after the seventh. Call it before another
 * command is carried out, or it aims at that one.
 */
const undo = (): Promise<CommandResult> =>
  finished(() => require("@/chat/commands/undoCommand").undoCommand(`p${plans}:0`));

interface Row {
  kind: ActionKind;
  arrange?(): unknown;
  /**
   * A function where the id comes into being with an earlier row or with arrange. It is called
   * again for the second try, because meanwhile may have replaced the target.
   */
  args?: ActionArgs | (() => ActionArgs);
  lookup?: WylaLookupRequest;
  /** Changes the target while the companion thinks. A function that it answers puts it back. */
  meanwhile?(): unknown;
  /** The same after staging, for the kinds that name several things and so have no one guard. */
  whilePending?(): unknown;
  /** Whether it has happened. */
  holds(): unknown;
}

const planned = () => context().app.planning[0];
/**
 * An intention may have several occurrences, so a command names the date along with the id. Both
 * are read anew, which lets the rows after planning.move aim at tomorrow.
 */
const ofPlanned = () => ({ id: planned().id, occurrenceDate: planned().occurrenceDate });
/**
 * A new note is enough to make the guard of the intention differ, while leaving alone what the
 * rows check. Each row passes another text, since writing the same one again would change nothing.
 */
const notePlanned = (notes: string) => () => ask("planning.update", { ...ofPlanned(), notes });
const habit = () => stores.habits.get().data.habits[0]!;
const saved = () => stores.vault.get().thoughts;
const parked = () => context().app.parked;
/**
 * Found by title, because replaceDeck gives the deck a new id. The title has to stay unique among
 * the decks.
 */
const deck = () => cards().decks.find(({ title }) => title === "الأحياء")!;
const card = () => cards().cards.find(({ deckId }) => deckId === deck().id)!;
/**
 * Changes the timer's state through its intention. The texts differ from row to row so that each
 * one is a real change, and the last one written is relied on by idea.save below.
 */
const write = (text: string) => () => ask("timer.intention", { text });
const memory = () => finished(() => require("@/chat/commands/journal").readCommandData());
const recitation = () => require("@/companion/cards/recitationSession");
const newDeck = async () => {
  const { id } = await cards().createDeck("الأحياء");
  await cards().addAllCards(
    id,
    [{ kind: "basic", front: "ما الخلية؟", back: "وحدة الحياة", hint: "" }],
    null,
  );
};
/** The old ids are then gone, and the row's next try finds new ones. */
const replaceDeck = () => finished(() => cards().removeDeck(deck().id).then(newDeck));
/**
 * Makes a change directly in a store, as the user's hand would, without a command. The outer
 * function puts it off until the row runs, for the stores are not yet set when the table is built.
 */
const byHand = (change: () => unknown) => () => finished(change);

/**
 * The order of the rows matters: the timer is configured, started, extended, paused, resumed and
 * ended, and ideas, intentions, habits and cards are likewise made before they are changed. The
 * table is built before an app is open, so whatever touches the app has to sit inside a function.
 */
const ROWS: Row[] = [
  {
    kind: "settings.set",
    args: { key: "timerAlerts", value: "standard" },
    meanwhile: byHand(() => stores.preferences.get().configureTimerAlerts("off")),
    holds: () => stores.preferences.get().timerAlertMode === "standard",
  },
  {
    kind: "timer.configure",
    args: { scope: "session", minutes: 40, rounds: 2 },
    // Typing an intention changes the timer, and that alone must make the companion's view of it
    // stale, although length and rounds are untouched.
    meanwhile: () => app.type("نية التركيز", "قراءة"),
    holds: () => app.shows(/40:00/) && timer().recipe.rounds === 2,
  },
  {
    kind: "timer.intention",
    args: { text: "حل المسائل" },
    meanwhile: write("كتابة"),
    holds: () => timer().intention === "حل المسائل",
  },
  {
    kind: "timer.start",
    meanwhile: write("مراجعة"),
    // The 40 minutes come from the timer.configure row, so this also shows that the recipe is used
    // by the start.
    holds: () => timer().status === "running" && timer().minutes === 40,
  },
  {
    kind: "timer.extend",
    args: { minutes: 5 },
    meanwhile: write("تلخيص"),
    // The round of 40 minutes with 5 more ends 45 minutes after its start. The limit of 44 leaves
    // a minute for the time that passes during the row, and is out of reach for the unextended 40.
    holds: () => timer().endsAt > Date.now() + 44 * 60_000,
  },
  {
    kind: "idea.save",
    args: { text: "اتصل بسلمى", scope: "parked" },
    // A parked idea carries the intention of its moment, and the row before left that at "تلخيص".
    // There is no meanwhile, as the command makes something new and has no target that could
    // change.
    holds: () => parked()[0]?.intention === "تلخيص",
  },
  { kind: "timer.pause", meanwhile: write("حفظ"), holds: () => timer().status === "paused" },
  { kind: "timer.resume", meanwhile: write("تسميع"), holds: () => timer().status === "running" },
  {
    kind: "timer.end",
    // Parks a second idea, because the next row needs two: one is removed behind the companion's
    // back and the other is moved.
    arrange: () => ask("idea.save", { text: "اشترِ دفترًا", scope: "parked" }),
    meanwhile: () => ask("timer.pause"),
    // The recipe held for that session, so ending it brings the length from 40 back to 25.
    holds: () => timer().status === "idle" && timer().minutes === 25,
  },
  {
    kind: "idea.move",
    args: () => ({ id: parked()[0].id }),
    meanwhile: byHand(() => stores.vaultActions.removeSavedThought({ source: "parked", id: parked()[0].id })),
    holds: () => parked().length === 0 && saved()[0]?.text === "اشترِ دفترًا",
  },
  {
    kind: "idea.remove",
    arrange: byHand(() => Promise.all(["أ", "ب", "ج"].map((text) => stores.vaultActions.saveThought(text)))),
    args: () => ({ id: saved()[0]!.id, scope: "vault" }),
    meanwhile: byHand(() => stores.vaultActions.completeThought(saved()[0]!.id)),
    // One idea came from idea.move and three are added, which makes four. meanwhile completes one
    // and the command removes one, so two remain. idea.plan uses these up the same way, and leaves
    // none.
    holds: () => saved().length === 2,
  },
  {
    kind: "idea.plan",
    args: () => ({ id: saved()[0]!.id }),
    meanwhile: byHand(() => stores.vaultActions.completeThought(saved()[0]!.id)),
    holds: () =>
      saved().length === 0 &&
      stores.planning.get().data.intentions.some(({ id }) => id.startsWith("imported-")),
  },
  {
    kind: "planning.create",
    // Clears today's plan first, including the intention that idea.plan has just made. planned()
    // takes the first entry, which would otherwise be that one and not the new one.
    async arrange() {
      while (planned()) await ask("planning.delete", ofPlanned());
    },
    args: { text: "مراجعة الفصل", date: TODAY },
    holds: () => planned()?.text === "مراجعة الفصل",
  },
  {
    kind: "planning.update",
    args: () => ({ ...ofPlanned(), text: "حل التمارين" }),
    meanwhile: notePlanned("1"),
    holds: () => planned().text === "حل التمارين",
  },
  {
    kind: "planning.move",
    args: () => ({ ...ofPlanned(), date: TOMORROW }),
    meanwhile: notePlanned("2"),
    holds: () => planned().occurrenceDate === TOMORROW,
  },
  {
    kind: "planning.complete",
    args: ofPlanned,
    meanwhile: notePlanned("3"),
    holds: () => planned().status === "completed",
  },
  { kind: "planning.delete", args: ofPlanned, meanwhile: notePlanned("4"), holds: () => !planned() },
  { kind: "habit.create", args: { text: "القراءة" }, holds: () => habit()?.title === "القراءة" },
  {
    kind: "habit.update",
    args: () => ({ id: habit().id, text: "المشي" }),
    // The criteria change and the title stays, so a guard has to cover more of the habit than the
    // field that the command writes.
    meanwhile: () => ask("habit.update", { id: habit().id, criteria: "عشر صفحات" }),
    holds: () => habit().title === "المشي",
  },
  {
    kind: "habit.checkin",
    args: () => ({ id: habit().id, date: TODAY, value: "done" }),
    meanwhile: byHand(() => stores.habits.get().setEntry(habit().id, TODAY, "missed")),
    // meanwhile has set the day to missed, so the command has to overwrite an entry that is there.
    // The "done" it sends is stored as "success".
    holds: () => habit().entries[0]?.status === "success",
  },
  {
    kind: "habit.delete",
    args: () => ({ id: habit().id }),
    meanwhile: byHand(() => stores.habits.get().setEntry(habit().id, TODAY, "missed")),
    holds: () => context().app.habits.length === 0,
  },
  {
    kind: "audio.select",
    args: { id: "brownNoise", enabled: false },
    // Names the sound by its title, after "name:", where the row itself uses the id. It also makes
    // sure that the sound is on, so that switching it off can be seen.
    meanwhile: () => ask("audio.select", { id: "name:الضوضاء البنية", enabled: true }),
    holds: () => !stores.audio.get().activeSounds.brownNoise,
  },
  {
    kind: "audio.volume",
    args: { volume: 30 },
    meanwhile: byHand(() => stores.audio.get().changeVolume(0.9)),
    holds: () => context().app.audio.volume === 0.3,
  },
  {
    kind: "audio.mute",
    args: { enabled: false },
    meanwhile: byHand(() => stores.audio.get().setMuted(true)),
    holds: () => !stores.audio.get().isMuted,
  },
  {
    kind: "radio.play",
    args: () => ({ id: context().app.stations[0].id }),
    // Another station than the one asked for, so that the address heard at the end tells the two
    // apart.
    meanwhile: () => ask("radio.play", { id: context().app.stations[1].id }),
    holds: () => speaker.heard().some(({ address }) => address?.endsWith("cairo")),
  },
  {
    kind: "radio.stop",
    meanwhile: () => ask("radio.play", { id: context().app.stations[1].id }),
    holds: () => !speaker.heard().some(({ address }) => address),
  },
  {
    kind: "content.play",
    args: { id: "p-302" },
    lookup: { domain: "content", query: "المطر", id: null, date: null },
    async meanwhile() {
      // The revision exists on the server alone until the catalog is fetched again. Comparing the
      // catalog objects proves that the fetch replaced the old one; without that, the guard would
      // have no reason to differ.
      const before = stores.content.get().catalog;
      servers.service(guidedContent).revise("p-302");
      await finished(() => stores.content.get().refreshCatalog());
      expect(stores.content.get().catalog).not.toBe(before);
    },
    holds: () => speaker.heard().some(({ address }) => address?.includes("p-302")),
  },
  {
    kind: "atmosphere.select",
    arrange: byHand(() => stores.playback.get()?.stopPlayback()),
    args: { id: "lake" },
    meanwhile: byHand(() => stores.atmosphere.get().selectAtmosphere("adam")),
    holds: () => stores.atmosphere.get().preferredAtmosphereId === "lake",
  },
  {
    kind: "goal.set",
    args: { enabled: true, target: 3, days: [0, 1] },
    meanwhile: () => ask("goal.set", { enabled: true, target: 1, days: [1] }),
    // The command counts in hours and the goal is kept in seconds, so a target of 3 becomes
    // 10,800. meanwhile has set one hour, or 3,600.
    holds: () => stores.goal.get().resolveGoalForDay(TODAY)?.targetSeconds === 3 * 3600,
  },
  {
    kind: "recall.set",
    args: { enabled: false },
    meanwhile: byHand(() => stores.recall.get().setEnabled(true)),
    holds: () => !stores.recall.get().isActive,
  },
  {
    kind: "reminder.set",
    args: { enabled: true, days: [2], time: 1080 },
    // Times are given in minutes of the day: 600 is 10:00, and the 1080 that must win is 18:00.
    meanwhile: () => ask("reminder.set", { enabled: true, days: [1], time: 600 }),
    holds: () => stores.preferences.get().focusReminderPreferences.timeMinutes === 1080,
  },
  {
    kind: "prayer.configure",
    args: { key: "city", id: "geonames:360630", enabled: true },
    lookup: { domain: "cities", query: "القاهرة", id: null, date: null },
    meanwhile: byHand(() =>
      stores.prayer
        .get()
        .update({ location: require("@/prayer/cities/prayerCities").searchPrayerCities("")[5] }),
    ),
    holds: () => context().app.prayer.location?.timeZone === "Africa/Cairo",
  },
  {
    kind: "memory.set",
    args: { key: "tone", text: "باختصار" },
    meanwhile: () => ask("memory.set", { key: "tone", text: "بالتفصيل" }),
    // Memory is read asynchronously, which is why the test awaits what holds answers.
    holds: async () => (await memory()).memory.tone === "باختصار",
  },
  {
    kind: "memory.delete",
    args: { key: "tone" },
    meanwhile: () => ask("memory.set", { key: "tone", text: "بهدوء" }),
    holds: async () => !(await memory()).memory.tone,
  },
  {
    kind: "cards.subject",
    arrange: byHand(newDeck),
    args: () => ({ key: "create", text: "العلوم", id: deck().id }),
    // Links the deck to another subject after staging, so it is execution that has to notice. The
    // function answered here empties the subjects again; holds looks at the first subject, which
    // must be the one that the command creates.
    async whilePending() {
      const { id } = deck();
      const { createCustomSubject } = require("@/cards/store/subjectChanges");
      const { changeSubjects, EMPTY_SUBJECTS } = require("@/cards/subjects/subjectsRecord");
      const other = await createCustomSubject("الفيزياء");
      await changeSubjects((record: object) => ({ ...record, links: { [id]: other.id } }));
      return () => changeSubjects(() => EMPTY_SUBJECTS);
    },
    holds: () =>
      context().cards.decks.some((one: { place: string }) => one.place === context().cards.subjects?.[0].id),
  },
  {
    kind: "cards.reminder",
    args: { enabled: true, time: 1110 },
    meanwhile: byHand(() => cards().configureReminder({ timeMinutes: 600 })),
    holds: () => cards().reminder.enabled && cards().reminder.timeMinutes === 1110,
  },
  {
    kind: "cards.study",
    args: () => ({ id: deck().id, target: 30 }),
    meanwhile: byHand(() => cards().updateDeck(deck().id, { examDate: "2026-06-01" })),
    holds: () => cards().study.preferences[deck().id]?.newPerDay === 30,
  },
  {
    kind: "cards.draft",
    args: () => ({ id: deck().id, text: "ما النواة؟", notes: "مركز الخلية" }),
    meanwhile: replaceDeck,
    holds: () => cards().drafts.length === 1,
  },
  {
    kind: "cards.refine",
    // The target is the card's version. replaceDeck has just made the card anew, so it stands at 1
    // when the second try comes.
    args: () => ({ id: card().id, target: 1, text: "عرّف الخلية" }),
    meanwhile: replaceDeck,
    holds: () => card().front === "عرّف الخلية",
  },
  {
    kind: "cards.explain",
    args: () => ({ id: card().id, text: "أصغر وحدة حية" }),
    meanwhile: replaceDeck,
    holds: () => card().wylaNote !== "",
  },
  {
    kind: "cards.grade",
    arrange: byHand(() => recitation().startRecitation([card()])),
    args: () => ({ id: card().id, value: "hard" }),
    // Ends the recitation that the grade is meant for, which makes it stale. The function answered
    // starts it again with the same card, or the second try would have nothing to grade.
    async meanwhile() {
      await finished(recitation().stopRecitation);
      return () => recitation().startRecitation([card()]);
    },
    // The suggestion is kept as a number, and "hard" is 2. It is read from the recitation, as the
    // command suggests a grade there.
    holds: () => recitation().getRecitation().suggested.get(card().id) === 2,
  },
  {
    kind: "cards.enable",
    arrange: byHand(() => recitation().stopRecitation()),
    args: { enabled: true },
    meanwhile: byHand(() => cards().setTabEnabled(false)),
    holds: () => cards().settings.tabEnabled,
  },
  {
    kind: "cards.review",
    args: () => ({ id: deck().id, value: "free" }),
    meanwhile: replaceDeck,
    // replaceDeck has given the deck a new id before this, so the page opens for the new one. The
    // undo checks after the table rely on that fresh deck too.
    holds: () => app.path() === "/cards-review",
  },
  { kind: "navigate", args: { key: "planning", date: TOMORROW }, holds: () => app.path() === "/planning" },
  {
    kind: "exercise.start",
    args: { key: "breathing", id: "clear-mind" },
    holds: () =>
      app.path() === "/readiness/breathing" && app.shows("صفاء الذهن") && app.shows("المرة 1 من 5"),
  },
  {
    kind: "cards.prepare",
    // In the chat's place, which takes such requests once it has been opened.
    arrange: () => require("@/chat/offers/cardsToolRequest").receiveCardsToolRequest(cardsTool),
    args: { key: "pdf", target: 12 },
    // Switches the cards tab off between staging and execution. It has to come on again
    // afterwards, since the second try needs it.
    async whilePending() {
      await cards().setTabEnabled(false);
      return () => cards().setTabEnabled(true);
    },
    holds: () => cardsTool.mock.calls.some(([source, , options]) => source === "pdf" && options.count === 12),
  },
];
/**
 * Declared below the table that names it, which works because the rows touch it inside functions
 * that run later.
 */
const cardsTool = jest.fn((_source: string, _text: string, _options: { count: number }) => true);

test("every command is carried out, and none on a target that has changed since he saw it", async () => {
  const withoutRow = ACTION_KINDS.filter((kind) => !ROWS.some((row) => row.kind === kind));
  // The first comes only as an undo, below; the others act on nothing.
  expect(withoutRow).toEqual(["cards.revert", "answer.write", "quiz.ask"]);
  // The stores are set when the handlers are registered, and the first call of guards brings that
  // about. No test clears the variable, so this check holds as long as this test is the first to
  // run.
  expect(stores).toBeUndefined();
  await finished(guards);
  // Meditations and stations load on their own after the opening, and the rows for content and
  // radio need them.
  await app.until(() => stores.content.get().hasMeditations && stores.radio.get()?.enabled);

  for (const { kind, arrange, args = {}, lookup, meanwhile, whilePending, holds } of ROWS) {
    const argsNow = () => (typeof args === "function" ? args() : args);
    await arrange?.();
    if (meanwhile || whilePending) {
      // Both are fixed before the change, just as the companion would have them. The arguments may
      // then name an id that no longer exists, which is part of what must be refused.
      const [seen, aimed] = [await finished(() => guards(lookup)), argsNow()];
      let putBack = await meanwhile?.();
      // Keeps the way back from whichever of the two gave one. If meanwhile has already answered
      // something, whilePending is not run, so a row should not count on both.
      const later = async () => (putBack ??= await whilePending?.());
      // The kind is put into both sides so that a failure names its row. With toEqual, a detail
      // next to "stale" would fail as well.
      expect({ kind, ...(await finished(() => carryOut(kind, aimed, seen, later))) }).toEqual({
        kind,
        status: "stale",
      });
      // Most changes stay as they are and the second try has to cope with them. Some answer a
      // command's result, so just a function is taken for a way back.
      if (typeof putBack === "function") await finished(putBack as () => unknown);
    }
    // The effect must not be there yet, or the check after the command would prove nothing. A new
    // row may need its meanwhile or arrange to see to that.
    expect({ kind, holds: Boolean(await holds()) }).toEqual({ kind, holds: false });
    // Arguments and guards are both taken afresh, so the same command that was stale a moment ago
    // is now carried out.
    const result = await finished(async () => carryOut(kind, argsNow(), await guards(lookup)));
    expect({ kind, ...result }).toMatchObject({ kind, status: "done" });
    // "done" may come before the effect can be seen, as with a page or a sound. It gets 20 waits
    // of 500 ms, ten seconds of app time, before the row fails with what the screen shows.
    for (let waits = 0; !(await holds()); waits += 1) {
      if (waits === 20)
        throw new Error(`${kind} has not happened. ${app.path()} shows ${app.texts().join(" | ")}`);
      await app.pass(500);
    }
  }

  // The exercise lies above its list, though nobody came by there.
  await app.does(() => require("expo-router").router.back());
  expect(app.path()).toBe("/readiness");

  await ask("cards.explain", { id: card().id, text: "شرح" });
  // The deck was replaced in the cards.review row, so its card had no note before this command,
  // and the undo has to bring that emptiness back.
  expect([await undo(), card().wylaNote]).toEqual([{ status: "done" }, ""]);
  await ask("cards.refine", { id: card().id, target: card().version, text: "سؤاله" });
  // An edit by hand after the command makes its undo stale. The user's own wording must stay, not
  // the text from before the command.
  await finished(() => cards().editCard(card(), { ...card(), front: "سؤالي" }, ""));
  expect([await undo(), card().front]).toEqual([{ status: "stale" }, "سؤالي"]);
});

test("a recipe beats the dial, outlasts a new intention and ends with its cycle; the timer's undos hold", async () => {
  await ask("timer.configure", { scope: "session", minutes: 3 });
  await app.fire(/مدة جولة التركيز|مدة التركيز/, "accessibilityAction", {
    nativeEvent: { actionName: "increment" },
  });
  const turned = timer().minutes;
  // Turning the dial drops the recipe of 3 minutes. The value is kept rather than written out, so
  // the test does not depend on the dial's step.
  expect(turned).toBeGreaterThan(3);
  await ask("timer.configure", { scope: "session", minutes: 3 });
  expect(timer().minutes).toBe(3);
  expect([(await undo()).status, timer().minutes]).toEqual(["done", turned]);

  await ask("timer.configure", { scope: "session", minutes: 2, breakMinutes: 1, rounds: 2 });
  await app.type("نية التركيز", "قراءة");
  await ask("navigate", { key: "settings" });
  // The first start asks about alerts, on home, and the receipt waits for the answer.
  let started: CommandResult | undefined;
  // ask would wait for the result here, but that comes after the question has been answered by the
  // press below. So the command is just set going, and its result collected afterwards.
  await app.does(async () => (started = await carryOut("timer.start", {}, await guards())));
  await app.press("ابدأ بلا تنبيه");
  await app.until(() => started);
  expect([started?.status, app.path(), timer().status, timer().minutes]).toEqual(["done", "/", "running", 2]);
  // The intention was typed after the recipe was configured, and both rounds of 2 minutes are
  // still there.
  expect((await memory()).lastSession).toMatchObject({ focusMinutes: 2, rounds: 2, intention: "قراءة" });

  await ask("timer.pause");
  expect([(await undo()).status, timer().status]).toEqual(["done", "running"]);
  await ask("timer.intention", { text: "كتابة" });
  expect([(await undo()).status, timer().intention]).toEqual(["done", "قراءة"]);

  // Two minutes end the first focus round. The break that follows takes no intention, hence the
  // refusal.
  await app.skip(2 * 60_000);
  expect(await ask("timer.intention", { text: "راحة" })).toEqual({
    status: "unavailable",
    detail: "intention_focus_only",
  });
  await app.skip(60_000);
  // The break of one minute is over and round 2 waits to be started. The timer is idle, yet its
  // cycle is not finished, so a new global length is refused.
  expect([timer().status, timer().round]).toEqual(["idle", 2]);
  expect(await ask("timer.configure", { scope: "global", minutes: 50 })).toEqual({
    status: "unavailable",
    detail: "timer_state",
  });
  await ask("timer.start");

  // The chat's button has taken the toolbar's place for adding time.
  await ask("timer.pause");
  expect(app.shows("إضافة وقت إلى الجولة")).toBe(false);
  await app.press("فتح لوحة الجلسة");
  await app.press("إضافة وقت إلى الجولة");
  await app.press(/\+.?10/);
  // Two minutes and ten more make twelve. A little of the round has already run, so the clock may
  // show 11 or 12.
  await app.see(/1[12]:\d\d/);
  await ask("timer.end");
  // Ending the cycle ends its recipe too: the length is the usual 25 again, not 2.
  expect(timer().minutes).toBe(25);

  await ask("timer.configure", { scope: "global", minutes: 50 });
  expect(timer().minutes).toBe(50);
  // A global length gives way to a later change of the setting: 50 becomes 30.
  await finished(() => stores.preferences.get().setVererazuSetting("focusMinutes", 30));
  expect(timer().minutes).toBe(30);
});

test("a plan goes on though an iPhone's question for notifications still covers the app when it is answered", async () => {
  await finished(guards);
  // The tray has not been asked yet, and its question stays over the app for a while after the
  // answer, so the first reminder is scheduled under that condition.
  Object.assign(tray, { permission: "undetermined", questionStays: 900 });
  const habits = ["القراءة", "المشي"].map(
    (text) => ({ kind: "habit.create", args: { text, enabled: true } }) as const,
  );
  const sent = { id: "two", createdAt: Date.now(), message: "", actions: habits };
  // Both habits go in one plan with one signature. carryOut cannot be used, as it sends a single
  // action and answers the first result.
  const results = await finished(async () => {
    const { plan } = await require("@/chat/commands/stagePlan").stagePlan(sent, { guards: await guards() });
    const signature = require("@/chat/plans/actionSignature").actionSignature(plan.actions);
    return require("@/chat/commands/executePlan").executePlan("two", signature);
  });
  const done = { status: "done", detail: "reminder_scheduled" };
  expect([results, tray.permission]).toEqual([[done, done], "granted"]);
});
