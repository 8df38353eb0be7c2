/**
 * A new face of a map that is changed in place. Whoever compares identities sees a change, and
 * an answer does not have to copy the schedules of 50,000 cards.
 */
export function faceOf<K, V>(map: ReadonlyMap<K, V>): ReadonlyMap<K, V> {
  return {
    get size() {
      return map.size;
    },
    get: (key) => map.get(key),
    has: (key) => map.has(key),
    forEach: (visit, self) => map.forEach((value, key) => visit.call(self, value, key, map)),
    keys: () => map.keys(),
    values: () => map.values(),
    entries: () => map.entries(),
    [Symbol.iterator]: () => map[Symbol.iterator](),
  };
}
