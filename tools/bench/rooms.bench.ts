/*
 * Times the parsing of one lake view with long lists, the longest being the 200 members of a room.
 * The view is built once beforehand, so the figure holds only the parsing.
 */
import { parseLakeView } from "@/rooms/contract/lake";
import { print, time } from "./figures";

const many = (length: number, fields: object) =>
  Array.from({ length }, (_, index) => ({ pid: `ls_person_${index}`, title: "سلمى الحسن", ...fields }));

/**
 * The counts agree with each other: 40 on the horizon and 8 near make `totalNow` 48.
 */
const largest = {
  self: {},
  horizon: { count: 40, density: 5 },
  traces: { finished24h: 5, recent: many(5, { endedAt: 1, minutes: 25 }) },
  glows: many(50, { at: 1 }),
  near: many(8, { light: 1, minutes: 5, state: "focus", intention: "مراجعة الكيمياء" }),
  room: {
    access: "open",
    big: true,
    code: "EXAM26",
    locked: false,
    memberCount: 200,
    name: "غرفة الاختبارات",
    role: "member",
    today: many(200, { focusedSeconds: 1500, lastAt: 1, sessions: 1 }),
  },
  serverNow: 1,
  totalNow: 48,
};

console.log("\nFocus rooms");
print(
  "parsing the largest lake view (aim: 2 ms)",
  `${(await time(51, () => parseLakeView(largest))).toFixed(2)} ms`,
);
