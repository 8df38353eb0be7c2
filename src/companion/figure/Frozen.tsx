import { type ReactNode, useState } from "react";

interface Props<T> {
  isFrozen: boolean;
  value: T;
  children(shown: T): ReactNode;
}

/** While frozen, it goes on drawing the value that it had last. */
export function Frozen<T>({ isFrozen, value, children }: Props<T>) {
  const [last, setLast] = useState({ value });
  if (!isFrozen && last.value !== value) setLast({ value });
  return children(isFrozen ? last.value : value);
}
