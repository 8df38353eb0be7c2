import { createContext, use, useEffect, useRef } from "react";
import { View, type ViewProps } from "react-native";

/** The groups inside one keyboard-aware scroll view. */
export const RevealGroupsContext = createContext<Set<View> | null>(null);

/** Its content is scrolled into view as a whole when a field in it has focus and there is room. */
export function KeyboardRevealGroup(props: ViewProps) {
  const groups = use(RevealGroupsContext);
  const view = useRef<View>(null);
  useEffect(() => {
    const group = view.current;
    if (!groups || !group) return;
    groups.add(group);
    return () => void groups.delete(group);
  }, [groups]);
  return <View {...props} ref={view} collapsable={false} />;
}
