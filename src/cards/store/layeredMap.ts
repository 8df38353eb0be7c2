/** A map that never changes. What is made of it shares its large part. */
export interface LayeredMap<K, V> extends ReadonlyMap<K, V> {
  with(key: K, value: V): LayeredMap<K, V>;
  without(keys: Iterable<K>): LayeredMap<K, V>;
}

/** The newer entries are copied at each change, so they are few. */
const MAX_NEWER = 128;

/** So that an answer does not have to copy the schedules of 50,000 cards. */
export function layeredMap<K, V extends object>(
  base: ReadonlyMap<K, V>,
  newer: ReadonlyMap<K, V> = new Map(),
): LayeredMap<K, V> {
  function copy(): Map<K, V> {
    const all = new Map(base);
    newer.forEach((value, key) => all.set(key, value));
    return all;
  }
  const map: LayeredMap<K, V> = {
    with: (key, value) =>
      newer.size < MAX_NEWER
        ? layeredMap(base, new Map(newer).set(key, value))
        : layeredMap(copy().set(key, value)),
    without(keys) {
      const rest = copy();
      for (const key of keys) rest.delete(key);
      return layeredMap(rest);
    },
    get size() {
      return base.size + [...newer.keys()].filter((key) => !base.has(key)).length;
    },
    get: (key) => newer.get(key) ?? base.get(key),
    has: (key) => newer.has(key) || base.has(key),
    forEach(visit) {
      base.forEach((value, key) => visit(newer.get(key) ?? value, key, map));
      newer.forEach((value, key) => {
        if (!base.has(key)) visit(value, key, map);
      });
    },
    keys: () => copy().keys(),
    values: () => copy().values(),
    entries: () => copy().entries(),
    [Symbol.iterator]: () => copy()[Symbol.iterator](),
  };
  return map;
}
