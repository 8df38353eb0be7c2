/** What the companion can explain, and how many seconds each explanation takes. */
export const HELP_CUE_SECONDS = {
  onboarding_welcome_wyla: 23.9,
  general_choose_help_topic: 10.919,
  general_talk_invite: 4.4,
  smart_wyla_focus_tip: 7.7,
  focus_empty_intention: 23.9,
  focus_ready_to_start: 21.6,
  focus_session_paused: 17.633,
  focus_session_completed: 19.226,
  focus_timer_and_goal: 18.599,
  plan_daily_overview: 15.961,
  plan_past_incomplete: 16.431,
  plan_add_edit_intention: 18.051,
  habits_setup_guide: 19.879,
  habits_balance_calendar: 19.331,
  env_sounds_ambiance: 18.129,
  env_focus_protection: 34.3,
  history_focus_overview: 18.207,
  library_overview: 13.479,
  readiness_overview: 11.5,
} as const;

/**
 * Derived from the table above, so an entry added there is a valid cue at once; helpClip then
 * needs a transcript under the same key.
 */
export type WylaHelpCue = keyof typeof HELP_CUE_SECONDS;
export const WYLA_HELP_CUES = Object.keys(HELP_CUE_SECONDS) as WylaHelpCue[];

/** These have no explanation: their help leads straight to the chat. */
export const WYLA_CHAT_TOPICS = ["cards_chat"] as const;
export type WylaHelpTopic = WylaHelpCue | (typeof WYLA_CHAT_TOPICS)[number];

export function isWylaHelpCue(topic: string | null | undefined): topic is WylaHelpCue {
  // Compares with the listed keys instead of using `in`, so an inherited name such as "toString"
  // is not taken for a cue. Null and undefined match nothing.
  return WYLA_HELP_CUES.some((cue) => cue === topic);
}

export function isWylaChatTopic(
  topic: string | null | undefined,
): topic is (typeof WYLA_CHAT_TOPICS)[number] {
  return WYLA_CHAT_TOPICS.some((chatTopic) => chatTopic === topic);
}

/** Null for what he can't help with. */
export function validHelpTopic(topic: string | null | undefined, canChat: boolean): WylaHelpTopic | null {
  // "library_overview" passes either way, while "cards_chat" passes only with canChat and
  // otherwise gives null.
  return isWylaHelpCue(topic) || (canChat && isWylaChatTopic(topic)) ? topic : null;
}

/**
 * The underscore is part of the match, and no prefix begins another, so the order of the entries
 * does not matter.
 */
const PAGES = {
  plan_: "planning",
  habits_: "habits",
  focus_: "timer",
  history_: "stats",
  library_: "library",
  env_: "settings",
  cards_: "cards",
} as const;

export type WylaPage = (typeof PAGES)[keyof typeof PAGES] | "other";

export function wylaPageOf(topic: string): WylaPage {
  // "plan_daily_overview" gives "planning"; "readiness_overview" and "general_talk_invite" match
  // no prefix and give "other".
  return Object.entries(PAGES).find(([start]) => topic.startsWith(start))?.[1] ?? "other";
}
