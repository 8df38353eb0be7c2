/*
 * Tests the recitation's logic without its screen, against fakes for the companion, storage and
 * speech recognition. They mostly check which grades reach the store, in which order and how
 * often, across failed saves, corrections, early departures and new rounds. Calls of the grade
 * mock are joined into one string, so "a,2 b,1" means card a got 2 and then card b got 1.
 */
import { waitFor } from "@testing-library/react-native";
import { testCard } from "@/cards/content/testCards";
import { saveLeftGrades } from "@/cards/review/recitedGrades";
import { startCards } from "@/cards/store/testStore";
import { suggestRecitationGrade } from "@/companion/cards/recitationSession";
import { companion, resetCompanion } from "@/companion/cards/testCompanion";
import { keyValueStore } from "@/platform/keyValue.fake";
import { speechRecognition } from "@/platform/speechRecognition.fake";
import { createRecitation } from "./recitation";

beforeEach(resetCompanion);

/**
 * Where chosen grades wait in storage until they are saved. Null under this key means that none is
 * waiting.
 */
const KEPT = "@ostrel/cards/recited-grades-v1";

/**
 * Starts a recitation of cards a and b, with a store whose grade function is the given mock. It
 * stands at card a when this returns.
 */
function begin(grade = jest.fn()) {
  const cards = ["a", "b"].map((id) => testCard(id, "d"));
  const recitation = createRecitation(
    cards,
    () => ({ ...startCards(), grade }),
    () => companion.gate,
    jest.fn(),
  );
  recitation.begin();
  return recitation;
}

test("the user's own grade wins over the companion's, and a second save grades no card again", async () => {
  // The first call succeeds and the second fails, so the first save records a and stops short of
  // b.
  const grade = jest.fn().mockResolvedValueOnce({}).mockRejectedValueOnce(new Error("disk"));
  const recitation = begin(grade);
  // Chosen before b is reached, so the later verdict "good" for b must not replace this 1.
  recitation.choose("b", 1);
  for (const verdict of ["hard", "good"]) {
    companion.answers = [{ result: { verdict, explanation: "قريب" } }];
    recitation.type("جوابي");
    recitation.send();
    await waitFor(() => expect(recitation.state.get().feedback).toBe("قريب"));
    recitation.next();
  }
  await expect(recitation.save()).rejects.toThrow("disk");
  // The answer counts both recorded cards, though this save graded only b.
  expect(await recitation.save()).toBe(2);
  expect(grade.mock.calls.join(" ")).toBe("a,2 b,1 b,1");
});

test("grades from a conversation are chosen, open the way on, and leave a corrected one alone", async () => {
  const grade = jest.fn().mockResolvedValue({});
  const recitation = begin(grade);
  suggestRecitationGrade("a", 3);
  // An empty string is enough: it marks card a as graded and lets the user go on.
  expect(recitation.state.get().feedback).not.toBeNull();
  recitation.choose("a", 1);
  // The suggestions now hold a as 3 again beside the new b. Only a changed suggestion is applied,
  // so the user's 1 for a stays.
  suggestRecitationGrade("b", 2);
  expect(grade).not.toHaveBeenCalled();
  await recitation.save();
  expect(grade.mock.calls.join(" ")).toBe("a,1 b,2");
  recitation.close();
});

test("what is graded is kept once, however the recitation is left", async () => {
  const grade = jest.fn().mockResolvedValue({});
  const recitation = begin(grade);
  recitation.choose("a", 3);
  // Not awaited, so that closing comes while this save is still running. Its own save waits its
  // turn and then finds a recorded.
  const saved = recitation.save();
  recitation.close();
  await saved;
  expect(grade.mock.calls.join(" ")).toBe("a,3");
  recitation.choose("b", 1);
  recitation.close();
  await waitFor(() => expect(grade.mock.calls.join(" ")).toBe("a,3 b,1"));
});

test("a grade that comes after the user has left is saved too", async () => {
  const grade = jest.fn().mockResolvedValue({});
  const recitation = begin(grade);
  companion.answers = [{ result: { verdict: "hard", explanation: "قريب" } }];
  recitation.type("جوابي");
  recitation.send();
  // The reply has not come yet, so closing finds no grade to save. The one call expected below
  // comes from the reply itself.
  recitation.close();
  await waitFor(() => expect(grade.mock.calls.join(" ")).toBe("a,2"));
});

test("another round first saves the grades of the one before, and does not begin when that fails", async () => {
  const grade = jest.fn().mockRejectedValueOnce(new Error("disk")).mockResolvedValue({});
  const recitation = begin(grade);
  recitation.choose("a", 3);
  recitation.choose("b", 1);
  recitation.begin();
  // The failure for a does not keep b from being graded, and both grades stay in the state because
  // no new round began.
  await waitFor(() => expect(grade.mock.calls.join(" ")).toBe("a,3 b,1"));
  expect(recitation.state.get().grades.size).toBe(2);
  recitation.begin();
  await waitFor(() => expect(recitation.state.get().grades.size).toBe(0));
  // The second attempt grades only a, since b was recorded the first time.
  expect(grade.mock.calls.join(" ")).toBe("a,3 b,1 a,3");
  expect(await keyValueStore.getItem(KEPT)).toBeNull();
});

test("an app that ends in the middle leaves its grades to the next start, which passes over a card that has gone", async () => {
  const recitation = begin();
  recitation.choose("a", 3);
  recitation.choose("b", 1);
  // Rejecting a plays the part of a card that no longer exists. Its grade must be dropped, not
  // kept for yet another start.
  const grade = jest.fn(async (id: string): Promise<never> => {
    if (id === "a") throw new Error("stale_card");
    return {} as never;
  });
  await saveLeftGrades(grade);
  expect(grade).toHaveBeenLastCalledWith("b", 1);
  expect(await keyValueStore.getItem(KEPT)).toBeNull();
});

test("a long dictation goes whole behind what was typed", async () => {
  const recitation = begin();
  // 299 characters, which together with the typed word stay well below the answer's limit, so
  // nothing may be cut.
  const heard = "كلمة ".repeat(60).trim();
  recitation.type("أولًا");
  recitation.dictate();
  await waitFor(() => expect(speechRecognition.starts).toHaveLength(1));
  speechRecognition.emit({ kind: "start" });
  speechRecognition.emit({ kind: "result", transcript: heard, isFinal: true, confidence: null });
  speechRecognition.emit({ kind: "end" });
  expect(recitation.state.get().answer).toBe(`أولًا ${heard}`);
  recitation.close();
});
