/** The question how an intention went, open since its focus session was closed. */
export interface PendingIntentionReview {
  intention: string;
  pathId: string;
  sessionId: string;
  closedAt: number;
}
