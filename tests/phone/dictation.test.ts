/*
 * Dictates an intention twice: the first attempt is cut off by leaving the app, the second runs to
 * its final result. recogniser plays the speaker, and its options show whether the microphone is
 * held.
 */
import { appStrings } from "@/core/texts/appStrings";
import { recogniser } from "./device/speech";
import { openApp } from "./openApp";

const { voice } = appStrings.intentions;

test("an intention is dictated in Arabic, and the microphone is given back when the screen locks", async () => {
  const app = await openApp();
  await app.press(voice.open);
  await app.see(voice.stop);
  await app.leave();
  expect(recogniser.options).toBeNull();
  await app.comeBack();

  await app.press(voice.open);
  await app.see(voice.stop);
  expect(recogniser.options).toMatchObject({
    lang: "ar-EG",
    androidRecognitionServicePackage: "org.example.speech",
  });
  await app.does(() => recogniser.hear("مراجعة", false));
  // Only this final result ends the listening; the one before it is interim.
  await app.does(() => recogniser.hear("مراجعة الأحياء", true));
  await app.see("مراجعة الأحياء");
});
