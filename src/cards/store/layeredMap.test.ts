/*
 * Puts a layered map and a plain `Map` through the same 600 changes and checks that states kept on
 * the way still match the copies taken then.
 */
import { layeredMap } from "./layeredMap";

test("each state of it holds what a copy made at that moment holds", () => {
  const plain = new Map(Array.from({ length: 100 }, (_, key) => [key, { at: -1 }]));
  let layered = layeredMap(new Map(plain));
  const states: [typeof layered, typeof plain][] = [];
  for (let at = 0; at < 600; at += 1) {
    // Old and new keys in turn, and more of them than one layer takes.
    const key = (at * 37) % 400;
    // True at steps 50, 250 and 450. The first and last remove key 250, which is absent, and the
    // middle one removes key 50, which is there.
    const isRemoved = at % 200 === 50;
    if (isRemoved) plain.delete(key);
    else plain.set(key, { at });
    layered = isRemoved ? layered.without([key]) : layered.with(key, { at });
    if (at % 25 === 0) states.push([layered, new Map(plain)]);
  }
  for (const [state, copy] of states) {
    const visited: unknown[] = [];
    state.forEach((value, key) => visited.push([key, value]));
    const read = [...copy.keys()].map((key) => [key, state.get(key)]);
    const expected = [...copy];
    expect([state.size, [...state], visited, read]).toEqual([copy.size, expected, expected, expected]);
    // Key 399 is first set at step 227, so the earlier states must report it as missing.
    expect([state.has(399), state.get(399)]).toEqual([copy.has(399), copy.get(399)]);
  }
});
