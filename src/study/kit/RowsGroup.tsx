import { Children, type ComponentProps } from "react";
import { SettingsDivider, SettingsGroup } from "@/core/kit/SettingsRow";
import { layout } from "./layout";

interface Props extends Pick<ComponentProps<typeof SettingsGroup>, "label" | "footer" | "children"> {
  /** Without room of its own above it. */
  flush?: boolean;
}

/** Settings rows with dividers between those that are there; without any, nothing. */
export function RowsGroup({ children, flush = false, ...rest }: Props) {
  const rows = Children.toArray(children);
  if (rows.length === 0) return null;
  return (
    <SettingsGroup {...rest} style={flush && layout.flush}>
      {rows.flatMap((row, place) =>
        place === 0 ? [row] : [<SettingsDivider key={`before-${place}`} underIcon />, row],
      )}
    </SettingsGroup>
  );
}
