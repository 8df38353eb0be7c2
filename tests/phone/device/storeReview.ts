export const store = { reviewRequests: 0 };

/** A phone with the store on it, which never tells whether its dialog showed. */
export const storeReviewModule = {
  isAvailableAsync: async () => true,
  requestReview: async () => void (store.reviewRequests += 1),
};
