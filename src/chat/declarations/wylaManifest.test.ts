/*
 * Checks the manifest as the service receives it: which commands and lookups it holds, in what
 * order, which of them need a confirmation, and how the exercises are worded. The checks work on
 * the parsed JSON text, not on the tables, so whatever serializing drops or reorders would show up
 * here.
 */
import { ACTION_KINDS } from "@/chat/plans/wylaAction";
import { appStrings } from "@/core/texts/appStrings";
import { serializedWylaManifest, type wylaManifest } from "./wylaManifest";

const sent: ReturnType<typeof wylaManifest> = JSON.parse(serializedWylaManifest());
const command = (kind: string) => sent.commands.find((one) => one.kind === kind);

test("the service hears of every command but the app's own, by group and then by kind", () => {
  const kinds = sent.commands.map(({ kind }) => kind);
  // Sorting a copy keeps kinds in manifest order for the next check.
  expect([...kinds].sort()).toEqual(ACTION_KINDS.filter((kind) => kind !== "cards.revert").sort());
  expect(kinds.slice(0, 9)).toEqual([
    "answer.write",
    "quiz.ask",
    "audio.mute",
    "audio.select",
    "audio.volume",
    "content.play",
    "radio.play",
    "radio.stop",
    "cards.draft",
  ]);
  // The group is compared before the domain, which is why cities comes after planning.
  expect(sent.lookups.map(({ domain }) => domain)).toEqual([
    "content",
    "habits",
    "vault",
    "planning",
    "cities",
    "stats",
  ]);
  // The exact list also proves that endsConversation does not leave the device.
  expect(Object.keys(command("radio.stop")!)).toEqual(["kind", "group", "summary", "policy", "args"]);
});

test("whatever deletes, completes or ends waits for the user", () => {
  const confirmed = sent.commands.filter(({ policy }) => policy === "confirm").map(({ kind }) => kind);
  // The list is exact, so a further command with the policy confirm has to be added here.
  expect(confirmed).toEqual([
    "habit.delete",
    "idea.remove",
    "planning.complete",
    "planning.delete",
    "timer.end",
  ]);
});

test("the exercises are described from their own tables", () => {
  const { key, id } = command("exercise.start")!.args;
  const { title } = appStrings.breathing.exercises.stressRelief;
  // The total follows from the pattern: (4 + 7 + 8) * 4 = 76 seconds.
  expect(id?.options?.["stress-release"]).toBe(
    `«${title}»: inhale 4s, hold 7s, exhale 8s; 4 cycles, 76 seconds in all.`,
  );
  expect(key?.options?.visual).toBe("The visual focus minute (60 seconds)");
});
