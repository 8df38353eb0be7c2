/**
 * Holds argument declarations that several command tables reuse. A table that needs a stricter one
 * spreads it into a new object, as planning.move does to make DATE required, which leaves the
 * shared one unchanged.
 */
export const DATE = { meaning: "YYYY-MM-DD; resolve relative dates from context.today." } as const;
export const TIME = { meaning: "Local minute 0..1439; 17:30=1050.", min: 0, max: 1439 } as const;
export const ITEM_ID = { meaning: "Existing context/lookup id; never invent.", required: true } as const;
export const ON = { meaning: "true to turn on, false to turn off.", required: true } as const;

/**
 * All optional here; timer.configure makes minutes required itself.
 */
export const RECIPE = {
  minutes: { meaning: "Focus min/round.", min: 1, max: 120 },
  breakMinutes: { meaning: "Between-round break min (default5).", min: 1, max: 30 },
  longBreakMinutes: { meaning: "Final break min (default15;0=none).", min: 0, max: 60 },
  rounds: { meaning: "Focus rounds (default 1).", min: 1, max: 8 },
} as const;
