/*
 * Puts a night room's title between a back button that leaves for the readiness hub and a button
 * that mutes the guidance. The muted state stays with the owner, which passes it in together with
 * its toggle.
 */
import { StyleSheet } from "react-native";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { GuidanceMuteButton } from "@/readiness/guidance/GuidanceMuteButton";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { returnToHub } from "./returnToHub";

interface Props {
  title: string;
  /**
   * Left out, ScreenHeader gets undefined and decides the size itself.
   */
  size?: "inline";
  /**
   * Any guidance object with these two members fits.
   */
  guidance: { muted: boolean; toggleMuted(): void };
}

/** Of a night room: the way out, and the switch of its voice. */
export function RoomHeader({ title, size, guidance }: Props) {
  return (
    <ScreenHeader
      backLabel={appStrings.mentalExercises.back}
      colors={night}
      onBack={returnToHub}
      size={size}
      style={styles.header}
      title={title}
      trailing={
        <GuidanceMuteButton color={night.text} muted={guidance.muted} onPress={guidance.toggleMuted} />
      }
    />
  );
}

const styles = StyleSheet.create({ header: { paddingHorizontal: space.xs, paddingTop: space.xs } });
