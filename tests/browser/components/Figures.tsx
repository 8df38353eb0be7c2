/*
 * Shows the statistics pieces together on one page: a strip of figures on glass, topic chips, the
 * daily goal at several amounts of focus time, a note field and a button that turns the strip into
 * a picture. The figures are fixed in the markup, while the chosen topic, the note and the picture
 * are state. The picture travels from the card's ref through the capture and the file helper to
 * the image under the button.
 */
import { useRef, useState } from "react";
import { Image, View } from "react-native";
import { Button, TextInput } from "react-native-paper";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { FigureStrip } from "@/core/kit/FigureStrip";
import { FilterChip } from "@/core/kit/FilterChip";
import { GlassSurface } from "@/core/look/GlassSurface";
import { captureView } from "@/platform/captureView";
import { files } from "@/platform/files";
import { DailyFocusGoalProgress } from "@/statistics/goal/DailyFocusGoalProgress";

export function Figures() {
  // The label itself is the choice, so a starting text that is missing from the chip list would
  // leave no chip selected.
  const [topic, setTopic] = useState("الكل");
  const [note, setNote] = useState("");
  // Stays null, with no image rendered, until both awaits in the button's handler have finished.
  const [picture, setPicture] = useState<string | null>(null);
  // Points at the wrapper around the glass. It is marked as not collapsable because Android may
  // flatten away a view that only groups others, which would leave nothing to capture.
  const card = useRef<View>(null);
  return (
    <>
      <View ref={card} collapsable={false}>
        <GlassSurface style={{ borderRadius: 24, padding: 20 }}>
          <FigureStrip
            figures={[
              { label: "وقت التركيز", value: "123 س 45 د" },
              { label: "الجولات", value: "48" },
              { label: "أطول يوم تركيز", value: "6 س 5 د" },
            ]}
          />
        </GlassSurface>
      </View>
      <View style={{ flexDirection: "row-reverse", flexWrap: "wrap", gap: 8 }}>
        {["الكل", "الأحياء", "الكيمياء"].map((label) => (
          <FilterChip key={label} label={label} selected={topic === label} onPress={() => setTopic(label)} />
        ))}
      </View>
      <View>
        <DailyFocusGoalProgress reserveSpace totalFocusSeconds={0} />
        <DailyFocusGoalProgress reserveSpace totalFocusSeconds={9000} />
        <DailyFocusGoalProgress compact reserveSpace totalFocusSeconds={4500} />
      </View>
      <TextInput
        multiline
        aria-label="ملاحظة"
        value={note}
        onChangeText={setNote}
        render={renderImeSafeInput}
      />
      <Button onPress={async () => setPicture(await files.playable(await captureView(card.current!)))}>
        صورة الأرقام
      </Button>
      {picture && (
        <Image aria-label="الصورة" resizeMode="contain" source={{ uri: picture }} style={{ height: 100 }} />
      )}
    </>
  );
}
