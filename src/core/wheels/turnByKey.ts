/** The keys turn a wheel as they would scroll a list. */
const ROWS_BY_KEY: Record<string, number> = { ArrowUp: -1, ArrowDown: 1, PageUp: -12, PageDown: 12 };

export interface WheelKeyEvent {
  nativeEvent: { key: string };
  preventDefault(): void;
}

/** Turns a wheel from the keyboard in a browser, where the accessibility actions do nothing. */
export function turnByKey(event: WheelKeyEvent, turn: (rows: number) => void): void {
  const rows = ROWS_BY_KEY[event.nativeEvent.key];
  if (rows === undefined) return;
  event.preventDefault();
  turn(rows);
}
