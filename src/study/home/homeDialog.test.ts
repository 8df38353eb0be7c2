/*
 * Checks that an empty deck of mistakes leaves the user a newcomer, while one card in it does not.
 * The day and the subjects' view are derived anew at each check, so the second answer sees the
 * added card.
 */
import { studyDay } from "@/cards/progress/studyDay";
import { studySnapshot } from "@/cards/progress/studySnapshot";
import { ensureMistakesDeck } from "@/cards/store/subjectOperations";
import { clock, emptyDevice, loadedCards } from "@/cards/store/testStore";
import { deriveSubjects } from "@/cards/subjects/deriveSubjects";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { readSubjectsRecord } from "@/cards/subjects/subjectsRecord";
import { type Home, hasOnlySample } from "./homeDialog";

test("a newcomer is welcomed until the deck of mistakes holds one", async () => {
  await emptyDevice();
  const getCards = await loadedCards();
  async function isWelcomed() {
    const { decks } = getCards();
    const view = deriveSubjects({
      decks,
      catalog: null,
      record: await readSubjectsRecord(),
      now: clock.now,
    });
    // The cast holds because `hasOnlySample` and the `hasOwnDecks` it calls read just `day` and
    // `subjects.view`.
    return hasOnlySample({ day: studyDay(studySnapshot(getCards()), clock.now), subjects: { view } } as Home);
  }
  const deckId = await ensureMistakesDeck(getCards, FREE_SCOPE, "");
  expect(await isWelcomed()).toBe(true);
  await getCards().addCard(deckId, { front: "سؤال", back: "جواب", hint: "" });
  expect(await isWelcomed()).toBe(false);
});
