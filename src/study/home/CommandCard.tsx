/*
 * Frames the day's study in a card and lays out its heading, lines of text and progress ring. The
 * caller works out the numbers and passes them down: DayRingHero and its HeroLines go into
 * CommandCard as children, and no state is kept here. A null ring stands for a completed day and
 * changes the ring's size, the title's style and what the ring holds together. Window width and
 * font scale decide whether text and ring stand side by side or one above the other.
 */
import { LinearGradient } from "expo-linear-gradient";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies, progressRing, radius, space, typeRoles } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { keepLastWordsTogether, keepNumbersWithUnits } from "@/core/texts/joining";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { ProgressRing } from "@/study/rows/ProgressRing";
import { useRowColors } from "@/study/rows/useRowColors";

interface Props {
  /** Stands at the top. */
  dateLine?: ReactNode;
  /**
   * Lays a gradient from hero to heroDone over the card's surface. Being the first child keeps it
   * behind the date line and the children.
   */
  finished?: boolean;
  children: ReactNode;
}

/** The raised card that frames the day's study; it turns warm once that is done. */
export function CommandCard({ dateLine, finished = false, children }: Props) {
  const { tier } = useRowColors();
  // The shadow colour gets "14" appended as its alpha in hex, 20 of 255 or about 8%, so heroShadow
  // has to be a six-digit hex colour. heroShadowOpacity merely switches the shadow: at 0 there is
  // none, and a higher value does not make it stronger.
  const look = {
    backgroundColor: tier.hero,
    borderColor: tier.heroBorder,
    boxShadow: tier.heroShadowOpacity > 0 ? `0 6px 18px ${tier.heroShadow}14` : undefined,
  };
  return (
    <View style={[styles.card, look]}>
      {finished ? (
        <LinearGradient
          colors={[tier.hero, tier.heroDone]}
          locations={[0.35, 1]}
          start={{ x: 0.7, y: 0 }}
          end={{ x: 0, y: 1 }}
          style={[StyleSheet.absoluteFill, styles.glow]}
        />
      ) : null}
      {dateLine}
      {children}
    </View>
  );
}

/**
 * Shrinks the type as digits are added, so that the figure fits on its one line inside the ring:
 * 99 gives 40, 100 and 999 give 34, 1000 gives 28.
 */
export function ringFigureSize(figure: number): number {
  if (figure < 100) return 40;
  return figure < 1000 ? 34 : 28;
}

interface HeroProps {
  title: string;
  /** None once the day is complete. */
  ring: { value: number; figure: number; caption: string } | null;
  children?: ReactNode;
}

export function DayRingHero({ title, ring, children }: HeroProps) {
  const { colors } = useTheme();
  const { width, fontScale } = useResponsiveLayout();
  // The stacked column is reversed: the ring appears on top while the heading stays first in the
  // tree. The ring shrinks before that happens, so at normal font scale a width of 330 keeps the
  // row with the compact ring, and 310 stacks.
  const isStacked = fontScale >= 1.6 || width < 320;
  const unfinishedSize = width < 340 || fontScale >= 1.5 ? progressRing.heroCompact : progressRing.hero;
  const size = ring ? unfinishedSize : progressRing.heroDone;
  const fontSize = ringFigureSize(ring?.figure ?? 0);
  return (
    <View style={isStacked ? styles.stacked : [layout.row, styles.beside]}>
      <View style={[layout.tight, !isStacked && layout.fill]}>
        <AppText
          role="heading"
          aria-label={title.replaceAll("\n", " ")}
          style={[typeRoles.ringTitle, !ring && styles.doneTitle]}
        >
          {title}
        </AppText>
        {children}
      </View>
      <View
        accessible={ring !== null}
        role={ring ? "img" : undefined}
        aria-label={ring ? cardSubjectsStrings.metric(ring.figure, ring.caption) : undefined}
      >
        <ProgressRing
          animated
          size={size}
          stroke={progressRing.heroStroke}
          value={ring?.value}
          complete={!ring}
        >
          {ring ? (
            <View style={{ width: size - 2 * progressRing.heroStroke - space.xs }}>
              <AppText
                maxFontSizeMultiplier={1.15}
                numberOfLines={1}
                style={[styles.figure, { fontSize, lineHeight: fontSize + 6 }]}
              >
                {String(ring.figure)}
              </AppText>
              <FittedText
                allowFontScaling={false}
                minimumFontScale={0.8}
                style={[styles.caption, { color: colors.onSurfaceVariant }]}
              >
                {ring.caption}
              </FittedText>
            </View>
          ) : (
            <Icon source="check-bold" size={Math.round(size * 0.46)} color={colors.primary} />
          )}
        </ProgressRing>
      </View>
    </View>
  );
}

export function HeroLine({
  children,
  strong = false,
}: {
  /**
   * Null and false are accepted so that a caller can pass a condition in place of the text; they
   * skip the joining helpers.
   */
  children: string | null | false;
  strong?: boolean;
}) {
  return (
    <StudyText tone={strong ? "plain" : "muted"} style={strong && typeRoles.heading}>
      {children && keepLastWordsTogether(keepNumbersWithUnits(children))}
    </StudyText>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.sheet, borderWidth: 1, gap: space.md, marginTop: space.xs, padding: space.lg },
  glow: { borderRadius: radius.sheet, pointerEvents: "none" },
  beside: { gap: space.sm },
  stacked: { alignItems: "flex-end", flexDirection: "column-reverse", gap: space.sm },
  doneTitle: { fontSize: 18, lineHeight: 28 },
  figure: { fontFamily: fontFamilies.extraBold, fontVariant: ["tabular-nums"], textAlign: "center" },
  caption: { ...typeRoles.ringCaption, marginTop: -space.xxs, textAlign: "center" },
});
