/*
 * Passes a settings group through and turns `flush` into a style without top margin; callers
 * cannot set another style.
 */
import type { ComponentProps } from "react";
import { SettingsGroup } from "@/core/kit/SettingsRow";
import { layout } from "./layout";

interface Props extends Pick<ComponentProps<typeof SettingsGroup>, "label" | "footer" | "children"> {
  /** Without room of its own above it. */
  flush?: boolean;
}

export function RowsGroup({ flush = false, ...rest }: Props) {
  return <SettingsGroup {...rest} style={flush && layout.flush} />;
}
