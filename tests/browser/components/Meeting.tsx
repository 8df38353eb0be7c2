/*
 * Puts the onboarding stage on a page with a control that switches between its looks. The chosen
 * look decides the ground, the bubble's side and the typing state, while a separate index moves
 * the header's progress and the figure's spark together. Both survive each other's changes, so
 * every look can be seen at any step.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { OnboardingWyla } from "@/onboarding/figure/OnboardingWyla";
import { SPROUT_SCALE, WYLA_HEAD } from "@/onboarding/figure/wylaMeasures";
import { SceneAction } from "@/onboarding/look/SceneAction";
import { OnboardingHeader } from "@/onboarding/stage/OnboardingHeader";
import { OnboardingStage, useOnboardingLayout } from "@/onboarding/stage/OnboardingStage";

const STEPS = 4;

/**
 * The literal values matter, because the type below is derived from them: a new entry here widens
 * it without a second edit. "lake" is the only look that is not grounded, and "left" the only one
 * that moves the bubble from the right.
 */
const options = [
  { value: "lake", label: "البحيرة" },
  { value: "right", label: "يمين" },
  { value: "left", label: "يسار" },
  { value: "typing", label: "كتابة" },
] as const;
type Look = (typeof options)[number]["value"];

/** The stage with what the onboarding itself leaves out: the progress, the plain bubble and the falling seed. */
export function Meeting() {
  // Spread into the stage and also read for the figure's width, so both follow the same
  // measurement.
  const layout = useOnboardingLayout();
  // The footer button wraps around: with 4 steps, index 3 leads to (3 + 1) % 4 = 0.
  const [index, setIndex] = useState(0);
  const [muted, setMuted] = useState(false);
  const [look, setLook] = useState<Look>("lake");
  return (
    <View style={styles.screen}>
      <OnboardingStage
        {...layout}
        bubble="ازرع نيتك هنا، ونكبر معها."
        bubbleSide={look === "left" ? "left" : "right"}
        footer={<SceneAction label="بذرة أخرى" onPress={() => setIndex((index + 1) % STEPS)} />}
        grounded={look !== "lake"}
        head={WYLA_HEAD}
        header={
          <OnboardingHeader
            index={index}
            muted={muted}
            onBack={() => setIndex(index - 1)}
            onToggleMuted={() => setMuted(!muted)}
            total={STEPS}
          />
        }
        typing={look === "typing"}
        wyla={
          <OnboardingWyla
            active
            seeded
            size={layout.wylaWidth}
            spark={index}
            speaking={false}
            sproutScale={SPROUT_SCALE}
          />
        }
      >
        <SegmentedControl accessibilityLabel="المشهد" onChange={setLook} options={options} value={look} />
      </OnboardingStage>
    </View>
  );
}

/**
 * The negative margin widens the stage by 20 on each side, and the fixed height gives it a
 * screen's room inside a longer page.
 */
const styles = StyleSheet.create({ screen: { height: 844, marginHorizontal: -20 } });
