/*
 * Draws what focus has left behind in a room: a plant grown from its total of focused seconds, and
 * a few lines on who was there before. Both components hold no state and work everything out while
 * drawing. The lines are measured against the service's time at that moment, so they age only when
 * something draws them again.
 */
import { StyleSheet, View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import { serverNow } from "@/rooms/client/roomsClient";
import type { RoomView } from "@/rooms/contract/roomView";
import { emptyRoomLines } from "@/rooms/labels/roomLines";
import { roomPlant } from "@/rooms/labels/roomPlant";
import { GoalBar } from "./GoalBar";
import { SheetNote } from "./RoomSheet";

const { plant: texts, traces } = focusRoomsStrings;
/**
 * `roomPlant` counts its stages from 0 and the glyph from 1: stage 0 draws glyph 1.
 */
const STAGES = [1, 2, 3, 4] as const;

/** The plant that a room has grown by its hours of focus; nothing before the first. */
export function RoomPlant({ focusedSeconds }: { focusedSeconds: number }) {
  if (focusedSeconds === 0) return null;
  const { stage, segments, remainingSeconds } = roomPlant(focusedSeconds);
  // Null seconds mean a plant with nothing left to grow. The line also serves as the label of the
  // whole row.
  const growth = remainingSeconds === null ? texts.grown : texts.growsAfter(remainingSeconds);
  return (
    <View accessible aria-label={growth} style={styles.plant}>
      <PlantGlyph size={40} stage={STAGES[stage]} />
      <View style={styles.growth}>
        <AppText variant="bodyMedium">{growth}</AppText>
        <View style={styles.segments}>
          {segments.map((share, index) => (
            <View key={index} style={styles.segment}>
              <GoalBar share={share} />
            </View>
          ))}
        </View>
      </View>
    </View>
  );
}

/** Who was here, for someone who finds nobody. */
export function EmptyRoomLines({ view }: { view: RoomView }) {
  const lines = emptyRoomLines(view.traces, view.previous, serverNow(), ({ count }) =>
    traces.previous(count),
  );
  // The text is its own key, so the lines of one list have to differ.
  return lines.map((line) => <SheetNote key={line}>{line}</SheetNote>);
}

const styles = StyleSheet.create({
  plant: { alignItems: "center", flexDirection: "row-reverse", gap: 12 },
  growth: { flex: 1, gap: 6 },
  segments: { flexDirection: "row-reverse", gap: 4 },
  segment: { flex: 1 },
});
