import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import type { LessonDetails, LessonResource } from "./lessonDetails";
import { LessonExplanation } from "./LessonExplanation";
import { openLessonLink } from "./openLessonLink";

const texts = appStrings.learning;
const ICONS = { file: "file-document-outline", reference: "book-open-variant", link: "link-variant" };

export function LessonMaterials({ details, cached }: { details: LessonDetails; cached: boolean }) {
  const { blocks, resources } = details;
  const [hasLinkFailed, setLinkFailed] = useState(false);

  function open(url: string) {
    setLinkFailed(false);
    openLessonLink(url).catch(() => setLinkFailed(true));
  }

  const failure = hasLinkFailed ? <GuidedText tone="error">{texts.linkFailed}</GuidedText> : null;
  return (
    <>
      {blocks.length > 0 ? (
        <GlassSurface style={layout.panel}>
          <GuidedText role="heading" variant="titleLarge">
            {texts.explanation}
          </GuidedText>
          {cached ? <SavedNotice /> : null}
          <LessonExplanation blocks={blocks} onOpenLink={open} />
        </GlassSurface>
      ) : null}
      {resources.length > 0 ? (
        <GlassSurface style={layout.panel}>
          <GuidedText role="heading" variant="titleLarge">
            {texts.materials}
          </GuidedText>
          {cached && blocks.length === 0 ? <SavedNotice /> : null}
          <View>
            {resources.map((resource, index) => (
              <ResourceRow isFirst={index === 0} key={resource.id} onOpen={open} resource={resource} />
            ))}
          </View>
          {failure}
        </GlassSurface>
      ) : (
        failure
      )}
    </>
  );
}

function SavedNotice() {
  const { colors } = useTheme();
  return (
    <View style={[layout.row, styles.notice, { backgroundColor: `${colors.primary}14` }]}>
      <Icon color={colors.primary} size={20} source="cloud-check-outline" />
      <GuidedText style={layout.fill} tone="muted" variant="bodySmall">
        {texts.savedExplanation}
      </GuidedText>
    </View>
  );
}

interface RowProps {
  resource: LessonResource;
  isFirst: boolean;
  onOpen: (url: string) => void;
}

function ResourceRow({ resource: { title, url, description, kind }, isFirst, onOpen }: RowProps) {
  const { colors } = useTheme();
  const { hostname } = new URL(url);
  return (
    <Pressable
      accessibilityHint={description || undefined}
      aria-label={`${title}. ${hostname}`}
      onPress={() => onOpen(url)}
      role="link"
      style={[
        layout.row,
        styles.resource,
        !isFirst && [styles.parted, { borderColor: colors.outlineVariant }],
      ]}
    >
      <View style={[styles.tile, { backgroundColor: colors.primaryContainer }]}>
        <Icon color={colors.primary} size={22} source={ICONS[kind]} />
      </View>
      <View style={layout.fill}>
        <GuidedText numberOfLines={1} variant="titleSmall">
          {title}
        </GuidedText>
        <GuidedText numberOfLines={1} style={layout.figures} tone="muted" variant="bodySmall">
          {hostname}
        </GuidedText>
      </View>
      <Icon color={colors.onSurfaceVariant} size={20} source="arrow-top-left" />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  notice: { borderRadius: radius.control, gap: space.xs, padding: space.sm },
  resource: { paddingVertical: 10 },
  parted: { borderTopWidth: StyleSheet.hairlineWidth },
  tile: {
    alignItems: "center",
    borderRadius: radius.control,
    height: 40,
    justifyContent: "center",
    width: 40,
  },
});
