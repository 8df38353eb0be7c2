/*
 * Lays out a conversation screen in two layers. The back one holds the ground, the veils and the
 * figure, fills the window and is hidden from screen readers; the front one holds the header, an
 * empty spacer, the scrolling conversation and the footer, within the keyboard area. The layers
 * share no layout, so they line up because both are reckoned from the same `hero` and top inset.
 */
import { LinearGradient } from "expo-linear-gradient";
import { type PropsWithChildren, type ReactNode, useEffect, useRef } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { KeyboardAvoidingArea } from "@/core/keyboard/KeyboardAvoidingArea";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useWholeWindow } from "@/platform/keyboard";
import { WYLA_ASPECT, WYLA_HEAD } from "../figure/wylaMeasures";
import { onboardingSceneColors as colors } from "../look/sceneColors";
import {
  CONVERSATION_HEADER,
  conversationFeetY,
  conversationHero,
  conversationVeilStops,
  type Hero,
  LOW_WINDOW,
} from "./conversationGeometry";
import { Ground } from "./Ground";

/**
 * Gives the measures that the stage takes as `hero`. They follow from the window's height, both
 * insets together and the figure's own proportions.
 */
export function useConversationHero(): Hero {
  const { top, bottom } = useSafeAreaInsets();
  return conversationHero({
    windowHeight: useWholeWindow().height,
    insets: top + bottom,
    aspect: WYLA_ASPECT,
    figureX: WYLA_HEAD.x,
  });
}

interface Props {
  hero: Hero;
  header?: ReactNode;
  /**
   * Drawn in the hidden back layer, which takes no touches, so it should hold nothing to press or
   * to read out.
   */
  wyla?: ReactNode;
  /** The figure gives its room to the keyboard. */
  typing?: boolean;
  /**
   * Tightens the gaps, but just in windows lower than `LOW_WINDOW`.
   */
  dense?: boolean;
  /** Each page begins at its top. */
  page?: string;
  /**
   * Stands below the scroller, so it stays in view while the conversation moves.
   */
  footer?: ReactNode;
}

/** The figure on its ground, with the conversation scrolling beneath it. */
export function ConversationStage(props: PropsWithChildren<Props>) {
  const { hero, header, wyla, typing = false, dense = false, page, footer, children } = props;
  const insets = useSafeAreaInsets();
  const { height: windowHeight } = useWholeWindow();
  const { contentMaxWidth, height } = useResponsiveLayout();
  const scroller = useRef<ScrollView>(null);
  // Runs on mount and when `page` changes; new children under the same page keep their scroll
  // position.
  useEffect(() => void scroller.current?.scrollTo({ y: 0, animated: false }), [page]);

  const { heroHeight } = hero;
  // Must equal what the front column stacks up: top inset, header, sky. With an inset of 40, a sky
  // of 10 and a hero of 200, the band starts at 50 plus the header and the scroller at 250 plus
  // the header. Changing one side alone would slide the text over the figure.
  const bandTop = insets.top + CONVERSATION_HEADER + hero.sky;
  const bottom = Math.max(insets.bottom, space.sm);
  // While typing, the figure turns transparent but stays mounted, and the front spacer shrinks to
  // 0, which gives its height to the conversation.
  return (
    <View style={styles.fill}>
      <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.back}>
        <Ground feetY={conversationFeetY({ bandTop, heroHeight })} />
        <LinearGradient
          colors={colors.conversationTop}
          style={[styles.strip, { top: 0, height: bandTop + space.lg }]}
        />
        <LinearGradient
          colors={colors.conversation}
          locations={conversationVeilStops({ windowHeight, heroBottom: bandTop + heroHeight })}
          style={styles.back}
        />
        <View style={[styles.strip, { top: bandTop + hero.wylaTop }, typing && styles.unseen]}>
          <View style={{ transform: [{ translateX: hero.wylaShift }] }}>{wyla}</View>
        </View>
        {typing ? <View style={[styles.back, styles.typingVeil]} /> : null}
      </View>
      <KeyboardAvoidingArea style={[styles.fill, { paddingTop: insets.top }]}>
        <View style={[styles.column, { maxWidth: contentMaxWidth }]}>
          <View style={styles.header}>{header}</View>
          <View style={{ height: typing ? 0 : hero.sky + heroHeight }} />
          <ScrollView
            ref={scroller}
            contentContainerStyle={[styles.conversation, dense && height < LOW_WINDOW && styles.dense]}
            keyboardShouldPersistTaps="handled"
            showsVerticalScrollIndicator={false}
            style={styles.fill}
          >
            {children}
          </ScrollView>
          {footer ? (
            <View style={[styles.footer, { paddingBottom: bottom + space.xs }]}>{footer}</View>
          ) : (
            <View style={{ height: typing ? space.sm : bottom }} />
          )}
        </View>
      </KeyboardAvoidingArea>
    </View>
  );
}

/**
 * `strip` spans the full width and centres its child, so `wylaShift` counts from the middle.
 * `flexGrow` lets a short conversation still fill the scroller.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  back: { ...StyleSheet.absoluteFill, overflow: "hidden", pointerEvents: "none" },
  strip: { alignItems: "center", left: 0, position: "absolute", right: 0 },
  unseen: { opacity: 0 },
  typingVeil: { backgroundColor: colors.typingVeil },
  column: { alignSelf: "center", flex: 1, width: "100%" },
  header: { height: CONVERSATION_HEADER, justifyContent: "center" },
  conversation: {
    flexGrow: 1,
    gap: space.md,
    paddingBottom: space.xxs,
    paddingHorizontal: space.gutter,
    // The pot stands a little below his feet.
    paddingTop: space.lg,
  },
  dense: { gap: space.xs },
  footer: { paddingHorizontal: space.gutter, paddingTop: space.xs },
});
