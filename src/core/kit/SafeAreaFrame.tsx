import { StyleSheet, View, type ViewProps } from "react-native";
import { type Edge, useSafeAreaInsets } from "react-native-safe-area-context";

interface Props extends ViewProps {
  edges?: readonly Edge[];
}

const allEdges: readonly Edge[] = ["top", "right", "bottom", "left"];

/** Keeps its content out of the system's bars; its padding belongs to the insets alone. */
export function SafeAreaFrame({ edges = allEdges, style, ...rest }: Props) {
  const insets = useSafeAreaInsets();
  const inset = (edge: Edge) => (edges.includes(edge) ? insets[edge] : 0);
  return (
    <View
      {...rest}
      style={[
        // Flattened, so that a shorthand padding can't win over a single side in a browser.
        StyleSheet.flatten(style),
        {
          paddingTop: inset("top"),
          paddingRight: inset("right"),
          paddingBottom: inset("bottom"),
          paddingLeft: inset("left"),
        },
      ]}
    />
  );
}
