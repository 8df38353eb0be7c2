/*
 * These tests run a focus round to its end and then answer the question about its intention. They
 * check the answer in three places: the returned boolean, the closure state, and the status in
 * `intention_paths`. Some open a second store on the same storage to see what outlasts a restart.
 */
import { openDatabase } from "@/platform/database.fake";
import { focusOn, openStore, settle } from "./testStore";

/**
 * Finishing the 1500 second round is what puts the review into the state. Throwing without one
 * stops the test there and narrows the type for the callers.
 */
async function finishFocus(text = "رياضيات") {
  const store = await openStore();
  store.beginSession(focusOn(text));
  store.finishActiveFocusRound(1500, true);
  const review = store.state().pendingIntentionReview;
  if (!review) throw new Error("No review");
  return { store, review };
}

/**
 * The wait comes first because path writes go through a queue; reading at once could show the old
 * status.
 */
async function readPath(id: string) {
  await settle();
  return (await openDatabase("intentions-v1.db")).first("SELECT status FROM intention_paths WHERE id = ?", [
    id,
  ]);
}

test("an answered intention can still be kept, and closing leaves it so", async () => {
  const { store, review } = await finishFocus();
  expect(await store.resolveIntentionReview(review, false)).toBe(true);
  // The first answer removed the pending review and no session runs, so the same review may be
  // answered again.
  expect(await store.resolveIntentionReview(review, true)).toBe(true);
  expect(await readPath(review.pathId)).toEqual({ status: "ongoing" });
  const reopened = await openStore();
  expect(reopened.intentionContinuation).toMatchObject({ intention: "رياضيات", pathId: review.pathId });
  expect(reopened.pendingIntentionReview).toBeNull();
});

test("a late answer does not touch a newer intention", async () => {
  const { store, review } = await finishFocus();
  // With a session running, the old review is neither pending nor open to another answer.
  store.beginSession(focusOn("قراءة"));
  expect(await store.resolveIntentionReview(review, true)).toBe(false);
  expect(await store.completePendingIntentionReview(review)).toBe(false);
  store.finishActiveFocusRound(1500, true);
  // Now a review is pending again, but its ids are those of the second intention, so the old one
  // is still refused.
  expect(await store.resolveIntentionReview(review, true)).toBe(false);
  expect(store.state().pendingIntentionReview?.intention).toBe("قراءة");
  expect(await readPath(review.pathId)).toEqual({ status: "undecided" });
});

test("a completion is saved at once after the end, and can be undone", async () => {
  const { store, review } = await finishFocus();
  expect(await store.completePendingIntentionReview(review)).toBe(true);
  expect(await readPath(review.pathId)).toEqual({ status: "completed" });
  await store.restorePendingIntentionReview(review);
  expect(await readPath(review.pathId)).toEqual({ status: "undecided" });
  expect((await openStore()).pendingIntentionReview).toEqual(review);
});

test("an intention that is resumed is no longer offered", async () => {
  const { store, review } = await finishFocus();
  await store.resolveIntentionReview(review, true);
  // An unrelated session leaves the continuation in place; only resuming its own path takes it
  // away.
  store.beginSession(focusOn("قراءة"));
  store.finalizeActiveFocusCycle();
  expect(store.state().intentionContinuation?.pathId).toBe(review.pathId);
  store.beginSession({ ...focusOn("رياضيات"), resumeIntentionPathId: review.pathId });
  expect(store.state().intentionContinuation).toBeNull();
});
