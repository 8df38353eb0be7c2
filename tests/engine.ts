// Takes from Node.js what the phone's engine lacks, so that a call fails here as it would there.
const typedArray = Object.getPrototypeOf(Uint8Array.prototype) as object;
const iterator = Object.getPrototypeOf(Object.getPrototypeOf([].values())) as object;
const INTL_OF_THE_PHONE = ["Collator", "DateTimeFormat", "NumberFormat", "getCanonicalLocales"];

const missing: [owner: object, names: string[]][] = [
  [Array.prototype, ["toSorted"]],
  [typedArray, ["toSorted", "toReversed", "with"]],
  [ArrayBuffer.prototype, ["resize"]],
  [Intl, Object.getOwnPropertyNames(Intl).filter((name) => !INTL_OF_THE_PHONE.includes(name))],
  // These come with later versions of Node.js.
  [Object, ["groupBy"]],
  [Map, ["groupBy"]],
  [Array, ["fromAsync"]],
  [iterator, Object.getOwnPropertyNames(iterator)],
];

for (const [owner, names] of missing) for (const name of names) Reflect.deleteProperty(owner, name);
