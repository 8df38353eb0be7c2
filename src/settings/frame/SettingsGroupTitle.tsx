import type { PropsWithChildren } from "react";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { space } from "@/core/look/theme";

const spacing = { marginBottom: space.stack - 4, marginTop: space.section };

/** The heading of a group that is no card of rows. */
export function SettingsGroupTitle({ children }: PropsWithChildren) {
  return <SectionLabel style={spacing}>{children}</SectionLabel>;
}
