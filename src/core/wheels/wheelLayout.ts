export interface WheelLayout {
  itemHeight: number;
  /** Odd, so that the middle row can hold the chosen value. */
  visibleItems: 1 | 3 | 5;
  wheelHeight: number;
  /** Empty above the first and below the last value, so that both reach the middle. */
  contentPadding: number;
}

export function getWheelLayout(fontScale: number, height: number, headerHeight = 0): WheelLayout {
  const scale = Math.max(1, fontScale);
  const itemHeight = Math.ceil(Math.max(48, 34 * scale + 14));
  const room = Math.max(0, height - 96 - Math.max(48 * scale, headerHeight));
  const freeRows = Math.floor(room / itemHeight);
  const visibleItems = freeRows >= 5 ? 5 : freeRows >= 3 ? 3 : 1;
  return {
    itemHeight,
    visibleItems,
    wheelHeight: itemHeight * visibleItems,
    contentPadding: (itemHeight * (visibleItems - 1)) / 2,
  };
}
