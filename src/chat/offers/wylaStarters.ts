/**
 * Chooses which starters the chat offers. wylaMoment reduces the view, page and round to a single
 * moment; wylaStarters looks up the ordered keys for that moment, drops those whose condition
 * fails, fills in the rest from the table of tools and cuts the list to its limit. Both are pure
 * functions, so the same setting and means give the same list.
 */
const PAGE_MOMENTS = ["planning", "habits", "timer", "stats", "cards"] as const;

export type WylaMoment = "focusRound" | "break" | "ready" | (typeof PAGE_MOMENTS)[number] | "other";
export type StarterKind = "encourage" | "park" | "image" | "thoughts" | "prompt" | "cards";
export type StarterKey = keyof typeof TOOLS;

export interface StarterTool {
  key: StarterKey;
  /** What a press does. */
  kind: StarterKind;
  icon: string;
  /** It sends nothing to the service. */
  free: boolean;
}

export const MAX_STARTERS = 3;
/** After the quick tools. */
export const MAX_ROUND_STARTERS = 2;
/**
 * These kinds are put first during a round and aren't counted against its limit.
 */
export const QUICK_TOOL_KINDS: readonly StarterKind[] = ["park", "encourage"];

/**
 * The keys of this table are the type StarterKey, so a tool has to be entered here before a moment
 * can name it. The const assertion keeps each kind a literal that fits StarterKind.
 */
const TOOLS = {
  encourage: { kind: "encourage", icon: "hand-heart-outline", free: true },
  park: { kind: "park", icon: "lightbulb-outline", free: true },
  image: { kind: "image", icon: "camera-outline", free: false },
  thoughts: { kind: "thoughts", icon: "lightbulb-on-outline", free: true },
  nextRound: { kind: "prompt", icon: "compass-outline", free: false },
  writeIntention: { kind: "prompt", icon: "pencil-outline", free: false },
  addIntention: { kind: "prompt", icon: "calendar-plus", free: false },
  prioritize: { kind: "prompt", icon: "sort-variant", free: false },
  carryOver: { kind: "prompt", icon: "calendar-arrow-right", free: false },
  newHabit: { kind: "prompt", icon: "sprout-outline", free: false },
  week: { kind: "prompt", icon: "chart-line", free: false },
  habitsProgress: { kind: "prompt", icon: "chart-donut", free: false },
  cardsFromLesson: { kind: "cards", icon: "cards-outline", free: false },
  quizMe: { kind: "prompt", icon: "clipboard-check-outline", free: false },
  addExam: { kind: "prompt", icon: "school-outline", free: false },
} as const;

interface Setting {
  /** The chat serves the focus view. */
  focus: boolean;
  page?: string | null;
  round?: { phase: string; status: string } | null;
}

/**
 * Outside the focus view the page alone decides and the round is ignored; within it the page is
 * ignored. A break counts as one whatever its status, so an idle short break is still "break",
 * while an idle focus round is "ready".
 */
export function wylaMoment({ focus, page, round }: Setting): WylaMoment {
  // A page without a moment of its own, such as "library", falls to "other", and so does a missing
  // page.
  if (!focus) return PAGE_MOMENTS.find((moment) => moment === page) ?? "other";
  if (round?.phase === "shortBreak" || round?.phase === "longBreak") return "break";
  return round?.status === "running" || round?.status === "paused" ? "focusRound" : "ready";
}

interface Means {
  canEncourage: boolean;
  parkedCount: number;
  cardsEnabled?: boolean;
}

export function wylaStarters(moment: WylaMoment, means: Means): StarterTool[] {
  const { canEncourage, parkedCount, cardsEnabled = false } = means;
  // Either the key or false, so it can stand in the lists below as it is, and "other" can put
  // newHabit in its place.
  const cards = cardsEnabled && "cardsFromLesson";
  // The order in a list is the order on the screen, and what stands last is cut first. The record
  // type demands a list for every moment, so a new moment doesn't compile without one.
  const keys: Record<WylaMoment, (StarterKey | false)[]> = {
    focusRound: ["park", canEncourage && "encourage", "image", cards],
    break: [parkedCount > 0 && "thoughts", "nextRound"],
    ready: ["image", cards],
    timer: ["writeIntention", "image", cards],
    planning: ["prioritize", "addIntention", "carryOver"],
    habits: ["newHabit", "habitsProgress"],
    stats: ["week", "habitsProgress"],
    cards: ["cardsFromLesson", "quizMe", "addExam"],
    other: ["addIntention", cards || "newHabit", "image"],
  };
  // A false entry becomes an empty array, which flatMap removes, so later tools move up before the
  // limit is applied.
  const tools = keys[moment].flatMap((key): StarterTool[] => (key ? [{ key, ...TOOLS[key] }] : []));
  if (moment !== "focusRound") return tools.slice(0, MAX_STARTERS);
  const isQuick = (tool: StarterTool) => QUICK_TOOL_KINDS.includes(tool.kind);
  // With everything available this gives park and encourage, then image and cardsFromLesson: four
  // tools, more than MAX_STARTERS. Without encouragement and cards, park and image remain.
  return [...tools.filter(isQuick), ...tools.filter((tool) => !isQuick(tool)).slice(0, MAX_ROUND_STARTERS)];
}
