/*
 * Gives the card screens their frame: background, safe area, a centred column with a header, the
 * content and an optional footer. The frame does not scroll by itself; a page puts either the
 * scrolling part or the message inside it. Both of these fill the room left over, which is what
 * keeps the footer at the bottom.
 */
import type { ComponentProps, PropsWithChildren, ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppBackground } from "@/core/background/AppBackground";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { useCardsBack } from "./cardsNavigation";
import { layout } from "./layout";
import { StudyText } from "./StudyText";

/**
 * `style` is taken out because the page sets the header's padding itself.
 */
interface Props extends Omit<ComponentProps<typeof ScreenHeader>, "style"> {
  children?: ReactNode;
  /** Stays below what scrolls. */
  footer?: ReactNode;
}

/** The frame of every card screen above the tabs: a header over one column. */
export function StudyPage({
  children,
  footer,
  onBack,
  backLabel = appStrings.common.back,
  ...header
}: Props) {
  const { contentMaxWidth } = useResponsiveLayout();
  // Used only when the page gives no `onBack`. It is called below without an argument, so that a
  // press event can never be taken for the fallback page.
  const back = useCardsBack();
  return (
    <AppBackground>
      <SafeAreaFrame style={layout.fill}>
        <View style={[styles.column, { maxWidth: contentMaxWidth }]}>
          <ScreenHeader
            {...header}
            backLabel={backLabel}
            onBack={() => (onBack ? onBack() : back())}
            style={styles.header}
          />
          {children}
          {footer ? <View style={styles.footer}>{footer}</View> : null}
        </View>
      </SafeAreaFrame>
    </AppBackground>
  );
}

export function PageScroll(props: ComponentProps<typeof KeyboardAwareScrollView>) {
  // What stands before the spread is a default that callers may change. `style` stands after it
  // and is fixed, so a caller's own `style` is dropped; spacing goes through
  // `contentContainerStyle`, which is merged.
  return (
    <KeyboardAwareScrollView
      showsVerticalScrollIndicator={false}
      {...props}
      style={layout.fill}
      contentContainerStyle={[styles.content, props.contentContainerStyle]}
    />
  );
}

interface MessageProps {
  icon?: string;
  title?: string;
  text: string;
}

/** In the place of a page's content: why there is none, and what can be done. */
export function PageMessage({ icon, title, text, children }: PropsWithChildren<MessageProps>) {
  const { colors } = useTheme();
  // The title needs no check of its own, as StudyText draws nothing without children. The text is
  // live, so a screen reader announces it when it takes the place of a wait.
  return (
    <View style={[layout.fill, layout.centred, layout.stack, styles.message]}>
      {icon ? (
        <View style={[layout.centred, styles.disc, { backgroundColor: colors.primaryContainer }]}>
          <Icon color={colors.primary} size={28} source={icon} />
        </View>
      ) : null}
      <StudyText centred variant="titleMedium">
        {title}
      </StudyText>
      <StudyText centred live tone="muted" variant="bodyLarge">
        {text}
      </StudyText>
      {children ? <View style={[layout.stack, styles.ways]}>{children}</View> : null}
    </View>
  );
}

/**
 * The column takes the full width up to the `maxWidth` given at drawing, and is centred beyond it.
 * The disc's radius is half its side, 32 of 64, which makes it a circle.
 */
const styles = StyleSheet.create({
  column: { alignSelf: "center", flex: 1, width: "100%" },
  header: { paddingHorizontal: space.xs, paddingTop: space.xs },
  content: {
    gap: space.stack,
    paddingBottom: space.xl,
    paddingHorizontal: space.gutter,
    paddingTop: space.xs,
  },
  footer: { gap: space.xxs, paddingBottom: space.md, paddingHorizontal: space.gutter, paddingTop: space.xs },
  message: { padding: space.xl },
  disc: { borderRadius: 32, height: 64, width: 64 },
  ways: { maxWidth: "100%", minWidth: 180 },
});
