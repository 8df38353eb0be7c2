/**
 * Holds the words and limits that the rooms contract knows. The arrays serve twice: the readers
 * test answers against them, and the types are derived from them, so a new word widens both at
 * once.
 */
export const ROOM_PHASES = ["upcoming", "lobby", "focus", "break", "ended"] as const;
export const ROOM_ROLES = ["owner", "moderator", "member", "guest", "pending", "banned"] as const;
export const ROOM_ACCESS = ["open", "approval"] as const;
/**
 * Each name here becomes a field of the counts on a table and in a break.
 */
export const ROOM_REACTIONS = ["heart", "sparkle", "fire", "clap", "tea"] as const;
export const TASK_PRESETS = ["review", "write", "read", "solve", "memorize", "work"] as const;
export const ROOM_OUTCOMES = ["done", "progress"] as const;
export const SUPPORTED_SCHEDULE_KINDS = ["once", "weekly", "interval"] as const;
export const PRESENCE_MODES = ["together", "room"] as const;
export const PRESENCE_STATES = ["focus", "away", "break"] as const;

export type RoomRole = (typeof ROOM_ROLES)[number];
export type RoomAccess = (typeof ROOM_ACCESS)[number];
export type RoomReaction = (typeof ROOM_REACTIONS)[number];
export type TaskPreset = (typeof TASK_PRESETS)[number];
export type RoomOutcome = (typeof ROOM_OUTCOMES)[number];
export type PresenceMode = (typeof PRESENCE_MODES)[number];
export type PresenceState = (typeof PRESENCE_STATES)[number];
/**
 * Solo exists in this type only; `PRESENCE_MODES` does not list it.
 */
export type LakeModeName = "solo" | PresenceMode;
export type ReportReason = "spam" | "abuse" | "sexual" | "hate" | "impersonation" | "other";

/**
 * Cheers are sent as numbers below this, so lowering it makes answers with higher ones fail.
 */
export const CHEER_PHRASE_COUNT = 20;
export const LAKE_LIGHT_COUNT = 8;
export const PRESET_INTENTION_MAX = 4;

// Limits of what the user types. Answers may carry longer texts.
export const TASK_TEXT_MAX = 60;
export const CLOSING_LINE_MAX = 120;
/**
 * The room view reads announcements of up to 200 characters.
 */
export const ANNOUNCEMENT_MAX = 120;
