/*
 * Runs successive readings of a lake through buildLakeScene and checks who keeps which slot, then
 * checks arrivals, waves and colours against worked numbers. One geometry serves all the scenes,
 * so slots can be compared between them. The seat tests depend on inRoom handing the last scene's
 * assignment and seats to the next call, since nothing else carries them over.
 */
import { buildLakeGeometry } from "@/rooms/geometry/buildLakeGeometry";
import { assignNearSlots, NO_SEATING } from "./assignNearSlots";
import { buildLakeScene, type LakeScene } from "./buildLakeScene";
import { entranceArrivals } from "./entranceArrivals";
import { lakeLightLook } from "./lakeLightLook";
import { testPerson, testRoom, testView } from "./testLake";
import { waveDelay, waveReach } from "./waveTimes";

const geometry = buildLakeGeometry({ frame: { width: 390, height: 844 }, roomName: "المساء" });
const people = (pids: string) => [...pids].map((pid) => testPerson(pid));

function inRoom(pids: string, before?: LakeScene) {
  const view = testView(people(pids), { room: testRoom() });
  return buildLakeScene({
    view,
    mode: "room",
    geometry,
    previous: before?.assignment ?? NO_SEATING,
    seats: before?.seats,
  });
}

test("another order moves nobody, and whoever comes back finds their seat", () => {
  const first = inRoom("abc");
  expect(inRoom("cab", first).assignment).toEqual(first.assignment);
  // b is gone for two readings, so the previous assignment no longer knows it and only seats can
  // lead it back. d arrives meanwhile and must not end up in b's place.
  const back = inRoom("dcba", inRoom("cad", inRoom("ca", first)));
  for (const pid of "abc") expect(back.assignment.get(pid)).toBe(first.assignment.get(pid));
});

test("those who have a place keep it when more come than fit", () => {
  const together = (pids: string, previous = NO_SEATING) =>
    buildLakeScene({ view: testView(people(pids)), mode: "together", geometry, previous });
  const full = together("abcdef");
  // Six is the limit in this mode. x and y head the list, so being named first must not win a
  // place from a holder.
  expect(together("xyabcdef", full.assignment).assignment).toEqual(full.assignment);
});

test("seats come first, then fresh places, then those just left", () => {
  const slots = (ids: string) => [...ids].map((id) => ({ id, x: 0, y: 0, depth: 1, size: 30 }));
  const previous = new Map([
    ["1", "b"],
    ["9", "c"],
  ]);
  const seats = new Map([["2", "d"]]);
  // 1 keeps b from the last reading, 2 goes to its remembered d, and 3 gets the fresh a, not c,
  // which 9 has just left.
  expect(Object.fromEntries(assignNearSlots(people("123"), slots("abcd"), previous, 8, { seats }))).toEqual({
    1: "b",
    2: "d",
    3: "a",
  });
  // No fresh slot is offered: c, just left by 9, is taken before d, which is remembered for the
  // absent 2, although d is listed first.
  expect(assignNearSlots(people("3"), slots("dc"), previous, 8, { seats }).get("3")).toBe("c");
});

test("traces show only on an empty lake: the labelled on the water, the rest from the horizon's end", () => {
  const traces = { finished24h: 4, recent: [] };
  const scene = (pids: string) =>
    buildLakeScene({
      view: testView(people(pids), { traces }),
      mode: "together",
      geometry,
      previous: NO_SEATING,
      traceLabels: ["أ", "ب"],
    });
  expect(scene("").traces.map(({ slot, label }) => label ?? slot)).toEqual([
    "أ",
    "ب",
    geometry.horizon.at(-1),
    geometry.horizon.at(-2),
  ]);
  expect(scene("a").traces).toEqual([]);
});

test("at an entrance the first person leads and the others follow in turn", () => {
  const arrivals = entranceArrivals(inRoom("abc").near, "together", geometry.transform, null, "c");
  expect([...arrivals].map(([pid, { delay, duration }]) => [pid, delay, duration])).toEqual([
    ["c", 200, 650],
    ["a", 310, 1100],
    ["b", 420, 1100],
  ]);
});

test("a wave touches a light when its flat ring passes it", () => {
  const origin = { x: 0, y: 0 };
  // 500 + 24 would be 524, but the reach is capped at 1.3 × 300 = 390.
  expect(waveReach(origin, [{ x: 500, y: 0 }], 300)).toBe(390);
  // A reach of 82 leaves 64 after the start radius of 18. The y distance 20 counts as 20 / 0.4 =
  // 50, so its share is 32 / 64 and its delay 600 + 900. The other two are clamped to the ends.
  expect(
    [
      { x: 10, y: 0 },
      { x: 0, y: 20 },
      { x: 400, y: 0 },
    ].map((light) => waveDelay(origin, light, 82)),
  ).toEqual([600, 1500, 2400]);
});

// Light 11 wraps round to index 3. In a room of tint 0, lights 3 and 4 lean fully to orange and to
// cream, which shifts each channel by a tenth: green goes from 193 to 189 or to 198.
test.each([
  [11, null, "#FFE08C", "#E9C056"],
  [3, 0, "#FFBD5B", "#EB9A3E"],
  [4, 0, "#FFC66B", "#EBA34E"],
])("light %i in room %p has its colours", (light, tint, color, haloDark) => {
  expect(lakeLightLook(light, tint)).toMatchObject({ color, haloDark });
});
