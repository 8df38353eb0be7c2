/**
 * One shared record through which a test sets availability and counts the requests that succeeded.
 */
export const storeReview = { isAvailable: true, requests: 0 };

export async function canRequestStoreReview(): Promise<boolean> {
  return storeReview.isAvailable;
}

export async function requestStoreReview(): Promise<void> {
  if (!storeReview.isAvailable) throw new Error("Store review is unavailable");
  storeReview.requests += 1;
}
