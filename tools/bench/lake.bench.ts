/*
 * Times the building of the lake's geometry and, from it, the scene, for eight people in view and
 * 900 on the horizon of a phone-sized frame. Two layouts are measured, one with five areas to keep
 * clear and one with a strip in front.
 */
import { buildLakeGeometry } from "@/rooms/geometry/buildLakeGeometry";
import { NO_SEATING } from "@/rooms/scene/assignNearSlots";
import { buildLakeScene } from "@/rooms/scene/buildLakeScene";
import { testPerson, testRoom, testView } from "@/rooms/scene/testLake";
import { print, time } from "./figures";

const frame = { width: 390, height: 844 };
const people = [..."abcdefgh"].map((pid) => testPerson(pid));
const view = testView(people, { room: testRoom(), horizon: { count: 900, density: 5 } });
// So crowded that every spare place is tried.
const keepClear = [390, 502, 560, 620, 690].map((y) => ({ x: 70, y, width: 250, height: 52 }));

console.log("\nThe lake: geometry and scene for a full room (aim: 3 ms)");
for (const [name, stage] of [
  ["between the controls", { keepClear, fillsGaps: true }],
  ["round the islet", { front: { x: 0, y: 744, width: 390, height: 40 } }],
] as const) {
  // Geometry is built anew and the seating starts empty in each run, so no places are carried over
  // from the run before.
  const spent = await time(51, () => {
    const geometry = buildLakeGeometry({ frame, roomName: "مذاكرة المساء", ...stage });
    return buildLakeScene({ view, mode: "room", geometry, previous: NO_SEATING });
  });
  print(name, `${spent.toFixed(2)} ms`);
}
