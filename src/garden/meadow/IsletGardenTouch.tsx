import { useState } from "react";
import { Pressable, StyleSheet } from "react-native";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { growthStrings } from "@/core/texts/growthStrings";
import { LazyGrowthDialog } from "@/garden/views/LazyGrowthDialog";
import { ISLET_VIEW, placeBox, type SceneTransform } from "./meadowArt";

interface Props {
  transform: SceneTransform;
  /** Otherwise a press goes to `onPass`, as if the islet were not there. */
  opens?: boolean;
  onPass?: () => void;
}

/** The unseen button over the islet that opens the garden. */
export function IsletGardenTouch({ transform, opens = true, onPass }: Props) {
  const [isOpen, setOpen] = useState(false);
  const { x, y, width, height } = ISLET_VIEW;
  function open() {
    selectionFeedback();
    setOpen(true);
  }
  return (
    <>
      <Pressable
        // A browser makes another element of a button, and one view would hold on to all that it ever was.
        key={opens ? "button" : "ground"}
        accessible={opens}
        aria-hidden={!opens}
        aria-label={opens ? growthStrings.openIsletGarden : undefined}
        onPress={opens ? open : onPass}
        role={opens ? "button" : undefined}
        style={[styles.area, placeBox({ left: x, top: y, width, height }, transform)]}
        tabIndex={opens ? 0 : -1}
        testID="islet-garden-touch"
      />
      <LazyGrowthDialog onDismiss={() => setOpen(false)} visible={isOpen} />
    </>
  );
}

const styles = StyleSheet.create({ area: { borderRadius: 24, position: "absolute" } });
