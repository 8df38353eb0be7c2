import { StyleSheet, View } from "react-native";
import { EditorChoiceGroup } from "@/core/kit/EditorOptionRow";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import type { PlanningFocusPlan } from "@/intentions/records/planningOccurrence";
import { PLANNING_FOCUS_PLAN_LIMITS } from "@/planning/model/planningFocusPlan";
import { EditorNote, WheelRow } from "./editorParts";

const texts = appStrings.planning.focusPlan;
const timerTexts = appStrings.vererazu.settings;

interface Props {
  plan: PlanningFocusPlan;
  onChange: (plan: PlanningFocusPlan) => void;
}

export function PlanningFocusPlanFields({ plan, onChange }: Props) {
  const field = (name: keyof PlanningFocusPlan) => ({
    ...PLANNING_FOCUS_PLAN_LIMITS[name],
    value: plan[name],
    onChange: (value: number) => onChange({ ...plan, [name]: value }),
  });
  return (
    <View style={styles.fields}>
      <EditorChoiceGroup>
        <WheelRow key="focus">
          <WheelValueField
            {...field("focusMinutes")}
            label={texts.focusMinutes}
            accessibilityLabel={texts.focusAccessibility}
            suffix={texts.minutesSuffix}
          />
        </WheelRow>
        <WheelRow key="rounds">
          <WheelValueField
            {...field("rounds")}
            label={texts.rounds}
            accessibilityLabel={texts.roundsAccessibility}
            formatValue={(rounds) => ({ value: String(rounds), suffix: texts.roundsSuffix(rounds) })}
          />
        </WheelRow>
        {plan.rounds > 1 ? (
          <WheelRow key="short">
            <WheelValueField
              {...field("shortBreakMinutes")}
              label={texts.shortBreak}
              accessibilityLabel={texts.shortBreakAccessibility}
              suffix={texts.minutesSuffix}
            />
          </WheelRow>
        ) : null}
        <WheelRow key="long">
          <WheelValueField
            {...field("longBreakMinutes")}
            label={texts.longBreak}
            accessibilityLabel={texts.longBreakAccessibility}
            suffix={timerTexts.units.minute}
            formatValue={(minutes) => (minutes === 0 ? { value: timerTexts.noLongBreak } : undefined)}
          />
        </WheelRow>
      </EditorChoiceGroup>
      <EditorNote>{texts.totalFocus(plan.focusMinutes * plan.rounds)}</EditorNote>
      {plan.longBreakMinutes === 0 ? <EditorNote>{timerTexts.noLongBreakHint}</EditorNote> : null}
    </View>
  );
}

const styles = StyleSheet.create({ fields: { gap: space.xs } });
