import type { ComponentProps } from "react";
import { Button } from "react-native-paper";

/** The toolkit cuts a button's words to one line, so long ones grow less with the phone's text. */
export function AppButton(props: ComponentProps<typeof Button>) {
  const isLong = typeof props.children !== "string" || props.children.length > 14;
  return <Button maxFontSizeMultiplier={isLong ? 1.3 : 1.6} {...props} />;
}
