/*
 * Checks the contract parsers from outside: which path a bad answer is reported under, and how
 * unknown words are repaired. The first test runs many parsers over spoiled answers; the second
 * parses a lake answer that must survive its unknown words.
 */
import { parseConfig } from "./config";
import { type ContractDrift, setContractDriftListener } from "./contractDrift";
import { parseLakeView } from "./lake";
import { parseIdentity, parseProfile } from "./profile";
import { parseRoomView } from "./roomView";
import { parseSceneRef } from "./scene";
import { parseSchedule } from "./schedule";
import { parseBreak, parseTable } from "./table";

const aura = { adjective: 1, palette: 1, rim: 1, symbol: 1 };
const person = { light: 0, minutes: 1, pid: "ls_abcdefgh", state: "focus", title: "سلمى" };
/**
 * The lake, the person and the room are good as they stand; the cases spread them and spoil what
 * they test.
 */
const lake = {
  self: {},
  horizon: { count: 0, density: 0 },
  traces: { finished24h: 0, recent: [] },
  near: [],
  serverNow: 1,
  totalNow: 0,
};
const room = {
  access: "open",
  big: false,
  code: "ABC234",
  locked: false,
  memberCount: 1,
  name: "غرفة",
  role: "owner",
};
const hall = { cheers: [], count: 0, reactions: {}, tables: 0 };
const phase = { endsAt: 1, kind: "focus", round: 1, startsAt: 1 };

// Each row holds the expected path, the parser and the answer. Fields are tested in written order,
// so an answer has to be good only up to the one named: `{ reactions: { fire: -1 } }` fails at
// `break.cheers`, because the cheers are read before the counts.
test.each<[string, (value: unknown) => unknown, unknown]>([
  ["profile.hideName", parseProfile, { aura, customName: null, hideName: null }],
  ["identity.token", parseIdentity, { token: "fr_short" }],
  ["schedule.offsetMinutes", parseSchedule, { kind: "interval", everyMinutes: 60, offsetMinutes: 60 }],
  ["scene.color", parseSceneRef, { imageUrl: "http://127.0.0.1/a.png" }],
  ["scene.imageUrl", parseSceneRef, { imageUrl: "http://example.org/a.png" }],
  ["config.shareBaseUrl", parseConfig, { shareBaseUrl: "https://example.org/rooms" }],
  ["room", parseRoomView, {}],
  ["next", parseRoomView, { room: {} }],
  ["room.access", parseRoomView, { room: {}, next: null }],
  ["break.reactions", parseBreak, {}],
  ["break.cheers", parseBreak, { reactions: { fire: -1 } }],
  ["table.phase.kind", parseTable, { hall, phase: { ...phase, kind: "paused" } }],
  ["table.seats[0].signal", parseTable, { hall, phase, preview: false, seats: [{ signal: [] }] }],
  ["lake.traces", parseLakeView, { ...lake, glows: 1, traces: null }],
  ["lake.near[1].light", parseLakeView, { ...lake, near: [person, { ...person, light: 8 }] }],
  ["lake.room.goal", parseLakeView, { ...lake, room: { goal: 1 } }],
  ["lake.room.daily.days", parseLakeView, { ...lake, room: { ...room, daily: { days: [1, 1] } } }],
  ["lake.room.requestsCount", parseLakeView, { ...lake, room: { ...room, requestsCount: null } }],
  ["lake.totalNow", parseLakeView, { ...lake, totalNow: "3" }],
])("an answer fails at %s", (path, parse, answer) => {
  // Only the path is compared, so a wrong type and an unknown word count alike.
  expect(() => parse(answer)).toThrow(expect.objectContaining({ path }));
});

test("unknown words are repaired and reported, whatever the listener does", () => {
  const heard: ContractDrift[] = [];
  // The listener throws on every call, so the view comes back only if reporting a drift cannot
  // stop the parsing.
  setContractDriftListener((drift) => {
    heard.push(drift);
    throw new Error("deaf");
  });
  const view = parseLakeView({
    ...lake,
    near: [{ ...person, state: "asleep" }, person],
    room: { ...room, role: "admin" },
  });
  // One neighbour of the two is left, and the absent `glows` and `requestsCount` have their
  // defaults.
  expect(view).toMatchObject({
    glows: [],
    near: [{ host: false }],
    room: { role: "guest", requestsCount: 0 },
  });
  // Repairs are heard in reading order. A replaced word is reported itself, a dropped item only by
  // its type.
  expect(heard).toEqual([
    { path: "lake.near[0].state", repair: "dropped", value: "object" },
    { path: "lake.room.role", repair: "replaced", value: "admin" },
  ]);
});
