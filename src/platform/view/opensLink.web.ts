import type { TextProps } from "react-native";

/** A real link: the keyboard reaches it, and the browser can copy its address. */
export function opensLink(address: string): TextProps {
  return { href: address, hrefAttrs: { rel: "noopener noreferrer", target: "_blank" } } as TextProps;
}
