import { getDatabase } from "./cardsDatabase";

/** Deletes everything, so that each test begins with an empty file. */
export async function emptyCardsDatabase(): Promise<void> {
  const database = await getDatabase();
  await database.exec("DELETE FROM decks; DELETE FROM drafts; DELETE FROM action_log");
}
