import { useEffect, useState } from "react";
import { View } from "react-native";
import { CalmReveal } from "@/core/waiting/CalmReveal";
import { usePrayerReminders } from "@/prayer/PrayerRemindersProvider";
import { WylaCompanionSettings } from "./WylaCompanionSettings";

interface Props {
  /** The block that the address asks for. */
  target?: string;
  /** Hears where that block lies in what scrolls. */
  onTargetLayout: (y: number) => void;
}

/** The companion's page, unseen until the prayer reminders are read: their rows would make it jump. */
export function CompanionSection({ target, onTargetLayout }: Props) {
  const isReady = usePrayerReminders((reminders) => reminders.ready);
  const [pageY, setPageY] = useState<number>();
  const [blockY, setBlockY] = useState<number>();
  useEffect(() => {
    if (isReady && pageY !== undefined && blockY !== undefined) onTargetLayout(pageY + blockY);
  }, [blockY, isReady, onTargetLayout, pageY]);
  return (
    <View onLayout={({ nativeEvent }) => setPageY(nativeEvent.layout.y)}>
      <CalmReveal ready={isReady} style={naturalHeight}>
        <WylaCompanionSettings
          onFocusLayout={target === "focus" ? setBlockY : undefined}
          onPrayerLayout={target === "prayer" ? setBlockY : undefined}
        />
      </CalmReveal>
    </View>
  );
}

const naturalHeight = { flexBasis: "auto" } as const;
