import type { IntentionCategory } from "./categories";
import type { IntentionSessionRecord } from "./session";

export type IntentionPathStatus = "undecided" | "ongoing" | "completed";

/** One intention followed across the sessions spent on it. */
export interface IntentionPath {
  categoryId: string;
  completedAt: number | null;
  createdAt: number;
  id: string;
  nextStep: string | null;
  status: IntentionPathStatus;
  title: string;
  updatedAt: number;
}

/** A path begun by a session takes that session's id. */
export function createIntentionPathId(sessionId: string): string {
  return sessionId;
}

export interface IntentionPathActivity {
  category: IntentionCategory;
  path: IntentionPath;
  /** The focus sessions with time spent, newest first, each with its own category. */
  sessions: (IntentionSessionRecord & { category: IntentionCategory })[];
  totalFocusSeconds: number;
}

/** What planning needs to know of a path that has been focused on. */
export interface PlanningIntentionPath {
  categoryId: string;
  completedAt: number | null;
  firstFocusedAt: number;
  latestFocusedAt: number;
  latestSessionId: string;
  pathId: string;
  status: IntentionPathStatus;
  title: string;
}
