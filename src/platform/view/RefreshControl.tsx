import { RefreshControl as NativeRefreshControl, type ViewProps } from "react-native";

/** A list adds `children` and `style` by itself. */
export interface RefreshControlProps extends Pick<ViewProps, "children" | "style"> {
  refreshing: boolean;
  onRefresh: () => void;
  color: string;
  backgroundColor: string;
}

/** For a list's `refreshControl`: a drag down from its top refreshes. */
export function RefreshControl({ color, backgroundColor, ...rest }: RefreshControlProps) {
  return (
    <NativeRefreshControl
      {...rest}
      colors={[color]}
      progressBackgroundColor={backgroundColor}
      tintColor={color}
    />
  );
}
