/** `context` names the members of a request's context that hold the group's state. */
export const WYLA_GROUPS = {
  answers: {
    summary: "Long written answers and multiple-choice quizzes in the chat.",
    context: [],
  },
  audio: {
    summary: "Ambient sounds, Quran radio, and meditation or library playback.",
    context: ["app.audio", "app.stations", "app.content"],
  },
  cards: {
    summary:
      "Optional review cards: today and free practice, daily reminder, drafts, improvements, explanations and recitation grades.",
    context: ["cards"],
  },
  exercises: {
    summary: "Start a Readiness exercise: breathing, quick readiness or the visual focus minute.",
    context: [],
  },
  habits: {
    summary: "Habits: create, edit, record a day, delete.",
    context: ["app.habits"],
  },
  ideas: {
    summary:
      "Saved thoughts: one manual list backed by the Wyla holder and Readiness vault; save, transfer or remove.",
    context: ["app.vault", "app.parked", "parked"],
  },
  memory: {
    summary: "Short preferences the user asked Wyla to remember.",
    context: ["memory"],
  },
  navigate: {
    summary: "Open a page of the app.",
    context: ["app.destinations"],
  },
  planning: {
    summary: "Intentions in the plan: add, edit, move, complete, delete, repeat.",
    context: ["app.planning"],
  },
  settings: {
    summary: "App, alert, prayer, reminder, atmosphere, focus goal, recall and Wyla settings.",
    context: ["app.settings", "app.reminder", "app.prayer", "app.goal", "app.recall", "app.atmospheres"],
  },
  stats: {
    summary: "Read recorded focus time, sessions, streaks and habit progress (read-only).",
    context: [],
  },
  timer: {
    summary: "The focus timer: recipe, start, pause, resume, extend, end, intention.",
    context: ["timer", "lastSession"],
  },
} as const;

/**
 * Derived from the keys, so a new group joins the type as soon as it is in the table.
 * buildManifest sends every entry, whether or not a command or lookup names it, and sorts by id,
 * so the order above has no effect on the manifest. It also copies each context into a new array.
 * An empty context means that no member of the request holds the group's state, as for answers,
 * exercises and stats.
 */
export type WylaGroupId = keyof typeof WYLA_GROUPS;
