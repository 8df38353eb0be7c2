/** Android writes a value above 2 MB and can never read it again. */
export const MAX_STORED_BYTES = 1_900_000;

/** The size of the value's JSON text. */
export const bytesOf = (value: unknown) => new TextEncoder().encode(JSON.stringify(value)).length;
