import { useState } from "react";
import type { NativeScrollEvent, NativeSyntheticEvent } from "react-native";

/** A vault has no limit, and its lists lie in scroll views of others: they are drawn page by page. */
export function useRowPages(pageSize: number) {
  const [rowCount, setRowCount] = useState(pageSize);
  const showMore = () => setRowCount(rowCount + pageSize);
  return {
    rowCount,
    showMore,
    followScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>, total: number) {
      const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
      const isNearEnd = contentSize.height - contentOffset.y < 2 * layoutMeasurement.height;
      if (isNearEnd && rowCount < total) showMore();
    },
  };
}
