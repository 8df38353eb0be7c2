import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";

const texts = appStrings.learning;

interface Props {
  item: GuidedContentItem;
  unitTitle: string | undefined;
  /** From 1. */
  number: number;
  count: number;
}

export function LessonHeading({ item, unitTitle, number, count }: Props) {
  const { colors } = useTheme();
  return (
    <GlassSurface style={[layout.panel, styles.panel]} variant="content">
      {unitTitle ? (
        <View style={[styles.unit, { backgroundColor: colors.primaryContainer }]}>
          <GuidedText numberOfLines={1} style={{ color: colors.onPrimaryContainer }} variant="labelMedium">
            {unitTitle}
          </GuidedText>
        </View>
      ) : null}
      <GuidedText role="heading" variant="titleLarge" weight="extraBold">
        {item.title}
      </GuidedText>
      {item.description ? (
        <GuidedText numberOfLines={3} tone="muted">
          {item.description}
        </GuidedText>
      ) : null}
      <View accessible aria-label={texts.lessonPosition(number, count)} role="img" style={layout.row}>
        <ProgressLine done={number} style={layout.fill} total={count} />
        <GuidedText style={layout.figures} tone="muted" variant="labelMedium">
          {texts.courseProgressCount(number, count)}
        </GuidedText>
      </View>
    </GlassSurface>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.xs },
  unit: {
    alignSelf: "flex-end",
    borderRadius: radius.pill,
    maxWidth: "100%",
    paddingHorizontal: space.sm,
    paddingVertical: space.xxs,
  },
});
