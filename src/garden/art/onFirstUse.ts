/** An object whose fields are made when they are first read: a start must not pay for a thousand pictures. */
export function onFirstUse<Key extends string, Value>(makers: Record<Key, () => Value>): Record<Key, Value> {
  const fields = {} as Record<Key, Value>;
  for (const key of Object.keys(makers) as Key[]) {
    let made: Value | undefined;
    Object.defineProperty(fields, key, { enumerable: true, get: () => (made ??= makers[key]()) });
  }
  return fields;
}
