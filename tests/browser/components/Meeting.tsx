import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button } from "react-native-paper";
import { OnboardingWyla } from "@/onboarding/figure/OnboardingWyla";
import { SPROUT_SCALE, WYLA_ASPECT, WYLA_HEAD } from "@/onboarding/figure/wylaMeasures";
import { OnboardingHeader } from "@/onboarding/stage/OnboardingHeader";
import { OnboardingSpeechBubble } from "@/onboarding/stage/OnboardingSpeechBubble";

const STEPS = 4;
const STAGE = {
  contentWidth: 350,
  stageHeight: 220,
  wylaWidth: 140,
  wylaHeight: 140 * WYLA_ASPECT,
  head: WYLA_HEAD,
};

/** The onboarding's pieces that its flows do not show: the progress, the plain bubble and the falling seed. */
export function Meeting() {
  const [index, setIndex] = useState(0);
  const [muted, setMuted] = useState(false);
  return (
    <>
      <OnboardingHeader
        index={index}
        muted={muted}
        onBack={() => setIndex(index - 1)}
        onToggleMuted={() => setMuted(!muted)}
        total={STEPS}
      />
      <View style={styles.stage}>
        <OnboardingSpeechBubble
          {...STAGE}
          side={index % 2 ? "left" : "right"}
          text="ازرع نيتك هنا، ونكبر معها."
        />
        <OnboardingWyla
          active
          seeded
          size={STAGE.wylaWidth}
          spark={index}
          speaking={false}
          sproutScale={SPROUT_SCALE}
        />
      </View>
      <Button mode="outlined" onPress={() => setIndex((index + 1) % STEPS)}>
        بذرة أخرى
      </Button>
    </>
  );
}

const styles = StyleSheet.create({
  stage: {
    alignItems: "center",
    alignSelf: "center",
    height: STAGE.stageHeight,
    justifyContent: "flex-end",
    width: STAGE.contentWidth,
  },
});
