/*
 * Runs useQuizMistakes against the real cards provider and reads the stored cards back, to show
 * that one question in two spellings makes one card.
 */
import { act, renderHook, waitFor } from "@testing-library/react-native";
import { CardsProvider } from "@/cards/CardsProvider";
import { loadCardsData } from "@/cards/database/readCards";
import { emptyDevice } from "@/cards/store/testStore";
import { useCardsStatus } from "@/study/kit/CardsPending";
import { useQuizMistakes } from "./useMistakeSaver";

test("a chat quiz's wrong answer is saved once, also when it is asked again with vowels", async () => {
  // Must finish before the provider mounts, so that the count of cards starts from nothing.
  await emptyDevice();
  const { result } = renderHook(() => ({ status: useCardsStatus(), ...useQuizMistakes() }), {
    wrapper: CardsProvider,
  });
  await waitFor(() => expect(result.current.ready).toBe(true), { timeout: 20_000 });
  const answer = { choices: ["الولد", "الدرس"], correct: 0, chosen: 1, reason: "لأنه من كتب" };
  const added: number[] = [];
  for (const question of ["ما الفاعل؟", "مَا الفاعلُ؟"]) {
    // Read afresh in each round, since the first save can re-render the hook. `preferred` is not
    // null here because `ready` has been awaited.
    const { save, preferred } = result.current;
    await act(async () => void added.push(await save([{ ...answer, question }], preferred!)));
  }
  // The second spelling differs only in its vowel signs and adds nothing.
  expect(added).toEqual([1, 0]);
  expect((await loadCardsData()).cards).toMatchObject([
    { front: "ما الفاعل؟\n\nأ) الولد\nب) الدرس", back: "الصحيح: الولد\n\nلأنه من كتب\n\nاخترتَ: الدرس" },
  ]);
});
