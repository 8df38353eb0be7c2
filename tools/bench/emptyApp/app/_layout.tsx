import { Stack } from "expo-router";
import { PaperProvider } from "react-native-paper";

/** The least that can be built on the app's toolkit and router; the app's start is measured against it. */
export default function EmptyLayout() {
  return (
    <PaperProvider>
      <Stack screenOptions={{ headerShown: false }} />
    </PaperProvider>
  );
}
