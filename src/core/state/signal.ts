import { useSyncExternalStore } from "react";

export interface ReadonlySignal<T> {
  get(): T;
  subscribe(listener: () => void): () => void;
}

export interface Signal<T> extends ReadonlySignal<T> {
  /** Listeners hear of a value only when it is another one (`Object.is`). */
  set(next: T): void;
  update(change: (current: T) => T): void;
}

export function createSignal<T>(initial: T): Signal<T> {
  let value = initial;
  const listeners = new Set<() => void>();
  function set(next: T) {
    if (Object.is(next, value)) return;
    value = next;
    for (const listener of [...listeners]) listener();
  }
  return {
    get: () => value,
    set,
    update: (change) => set(change(value)),
    subscribe(listener) {
      // A wrapper of its own, so that one function may be subscribed twice.
      const entry = () => listener();
      listeners.add(entry);
      return () => void listeners.delete(entry);
    },
  };
}

/** A part of a signal's value as a signal of its own, for code that takes one. */
export function deriveSignal<T, S>(signal: ReadonlySignal<T>, select: (value: T) => S): ReadonlySignal<S> {
  return { get: () => select(signal.get()), subscribe: signal.subscribe };
}

/** Changes fields of the record that a signal holds. Listeners hear of it only when one gets another value. */
export function changeFields<T extends object>(signal: Signal<T>, change: Partial<T>): void {
  const current = signal.get();
  const fields = Object.keys(change) as (keyof T)[];
  if (fields.some((field) => !Object.is(change[field], current[field])))
    signal.set({ ...current, ...change });
}

const same = <T>(value: T) => value;

/**
 * Draws again only when the selected value changes; pick the narrowest one.
 * The selection must be a stored value or a primitive, never a fresh object.
 */
export function useSignal<T>(signal: ReadonlySignal<T>): T;
export function useSignal<T, S>(signal: ReadonlySignal<T>, select: (value: T) => S): S;
/** For hooks that hand on a choice which their caller may leave out. */
export function useSignal<T>(signal: ReadonlySignal<T>, select?: (value: T) => unknown): unknown;
export function useSignal<T>(signal: ReadonlySignal<T>, select: (value: T) => unknown = same) {
  const read = () => select(signal.get());
  return useSyncExternalStore(signal.subscribe, read, read);
}
