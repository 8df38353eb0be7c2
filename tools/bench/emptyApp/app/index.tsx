/*
 * Shows one button with a tab's role; pressing it does nothing.
 */
import { Button } from "react-native-paper";

export default function EmptyScreen() {
  return (
    <Button accessibilityRole="tab" onPress={() => undefined}>
      المؤقت
    </Button>
  );
}
