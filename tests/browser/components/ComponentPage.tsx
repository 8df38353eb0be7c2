/**
 * Every component of the kit, in all its states, for looking and for the browser tests. It is an app of
 * its own beside the real one, so no release contains it. `npm run journeys components` builds it and
 * leaves pictures of it in `tests/browser/shots`.
 */
import { useFonts } from "expo-font";
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { GestureHandlerRootView } from "react-native-gesture-handler";
import { PaperProvider, Portal } from "react-native-paper";
import { CardsProvider } from "@/cards/CardsProvider";
import { SurfaceBackdropContext } from "@/core/background/surfaceBackdrop";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { darkPaperTheme, lightPaperTheme } from "@/core/look/theme";
import { KeyboardProvider } from "@/platform/keyboard";
import { FocusGoalProvider } from "@/statistics/goal/FocusGoalProvider";
import barlowCondensedSemiBold from "@assets/fonts/BarlowCondensed-SemiBold.ttf";
import tajawalBold from "@assets/fonts/Tajawal-Bold.ttf";
import tajawalExtraBold from "@assets/fonts/Tajawal-ExtraBold.ttf";
import tajawalMedium from "@assets/fonts/Tajawal-Medium.ttf";
import tajawalRegular from "@assets/fonts/Tajawal-Regular.ttf";
import { Cards } from "./Cards";
import { Chat } from "./Chat";
import { Companion } from "./Companion";
import { Controls } from "./Controls";
import { Dialogs } from "./Dialogs";
import { Figures } from "./Figures";
import { Garden } from "./Garden";
import { Meeting } from "./Meeting";
import { Rows } from "./Rows";
import { Scenes } from "./Scenes";
import { Shell } from "./Shell";
import { StoreProvider } from "./store";
import { Watch } from "./Watch";

/**
 * Maps the name in the address to the component that is shown. The browser journeys use the same
 * names, so renaming a key means changing them as well.
 */
const sections = {
  rows: Rows,
  controls: Controls,
  figures: Figures,
  shell: Shell,
  dialogs: Dialogs,
  cards: Cards,
  garden: Garden,
  companion: Companion,
  chat: Chat,
  watch: Watch,
  scenes: Scenes,
  meeting: Meeting,
};
/**
 * Derived from the map, so the compiler rejects a tab below whose value is not a section.
 */
type Section = keyof typeof sections;

/**
 * The order of the tabs. The compiler doesn't notice a section without a tab, so a new one needs
 * an entry here as well as in the map. The strip is 84 wide for each entry, 12 × 84 = 1008 in all,
 * and scrolls sideways on a phone's width.
 */
const options: { value: Section; label: string }[] = [
  { value: "rows", label: "الصفوف" },
  { value: "controls", label: "الأدوات" },
  { value: "figures", label: "الأرقام" },
  { value: "shell", label: "الإطار" },
  { value: "dialogs", label: "النوافذ" },
  { value: "cards", label: "بطاقات" },
  { value: "garden", label: "غرس" },
  { value: "companion", label: "وايلا" },
  { value: "chat", label: "المحادثة" },
  { value: "watch", label: "الساعة" },
  { value: "scenes", label: "المشاهد" },
  { value: "meeting", label: "اللقاء" },
];

/** The address chooses: `?section=dialogs&dark`. */
const address = new URLSearchParams(window.location.search);

/**
 * The order of the wrappers matters. Whatever goes through a portal is rendered at the nearest
 * host, not where it was written, and sees only the contexts around that host. The host therefore
 * sits inside the theme and the three stores, so that a dialog can read and write the same data as
 * the section that opened it.
 */
export function ComponentPage() {
  // The address gives only the starting section, and without one it is `rows`. Choosing a tab
  // changes this state and leaves the address as it was. The cast checks nothing, so the address
  // has to name a key of `sections`.
  const [section, setSection] = useState((address.get("section") ?? "rows") as Section);
  // The keys are the family names under which the fonts are registered, so text styles must use
  // exactly these spellings.
  const [hasFonts] = useFonts({
    "BarlowCondensed-SemiBold": barlowCondensedSemiBold,
    "Tajawal-Bold": tajawalBold,
    "Tajawal-ExtraBold": tajawalExtraBold,
    "Tajawal-Medium": tajawalMedium,
    "Tajawal-Regular": tajawalRegular,
  });
  // Comes after the hooks, which must run in the same order on each render. It also keeps text
  // from being measured in a fallback font, and the journeys rely on it when they wait for the tab
  // list.
  if (!hasFonts) return null;
  // Asks for presence, not for a value: `&dark` is enough, and even `&dark=false` would choose the
  // dark theme.
  const isDark = address.has("dark");
  // Capitalised so that JSX takes it for a component. Another section is another component type,
  // so switching tabs unmounts the old one and drops its local state.
  const Content = sections[section];
  return (
    <GestureHandlerRootView style={styles.root}>
      <KeyboardProvider>
        <PaperProvider theme={isDark ? darkPaperTheme : lightPaperTheme}>
          <StoreProvider>
            <CardsProvider>
              <FocusGoalProvider>
                <Portal.Host>
                  <SurfaceBackdropContext value="canvas">
                    <ScrollView
                      style={{ backgroundColor: canvasSurfaceColors[isDark ? "dark" : "light"].canvasTop }}
                      contentContainerStyle={styles.page}
                    >
                      <ScrollView horizontal>
                        <View style={{ width: options.length * 84 }}>
                          <SegmentedControl
                            accessibilityLabel="الأقسام"
                            options={options}
                            value={section}
                            onChange={setSection}
                          />
                        </View>
                      </ScrollView>
                      <View style={styles.content}>
                        <Content />
                      </View>
                    </ScrollView>
                  </SurfaceBackdropContext>
                </Portal.Host>
              </FocusGoalProvider>
            </CardsProvider>
          </StoreProvider>
        </PaperProvider>
      </KeyboardProvider>
    </GestureHandlerRootView>
  );
}

/**
 * The fixed direction gives every section the same starting point: a plain row runs from the left,
 * and the sections ask for `row-reverse` to run from the right. The chat cancels the page's
 * padding of 20 with a margin of its own, so the two numbers belong together.
 */
const styles = StyleSheet.create({
  root: { direction: "ltr", flex: 1 },
  page: { padding: 20 },
  content: { gap: 16, paddingVertical: 20 },
});
