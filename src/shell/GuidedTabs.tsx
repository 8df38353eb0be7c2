import { StyleSheet } from "react-native";
import { ImageBannerSlot } from "@/campaigns/banners/ImageBannerSlot";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { LibraryScreen } from "@/guided/library/LibraryScreen";
import { MeditationsScreen } from "@/guided/meditations/MeditationsScreen";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";

// The two tabs get their banner and their help here: both features stand above them.

export function LibraryTab() {
  const { isVererazuFocusRunning, isFocusChromeHidden } = useVererazuFocusDisplay();
  const help = <WylaHelp active={!isVererazuFocusRunning && !isFocusChromeHidden} topic="library_overview" />;
  return <LibraryScreen banner={<Banner placement="library" />} help={help} />;
}

export function MeditationsTab() {
  return <MeditationsScreen banner={<Banner placement="meditations" />} />;
}

function Banner({ placement }: { placement: "library" | "meditations" }) {
  const { hasSessionSummary, isFocusChromeHidden } = useVererazuFocusDisplay();
  return (
    <ImageBannerSlot
      placement={placement}
      present={!hasSessionSummary && !isFocusChromeHidden}
      style={styles.banner}
    />
  );
}

// Both headers keep their parts apart themselves.
const styles = StyleSheet.create({ banner: { marginVertical: 0 } });
