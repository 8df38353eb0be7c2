import { useIsFocused } from "expo-router";
import { useEffect, useState } from "react";
import { markGuideTip } from "@/cards/subjects/tabState";
import { useTabState } from "@/cards/subjects/useTabState";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";

/** Shows on one visit only: it is spent as soon as it is seen. The entry at the page's foot stays. */
export function GuideTip({ onOpen }: { onOpen: () => void }) {
  const isPresented = useIsFocused();
  const tab = useTabState();
  const [isShown, setShown] = useState(false);
  if (isPresented && tab && !tab.guideTip && !isShown) setShown(true);
  useEffect(() => {
    if (isShown) markGuideTip();
  }, [isShown]);
  if (!isShown) return null;
  return (
    <StudyButton
      compact
      look="quiet"
      icon="help-circle-outline"
      label={cardSubjectsStrings.guideTip}
      style={layout.below}
      onPress={() => {
        setShown(false);
        onOpen();
      }}
    />
  );
}
