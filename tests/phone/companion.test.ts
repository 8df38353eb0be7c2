/*
 * Watches Wyla on the home page: his voice, what he says of a grown flower, how often he is drawn,
 * and where he stands. The tests open an app each and move its clock, partly while it is in the
 * background. Most of them start a focus round first, because the seed and its flower come from
 * one.
 */
import { StyleSheet } from "react-native";
import { wylaHelp } from "@/core/texts/app/wylaHelp";
import { growthStrings } from "@/core/texts/growthStrings";
import { narrator } from "./device/textToSpeech";
import { type App, openApp } from "./openApp";

const MINUTE = 60_000;
const BLOOM = /أول وايلا الياسمين/;
const hidden = { includeHiddenElements: true };
/**
 * His words are a button, unlike the same words in a notice, so the role tells who is speaking.
 */
const isWylaSaying = (app: App, words: RegExp) => app.screen.queryByRole("button", { name: words }) !== null;

async function startFocus(app: App) {
  await app.type("نية التركيز", "قراءة");
  await app.press("ابدأ التركيز");
  await app.press("إشعار عادي");
  await app.see(growthStrings.title);
}

test("a tap speaks with the phone's best Arabic voice, until the screen is locked", async () => {
  // The choice has to weigh language before quality: en-1 is enhanced but not Arabic, and ar-1 is
  // Arabic but plain. That leaves ar-2, although its region is "ar-XA".
  narrator.voices = [
    { identifier: "en-1", name: "en-1", quality: "Enhanced", language: "en-US" },
    { identifier: "ar-1", name: "ar-1", quality: "Default", language: "ar" },
    { identifier: "ar-2", name: "ar-2", quality: "Enhanced", language: "ar-XA" },
  ];
  const app = await openApp();
  await app.see(wylaHelp.firstHint);
  // The hint is on the screen by now, but nothing may be spoken before the tap.
  expect(narrator.queue).toEqual([]);
  await app.press(wylaHelp.help);
  await app.see("وايلا يتكلم");
  expect(narrator.queue).toMatchObject([
    { text: "من هنا تبدأ جلستك.", options: { voice: "ar-2", language: "ar" } },
  ]);
  // Finishing a sentence moves the queue on, so its first entry is then the next sentence.
  await app.does(narrator.finishSentence);
  expect(narrator.queue[0]!.text).toMatch(/^اكتب أولًا/);
  await app.leave();
  expect(narrator.queue).toEqual([]);
});

test("a flower that bloomed behind the locked screen is told of once, by Wyla; then it joins the meadow", async () => {
  const app = await openApp();
  await startFocus(app);
  await app.press(growthStrings.title);
  await app.until(() => isWylaSaying(app, /^بدأت البذرة/));
  await app.leave();
  // The round of 25 minutes ends during these 26, while the app is in the background.
  await app.pass(26 * MINUTE);
  await app.comeBack();
  await app.until(() => isWylaSaying(app, /وننتظر أختها معًا/));
  await app.pass(4000);
  await app.until(() => isWylaSaying(app, BLOOM));
  // One match, so a notice must not tell the same news beside him.
  expect(app.screen.getAllByText(BLOOM)).toHaveLength(1);
  await app.until(() => !app.shows(BLOOM));
  await app.leave();
  // Leaving and returning once more must not bring the news back.
  await app.comeBack();
  await app.pass(4000);
  expect(app.shows(BLOOM)).toBe(false);

  const flowers = () => app.screen.queryAllByTestId(/^islet-flower-/, hidden);
  // The flower has been announced but is not in the meadow yet; it appears there after the time
  // skipped below.
  expect(flowers()).toHaveLength(0);
  await app.skip(5 * MINUTE);
  await app.until(() => flowers().length === 1);
});

test("the timer's seconds draw neither the figure nor his bubble again", async () => {
  const app = await openApp();
  await startFocus(app);
  await app.pass(11_000);
  await app.press(growthStrings.title);
  // Held, so that no page turns.
  await app.fire(/^بدأت البذرة/, "longPress");
  const drawn = () =>
    ["live-wyla", "companion-speech-bubble"].map((id) => app.screen.getByTestId(id, hidden).props);
  const before = drawn();
  await app.pass(2000);
  // React makes a new props object when an element is drawn again, so the very same object after
  // two seconds means that neither was. Comparing contents would miss a needless drawing.
  expect(drawn().map((props, index) => props === before[index])).toEqual([true, true]);
});

test("without Wyla by the pot, home's notice tells of the flower", async () => {
  const app = await openApp();
  await startFocus(app);
  const { updateGrowth } = require("@/garden/model/growthStore");
  await app.does(() => updateGrowth((garden: object) => ({ ...garden, display: "hidden" })));
  await app.skip(25 * MINUTE);
  await app.see(BLOOM);
  expect(app.screen.queryByTestId("live-wyla", hidden)).toBeNull();
});

test("he is dragged to the other edge, and is found there after a restart", async () => {
  const app = await openApp();
  /** What holds his button; its gesture moves him. */
  async function holder() {
    let view = await app.see(wylaHelp.help);
    // The gesture sits on some ancestor of the button, so the way leads up until one has it.
    while (!view.props.gesture) view = view.parent!;
    return view;
  }
  // The position is on the view inside the holder that is marked as not collapsable, and its style
  // may be nested, hence the flattening.
  const leftOf = async () =>
    StyleSheet.flatten((await holder()).findAll(({ props }) => props.collapsable === false)[0]!.props.style)
      .left;
  expect(await leftOf()).toBe(0);

  // The handlers are called directly, in the order of a real drag. From 10 to 380 the finger moves
  // 370, so he ends beyond 300. The "true" tells onFinalize that the gesture succeeded.
  const { onBegin, onStart, onUpdate, onFinalize } = (await holder()).props.gesture.handlers;
  await app.does(() => onBegin({ absoluteX: 10, absoluteY: 600 }));
  const there = { absoluteX: 380, absoluteY: 300 };
  for (const step of [onStart, onUpdate, onFinalize]) await app.does(() => step(there, true));
  expect(await leftOf()).toBeGreaterThan(300);
  await app.restart();
  // The new place has to come from storage, as the restart has dropped what was on the screen.
  expect(await leftOf()).toBeGreaterThan(300);
});
