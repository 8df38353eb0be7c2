import type { TextProps } from "react-native";
import { openLink } from "@/platform/links";

/** Makes a piece of a text a link that leads out of the app. */
export function opensLink(address: string): TextProps {
  return { role: "link", onPress: () => void openLink(address) };
}
