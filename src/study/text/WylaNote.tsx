/*
 * Shows a labelled note under a rule, with an action to report it where the caller allows that.
 */
import { StyleSheet, View } from "react-native";
import { WylaReportAction } from "@/companion/report/WylaReportAction";
import { space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { layout } from "@/study/kit/layout";
import { Rule } from "@/study/kit/Panel";
import { StudyText } from "@/study/kit/StudyText";
import { CardText } from "./CardText";

/** What the companion wrote under a card. */
export function WylaNote({ text, reportable = false }: { text: string; reportable?: boolean }) {
  // Text of nothing but white space draws nothing, not even the rule. Trimming serves only this
  // test: the note is drawn and reported as it was given.
  if (!text.trim()) return null;
  return (
    <View style={layout.tight}>
      <Rule />
      <StudyText tone="primary" variant="labelMedium" style={styles.label}>
        {cardsStrings.editor.fromWyla}
      </StudyText>
      <CardText muted variant="bodyMedium" text={text} />
      {reportable ? <WylaReportAction answer={text} source="cards" /> : null}
    </View>
  );
}

const styles = StyleSheet.create({ label: { marginTop: space.xxs } });
