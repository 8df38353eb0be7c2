import type { ComponentProps } from "react";
import { useTextFit } from "@/platform/view/useTextFit";
import { AppText } from "./AppText";

type Props = Omit<
  ComponentProps<typeof AppText>,
  "id" | "onLayout" | "numberOfLines" | "adjustsFontSizeToFit"
>;

/** One line that shrinks before it is cut. `adjustsFontSizeToFit` alone does nothing in a browser. */
export function FittedText({ minimumFontScale = 0.7, ...rest }: Props) {
  return <AppText {...rest} {...useTextFit(minimumFontScale)} numberOfLines={1} />;
}
