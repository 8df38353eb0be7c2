/**
 * A browser has no store review: the question answers false, a request rejects.
 */
export async function canRequestStoreReview(): Promise<boolean> {
  return false;
}

export async function requestStoreReview(): Promise<void> {
  throw new Error("Store review is unavailable");
}
